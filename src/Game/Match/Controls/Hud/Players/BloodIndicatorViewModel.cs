/*
 * Shows how much blood a side has and lights a highlight while its hand holds a card that can be
 * placed. The model compares the team's state with the last one to decide on animation and sound.
 * Transition waits out a delay, plays the sound and the count if they are due, and sets the model
 * at the end in either case.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One side's blood in one state.</summary>
public sealed class BloodIndicatorModel
{
    /// <summary>
    /// A bare amount serves as its own cap and is animated, but silently, as ShouldPlayAudio stays
    /// false.
    /// </summary>
    public BloodIndicatorModel(int blood) => (CurrentBlood, MaxBlood, ShouldAnimate) = (blood, blood, true);

    public BloodIndicatorModel(TeamModel team)
    {
        var state = team.Game.State;
        CurrentBlood = team.State.Blood;
        MaxBlood = state.GetCurrentBloodCap();
        CanPlay = team.Hand.Any(card => card.CanPlace);
        IsTurns = SingleTick = state.Phase == GamePhase.Turns;
        // Only a gain is heard: 2 to 5 gives true, 5 to 2 gives false. Without a last state the
        // comparison with null is false.
        ShouldPlayAudio = team.LastState?.Blood < CurrentBlood;
        // A gain animates in any phase, a loss or an unchanged amount only during resolution, and
        // a first state not at all.
        ShouldAnimate = ShouldPlayAudio || (team.LastState is not null && state.Phase == GamePhase.Resolution);
        FtueStagesModel = new HighlightTarget("blood", team.TeamIndex).StagesOf(state);
    }

    public bool IsTurns { get; }
    public bool ShouldAnimate { get; }
    public bool ShouldPlayAudio { get; }
    public int CurrentBlood { get; }
    public int MaxBlood { get; }
    public bool CanPlay { get; }
    public FtueStagesModel FtueStagesModel { get; } = FtueStagesModel.None;
    public bool SingleTick { get; }

    /// <summary>Seconds to wait before the change shows.</summary>
    public float DelayBloodGain { get; set; }
}

/// <summary>Counts a side's blood, and glows while it can pay for a card.</summary>
public sealed class BloodIndicatorViewModel : HudViewModel<BloodIndicatorModel>
{
    public DoTweenNumberChangeViewModel? bloodNumber;
    public SceneObject? manaHighlight;
    public SceneObject? ftueHighlight;
    public SoundEvent? gainedAudio;

    [Inject]
    IFtueService ftueService = null!;

    protected override void OnModelChanged(BloodIndicatorModel model)
    {
        FollowTutorial(model);
        bloodNumber?.Model = GetBloodNumberModel(model);
        manaHighlight?.SetActive(model.CanPlay);
    }

    protected override async Task Transition(BloodIndicatorModel newModel)
    {
        // The wait precedes the sound, the count and the new model, so the old amount stays on
        // show until it is over.
        if (newModel.DelayBloodGain > 0)
            await Wait.Seconds(newModel.DelayBloodGain, DestroyToken);

        if (newModel.ShouldAnimate && IsActiveAndEnabled)
        {
            FollowTutorial(newModel);
            if (newModel.ShouldPlayAudio)
                gainedAudio?.Post(this);
            await bloodNumber.TransitionTo(GetBloodNumberModel(newModel));
        }
        Model = newModel;
    }

    static DoTweenNumberChangeModel GetBloodNumberModel(BloodIndicatorModel model) =>
        new(model.CurrentBlood) { SingleTick = model.SingleTick };

    void FollowTutorial(BloodIndicatorModel model)
    {
        // Cleared first, or the previous model's highlight would go on beside the new one.
        // Transition comes here before the count, so the tutorial does not have to wait for the
        // animation.
        Subscriptions.Clear();
        ftueService.HighlightAfterDelay(ftueHighlight, model.FtueStagesModel).AddTo(Subscriptions);
    }
}
