/*
 * Builds and shows a wide shop tile from two parts, an inner item tile for the art and details and
 * a container for the rewards. An offer is turned into both models by the constructor, and
 * OnModelChanged passes them on. Unlike the extra-large tile, it sets no height.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A tile as wide as the shop, with the item's rewards over its art.</summary>
public sealed class LargeShopItemModel() : IShopEntryModel
{
    public LargeShopItemModel(ShopItemResponse offer, ShopCategory category)
        : this()
    {
        (CategoryId, ShopItemModel) = (category.Id, new(offer));
        (BackgroundLayers, ChildItemPositions) = (offer.Item.GetBackgroundLayers(), offer.Item.ItemPositions);
        RewardsContainerModel = new(offer.BundleReward, condenseItems: true);
    }

    public string? CategoryId { get; set; }
    /// <summary>
    /// Read from the same item as the layers inside ShopItemModel. The view draws the inner ones,
    /// so changing this property alone does not alter the tile's picture.
    /// </summary>
    public ImageSerialization[]? BackgroundLayers { get; set; }
    public RewardVisualContainerModel? RewardsContainerModel { get; set; }
    /// <summary>
    /// Built from the offer without a buy button or a press action. Until a BuyButtonModel is
    /// added, the inner tile's preview button cannot be pressed.
    /// </summary>
    public ShopItemModel? ShopItemModel { get; set; }
    public ChildItemPosition[]? ChildItemPositions { get; set; }
}

/// <summary>Shows a large tile.</summary>
public sealed class LargeShopItemViewModel : ViewModel<LargeShopItemModel>, IShopItemViewModel<LargeShopItemModel>
{
    public RewardVisualContainerViewModel? rewardsContainerModel;
    public ShopItemViewModel? shopItemViewModel;

    public static IReadOnlyDictionary<string, LargeShopItemModel> StaticTestData =>
        new Dictionary<string, LargeShopItemModel>
        {
            ["Example"] = new() { ShopItemModel = ShopItemViewModel.Example },
        };

    public ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        shopItemViewModel?.GetImageLayerContainerViewModel();

    public RewardVisualContainerViewModel? GetRewardVisualContainerViewModel() => rewardsContainerModel;

    protected override void OnModelChanged(LargeShopItemModel model)
    {
        shopItemViewModel?.Model = model.ShopItemModel;
        // Set ahead of the model, so that the container has the new item's positions when the new
        // rewards arrive.
        rewardsContainerModel?.SetChildPositionData(model.ChildItemPositions);
        rewardsContainerModel?.Model = model.RewardsContainerModel;
    }
}
