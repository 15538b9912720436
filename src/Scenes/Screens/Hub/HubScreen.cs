/*
 * Assembles the hub's scene: the player's standing at the top, the play row at the foot, shortcuts
 * at the sides, and the location drawer over them. Scene is the entry: it makes the two holders
 * and the list of what the drawer hides, lets Screen fill them, and then passes the same objects
 * to LocationDrawer.Build. That order matters, as the drawer takes over what Screen has prepared.
 * The private helpers each build one piece of the layout, while PlayButton is public because the
 * drawer builds its own play area from it.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes.Map;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The home screen: the player's standing above the city, and the play button below it.</summary>
public static class HubScreen
{
    /// <summary>
    /// Shared by the play, invalid deck and no lives buttons, so that the play row keeps its height
    /// whichever one of them shows.
    /// </summary>
    const float PlayHeight = 168;

    /// <summary>The room between the shortcuts of a tall window.</summary>
    const float ReminderWidth = Sizes.ContentWidth - 2 * (Sizes.Button + Space.Medium);

    /// <summary>How far the dark behind the bars takes to fade out.</summary>
    const float Dusk = 150;

    /// <summary>A box of any size, which fades out on all sides.</summary>
    static readonly Sprite SoftBox = Sprite.Paint(
        2 * Dusk,
        2 * Dusk,
        canvas =>
            canvas.Disc(Dusk, Dusk, Dusk, Brush.Radial(Dusk, Dusk, Dusk, Colour.White, Colour.White.WithAlpha(0))),
        new Vector4(Dusk)
    );

    /// <summary>
    /// The steps depend on each other: the reminder gives the first entry of the hidden list,
    /// Screen adds the others, the loader needs the built screen's selection panel, and the drawer
    /// comes last with the list and both holders.
    /// </summary>
    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Frontend,
            scene =>
            {
                // Each holder is used twice: Screen ties it to an area through ClearedBy, and the
                // drawer gets it as its topArea or bottomArea. With a fresh holder in either place
                // the drawer would have no hold on the hub's areas.
                var (top, bottom) = (new CanvasGroupUITagHolder(), new CanvasGroupUITagHolder());
                var upgradeReminder = CardUpgrades.Available.Build();
                // The drawer's place tells its story where the reminder is.
                List<SceneObject> hidden = [upgradeReminder.button!.SceneObject];
                // Building the screen also adds the play area and both groups of shortcuts to the
                // hidden list, which makes four entries with the reminder's button.
                var screen = Screen(top, bottom, upgradeReminder, hidden).Build();
                var loader = new FrontendLocationLoader
                {
                    changeModelType = ChangeModelType.Transition,
                    locationSelectionScreenView = screen.locationSelectionScreen,
                    locationStoryScreenView = LocationPanels.Story.Build(),
                };
                // Set on the hub's own button and not in the PlayButton template, so the drawer's
                // play area, built from the same template, does not get it here.
                screen.playArea!.button!.LeadsToTutorialMatches();
                // The story panel covers its parent, so it goes in as a child of the whole screen,
                // and the loader that holds a reference to it sits on that screen. The drawer is a
                // canvas of its own beside the screen, not a part of it.
                scene.Add(
                    new SceneObject("Installers", new FrontendInstaller(), new GroupInstaller()),
                    screen.WithChildren(loader.locationStoryScreenView).LoadedBy(loader),
                    LocationDrawer.Build(hidden, top, bottom),
                    RankMessage(),
                    SeasonScreens.Transition(),
                    new SceneObject(
                        "Upgrade reminder loader",
                        new CardUpgradeAvailableLocationLoader { viewModel = upgradeReminder }
                    )
                );
            }
        );

    /// <summary>
    /// Each Build gives a separate play area, one for the hub and one for the drawer. The view
    /// model receives the wording for every state up front, and the play button is the only one of
    /// the three that starts visible. A caller that wants other words must set them after Build,
    /// because they are assigned here while building, as LocationDrawer.PlayRow does with
    /// playLocString.
    /// </summary>
    public static Template<LocationPlayAreaViewModel> PlayButton =>
        new(view =>
        {
            (view.playLocString, view.playLevelLocString, view.enterLocString) = (
                Strings.HubPlay,
                Strings.HubPlayLevel,
                Strings.HubEnter
            );
            (view.createPrivateLocString, view.joinPrivateLocString) = (Strings.HubCreateDuel, Strings.HubJoinDuel);
            (view.claimLocString, view.rejoinLocString) = (Strings.HubClaim, Strings.HubRejoin);
            (view.startingLocString, view.offlineLocString) = (Strings.HubStarting, Strings.HubOffline);
            (view.deckInvalidLocString, view.cardsMissingLocString) = (Strings.HubDeckInvalid, Strings.HubCardsMissing);
            return Stack(
                    view.root = Column(
                        view.button = PrimaryButton(
                                view.playLocText = ButtonText(Strings.HubPlay).FontSized(TypeSize.Display).Localised()
                            )
                            .Height(PlayHeight)
                            .Sounding(Sounds.Play),
                        view.deckInvalidButton = SecondaryButton(
                                Icon(Icons.Warning, 54),
                                view.deckInvalidLocText = ButtonText(Strings.HubDeckInvalid).Localised()
                            )
                            .Height(PlayHeight)
                            .Hidden(),
                        view.noLivesButton = SecondaryButton(
                                Column(
                                        ButtonText(Strings.ChronicleNoLives).Centred(),
                                        view.nextLife = Widgets
                                            .Countdown.Build()
                                            .Also(timer => timer.timeString = Strings.ChronicleLivesRefill)
                                    )
                                    .Spaced(0)
                                    .Align(Anchor.Centre)
                            )
                            .Height(PlayHeight)
                            .Hidden()
                    )
                )
                .Tagged(Tags.Play);
        });

    static Template<FrontendScreenViewModel> Screen(
        CanvasGroupUITagHolder top,
        CanvasGroupUITagHolder bottom,
        ISceneNode upgradeReminder,
        List<SceneObject> hiddenByDrawer
    ) =>
        new(view =>
        {
            // Built before the layout, because the current deck's tile in the bottom row needs it,
            // while the drawer itself is placed later as a child of the layer to cover the screen.
            var decks = DeckChoice.Decks.Build();
            view.playArea = PlayButton.Build().Grow();
            // The button that reports an invalid deck doubles as the way to choose another one, so
            // no further button is made for it.
            view.deckSelectionButton = view.playArea.deckInvalidButton;
            // Kept in a variable of its own because the remote switch below shows or hides this
            // shortcut alone, not the group that it stands in.
            var tasks = Shortcut(Icons.Tasks, Strings.HubTasks, view.dailyTasksCta = Widgets.CallToAction.Build())
                .Opens(Routes.DailyTasks)
                .Tagged(Tags.Tasks);
            var errands = Shortcuts(
                Anchor.TopLeft,
                tasks,
                Shortcut(Icons.People, Strings.LobbyShort).Opens(Routes.PrivateGame)
            );
            // The first of these has no route: it goes to the view model as locationSelectionBtn,
            // since the list of places is a panel of this same screen. The chronicle has a route
            // of its own and needs only its badge in the view model.
            var places = Shortcuts(
                Anchor.TopRight,
                view.locationSelectionBtn = Shortcut(Icons.Map, Strings.HubPlaces).Tagged(Tags.SelectionLocation),
                Shortcut(Icons.Book, Strings.LocationChronicle, view.chronicleCta = Widgets.CallToAction.Build())
                    .Opens(Routes.Chronicles)
            );
            // These are added to the caller's list and do not replace it, since that already holds
            // the reminder's button. Anything new on the hub that should make room for the drawer
            // belongs here, unless it lies in an area that a holder already clears.
            hiddenByDrawer.AddRange([view.playArea.SceneObject, errands, places]);
            return Layer(
                Layers.Screen,
                PageColumn(
                    Column(
                            NightBehindBars(),
                            Row(Profile(view).Width(0).Grow(), Bars.Top()),
                            Row(
                                view.seasonWidget = ProgressWidgets.SeasonButton.Build().Width(0),
                                view.collectionLevel = ProgressWidgets.CollectionLevelButton.Build().Width(0)
                            ),
                            Row(ShortcutSpace(errands), Spacer(), Reminder(upgradeReminder), ShortcutSpace(places))
                                .Align(Anchor.Top)
                                .With(RemoteSwitches.Shows(RemoteSwitches.Tasks, tasks))
                        )
                        .ClearedBy(top),
                    Spacer(),
                    Column(
                            // Low over the water, where the fewest names of places are.
                            view.dailyTasksWidgetContainer = ProgressWidgets.TaskLines.Build(),
                            Row(
                                    view.frontendDeckSelection = DeckChoice.Current(decks),
                                    view.playArea,
                                    view.rankedButton = LocationDrawer.RankedButton.Build()
                                )
                                .With(new MapCover())
                        )
                        .Spaced(Space.Small)
                        .Pad(0, 0, 0, Space.Medium)
                        .ClearedBy(bottom),
                    Bars.NavigationSpace()
                ),
                decks,
                view.locationSelectionScreen = LocationPanels.Selection.Build(),
                // The map is the picture, so the chosen place only adds its sounds.
                view.matchBackground = Part(new MatchBackgroundViewModel())
            );
        });

    /// <summary>It is a part of the bars, so that it comes and goes with them.</summary>
    static SceneObject NightBehindBars() =>
        Box(Shape(SoftBox, MapScene.Night).Fill(new Padding(-Dusk)))
            .Dock(Anchor.Top, MapScene.HeaderHeight, inset: -Space.Large, margin: -Space.Margin)
            .With(new MapCover());

    /// <summary>
    /// Fades an area out, to leave the city in view, whenever its holder hides it. So it does until the drawer's first
    /// model, which may have the private lobby in the area's place.
    /// </summary>
    static SceneObject ClearedBy(this SceneObject area, CanvasGroupUITagHolder holder)
    {
        (holder.container, holder.useCanvasGroupAlpha, holder.SelfHide) = (area, false, true);
        // The holder refers to one container only, so each area needs its own: a second call with
        // the same holder would overwrite the first area.
        return area.Fades().With(holder);
    }

    /// <summary>
    /// The nameplate with its badge, as one button that opens the customisation screen. The badge
    /// lies in a box of touch size at the left, over the portrait's side, and does not widen the
    /// nameplate.
    /// </summary>
    static Button Profile(FrontendScreenViewModel view)
    {
        view.playerNameplate = Widgets.Nameplate.Build();

        // The search and the match show the same portrait next.
        var portrait = view.playerNameplate.profileImage!;
        (portrait.persistLastAsset, portrait.persistId) = (true, nameof(Profile));
        // The stack takes the method's name, and so does the portrait's persistId above, so
        // renaming the method changes both.
        return Stack(
                view.playerNameplate,
                Box(view.playerProfileCta = Widgets.CallToAction.Build()).Size(Sizes.Touch).At(Anchor.Left)
            )
            .Named(nameof(Profile))
            .Clickable()
            .Opens(Routes.Customisation)
            .Tagged(Tags.Profile);
    }

    /// <summary>Stand below the bars, or beside them where the window has room for that.</summary>
    static SceneObject Shortcuts(Anchor corner, params IEnumerable<Button> buttons) =>
        Column(buttons)
            .Spaced(Space.Small)
            .With(new MapCover())
            .ByRoom(
                (shortcuts, room) =>
                {
                    // With room for a button at the side, the negative x moves the column out past
                    // its corner by its own width and a medium gap, and the y raises it by the
                    // header's height less a small gap. Otherwise it stays in the corner. Both
                    // branches set the position, so neither relies on what an earlier call left.
                    if (room >= Sizes.Button)
                        shortcuts.At(corner, -Sizes.Button - Space.Medium, Space.Small - MapScene.HeaderHeight);
                    else
                        shortcuts.At(corner);
                }
            );

    /// <summary>Stands between the shortcuts, or beyond them where the window has room for that, as the places' pins end there.</summary>
    static SceneObject Reminder(ISceneNode reminder) =>
        Box(
            reminder
                .SceneObject.Width(ReminderWidth)
                .ByRoom(
                    (note, room) =>
                    {
                        // The distance past the edge counts two buttons and three medium gaps,
                        // which leaves the shortcuts' column between the reminder and the screen's
                        // content. Adding ReminderWidth, which is the content width less two
                        // buttons and two gaps, the buttons cancel out: the note moves outside
                        // once the room reaches Sizes.ContentWidth + Space.Medium.
                        var (beyond, top) = (2 * Sizes.Button + 3 * Space.Medium, Space.Small - MapScene.HeaderHeight);
                        if (room >= beyond + ReminderWidth)
                            note.At(Anchor.TopRight, -beyond - ReminderWidth, top);
                        else
                            note.At(Anchor.TopRight);
                    }
                )
        );

    /// <summary>
    /// Holds the place of two shortcuts and the small gap between them, whether they stand in it or
    /// have moved outside. The row therefore keeps its height when the window changes or the tasks
    /// are switched off. A third shortcut in a group would need a taller space.
    /// </summary>
    static SceneObject ShortcutSpace(SceneObject shortcuts) =>
        Box(shortcuts).Size(Sizes.Button, 2 * Sizes.Button + Space.Small);

    /// <summary>A small captioned button at the edge of the map.</summary>
    static Button Shortcut(Sprite icon, Words caption, ISceneNode? badge = null) =>
        Column(Icon(icon).Tint(Palette.BrassLight), Figure(caption, TypeSize.Caption), badge)
            .Spaced(0)
            .Align(Anchor.Centre)
            .Size(Sizes.Button)
            .On(Surfaces.Panel)
            .Clickable();

    static Button Opens(this Button button, string route) => button.With(new NavigationButton { url = route });

    static SceneObject RankMessage()
    {
        // The dialog is built hidden and hangs below the object that carries the loader, which
        // holds both the dialog and its texts. Without a cancel button, confirming is the one
        // choice that the dialog offers.
        var loader = new ReachedRankMessageLocationLoader
        {
            confirmDialogViewModel = ConfirmDialogs.Normal.Build().Hidden(),
            confirmDialogSettings = new()
            {
                TitleLocString = Strings.HubRankMessageTitle,
                DescriptionLocString = Strings.HubRankMessage,
                ConfirmLocString = Strings.HubRankMessageConfirm,
                ShowCancel = false,
            },
        };
        return new SceneObject(nameof(RankMessage), loader).WithChildren(loader.confirmDialogViewModel);
    }
}
