/*
 * Lights the marker that belongs to the current phase of the round. The controller's model gives
 * four markers the same current phase, and each marker compares it with the phase set on itself. A
 * plain model change only switches the images, while a transition also plays the scale of the
 * marker whose phase has begun and resets the others.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The phase that a marker compares with its own.</summary>
public sealed record PhaseProgressModel(GamePhase CurrentPhase)
{
    public PhaseProgressModel(GameModel game)
        : this(game.State.Phase) { }
}

/// <summary>A marker that lights up during its phase of the round.</summary>
public sealed class PhaseProgressViewModel : AnimatedViewModel<PhaseProgressModel>
{
    public Image? highlight;
    public Image? imageFill;
    /// <summary>
    /// The marker's own phase. It is compared with the model's CurrentPhase and is not changed
    /// here.
    /// </summary>
    public GamePhase phase;
    public TweenLocalScale? scaleCurve;

    protected override void OnModelChanged(PhaseProgressModel model)
    {
        highlight?.SetActive(model.CurrentPhase == phase);
        imageFill?.SetActive(model.CurrentPhase == phase);
    }

    protected override async Task Transition(PhaseProgressModel newModel)
    {
        // The model is a record and compares by value. Two models in a row with the same phase are
        // equal, so the animation does not play again.
        if (newModel == Model)
            return;

        // Set before the animation, so the marker already holds the new phase while it scales.
        Model = newModel;
        if (scaleCurve is null)
            return;
        // Only the marker whose phase begins is animated and awaited. The others go back to normal
        // size at once, which also undoes the scale left from their own phase.
        if (newModel.CurrentPhase == phase)
            await scaleCurve.Play(forward: true);
        else
            Transform.LocalScale = Vector3.One;
    }
}

/// <summary>The four markers of a round's progress.</summary>
public sealed class PhaseProgressControllerModel(GameModel game)
{
    /// <summary>
    /// All four are built from the same match and hold the same phase. What sets the markers apart
    /// is the phase field of each view.
    /// </summary>
    public PhaseProgressModel PlayerTurnsPhase { get; } = new(game);
    public PhaseProgressModel ResolutionPhase { get; } = new(game);
    public PhaseProgressModel EndOfTurnPhase { get; } = new(game);
    public PhaseProgressModel ScoringPhase { get; } = new(game);
}

/// <summary>Shows how far the round has come.</summary>
public sealed class PhaseProgressControllerViewModel : AnimatedViewModel<PhaseProgressControllerModel>
{
    public PhaseProgressViewModel? playerTurnsPhase;
    public PhaseProgressViewModel? resolutionPhase;
    public PhaseProgressViewModel? endOfTurnPhase;
    public PhaseProgressViewModel? scoringPhase;

    protected override void OnModelChanged(PhaseProgressControllerModel model)
    {
        playerTurnsPhase?.Model = model.PlayerTurnsPhase;
        resolutionPhase?.Model = model.ResolutionPhase;
        endOfTurnPhase?.Model = model.EndOfTurnPhase;
        scoringPhase?.Model = model.ScoringPhase;
    }

    protected override async Task Transition(PhaseProgressControllerModel newModel)
    {
        // The four transitions run side by side, and the model is stored only when the slowest has
        // finished.
        await Wait.All(
            playerTurnsPhase.TransitionTo(newModel.PlayerTurnsPhase),
            resolutionPhase.TransitionTo(newModel.ResolutionPhase),
            endOfTurnPhase.TransitionTo(newModel.EndOfTurnPhase),
            scoringPhase.TransitionTo(newModel.ScoringPhase)
        );
        StoreModel(newModel);
    }
}
