using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The controls around the board: the opponent and the standings above it, the player's own below.</summary>
public static partial class MatchHud
{
    const float Edge = Space.Medium;
    const float BarHeight = 144;
    const float BottomInset = 36;

    /// <summary>How far down the phases stand, under the score.</summary>
    public const float SecondRow = Edge + BarHeight + Space.Small;
    const float StripHeight = 54;
    const float EndTurnWidth = 408;

    /// <summary>How high the player's hand reaches.</summary>
    const float HandTop = 492;

    /// <summary>From the edge to the end of the phases.</summary>
    const float AwayWidth = 732;

    /// <summary>Builds the controls and wires them into the screen.</summary>
    public static Canvas Canvas(MatchScreenViewModel screen, Button settingsButton)
    {
        var blood = screen.playerBlood = PlayerBlood.Build();
        var endTurn = EndTurnButton.Build();
        var endTurnArea = Box(endTurn).Size(EndTurnWidth, BarHeight).At(Anchor.BottomRight, Edge, BottomInset).Fades();
        screen.hiddenWorldHud = new() { bloodContainer = blood.SceneObject, endTurnContainer = endTurnArea };
        screen.phaseControls = PhaseControls(endTurn);
        screen.lowTimeScreenPulse = LowTimePulse(endTurn.timer);
        var notices = Notices(screen);

        return Layer(
                Layers.Bars,
                screen.lowTimeScreenPulse,
                Portrait(
                    Settings(settingsButton, screen),
                    Above(screen),
                    screen.playerStatus = PlayerPlate(),
                    screen.matchOverlay = Overlay.Build(),
                    blood.At(Anchor.BottomLeft, 348, BottomInset),
                    screen.turnControls = Undo.Build()
                        .At(Anchor.BottomRight, Edge + EndTurnWidth + Space.Medium, BottomInset + 18),
                    endTurnArea,
                    screen.phaseControls,
                    screen.replayControls = Replay.Build(),
                    notices
                ),
                TutorialOverlays.MatchPopups(screen.ftuePopupControllerViewModel = new(), endTurnArea),
                screen.matchEnd = Result.Build()
            )
            .With(screen.hiddenWorldHud, screen.ftuePopupControllerViewModel)
            .Named(nameof(MatchHud));
    }

    /// <summary>The rival speaks under their plate, over the place's name and the phases, and so covers no card.</summary>
    public static SceneObject RivalSpeech() =>
        Portrait(
            Speeches
                .Strip("opponent", AwayWidth, StripHeight + Space.Small)
                .At(Anchor.TopLeft, Edge, SecondRow - Space.Tiny)
        );

    /// <summary>The settings stand below the controls at the top, or among them where a match leaves a gap there.</summary>
    static SceneObject Settings(Button button, MatchScreenViewModel screen)
    {
        var face = Surface(Surfaces.Secondary).Hidden();
        return Box(face, button.Fill())
            .Size(Sizes.Touch)
            .At(Anchor.TopRight, Edge, GapFiller.Below)
            .With(new GapFiller(screen, face.SceneObject));
    }

    static SceneObject Above(MatchScreenViewModel screen) =>
        Box(
            screen.opponentStatus = OpponentPlate(screen.opponentBlood = OpponentBlood.Build()),
            screen.scoringViewModel = Scores.Build().At(Anchor.Top, y: Edge),
            screen.phaseProgress = Phases.Build().At(Anchor.Top, y: SecondRow),
            // Its edge reaches under the stake's, which counts there.
            screen.opponentPreVis = BareButton(Icons.Eye)
                .At(Anchor.TopRight, Edge + Sizes.Touch, Edge + BarHeight - Space.Small),
            screen.stakeButton = Stake.Build(),
            LocationChip(screen).At(Anchor.TopLeft, Edge, SecondRow - Space.Tiny),
            screen.opponentPreVisCaption = RivalOptionsHint()
        );

