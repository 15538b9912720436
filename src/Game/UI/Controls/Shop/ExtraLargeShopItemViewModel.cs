/*
 * Builds and shows a shop tile with a height of its own, made of an inner item tile and a
 * container of rewards. The constructor that takes an offer splits it into the models of those two
 * parts, and OnModelChanged hands each part its model. The inner tile also answers for the image
 * layers.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A large tile whose height is the item's own. Its art comes from the inner tile.</summary>
public sealed class ExtraLargeShopItemModel() : IShopEntryModel
{
    const float DefaultHeight = 2880;

    public ExtraLargeShopItemModel(ShopItemResponse offer, ShopCategory category)
        : this()
    {
        (CategoryId, ShopItemModel, ChildItemPositions) = (category.Id, new(offer), offer.Item.ItemPositions);
        RewardVisualContainerModel = new(offer.BundleReward, condenseItems: true);
        // A height of zero or less counts as unset: 1200 stays 1200, while 0 becomes 2880.
        Height = offer.Item.Height > 0 ? offer.Item.Height : DefaultHeight;
    }

    public string? CategoryId { get; set; }
    /// <summary>
    /// Not filled by the constructor. The art that is shown comes from the layers in ShopItemModel,
    /// which reads them from the offer itself.
    /// </summary>
    public ImageSerialization[]? BackgroundLayers { get; set; }
    public ShopItemModel? ShopItemModel { get; set; }
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }
    public ChildItemPosition[]? ChildItemPositions { get; set; }
    public float Height { get; set; }
}

/// <summary>Shows an extra-large tile.</summary>
public sealed class ExtraLargeShopItemViewModel
    : ViewModel<ExtraLargeShopItemModel>,
        IShopItemViewModel<ExtraLargeShopItemModel>
{
    public RewardVisualContainerViewModel? rewardVisualContainer;
    public ShopItemViewModel? shopItem;
    public LayoutElement? layoutElement;

    /// <summary>
    /// Height is given here because the fallback is applied in the offer's constructor; a bare
    /// new() has a height of 0.
    /// </summary>
    public static IReadOnlyDictionary<string, ExtraLargeShopItemModel> StaticTestData =>
        new Dictionary<string, ExtraLargeShopItemModel>
        {
            ["Example"] = new() { ShopItemModel = ShopItemViewModel.Example, Height = 1000 },
        };

    public ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        shopItem?.GetImageLayerContainerViewModel();

    public RewardVisualContainerViewModel? GetRewardVisualContainerViewModel() => rewardVisualContainer;

    protected override void OnModelChanged(ExtraLargeShopItemModel model)
    {
        layoutElement?.PreferredHeight = model.Height;
        // The positions go in before the rewards, so that they are in place when the container
        // receives its model.
        rewardVisualContainer?.SetChildPositionData(model.ChildItemPositions);
        rewardVisualContainer?.Model = model.RewardVisualContainerModel;
        shopItem?.Model = model.ShopItemModel;
    }
}
