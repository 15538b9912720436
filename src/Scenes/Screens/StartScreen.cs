/*
 * Builds the start scene: picture, logo, progress and version, with the account choice and two
 * login popups hidden at first. The scene callback builds Screen, gives it to an
 * InitLocationLoader along with the status texts and the intro, and adds screen and intro to the
 * scene. Screen contains AccountChoice, which contains PlatformButtons, which in turn keeps
 * PlatformButton as a template. The buttons of the login popups are gathered on one loginStatus
 * object that lives on the screen itself.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>What the player sees between the splash and the hub.</summary>
public static class StartScreen
{
    /// <summary>
    /// Shared by the progress column and the account choice, which take turns at the foot of the
    /// screen.
    /// </summary>
    const float ActionWidth = 720;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Init,
            scene =>
            {
                // Built before the loader, which looks in it for the loading bar. Single allows
                // exactly one AssetLoadingBarOverlay under the screen, hidden ones included, so
                // adding another or removing the download bar makes the scene fail as it is built.
                var screen = Screen.Build();
                var loader = new InitLocationLoader
                {
                    statusStrings = new(
                        Strings.StartLoggingIn,
                        Strings.StartLoading,
                        Strings.StartLoaded,
                        Strings.StartCheckingForUpdates
                    ),
                    introTimelineSequence = TutorialScenes.Intro(),
                    reconnectingToMatchLoadingString = Strings.StartRejoining,
                    assetLoadingBarOverlay = screen
                        .GetComponentsInChildren<AssetLoadingBarOverlay>(includeInactive: true)
                        .Single(),
                };
                // The intro is added beside the screen, not inside it, and must be the instance
                // that the loader holds.
                scene.Add(screen.LoadedBy(loader), loader.introTimelineSequence);

                // It takes over the splash's picture, which must not blink before the first model.
                loader.canvas?.Enabled = true;
            }
        );

    public static Template<InitScreenViewModel> Screen =>
        new(view =>
        {
            // Created first because the dialogs below put their buttons on it as they are made. It
            // is attached to the whole layer at the end, not to a popup, since both popups start
            // hidden.
            var popups = view.loginStatus = new() { supportEmail = Addresses.Support };
            // The picture lies at the back and the popups in front. The canvas group covers just
            // the portrait between them, so fading it leaves picture and popups as they are. The
            // progress column and the account choice have nearly the same place, 108 and 144 from
            // the bottom, so showing both would make them overlap. The popup for a running login
            // is the box from OnceNoticed: switching that box on hides the dialog inside, then
            // shows it after Shell.UnnoticedWait. The popup for a failed login has no such delay.
            return Layer(
                    Layers.Screen,
                    StartUp.Picture(),
                    view.canvasGroup = Portrait(
                            StartUp.Logo(),
                            Column(
                                    view.spinner = Spinner(96).AlignSelf(Anchor.Centre),
                                    // What is said comes and goes, and the spinner must not move for it.
                                    Stack(view.statusLocText = Paragraph().Tint(Palette.Text).Outlined().Localised())
                                        .Align(Anchor.Top)
                                        .Height(48),
                                    Stack(ConnectionScreens.DownloadBar.Build()).Align(Anchor.Top).Height(84)
                                )
                                .Spaced(Space.Small)
                                .Width(ActionWidth)
                                .At(Anchor.Bottom, y: 108),
                            view.accountRetrieval = AccountChoice
                                .Build()
                                .Width(ActionWidth)
                                .At(Anchor.Bottom, y: 144)
                                .Hidden(),
                            StartUp.Version().At(Anchor.Bottom, y: Space.Margin)
                        )
                        .As<CanvasGroup>(),
                    view.loggingInPopup = OnceNoticed(
                            Dialog(
                                Strings.LoginInProgressTitle,
                                Spinner().AlignSelf(Anchor.Centre),
                                popups.cancelLoginButton = CancelButton()
                            )
                        )
                        .Hidden(),
                    view.loginFailedPopup = Dialog(
                            Strings.LoginFailedTitle,
                            Paragraph(Strings.LoginFailedHint),
                            Row(
                                popups.supportButton = SecondaryButton(Strings.LoginSupport, Icons.Mail),
                                popups.closeButton = PrimaryButton(Strings.LoginFailedClose).LeadsBack()
                            )
                        )
                        .Hidden()
                        .SceneObject
                )
                .With(popups);
        });

    /// <summary>
    /// The name is kept twice, as the label and as its localised text, and both refer to the same
    /// node. The background comes first, so that logo, name and tick are drawn over it.
    /// </summary>
    public static Template<PlatformLoginButtonViewModel> PlatformButton =>
        new(view =>
            view.button = Row(
                    view.backgroundImage = Shape(Shapes.Rounded, Palette.Raised).Fill(),
                    view.logoImage = Picture().Size(Sizes.Icon),
                    view.nameLocText = (view.nameText = Figure()).Localised(),
                    view.connectedContainer = Icon(Icons.Tick).Tint(Palette.Good).SceneObject
                )
                .Align(Anchor.Centre)
                .Height(Sizes.Touch)
                .Clickable(Shapes.Rounded)
        );

    public static Template<PlatformLoginButtonContainerViewModel> PlatformButtons =>
        new(view =>
        {
            // Handed over unbuilt. The column starts empty, and its Transform is where the buttons
            // belong.
            view.template = PlatformButton;
            return view.container = Column().Transform;
        });

    /// <summary>A popup for whoever really has to wait. On a quick line it would only flash by.</summary>
    static SceneObject OnceNoticed(ISceneNode popup) =>
        Box(popup).With(TweenPlayer.OnEnable(Animate.Active.Of(popup).From(false).SetAt(Shell.UnnoticedWait, true)));

    /// <summary>
    /// The caption and the platform buttons share a container, so that they can be hidden together
    /// and leave the new player's button alone. The empty second list means that the choice fades
    /// in but goes without a transition.
    /// </summary>
    static Template<AccountRetrievalViewModel> AccountChoice =>
        new(view =>
            Column(
                    Paragraph(Strings.StartWelcome).Tint(Palette.Text).Outlined(),
                    view.newPlayerButton = PrimaryButton(Strings.StartNewPlayer),
                    view.platformLoginContainer = Column(
                        Caption(Strings.StartHaveAccount).Centred(),
                        view.platformLoginButtons = PlatformButtons.Build()
                    )
                )
                .Spaced(Space.Large)
                .ComesAndGoes([Transitions.FadeIn], [])
        );
}
