using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A reward tile: a picture, an amount and what a click on it does.</summary>
public sealed class RewardVisualModel
{
    public RewardVisualModel() { }

    /// <summary>One tile for a group of equal items.</summary>
    public RewardVisualModel(List<BundleRewardItem>? items, bool useCurrencyStacks = false)
        : this(items?.FirstOrDefault(), useCurrencyStacks: false) => RewardVisualAmountModel?.Multiplier = items!.Count;

    public RewardVisualModel(BundleRewardItem? item, bool useCurrencyStacks = false)
    {
        if (item is not null)
            (AssetModel, RewardVisualAmountModel) = (new(item, useCurrencyStacks), new(item, multiplier: 1));
    }

    public RewardVisualModel(SingleRewardData? reward)
    {
        if (reward is not null)
            (AssetModel, RewardVisualAmountModel) = (new(reward), new(reward, multiplier: 1));
    }

    public RewardVisualModel(GachaOddsRoll roll)
        : this(new BundleRewardItem(roll)) { }

    public RewardVisualModel(string assetId, AssetType assetType) =>
        (AssetModel, RewardVisualAmountModel) = (
            new(assetId, assetType),
            new(assetId, assetType, amount: 1, multiplier: 1)
        );

    public AssetModel? AssetModel { get; set; }
    public RewardVisualAmountModel? RewardVisualAmountModel { get; set; }
    public Action? OnClick { get; set; }

    /// <summary>The season's level that gives the reward, or 0 if it comes at once; null where nobody asks.</summary>
    public int? SeasonLevel { get; set; }

    /// <summary>The player has this already, and would get something else in its place.</summary>
    public bool IsOwned { get; set; }
}

/// <summary>The amount line of a reward tile.</summary>
public sealed class RewardVisualAmountModel(string? assetId, AssetType assetType, int amount, int multiplier)
{
    public RewardVisualAmountModel(BundleRewardItem item, int multiplier)
        : this(item.AssetId, item.AssetType, item.Count, multiplier) { }

    public RewardVisualAmountModel(SingleRewardData reward, int multiplier)
        : this(new AssetModel(reward), reward.Amount, multiplier) { }

    RewardVisualAmountModel(AssetModel asset, int amount, int multiplier)
        : this(asset.AssetId, asset.AssetType, amount, multiplier) { }

    public int Amount { get; set; } = amount;
    public AssetType AssetType { get; set; } = assetType;
    public string? AssetId { get; set; } = assetId;
    public int Multiplier { get; set; } = multiplier;
    public bool ShouldLocalise { get; set; }
}
