/*
 * Builds the shop screen and keeps it up to date. BeforeLoad needs the shop's content to pick the
 * top bar and the first category; CreateModel then joins that content with the card collection and
 * the quick upgrades, and CreateScreen makes a new screen from each combination. EntriesOf turns a
 * category into shelves or large tiles, whose presses go to Choose or to the category's help. The
 * scroll position lives apart in lastScrolledCategory, so scrolling moves the selected quick
 * category without a rebuild of the screen.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the shop: its shelves, the preview of an item, a category's help, and the way to buy.</summary>
public sealed partial class ShopLocationLoader : BaseScreenLocationLoader<ShopScreenViewModel, ShopScreenModel>
{
    const string ScreenId = "shop";

    public CategoryHelpPopupViewModel? categoryHelpPopupViewModel;
    public TopBarConfig? defaultConfig;
    public TopBarConfig? tokensConfig;
    public TopBarLocationLoader? topBarLocationLoader;

    /// <summary>
    /// Written as the list scrolls past an item and handed to each quick category as its selection.
    /// Being a field, it outlives the screen models that CreateScreen replaces.
    /// </summary>
    readonly ReactiveProperty<string> lastScrolledCategory = new("");

    [Inject]
    IShopService shopService = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    /// <summary>
    /// Remembers the last focus reported, so that repeated calls with the same focus send one
    /// analytics event.
    /// </summary>
    bool shopEntered;

    public override void OnFocusGained() => SetFocus(true);

    public override void OnFocusLost() => SetFocus(false);

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        var shop =
            await shopService.ShopContent.FirstValue()
            ?? throw new InvalidOperationException("The shop's content has not been fetched.");
        // A single offer priced in tokens is enough to switch the whole screen to the tokens bar.
        var takesTokens = shop.AllItems.Any(offer => offer.Item.Price?.Id == "TOKENS");
        topBarLocationLoader?.SetTopBarConfig(takesTokens ? tokensConfig : defaultConfig);

        // A dialog that closes leaves the list where it was.
        if (FirstLoad)
            lastScrolledCategory.Value = shop.Categories.FirstOrDefault()?.Id ?? "";
    }

    protected override Task<IObservable<ShopScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // Not awaited, so the shop opens without waiting for the store's configuration.
        shopService.GetStoreConfig().Forget();
        // The first screen appears only once all three streams have a value; after that, a change
        // in one of them rebuilds it with the latest of the others.
        return Task.FromResult<IObservable<ShopScreenModel>?>(
            Observable.CombineLatest(
                shopService.ShopContent.WhereNotNull().DistinctUntilChanged(),
                cardCollectionService.CollectionData,
                cardCollectionService.QuickUpgrades,
                CreateScreen
            )
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer(ScreenId);
        return Task.CompletedTask;
    }

    void SetFocus(bool focused)
    {
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.ShopScreen, focused);
        // Must run before shopEntered is updated, or the comparison would never find a change.
        if (shopEntered != focused)
            SendShopAnalytics(focused ? "enter_shop" : "exit_shop");
        shopEntered = focused;
    }

    /// <summary>
    /// A quick category is left out when it has nothing on display, as there would be no entry in
    /// the list to match it.
    /// </summary>
    ShopScreenModel CreateScreen(ShopContent shop, List<CardCollectionCardData> cards, QuickUpgradesData upgrades) =>
        new()
        {
            QuickCategoryContainerModel = new(
                from category in shop.Categories
                where category.HasQuickCategory && category.DisplayedItems.Any()
                select new QuickCategoryModel(category.Id) { SelectedCategoryId = lastScrolledCategory }
            ),
            Items = [.. shop.Categories.SelectMany(category => EntriesOf(category, cards, upgrades))],
            OnScrolledPastItem = id => lastScrolledCategory.Value = id,
        };

    /// <summary>
    /// Gives the entries a category adds to the list. Three displayed offers make one shelf in the
    /// narrow styles but three separate tiles in the large ones, and a style not named here gets
    /// large tiles. A card shelf without upgrades adds nothing; its guarded case must stay above
    /// the plain one, which would otherwise take every such category.
    /// </summary>
    IEnumerable<IShopItemModel> EntriesOf(
        ShopCategory category,
        List<CardCollectionCardData> cards,
        QuickUpgradesData upgrades
    )
    {
        return category.ItemStyle switch
        {
            ShopItemStyle.Narrow => [Shelf(new(category, callToActionService, offer => Choose(offer), ShowHelp))],
            ShopItemStyle.NarrowWithCard when SellsUpgrades(category) =>
            [
                Shelf(new(category, cards, upgrades, Choose, ShowHelp)),
            ],
            ShopItemStyle.NarrowWithCard => [],
            ShopItemStyle.ExtraLarge => category.DisplayedItems.Select(offer => new ExtraLargeShopItemModel(
                offer,
                category
            )
            {
                ShopItemModel = InnerTile(offer),
            }),
            _ => category.DisplayedItems.Select(offer => new LargeShopItemModel(offer, category)
            {
                ShopItemModel = InnerTile(offer),
            }),
        };

        void ShowHelp() => ShowCategoryHelp(category);
    }

    /// <summary>
    /// Looks through all items, not just the displayed ones, and one upgrade among their immediate
    /// rewards is enough. Later rewards do not count.
    /// </summary>
    static bool SellsUpgrades(ShopCategory category) =>
        category
            .Items.SelectMany(offer => offer.BundleReward)
            .Any(reward => reward.AssetType == AssetType.QuickUpgrade);

    /// <summary>
    /// Marks the buy buttons of purchases still on their way, changing the given shelf in place and
    /// returning it so the call fits inside an expression. A shelf without models passes through as
    /// it is.
    /// </summary>
    ShopCategoryModel Shelf(ShopCategoryModel shelf)
    {
        foreach (var tile in shelf.ShopItemContainerModel.Models ?? [])
            tile.BuyButtonModel?.IsAwaited = IsOnItsWay(tile.ShopItemId);
        return shelf;
    }

    ShopItemModel InnerTile(ShopItemResponse offer) =>
        new(offer)
        {
            BuyButtonModel = CreateBuyButtonModel(offer, showPreview: true),
            OnShopItemPressed = () => Choose(offer),
        };

    /// <summary>
    /// Does nothing if the category has no help or the scene has no popup. Without a link the model
    /// gets null in place of FollowLink.
    /// </summary>
    void ShowCategoryHelp(ShopCategory category)
    {
        if (category.HelpPopup is not { } help || categoryHelpPopupViewModel is not { } popup)
            return;

        popup.Model = new(
            help.Title,
            help.Description,
            help.ButtonText,
            string.IsNullOrEmpty(help.Url) ? null : FollowLink,
            Close
        );
        popup.SetActive(true);

        void Close() => popup.SetActive(false);

        void FollowLink()
        {
            // The popup closes first, so it is gone when the player returns from the web page.
            Close();
            ErrorService.OpenWebPage(help.Url);
        }
    }
}
