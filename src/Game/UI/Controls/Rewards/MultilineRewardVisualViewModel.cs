/*
 * Reduces a bundle to at most three tiles, one large and two small. The model's constructor builds
 * the tiles from the first items of the list, and the view shows a small tile when it both exists
 * and is covered by Count.
 */
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The first three rewards of a bundle.</summary>
public sealed class MultilineRewardVisualModel
{
    public MultilineRewardVisualModel() { }

    public MultilineRewardVisualModel(BundleVisual? bundle)
        : this(bundle.ToBundleRewardItems()?.ToArray()) { }

    public MultilineRewardVisualModel(BundleRewardItem[]? items)
    {
        // Count is the full length, not capped at three, and must be set before the tiles because
        // Tile reads it. Five items give Count 5 and three tiles; a null or empty list gives 0 and
        // none.
        Count = items?.Length ?? 0;
        (MainRewardVisualModel, SecondaryRewardVisualModel, TertiaryRewardVisualModel) = (Tile(0), Tile(1), Tile(2));

        RewardVisualModel? Tile(int index) => index < Count ? new(items![index]) : null;
    }

    public RewardVisualModel? MainRewardVisualModel { get; set; }
    public RewardVisualModel? SecondaryRewardVisualModel { get; set; }
    public RewardVisualModel? TertiaryRewardVisualModel { get; set; }
    public int Count { get; set; }
}

/// <summary>Shows one large reward tile and up to two small ones.</summary>
public sealed class MultilineRewardVisualViewModel : ViewModel<MultilineRewardVisualModel>
{
    public RewardVisualViewModel? mainRewardVisual;
    public RewardVisualViewModel? secondaryRewardVisual;
    public RewardVisualViewModel? tertiaryRewardVisual;
    public SceneObject? miniRewardsContainer;

    protected override void OnModelChanged(MultilineRewardVisualModel model)
    {
        mainRewardVisual?.SetActive(model.MainRewardVisualModel is not null);
        mainRewardVisual?.Model = model.MainRewardVisualModel;
        miniRewardsContainer?.SetActive(
            model.SecondaryRewardVisualModel is not null || model.TertiaryRewardVisualModel is not null
        );
        // With Count 2 the second tile passes and the third doesn't. A model filled by hand has to
        // set Count too, or its small tiles stay hidden.
        ShowMini(secondaryRewardVisual, model.SecondaryRewardVisualModel, model.Count > 1);
        ShowMini(tertiaryRewardVisual, model.TertiaryRewardVisualModel, model.Count > 2);
    }

    static void ShowMini(RewardVisualViewModel? view, RewardVisualModel? tile, bool counted)
    {
        view?.SetActive(counted && tile is not null);
        view?.Model = tile;
    }
}
