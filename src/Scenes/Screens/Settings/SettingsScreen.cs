/*
 * Builds the settings dialog in two settings: as a scene with a route, and as a hidden copy inside
 * a match that a button opens. Both go through Layout, which builds the panels, the tabs that
 * select them, the close and quit buttons, the copyable lines and the legal page. The panels come
 * from small templates that store their controls in their own view models. Loaders are attached
 * afterwards, with options that differ between route and match. Layout sets fields that its
 * callers and its own later lines read, so its steps cannot be reordered freely.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The settings dialog and its panels.</summary>
public static class SettingsScreen
{
    // The same for every tab, so that the tabs stay where they are.
    const float PanelHeight = 984;
    /// <summary>
    /// Shared by the language picker and the graphics controls, so that the controls line up across
    /// rows and tabs.
    /// </summary>
    const float ControlWidth = 420;

    /// <summary>
    /// The variant with a route of its own: frosted ground, no match id, and the loader left at its
    /// defaults.
    /// </summary>
    public static SceneTemplate Scene { get; } =
        new(SceneNames.Settings, scene => scene.Add(Screen.Build().LoadedBy(new SettingsLocationLoader())));

    /// <summary>A copy within a match, which goes on beneath it, with the dialog itself.</summary>
    public static (SceneObject Loader, SceneObject Dialog) OpenedBy(Button button, MatchScreenViewModel match)
    {
        // Created by hand and not through the Screen template, because the match variant needs a
        // different ground and the match id row.
        var dialog = new SettingsScreenViewModel();
        // Built before the layout, since the same object is used twice: as the match's overlay and
        // as a row in the dialog.
        var matchId = MatchId.Build();
        // Puts the overlay view model on the match id's object and gives it to the match, so the
        // id shown in the dialog belongs to the match underneath.
        match.matchOverlay = matchId.As(new MatchOverlayViewModel { matchIdViewModel = matchId });

        // Over the words and hands of a lesson, and under the question whether to retreat.
        Layout(dialog, Scrim(), matchId).With(dialog).OnLayer(Layers.Loading, order: -3).OverEverything().Hidden();
        // Has to follow Layout, which is what creates the close button.
        dialog.closeButton!.LeadsBack();
        // The dialog exists from the start, hidden, and each press activates that same instance.
        // Nothing is rebuilt, so whatever state its controls hold stays between openings.
        button.Clicked.Subscribe(_ => dialog.SetActive(true));
        // Closing must not navigate back here, because the dialog has no route of its own and
        // going back would leave the match. The match's phase controls are passed along for the
        // same reason: the match goes on beneath.
        var loader = new SettingsLocationLoader { navigateBackOnClose = false, matchControls = match.phaseControls };
        return (dialog.LoadedBy(loader), dialog.SceneObject);
    }

    /// <summary>
    /// Builds the layout on frosted glass and leaves the match id out.
    /// </summary>
    public static Template<SettingsScreenViewModel> Screen => new(view => Layout(view, Frost()));

    /// <summary>
    /// Layout builds this page hidden and keeps its root, so opening it is a matter of showing that
    /// root. Its back button is separate from the settings' close button and is stored in this
    /// view.
    /// </summary>
    public static Template<LegalScreenViewModel> Legal =>
        new(view =>
            Dialog(
                    Header(Strings.SettingsLegal, view.closeButton = BackButton()),
                    Column(
                            view.termsServiceButton = MenuButton(Strings.LegalTerms, Icons.Book),
                            view.privacyPolicyButton = MenuButton(Strings.LegalPrivacy, Icons.Lock),
                            view.consentManagementButton = MenuButton(Strings.LegalConsent, Icons.Shield)
                        )
                        .Spaced(Space.Small)
                )
                .OnLayer(Layers.Dialog, order: 10)
        );

    static Template<GeneralSettingsViewModel> General =>
        new(view =>
        {
            (view.viewTutorialLocString, view.startingLocString) = (Strings.SettingsTutorial, Strings.HubStarting);
            // The tutorial button's label is kept in a field, next to two texts for it, so the
            // words can change while the button stays. The remote switch for name editing is
            // attached after the column's arguments are evaluated; before that, the name button it
            // controls would still be unset.
            return Scroll(
                Column(
                        view.platformLoginButtonContainer = StartScreen.PlatformButtons.Build(),
                        view.languageContainer = Setting(
                            Strings.SettingsLanguage,
                            view.changeLanguageDropdown = Picker().Width(ControlWidth).Hug()
                        ),
                        view.changeNameButton = MenuButton(Strings.SettingsChangeName, Icons.Edit),
                        view.viewTutorialButton = MenuButton(
                            view.viewTutorialLocText = Heading().Localised(),
                            Icons.Help
                        ),
                        view.legalButton = MenuButton(Strings.SettingsLegal, Icons.Scales),
                        view.switchAccountButton = MenuButton(Strings.SettingsSwitchAccount, Icons.People),
                        view.deleteAccountButton = MenuButton(Strings.SettingsDeleteAccount, Icons.Bin),
                        view.hapticsSettingsContainer = Setting(Strings.SettingsHaptics, view.enableHaptics = Switch()),
                        view.socialIconContainer = SocialWidgets.Links.Build()
                    )
                    .With(RemoteSwitches.Shows(RemoteSwitches.NameEditing, view.changeNameButton))
                    .Spaced(Space.Small)
            );
        });

    /// <summary>
    /// The frame rate is a button whose label is stored and rewritten, while quality and resolution
    /// are dropdowns. Resolution has no table of words here, unlike the other two.
    /// </summary>
    static Template<GraphicsSettingsViewModel> Graphics =>
        new(view =>
        {
            // Maps each limit to its label. A new FpsLimit value needs an entry here to have
            // words.
            view.fpsLimitStrings = new()
            {
                [FpsLimit.Auto] = Strings.SettingsFrameRateAuto,
                [FpsLimit.Fps30] = Strings.SettingsFrameRate30,
                [FpsLimit.Fps60] = Strings.SettingsFrameRate60,
            };
            // The keys are plain strings, so they have to match the names of the quality levels
            // exactly. The compiler notices a renamed FpsLimit value above, but not a renamed
            // level here.
            view.qualityStrings = new()
            {
                ["Low"] = Strings.SettingsQualityLow,
                ["Medium"] = Strings.SettingsQualityMedium,
                ["High"] = Strings.SettingsQualityHigh,
            };
            return Column(
                Setting(
                    Strings.SettingsFrameRate,
                    view.fpsLimitButton = SecondaryButton(view.fpsLimitLocText = ButtonText().Localised())
                        .Small()
                        .Size(ControlWidth, Sizes.Touch)
                        .Hug()
                ),
                Setting(
                    Strings.SettingsQuality,
                    view.qualityDropdown = Widgets.DropdownControl.Build().Width(ControlWidth).Hug()
                ),
                Setting(
                    Strings.SettingsResolution,
                    view.resolutionDropdown = Widgets.DropdownControl.Build().Width(ControlWidth).Hug()
                ),
                Paragraph(Strings.SettingsGraphicsHint)
            );
        });

    /// <summary>
    /// The sliders are created without a range or a value, so those have to come from the slider's
    /// defaults or from the view.
    /// </summary>
    static Template<AudioSettingsViewModel> Audio =>
        new(view =>
            Column(
                Volume(Icons.Sound, Strings.SettingsMasterVolume, view.masterVolumeSlider = SliderBar()),
                Volume(Icons.Music, Strings.SettingsMusicVolume, view.musicVolumeSlider = SliderBar()),
                Volume(Icons.Bell, Strings.SettingsEffectsVolume, view.sfxVolumeSlider = SliderBar())
            )
        );

    public static Template<MatchSettingsViewModel> Match =>
        new(view =>
        {
            // Kept in a local step because the view needs both the state button and the button
            // inside it. The layout below takes the inner one, so the two fields describe one
            // control and must come from the same build.
            view.surrenderGameVisual = StateButton(Strings.SettingsSurrender).Dangerous();
            return Column(
                    Medallion(Icon(Icons.Flag, 84).Tint(Palette.Blood)),
                    Paragraph(Strings.SettingsSurrenderHint),
                    view.surrenderGameButton = view.surrenderGameVisual.button
                )
                .Spaced(Space.Large)
                .Align(Anchor.Centre);
        });

    /// <summary>
    /// The inner assignment runs first: the label is stored, then wrapped in a button that is
    /// stored as well. Layout passes these buttons to the copied notice, and the text arrives later
    /// through the label.
    /// </summary>
    static Template<CopyableLocaliseTextViewModel> CopyableLine =>
        new(view => view.button = Copyable(view.locText = Caption().Plain().OneLine().Localised()));

    /// <summary>For telling support about the match that goes on beneath.</summary>
    static Template<MatchIdViewModel> MatchId =>
        new(view =>
            view.copyButton = Copyable(
                    Row(Caption(Strings.SettingsMatch), view.idText = Caption().Plain().OneLine()).Spaced(Space.Tiny)
                )
                .Named("Match ID")
        );

    /// <summary>
    /// Makes the whole row pressable, text and icon together, at a fixed height. It does no copying
    /// itself; callers store the returned button so that the copying can be tied to it.
    /// </summary>
    static Button Copyable(ISceneNode text) =>
        Row(text, Icon(Icons.Copy, Space.Large).Tint(Palette.Faint))
            .Spaced(Space.Small)
            .Align(Anchor.Centre)
            .Height(Sizes.Icon)
            .Clickable(Shapes.Rounded);

    /// <summary>
    /// Fills the view for both variants. Without a match the id is null, and that null is handed on
    /// as it is to the column of lines and to the copied notice.
    /// </summary>
    static Canvas Layout(SettingsScreenViewModel view, Image ground, MatchIdViewModel? matchId = null)
    {
        (view.userIdLocString, view.gameVersionLocString, view.serverLocString) = (
            Strings.SettingsPlayerId,
            Strings.SettingsVersion,
            Strings.SettingsServer
        );
        (view.selectedSprite, view.unselectedSprite) = (Surfaces.ChosenTab, Surfaces.Tab);
        // The panels lie in one box on top of each other, so just one should be visible at a time.
        // General starts shown and the rest hidden.
        var panels = Box(
            view.generalSettings = General.Build(),
            view.graphicsSettings = Graphics.Build().Hidden(),
            view.audioSettings = Audio.Build().Hidden(),
            view.matchSettings = Match.Build().Hidden()
        );
        // Needs the panels from above, since each category points at the object to show. The order
        // here is the order of the tabs, because the row of buttons is made from this list. Match
        // is kept out of the frontend and General out of a match, so the two take turns at the
        // front: General, Graphics, Audio in one case and Match, Graphics, Audio in the other.
        view.categories =
        [
            Category(SettingsCategory.Match, Strings.SettingsMatch, view.matchSettings) with
            {
                VisibleInFrontend = false,
            },
            Category(SettingsCategory.General, Strings.SettingsGeneral, view.generalSettings) with
            {
                VisibleInMatch = false,
            },
            Category(SettingsCategory.Graphics, Strings.SettingsGraphics, view.graphicsSettings),
            Category(SettingsCategory.Audio, Strings.SettingsAudio, view.audioSettings),
        ];

        // Set before the panel, because the header, the quit button's way back and the dismissing
        // ground all refer to it.
        view.closeButton = BareButton(Icons.Close);
        // The version and server lines start at width 0 and grow alike, so they share the row
        // evenly whatever the length of their texts.
        var panel = DialogPanel(
            Header(Strings.SettingsTitle, right: view.closeButton),
            Row(view.categories.Select(category => category.Button)).Spaced(Space.Small),
            panels.Height(PanelHeight),
            // Where there is no such button, it is the back key that leads to quitting.
            view.quitGameButton = SecondaryButton(Strings.SettingsQuit, Icons.Exit)
                .Final()
                .With(new WayBack(view.closeButton)),
            Column(
                    view.userIdLocText = CopyableLine.Build(),
                    matchId,
                    Row(
                        view.gameVersionLocText = CopyableLine.Build().Width(0).Grow(),
                        view.serverLocaliseText = CopyableLine.Build().Width(0).Grow()
                    )
                )
                .Spaced(0)
        );
        // A press on the ground goes through the close button's own submit, so both ways of
        // closing run the same steps. The legal page is added as a child beside the panel and so
        // can cover it instead of taking room in its column.
        return Modal(ground.Dismissing(view.closeButton.OnSubmit), panel)
            .With(new SettingsLocalizationInitializer { provider = view.graphicsSettings.terms })
            .WithChildren(
                view.legalPanelRoot = (view.legalScreen = Legal.Build()).Hidden().SceneObject,
                Widgets.CopiedNotice(
                    view.userIdLocText.button,
                    view.gameVersionLocText.button,
                    view.serverLocaliseText.button,
                    matchId?.copyButton
                )
            );
    }

    /// <summary>
    /// Takes a finished slider so that the caller can store it in its view while laying out the
    /// row.
    /// </summary>
    static SceneObject Volume(Sprite icon, Words name, Slider slider) =>
        Panel(Row(Icon(icon).Tint(Palette.Brass), Heading(name)), slider).Spaced(0);

    /// <summary>
    /// Makes the entry and its tab together, so that a panel and the button that selects it cannot
    /// drift apart.
    /// </summary>
    static SettingsScreenViewModel.Category Category(SettingsCategory type, Words name, Component panel)
    {
        // The same surface is drawn in the tab and stored in the category, which lets the view
        // swap the chosen and unchosen sprites on it. It starts unchosen.
        var face = Surface(Surfaces.Tab).Fill();
        // Width 0 with growth makes the visible tabs share the row evenly: with three shown, each
        // gets a third of what the gaps leave.
        return new(
            type,
            panel.SceneObject,
            Stack(face, Figure(name)).Height(Sizes.Touch).Width(0).Grow().Clickable(),
            face
        );
    }
}
