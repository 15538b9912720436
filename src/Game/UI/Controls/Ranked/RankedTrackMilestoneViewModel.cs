/*
 * Lays out one milestone of the ranked track: its badge, the chunks of progress towards the next
 * milestone, and its reward. Both ways of showing a model run UpdateLayout first and ShowOutcome
 * last; a transition animates badge and chunks in between, while a direct change sets them at
 * once. The scroller reads IsActivePage and FocusPoint, and the former follows from the model
 * shown.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One milestone of the ladder, with the ranks that lead to the next.</summary>
public sealed class RankedTrackMilestoneModel
{
    public RankedIconModel? RankedIconModel { get; set; }
    public RankedMilestoneProgressChunkContainerModel? RankedMilestoneProgressChunkContainerModel { get; set; }
    public RankedScreenRewardModel? RankedMilestoneRewardModel { get; set; }
    public bool IsLast { get; set; }
    public bool Reached { get; set; }
    public bool HasReward { get; set; }
}

/// <summary>A page of the ranked track. The last milestone has no page of its own: it ends the one before.</summary>
public sealed class RankedTrackMilestoneViewModel
    : AnimatedViewModel<RankedTrackMilestoneModel>,
        IPaginatedScrollerChild
{
    public LayoutElement? layoutElement;
    public RankedIconViewModel? rankedIcon;
    public SceneObject? progressContainer;
    public RankedMilestoneProgressChunkContainerViewModel? chunks;
    public SceneObject? rankReachedIndicator;
    public SceneObject? rewardContainer;
    public RankedScreenRewardViewModel? reward;
    public float preferredWidth = 1500;
    public RectTransform? focusTransform;

    public bool IsActivePage { get; set; } = true;
    /// <summary>
    /// Falls back to the page's own rectangle when no focus point is assigned.
    /// </summary>
    public RectTransform FocusPoint => focusTransform ?? RectTransform;

    protected override async Task Transition(RankedTrackMilestoneModel newModel)
    {
        // Width and visible containers are settled before the animations start, so these play in
        // the final layout.
        UpdateLayout(newModel);
        // Badge and chunks animate side by side, and the outcome below waits for the slower of the
        // two.
        await Wait.All(
            rankedIcon.TransitionTo(newModel.RankedIconModel),
            chunks.TransitionTo(newModel.RankedMilestoneProgressChunkContainerModel)
        );
        ShowOutcome(newModel);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(RankedTrackMilestoneModel model)
    {
        UpdateLayout(model);
        rankedIcon?.Model = model.RankedIconModel;
        chunks?.Model = model.RankedMilestoneProgressChunkContainerModel;
        ShowOutcome(model);
    }

    void UpdateLayout(RankedTrackMilestoneModel model)
    {
        IsActivePage = !model.IsLast;
        progressContainer?.SetActive(!model.IsLast);
        // The last milestone takes no preferred width, as it has no progress of its own to show;
        // others ask for preferredWidth.
        layoutElement?.PreferredWidth = model.IsLast ? 0 : preferredWidth;
        rewardContainer?.SetActive(model.HasReward);
    }

    /// <summary>
    /// Kept apart from UpdateLayout so that a transition does not give away the reached mark and
    /// the reward's state before the progress has played.
    /// </summary>
    void ShowOutcome(RankedTrackMilestoneModel model)
    {
        rankReachedIndicator?.SetActive(model.Reached);
        reward?.Model = model.RankedMilestoneRewardModel;
    }
}
