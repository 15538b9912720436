/*
 * Fetches in two stages what the hub needs. GetContent loads the locations and the card data, and
 * GetAccountDetails refreshes the account and then what depends on the player. The results stay in
 * the injected services, as both methods return nothing but their completion. A failure in an
 * awaited step reaches the caller and stops the steps after it.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Socials;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Has every service fetch what the hub will show of the game's content and of the player's account.</summary>
sealed class AccountFetch
{
    /// <summary>
    /// Bounds the wait for card data, so that a load that never finishes cannot hold up the start
    /// for good.
    /// </summary>
    static readonly TimeSpan CardDataTimeout = TimeSpan.FromSeconds(30);

    [Inject]
    IGameLocationService locationService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    INewsService newsService = null!;

    [Inject]
    ISocialService socialService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IShopService shopService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    public async Task GetContent()
    {
        GameLogger.Info("[InitLocationLoader] Refreshing Locations...");
        await locationService.RefreshLocations();

        GameLogger.Info("[InitLocationLoader] Fetching card data...");
        // Only starts the load; the next line waits for its end.
        cardDataService.FetchInitialData();
        await cardDataService.WaitUntilLoaded().Timeout(CardDataTimeout);
    }

    public async Task GetAccountDetails()
    {
        await nakamaConnection.UpdateAccount();
        // All six calls start before the first is awaited, so they overlap and must not rely on
        // each other's results.
        await Wait.All(
            deckService.GetDeckInformation(),
            rankedService.UpdateRankedState(),
            bundleService.UpdateBundles(),
            newsService.RefreshNews(),
            socialService.RefreshSocial(),
            ftueService.UpdateFtueData()
        );
        // Checked only after the group, which includes the deck information. A missing list and an
        // empty one both fail here.
        if (deckService.GameModeList.Current() is not { Count: > 0 })
            throw new ClientException(
                "required_data_failed",
                "The server sent no game modes, and there is no play without"
            );

        // It says which prices take a held button, in the shop and for the season pass. Nobody waits for it.
        shopService.GetStoreConfig().Forget();
        await shopService.GetShopContents();
        await cardCollectionService.GetQuickUpgrades();
    }
}
