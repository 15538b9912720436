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
    const float EndTurnWidth = WideTable.ColumnWidth;
    const float ChipWidth = 300;

    /// <summary>How high the player's hand reaches.</summary>
    const float HandTop = 492;

    /// <summary>Where the column of a wide table is free above the end-turn button and the phases, and below the rival's plate.</summary>
    const float AbovePhases = BarHeight + StripHeight + 2 * Space.Medium;
    const float BelowPlate = BarHeight + Space.Small;

    /// <summary>From the edge to the end of the phases.</summary>
    const float AwayWidth = 732;

    /// <summary>Builds the controls and wires them into the screen.</summary>
    public static Canvas Canvas(MatchScreenViewModel screen, Button settingsButton)
    {
        var blood = screen.playerBlood = PlayerBlood.Build();
        var endTurn = EndTurnButton.Build();
        var endTurnArea = Box(endTurn.SeenWhile(() => !IsWayClosed()))
            .Size(EndTurnWidth, BarHeight)
            .Stands(tall: new(Anchor.BottomRight, Edge, BottomInset), beside: new(Anchor.BottomRight))
            .Fades();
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
                    screen.playerStatus = PlayerPlate(screen),
                    // The tutorial lifts the blood out of it, which keeps its place there.
                    Box(blood.At(Anchor.Centre))
                        .SeenWhile(() => IsPlayed(screen) && !IsInWayOfHand(screen))
                        .Size(BarHeight)
                        .Stands(
                            tall: new(Anchor.BottomLeft, 348, BottomInset),
                            beside: new(Anchor.BottomRight, (EndTurnWidth - BarHeight) / 2, AbovePhases)
                        ),
                    screen.turnControls = Undo.Build()
                        .Stands(
                            tall: new(Anchor.BottomRight, Edge + EndTurnWidth + Space.Medium, BottomInset + 18),
                            beside: new(Anchor.BottomRight, 0, AbovePhases + 18)
                        ),
                    endTurnArea,
                    screen.phaseControls,
                    screen.replayControls = Replay.Build(),
                    notices
                ),
                TutorialOverlays.MatchPopups(screen.ftuePopupControllerViewModel = new(), endTurnArea),
                screen.matchEnd = Result(screen).Build()
            )
            .With(screen.hiddenWorldHud, screen.ftuePopupControllerViewModel)
            .Named(nameof(MatchHud));

        bool IsWayClosed() =>
            endTurn.Model is { GameFinished: true } model
            && (!model.CanPress || screen.replayControls!.root!.ActiveSelf);
    }

    /// <summary>The rival speaks under their plate, over the place's name and the phases, and so covers no card.</summary>
    public static SceneObject RivalSpeech()
    {
        var speech = Speeches.Strip("opponent", AwayWidth, StripHeight + Space.Small);
        return Portrait(speech.UnderRival(speech.text!));
    }

    /// <summary>The settings stand below the controls at the top, or among them where a match leaves a gap there.</summary>
    static SceneObject Settings(Button button, MatchScreenViewModel screen)
    {
        var face = Surface(Surfaces.Secondary).Hidden();
        return Box(face, button.Fill()).Size(Sizes.Touch).With(new GapFiller(screen, face.SceneObject));
    }

    /// <summary>Lays a strip under the rival's plate, and over the phases where they are there.</summary>
    static T UnderRival<T>(this T strip, Label words)
        where T : ISceneNode =>
        strip.Stands(
            tall: part =>
            {
                words.OneLine();
                part.Size(AwayWidth, StripHeight + Space.Small).At(Anchor.TopLeft, Edge, SecondRow - Space.Tiny);
            },
            wide: part =>
            {
                words.Wrapping();
                part.Size(WideTable.ColumnWidth, 2 * StripHeight + Space.Small)
                    .BesideTable(Anchor.TopLeft, y: BelowPlate);
            }
        );

    static SceneObject Above(MatchScreenViewModel screen) =>
        Box(
            screen.opponentStatus = OpponentPlate(screen),
            screen.scoringViewModel = Scores
                .Build()
                .Stands(
                    tall: new(Anchor.Top, Y: Edge),
                    beside: new(Anchor.TopLeft, 0, WideTable.HalfDepth - BarHeight / 2)
                )
                .Ghost()
                .SeenWhile(() => !IsInWayOfHand(screen)),
            screen.phaseProgress = Phases
                .Build()
                .SeenWhile(() => IsPlayed(screen) && !IsInWayOfHand(screen))
                .Stands(
                    tall: new(Anchor.Top, Y: SecondRow),
                    beside: new(Anchor.BottomRight, 0, BarHeight + Space.Medium)
                ),
            // Its edge reaches under the stake's, which counts there.
            screen.opponentPreVis = BareButton(Icons.Eye)
                .Stands(
                    tall: new(Anchor.TopRight, Edge + Sizes.Touch, Edge + BarHeight - Space.Small),
                    beside: new(Anchor.TopLeft, PlateWidth, (BarHeight - Sizes.Touch) / 2)
                ),
            screen.stakeButton = Stake.Build(),
            LocationChip(screen)
                .Stands(
                    tall: part => part.At(Anchor.TopLeft, Edge, SecondRow - Space.Tiny).Scaled(1),
                    wide: part =>
                        part.BesideTable(Anchor.TopRight, y: BarHeight + Space.Medium)
                            .Scaled(WideTable.ColumnWidth / ChipWidth)
                ),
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
            .Stands(tall: new(Anchor.Top, Y: SecondRow), beside: new(Anchor.TopLeft, 0, BelowPlate))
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
            ChipWidth,
            StripHeight + Space.Small
        );
    }

    static Template<ReplayControlViewModel> Replay =>
        new(view =>
        {
            const float ReplayWidth = 552;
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
                    .Size(ReplayWidth, BarHeight + Space.Medium)
                    .Stands(
                        tall: part => part.At(Anchor.BottomRight, Space.Small, BottomInset - Space.Small).Scaled(1),
                        wide: part => part.BesideTable(Anchor.BottomRight).Scaled(WideTable.ColumnWidth / ReplayWidth)
                    )
                    .Hidden()
            );
        });

    /// <summary>
    /// Takes the place of the retreat or the stake, in a match without it, and then has a face like theirs, as it has beside
    /// them at a wide table.
    /// </summary>
    sealed class GapFiller(MatchScreenViewModel screen, SceneObject face) : Component
    {
        const float Below = Edge + BarHeight - Space.Small;
        const float StakeMiddle = Edge + Sizes.Touch + Space.Medium + BarHeight / 2;

        (bool Retreat, bool Stake, bool IsWide)? shown;

        protected override void OnLateUpdate()
        {
            var now = (
                Retreat: screen.phaseControls?.resignButton is { SceneObject.ActiveSelf: true },
                Stake: screen.stakeButton?.root is { ActiveSelf: true },
                IsWide: WideTable.IsLaid
            );
            if (now == shown)
                return;

            shown = now;
            face.SetActive(now != (true, true, false));
            if (now.IsWide)
                this.BesideTable(Anchor.TopRight, now.Retreat ? 0 : Sizes.Touch + Space.Medium);
            else
                this.At(
                    Anchor.TopRight,
                    now is (true, false, _) ? StakeMiddle - Sizes.Touch / 2 : Edge,
                    now is (true, true, _) ? Below : Edge
                );
        }
    }

    /// <summary>For what tells of the round. Of a match that is over, only the score is left before its result is told.</summary>
    static T EndsWithMatch<T>(this T part, MatchScreenViewModel screen)
        where T : ISceneNode => part.SeenWhile(() => IsPlayed(screen));

    static bool IsPlayed(MatchScreenViewModel screen) =>
        screen.phaseControls!.endTurnButton!.Model?.GameFinished != true;

    /// <summary>
    /// For what has nothing to say yet, and at a wide table stands where the opening hand lies, until that has joined the fan.
    /// </summary>
    static bool IsInWayOfHand(MatchScreenViewModel screen) =>
        WideTable.IsLaid
        && screen.playerHand is { } hand
        && (hand.Model is { Mulligan: true } || hand.mulliganBackdrop.DoTweenIsActiveSelf());

    static T OnStrip<T>(this T node)
        where T : ISceneNode => node.On(Shapes.Pill, Palette.Deep.WithAlpha(0.8f));

    /// <summary>The glow with which the tutorial points at a control.</summary>
    static SceneObject TutorialGlow() => Highlight(Palette.Lamp).Glimmers().Hidden().SceneObject;

    /// <summary>Names a control for the tutorial, which anchors its pop-ups to it and lifts it above the darkened screen.</summary>
    static T KnownAs<T>(this T node, string id)
        where T : ISceneNode => node.With(new FtuePopupAnchor { Id = id }, new FtueDarkenMoveInHierarchy { Id = id });
}
