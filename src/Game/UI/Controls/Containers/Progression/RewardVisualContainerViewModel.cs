/*
 * Lists reward tiles, made from ready models or straight from bundle items, and can place them
 * through an optional ChildPositionSerializer. SetChildPositionData gives it the positions, and
 * OnAfterChildLayout passes it each child's transform and index. Without a serializer, both do
 * nothing.
 */
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of reward tiles.</summary>
public sealed class RewardVisualContainerModel : BaseContainerModel<RewardVisualModel>
{
    public RewardVisualContainerModel() { }

    public RewardVisualContainerModel(List<RewardVisualModel> models) => Models = models;

    /// <summary>With <paramref name="condenseItems"/>, equal items share one tile.</summary>
    public RewardVisualContainerModel(IEnumerable<BundleRewardItem> items, bool condenseItems) =>
        Models = condenseItems
            ? BundleUtils.ConvertToGroupedRewardVisuals(items)
            : [.. items.Select(item => new RewardVisualModel(item, useCurrencyStacks: false))];
}

/// <summary>Shows a list of reward tiles.</summary>
public sealed class RewardVisualContainerViewModel
    : BaseContainerViewModel<RewardVisualViewModel, RewardVisualContainerModel, RewardVisualModel>
{
    public ChildPositionSerializer? childPositionSerializer;

    /// <summary>
    /// Positions passed while there is no serializer are dropped, not kept for one assigned later.
    /// </summary>
    public void SetChildPositionData(ChildItemPosition[]? positions) => childPositionSerializer?.Positions = positions;

    protected override void OnAfterChildLayout(RewardVisualViewModel child, RewardVisualModel childModel, int index) =>
        childPositionSerializer?.SetChildPosition(child.Transform, index);
}