    /// <summary>
    /// It takes the place of the phases, and so covers no card. Only its words fade, so that they never mix with those
    /// underneath, and they stay long enough to be read after a short click.
    /// </summary>
    static SceneObject RivalOptionsHint()
    {
        var words = Caption(Strings.HudRivalOptions).Tint(Palette.Text).Centred().Grow();
        return Row(words)
            .On(Shapes.Pill, Palette.Deep)
            .Size(ScoresWidth, StripHeight)
            .At(Anchor.Top, y: SecondRow)
            .ComesAndGoes(
                [Animate.Alpha.Of(words).From(0).To(1, Pace.Quick)],
                [Animate.Alpha.Of(words).From(1).Hold(1.5f).To(0, Pace.Quick)]
            )
            .Hidden();
    }

    static LocationNameplateViewModel LocationChip(MatchScreenViewModel screen)
    {
        screen.locationButton = Box().Fill().Named("Location").Clickable(Shapes.Pill);
        screen.locationButton.Clicked.Subscribe(_ =>
            screen.matchLocationDescriptionViewModel.DoTweenSetActive(true).Forget()
        );
        var name = Row(
                screen.locationInfoIcon = Icon(Icons.Info, 36).Tint(Palette.Brass).SceneObject,
                screen.locationName = Figure(size: 30).Shrinking(22).Grow().FromServer()
            )
            .Spaced(Space.Tiny)
            .Pad(Space.Medium, 0)
            .Fill()
            .Ghost();
        return screen.locationNameplate = MatchWorld.Nameplate(
            screen.locationButton,
            name,
            300,
            StripHeight + Space.Small
        );
    }

    static Template<ReplayControlViewModel> Replay =>
        new(view =>
        {
            (view.playSprite, view.pauseSprite) = (Icons.Play, Icons.Pause);
            view.playReplayButton = IconButton(Icons.Play, Surfaces.Primary);
            view.playImage = view
                .playReplayButton.GetComponentsInChildren<Image>(includeInactive: true)
                .Find(image => image.Sprite == Icons.Play);
            return Box(
                view.root = Row(
                        view.updateIndexText = Figure().Grow(),
                        view.restartReplayButton = IconButton(Icons.Refresh),
                        view.playReplayButton,
                        view.nextActionButton = IconButton(Icons.Skip),
                        view.endReplayButton = IconButton(Icons.Exit)
                    )
                    .Spaced(Space.Small)
                    .Pad(Space.Small, 0)
                    .On(Surfaces.Panel)
                    .Size(552, BarHeight + Space.Medium)
                    .At(Anchor.BottomRight, Space.Small, BottomInset - Space.Small)
                    .Hidden()
            );
        });

    /// <summary>Takes the place of the retreat or the stake, in a match without it, and then has a face like theirs.</summary>
    sealed class GapFiller(MatchScreenViewModel screen, SceneObject face) : Component
    {
        public const float Below = Edge + BarHeight - Space.Small;
        const float StakeMiddle = Edge + Sizes.Touch + Space.Medium + BarHeight / 2;

        (bool Retreat, bool Stake) shown = (true, true);

        protected override void OnLateUpdate()
        {
            var now = (
                screen.phaseControls?.resignButton is { SceneObject.ActiveSelf: true },
                screen.stakeButton?.root is { ActiveSelf: true }
            );
            if (now == shown)
                return;

            shown = now;
            face.SetActive(now != (true, true));
            this.At(
                Anchor.TopRight,
                now is (true, false) ? StakeMiddle - Sizes.Touch / 2 : Edge,
                now is (true, true) ? Below : Edge
            );
        }
    }

    static T OnStrip<T>(this T node)
        where T : ISceneNode => node.On(Shapes.Pill, Palette.Deep.WithAlpha(0.8f));

    /// <summary>The glow with which the tutorial points at a control.</summary>
    static SceneObject TutorialGlow() => Highlight(Palette.Lamp).Glimmers().Hidden().SceneObject;

    /// <summary>Names a control for the tutorial, which anchors its pop-ups to it and lifts it above the darkened screen.</summary>
    static T KnownAs<T>(this T node, string id)
        where T : ISceneNode => node.With(new FtuePopupAnchor { Id = id }, new FtueDarkenMoveInHierarchy { Id = id });
}
