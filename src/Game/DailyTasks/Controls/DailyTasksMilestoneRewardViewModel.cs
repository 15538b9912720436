/*
 * Turns an event's rewards into milestones and places them along the points bar. The container
 * model wraps each reward in the order given, and its largest point total sets the scale by which
 * the container view positions its children. A milestone reads its claim flags from the reward
 * itself, while its picture is supplied later through RewardVisualModel.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>A reward for so many of an event's points.</summary>
public sealed class DailyTasksMilestoneRewardModel(ChallengeEventReward reward)
{
    public bool Claimable => reward.Claimable;
    public bool Claimed => reward.Claimed;
    /// <summary>
    /// Both flags are tested, so a claimed reward does not count even if its Claimable flag stays
    /// set.
    /// </summary>
    public bool AwaitsClaim => Claimable && !Claimed;
    public int Amount => reward.Points;
    public RewardVisualModel? RewardVisualModel { get; set; }
}

/// <summary>Shows one milestone of the points bar.</summary>
public sealed class DailyTasksMilestoneRewardViewModel : ViewModel<DailyTasksMilestoneRewardModel>
{
    public RewardVisualViewModel? rewardVisual;
    public Label? pointsText;
    public ButtonVisual? buttonVisual;
    public Vector3 rewardStartScale = Vector3.One;
    public Vector3 rewardCaimableScale = Vector3.One;

    protected override void OnModelChanged(DailyTasksMilestoneRewardModel model)
    {
        buttonVisual?.TweenToClaimState(model.Claimable, model.Claimed);
        pointsText?.Text = $"{model.Amount}";
        rewardVisual?.Model = model.RewardVisualModel;
        rewardVisual?.Transform.LocalScale = model.AwaitsClaim ? rewardCaimableScale : rewardStartScale;
    }
}

/// <summary>An event's milestones, in order.</summary>
public sealed class DailyTasksMilestoneRewardContainerModel : BaseContainerModel<DailyTasksMilestoneRewardModel>
{
    public DailyTasksMilestoneRewardContainerModel(IEnumerable<ChallengeEventReward> rewards) =>
        Models = [.. rewards.Select(reward => new DailyTasksMilestoneRewardModel(reward))];

    /// <summary>
    /// The cast to int? makes Max give null for an empty list instead of throwing, so no milestones
    /// means 0; amounts of 10, 50 and 30 give 50.
    /// </summary>
    public int MaxAmount => Models?.Max(milestone => (int?)milestone.Amount) ?? 0;
}

/// <summary>Spreads the milestones along the bar in proportion to their points.</summary>
public sealed class DailyTasksMilestoneRewardContainerViewModel
    : BaseContainerViewModel<
        DailyTasksMilestoneRewardViewModel,
        DailyTasksMilestoneRewardContainerModel,
        DailyTasksMilestoneRewardModel
    >
{
    /// <summary>
    /// Takes the first in view order without comparing points, and gives null when nothing waits.
    /// The progress view hangs its tutorial anchor on the result.
    /// </summary>
    public DailyTasksMilestoneRewardViewModel? GetNextClaimableMilestone() =>
        ActiveViewModels.FirstOrDefault(view => view.Model?.AwaitsClaim == true);

    protected override void OnAfterChildLayout(
        DailyTasksMilestoneRewardViewModel child,
        DailyTasksMilestoneRewardModel childModel
    )
    {
        // Both anchors get the same point, so the milestone is pinned to one spot rather than
        // stretched between two.
        if (child.Transform is RectTransform rect)
            rect.AnchorMin = rect.AnchorMax = new(Progress.Of(childModel.Amount, Model?.MaxAmount ?? 0), 0.5f);
    }
}
