/*
 * Announces the blood of a round by flying a figure across the screen. The model compares the
 * game's last state with its present one to tell whether a round has begun, and Transition uses
 * that to decide if the figure flies. Fly runs two legs, from the start to a display point while
 * growing, then to the blood indicator while shrinking, and ResetLayout hides the figure and puts
 * it back for the next flight.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The blood that a round brings.</summary>
public sealed class IncrementScoreModel(GameModel game)
{
    /// <summary>
    /// With no last state the comparison with null is false, so the first state seen is not a new
    /// round by this test.
    /// </summary>
    public bool IsNewRound { get; } = game.LastState?.GetRoundNumberDisplayed() < game.State.GetRoundNumberDisplayed();
    public bool IsFirstRound { get; } = game.State is { RoundNumber: 0, Phase: not GamePhase.Mulligan };
    public bool IsFtue { get; } = game.IsFtue;
    public NumberChangeModel BloodValue { get; } = new(game.State.GetCurrentBloodGain());
}

/// <summary>Shows a new round's blood as a figure that swells and then flies into the blood indicator.</summary>
public sealed class IncrementScoreViewModel : AnimatedViewModel<IncrementScoreModel>
{
    public Transform? startingPosition;
    public Transform? bloodPosition;
    public Vector3 positionalOffset;
    public NumberChangeViewModel? bloodObject;
    public float scaleIncrease = 1;
    public EasingUtils.CurveParams displayCurve = new();
    public EasingUtils.CurveParams transformCurve = new();

    public void ResetLayout()
    {
        if (bloodObject is not null && startingPosition is { } start)
            (bloodObject.Transform.Position, bloodObject.Transform.LocalScale) = (start.Position, start.LocalScale);
        bloodObject?.SetActive(false);
    }

    protected override void OnModelChanged(IncrementScoreModel model) { }

    protected override async Task Transition(IncrementScoreModel newModel)
    {
        // The first-round flag counts only when it changes: with no earlier model, true starts a
        // flight and false does not, and a second model of the same first round does not repeat
        // it.
        if (bloodObject is not null && (newModel.IsNewRound || newModel.IsFirstRound != (Model?.IsFirstRound ?? false)))
        {
            bloodObject.Model = newModel.BloodValue;
            await Fly(bloodObject.Transform);
        }
        // Runs even when nothing flew, which keeps the figure hidden between rounds. The model is
        // stored last because the check above needs the previous one.
        ResetLayout();
        StoreModel(newModel);
    }

    async Task Fly(Transform figure)
    {
        var start = startingPosition?.Position ?? figure.Position;
        var display = start + positionalOffset;
        // This scale is both where the swelling begins and where the second leg ends.
        var small = figure.LocalScale;
        // The increase is added, not multiplied: with the default of 1, a scale of 0.5 swells to
        // 1.5.
        var large = small + new Vector3(scaleIncrease);

        figure.Position = start;
        figure.SetActive(true);
        await EasingUtils.Ease(displayCurve, t => Pose(start, display, small, large, t), DestroyToken);
        await EasingUtils.Ease(
            transformCurve,
            t => Pose(display, bloodPosition?.Position ?? display, large, small, t),
            DestroyToken
        );

        void Pose(Vector3 from, Vector3 to, Vector3 fromScale, Vector3 toScale, float t) =>
            (figure.Position, figure.LocalScale) = (Maths.Lerp(from, to, t), Maths.Lerp(fromScale, toScale, t));
    }
}
