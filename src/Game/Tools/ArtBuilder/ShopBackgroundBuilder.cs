/*
 * Builds the tile of one shop item as the shop would show it, and gives access to the item's
 * background layers. Initialise loads cards, bundles and shop contents and publishes a catalogue
 * from item id to item and style. After that SelectedShopItemId picks the entry, and ForceUpdate
 * fits the view to its style, gives it a model and shares the item with its other styles. These
 * steps have the view, currentStyle and the catalogue in Data in common.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>A shop item, and the style of the tile that shows it.</summary>
public sealed record ShopBuilderData(ShopItemData ShopItemData, ShopItemStyle ItemStyle);

/// <summary>Draws a shop item in the tile in which the shop shows it.</summary>
public sealed class ShopBackgroundBuilder : BaseArtBuilder<ShopBuilderData, ImageSerialization>
{
    /// <summary>Items whose ids differ only in these are one item in several styles.</summary>
    static readonly string[] Suffixes = [" (Narrow)", " (NarrowWithCard)", " (Large)", " (ExtraLarge)"];

    public required RectTransform container;
    public required ITemplate<ShopCategoryViewModel> categoryTemplate;
    public required ITemplate<LargeShopItemViewModel> largeItemTemplate;
    public required ITemplate<ExtraLargeShopItemViewModel> extraLargeItemTemplate;

    [Inject]
    IShopService shopService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    /// <summary>
    /// The style that ReplaceView was last called with; ForceUpdate compares against it.
    /// </summary>
    ShopItemStyle currentStyle;
    Component? view;

    public string SelectedShopItemId { get; set; } = "";
    public string[] ShopItemIds => [.. Data.Value.Keys];

    /// <summary>
    /// The selected id has to be a key of the catalogue.
    /// </summary>
    public override ShopBuilderData CurrentData => Data.Value[SelectedShopItemId];
    public override IReadOnlyList<string?> SelectedArgs => [SelectedShopItemId];

    /// <summary>
    /// Goes straight to the item's own data, so new layers also reach the styles that share the
    /// item.
    /// </summary>
    public override ImageSerialization[]? Layers
    {
        get => CurrentData.ShopItemData.BackgroundLayers;
        protected set => CurrentData.ShopItemData.BackgroundLayers = value;
    }

    public override ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        view switch
        {
            ShopCategoryViewModel shelf => shelf.GetImageLayerContainerViewModel(),
            LargeShopItemViewModel large => large.GetImageLayerContainerViewModel(),
            ExtraLargeShopItemViewModel extraLarge => extraLarge.GetImageLayerContainerViewModel(),
            _ => null,
        };

    public ChildPositionSerializer? GetChildPositionSerializer() =>
        view?.GetComponentInChildren<ChildPositionSerializer>();

    public override async Task Initialise()
    {
        await base.Initialise();
        // This call is not awaited, so the next line does the waiting. The bundles come later but
        // still before the catalogue, because SetModel asks the bundle service for rewards.
        cardDataService.FetchInitialData();
        await cardDataService.WaitUntilLoaded();
        await bundleService.UpdateBundles();
        await shopService.GetShopContents();

        var content = await shopService.ShopContent.FirstValue(DestroyToken);
        // Missing contents give an empty catalogue. An offer without an item is left out, as it
        // has no id to serve as a key, and the style comes from the category.
        Data.OnNext(
            new(
                from category in content?.Categories ?? []
                from offer in category.Items
                where offer.Item is not null
                select KeyValuePair.Create(offer.Item.Id, new ShopBuilderData(offer.Item, category.ItemStyle))
            )
        );
    }

    public override void ForceUpdate()
    {
        if (string.IsNullOrEmpty(SelectedShopItemId))
            return;

        // Between items of one style the tile stays and only its model changes. A new tile has no
        // model yet, so SetModel has to follow.
        if (CurrentData.ItemStyle != currentStyle)
            ReplaceView(CurrentData.ItemStyle);
        SetModel();
        ShareWithStyleSiblings();
    }

    void ReplaceView(ShopItemStyle style)
    {
        view?.SceneObject.Destroy();
        currentStyle = style;
        // Both narrow styles use the category template, which SetModel fills with a category of
        // one offer.
        view = style switch
        {
            ShopItemStyle.Narrow or ShopItemStyle.NarrowWithCard => categoryTemplate.Instantiate(container),
            ShopItemStyle.Large => largeItemTemplate.Instantiate(container),
            ShopItemStyle.ExtraLarge => extraLargeItemTemplate.Instantiate(container),
            _ => null,
        };
    }

    void SetModel()
    {
        var item = CurrentData.ShopItemData;
        // Only the first entry of the contents is looked up; an item without contents gets an
        // empty reward list.
        var rewards = item.Contents is [var bundle, ..] ? bundleService.GetBundleRewardItems(bundle) : null;
        var offer = new ShopItemResponse { Item = item, BundleReward = [.. rewards ?? []] };
        var category = new ShopCategory { Items = [offer], ItemStyle = currentStyle };
        // Of the three assignments below, the one whose cast fits the view takes effect, and
        // without a view none does.
        var tile = new ShopItemModel(offer) { BuyButtonModel = new(item) };

        (view as ShopCategoryViewModel)?.Model = new(category);
        (view as LargeShopItemViewModel)?.Model = new(offer, category) { ShopItemModel = tile };
        (view as ExtraLargeShopItemViewModel)?.Model = new(offer, category) { ShopItemModel = tile };
    }

    /// <summary>With one record between them, an edit in one style shows in all.</summary>
    void ShareWithStyleSiblings()
    {
        if (
            Array.Find(Suffixes, suffix => SelectedShopItemId.EndsWith(suffix, StringComparison.Ordinal)) is not { } own
        )
            return;

        var (catalogue, item) = (Data.Value, CurrentData.ShopItemData);
        // From "Gem (Large)" this tries "Gem (Narrow)", "Gem (NarrowWithCard)", "Gem (Large)"
        // itself and "Gem (ExtraLarge)".
        foreach (var id in Suffixes.Select(suffix => SelectedShopItemId.Replace(own, suffix, StringComparison.Ordinal)))
        {
            // Ids that are not in the catalogue are skipped. A sibling keeps its key and its
            // ItemStyle, but its item is now the selected one, id included.
            if (catalogue.TryGetValue(id, out var sibling))
                catalogue[id] = sibling with { ShopItemData = item };
        }

        // The entries were changed in place, which subscribers do not hear of until the catalogue
        // is published again.
        Data.OnNext(catalogue);
    }
}
