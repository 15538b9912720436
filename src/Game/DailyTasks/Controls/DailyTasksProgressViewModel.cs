/*
 * Builds the state of the points bar from one event and shows it, down to the claim button. The
 * model fixes progress, milestones and remaining time when it is constructed, but works out
 * Claimable from the milestones on each read. The view compares successive models to decide when
 * to play the claimable sound, and a press on the button runs the model's OnClaimPressed.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>An event's points bar. Without an event it is empty.</summary>
public sealed class DailyTasksProgressModel(ChallengeEvent? challengeEvent = null)
{
    public float ProgressAmount { get; } =
        challengeEvent is null ? 0 : Progress.Of(challengeEvent.Points, challengeEvent.Target);
    public DailyTasksMilestoneRewardContainerModel? MilestoneRewardContainerModel { get; } =
        challengeEvent is null ? null : new(challengeEvent.Rewards);
    public TimeRemainingModel? TimeRemainingModel { get; } = TimeRemainingModel.Until(challengeEvent?.ExpireTime);
    public List<RewardVisualModel> BundleVisuals { get; set; } = [];

    /// <summary>Some milestone is reached and not yet claimed.</summary>
    public bool Claimable => MilestoneRewardContainerModel?.Models?.Exists(milestone => milestone.AwaitsClaim) == true;
    public Action? OnClaimPressed { get; set; }
}

/// <summary>Shows an event's points, its milestones and the button that claims them.</summary>
public sealed class DailyTasksProgressViewModel : ViewModel<DailyTasksProgressModel>
{
    public Scrollbar? progressBar;
    public DailyTasksMilestoneRewardContainerViewModel? milestoneContainer;
    public Button? claimButton;
    public TimeRemainingViewModel? timeRemaining;
    public FtuePopupAnchor? ftueAnchor;
    public SoundEvent? onClaimableAudio;
    public SoundEvent? onClaimedAudio;

    /// <summary>
    /// Null means that there is no earlier state to compare with, as after the view was disabled.
    /// Only a change from false to true plays the sound, so opening the screen on a claimable event
    /// stays silent.
    /// </summary>
    bool? previouslyClaimable;

    /// <summary>
    /// Claimable is checked against the current model at the moment of the click, so a press when
    /// nothing waits is ignored.
    /// </summary>
    protected override void OnStart() =>
        claimButton?.Clicked.Where(_ => Model?.Claimable == true).Subscribe(_ => Claim()).AddTo(this);

    protected override void OnDisabled() => previouslyClaimable = null;

    protected override void OnModelChanged(DailyTasksProgressModel model)
    {
        if (previouslyClaimable == false && model.Claimable)
            onClaimableAudio?.Post(this);
        // A model that arrives while the view is inactive is not remembered, so the next one has
        // nothing to compare with.
        previouslyClaimable = IsActiveAndEnabled ? model.Claimable : null;

        progressBar?.Size = model.ProgressAmount;
        milestoneContainer?.Model = model.MilestoneRewardContainerModel;
        // Runs after the container has its new model, because the milestone is looked up among the
        // container's views. With none to claim, the anchor returns to this view.
        ftueAnchor?.Transform.SetParent(
            milestoneContainer?.GetNextClaimableMilestone()?.Transform ?? Transform,
            keepWorldPose: false
        );
        timeRemaining?.Model = model.TimeRemainingModel;
        claimButton?.SetActive(model.Claimable);
    }

    void Claim()
    {
        Model?.OnClaimPressed?.Invoke();
        onClaimedAudio?.Post(this);
    }
}
