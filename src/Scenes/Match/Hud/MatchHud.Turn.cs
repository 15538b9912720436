/*
 * Builds the controls with which a player ends the turn, takes moves back, follows the phases and
 * retreats. Each template fills the fields of its view model while it lays out the parts, so the
 * view model ends up holding the very nodes on show. MatchHud.Canvas builds the end-turn button
 * first, because PhaseControls keeps a reference to it and the low-time pulse takes its timer.
 * What the button says and shows, and whether it pulses, is looked up by EndTurnButtonState in
 * tables that are filled here.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    const float ClockWidth = 96;

    static Template<EndTurnButtonViewModel> EndTurnButton =>
        new(view =>
        {
            var caption = ButtonText().FontSized(52).Fill().Also(label => label.LineSpacing = -0.15f);
            // Clock and hourglass share one place at the right edge. Both start hidden and are
            // paired with different states below, so they do not cover each other.
            var clock = Figure(size: TypeSize.Title).Size(ClockWidth).At(Anchor.Right, Space.Medium).Hidden();
            var hourglass = Box(Icon(Icons.Hourglass, 48).At(Anchor.Centre).Glimmers(0.3f))
                .Size(60)
                .At(Anchor.Right, Space.Medium)
                .Hidden();

            // This has to come before the next two assignments, which take the button and its
            // image out of the visual.
            view.buttonVisual = StateButton(Box(caption, clock, hourglass).Fill(new Padding(0, 0, 0, Space.Tiny)))
                .Fill()
                .Named("End turn");
            view.button = view
                .buttonVisual.button!.Final()
                .With(new ButtonAudio { audioEventOnPress = Sounds.EndTurnPress, audioEventOnClick = Sounds.EndTurn });
            view.buttonImage = view.buttonVisual.GetComponent<Image>();
            view.buttonLocText = caption.Localised();
            // The timer only writes into the clock's text. It joins the scene through the With
            // call at the end, on the outer box.
            view.timer = new()
            {
                timeText = clock.Localised(),
                timeString = Strings.HudSeconds,
                MaxTimeUnits = UiUtils.TimeUnits.Seconds,
            };
            // The empty list is what the states without a pairing get: neither clock nor
            // hourglass.
            view.activeObjects = new([])
            {
                Pairings =
                {
                    new(EndTurnButtonState.RunningOutOfTime, [clock.SceneObject]),
                    new(EndTurnButtonState.DuringPlayPressedBeforeOpponent, [hourglass]),
                },
            };
            // Keeps the caption clear of the clock or the hourglass while one of them is shown.
            view.locTextRightMarginWithActiveObjects = 72;
            view.onLeaveGameAudio = Sounds.LeaveMatch;
            view.timerLowAudioToggle = new() { startAudio = Sounds.TimerTicking, stopAudio = Sounds.StopTimerTicking };
            GiveCaptions(view);

            // The tutorial id sits on the face alone, so the tooltip and the timer stay where they
            // are when the tutorial lifts the button.
            var face = Box(view.buttonVisual).KnownAs("end_turn_button").Fades();
            view.root = face.Transform;
            // Stands above the button, whose area is BarHeight high, with a gap of Space.Medium.
            // It shares the button's right edge and reaches Sizes.Touch further to the left.
            view.endTurnTooltip = Stack(view.endTurnTooltipText = Paragraph().Localised())
                .Pad(Space.Medium)
                .On(Surfaces.Featured)
                .Width(EndTurnWidth + Sizes.Touch)
                .At(Anchor.BottomRight, y: BarHeight + Space.Medium)
                .Pops()
                .Hidden();

            return Box(face, view.endTurnTooltip).With(view.timer);
        });

    /// <summary>
    /// The outer box keeps its size and is what Canvas positions; only the container inside it is
    /// hidden and pops.
    /// </summary>
    static Template<TurnControlsViewModel> Undo =>
        new(view =>
            Box(
                    view.undoAllButtonContainer = Box(view.undoAllButton = IconButton(Icons.Undo).At(Anchor.Centre))
                        .Pops(0.5f)
                        .Hidden()
                )
                .Size(Sizes.Touch)
        );

    /// <summary>
    /// Four markers of ScoresWidth / 4 without spacing fill the strip exactly. A further phase
    /// needs another divisor in PhaseMarker too.
    /// </summary>
    static Template<PhaseProgressControllerViewModel> Phases =>
        new(view =>
            Row(
                    view.playerTurnsPhase = PhaseMarker(GamePhase.Turns, Strings.HudPhasePlan),
                    view.resolutionPhase = PhaseMarker(GamePhase.Resolution, Strings.HudPhaseReveal),
                    view.endOfTurnPhase = PhaseMarker(GamePhase.EndOfTurn, Strings.HudPhaseEnd),
                    view.scoringPhase = PhaseMarker(GamePhase.Scoring, Strings.HudPhaseScore)
                )
                .Spaced(0)
                .OnStrip()
                .Size(ScoresWidth, StripHeight)
        );

    static void GiveCaptions(EndTurnButtonViewModel view)
    {
        view.roundLocString = Strings.HudRound;
        // States without a pairing read HudEndTurn. RunningOutOfTime is one: the caption stays,
        // while the clock appears beside it and the button pulses.
        view.buttonLocStrings = new(Strings.HudEndTurn)
        {
            Pairings =
            {
                new(EndTurnButtonState.OutOfTime, Strings.HudTimeUp),
                new(EndTurnButtonState.DuringPlayPressedBeforeOpponent, Strings.HudWaiting),
                new(EndTurnButtonState.DuringResolution, Strings.HudResolving),
                new(EndTurnButtonState.DuringScoring, Strings.HudScoring),
                new(EndTurnButtonState.LeaveGame, Strings.HudContinue),
                new(EndTurnButtonState.LeaveGameFtue, Strings.HudContinue),
            },
        };
        view.pulseScaleAmount = 0.05f;
        // False stands for the states not listed, so the button rests while it waits for the
        // opponent or the resolution.
        view.pulsingStates = new(false)
        {
            Pairings =
            {
                new(EndTurnButtonState.DuringPlayCta, true),
                new(EndTurnButtonState.RunningOutOfTime, true),
                new(EndTurnButtonState.LeaveGame, true),
                new(EndTurnButtonState.LeaveGameFtue, true),
            },
        };
    }

    /// <summary>
    /// Takes the finished end-turn button only as a reference, since Canvas places that one itself.
    /// The part fills its parent, so the flag's anchors are measured from the whole area.
    /// </summary>
    static PhaseControlsViewModel PhaseControls(EndTurnButtonViewModel endTurn)
    {
        var view = new PhaseControlsViewModel { endTurnButton = endTurn, resignFtueHighlight = TutorialGlow() };
        // At a wide table the flag leaves the corner free for the settings button, which GapFiller
        // moves to this same offset when the flag is gone. Change both together.
        view.resignButtonVisual = StateButton(Icon(Icons.Flag), view.resignFtueHighlight)
            .Size(Sizes.Touch)
            .Stands(tall: new(Anchor.TopRight, Edge, Edge), beside: new(Anchor.TopRight, Sizes.Touch + Space.Medium))
            .Named("Retreat")
            .KnownAs("resign");
        view.resignButton = view.resignButtonVisual.button;
        return Part(view, view.resignButtonVisual).Fill();
    }

    /// <summary>
    /// Fill and highlight start hidden. The marker settles from 1.2 times its size to 1 along the
    /// curve, which has to be attached to the marker as well as set in the view model.
    /// </summary>
    static PhaseProgressViewModel PhaseMarker(GamePhase phase, LocalisedString name)
    {
        var view = new PhaseProgressViewModel
        {
            phase = phase,
            imageFill = Shape(Shapes.Pill, Palette.Brass.WithAlpha(0.35f)).Hidden(),
            highlight = Shape(Shapes.PillOutline, Palette.BrassLight).Hidden(),
            scaleCurve = new()
            {
                Start = new(1.2f),
                End = Vector3.One,

                // The match waits for it, four times a round.
                curve = new(0.05f),
            },
        };
        return Part(view, view.imageFill, view.highlight, Figure(name, TypeSize.Caption).Fill())
            .With(view.scaleCurve)
            .Size(ScoresWidth / 4, StripHeight);
    }
}
