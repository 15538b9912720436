/*
 * Holds the longer steps of the start-up: early account data, permission popups, the download of
 * required updates, and the fetch of content and account details. Each is a task that finishes
 * when its work is done, and most report their progress through Reach. Their results are kept by
 * the injected services, not by the loader. LoadingStepFetchAccountData runs in order, with
 * GetAccountDetails as its last part.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Bundles;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Socials;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class InitLocationLoader
{
    /// <summary>
    /// Passed on when the loading bar is hidden, but only after a real download; with nothing to
    /// fetch the value is 0.
    /// </summary>
    const float PauseAfterDownload = 0.5f;
    static readonly TimeSpan CardDataTimeout = TimeSpan.FromSeconds(30);

    [Inject]
    IDeviceScalingService deviceScalingService = null!;

    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IAnalyticService analyticsService = null!;

    [Inject]
    IAppTrackingTransparencyService appTrackingTransparencyService = null!;

    [Inject]
    IUsercentricsService usercentricsService = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IGameLocationService locationService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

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
    IShopService shopService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    async Task LoadInitialAccountData()
    {
        // Runs in the background, and a failure is only logged, so device scaling cannot delay or
        // stop the start.
        deviceScalingService.RefreshConfig().Forget(GameLogger.Exception);
        await miscAccountDataService.Load().FirstValue();
        await matchmakingService.GetMatchmakingConfig();
    }

    /// <summary>
    /// Awaits each request before the next, so the popups do not cover one another. A player who
    /// was asked about notifications before is not asked again, though the step is tracked all the
    /// same.
    /// </summary>
    async Task LoadingStepDisplayPermissionPopups()
    {
        if (!notificationsService.HasPermissionBeenRequested())
            await RequestNotificationPermission();
        Track("passed_notification_permissions");

        await appTrackingTransparencyService.RequestTrackingAuthorization().FirstValue();
        Track("passed_idfa");

        // Completed before the call, as Initialise gives its first value only at the end of the
        // consent step.
        firstBootService.CompleteStage(FirstBootStage.CmpPopupShown);
        await usercentricsService.Initialise().FirstValue();
        Reach(FirstBootStage.CmpPopupClosed, "passed_cmp");
        GameLogger.Info("Finished getting permissions!");
    }

    /// <summary>
    /// Records the popup as shown before the request, and as closed from the callback that brings
    /// the answer.
    /// </summary>
    Task RequestNotificationPermission()
    {
        Record(FirstBootStage.NotificationPopupShown, new() { ["action"] = "shown_popup" });
        return notificationsService.RequestPermissions(granted =>
            Record(
                FirstBootStage.NotificationPopupClosed,
                new() { ["action"] = "responded", ["response"] = granted ? "authorised" : "denied" }
            )
        );

        // Keeps the boot stage and the analytics event together. A failed event is logged and does
        // not disturb the request.
        void Record(string stage, Dictionary<string, object?> payload)
        {
            firstBootService.CompleteStage(stage);
            analyticsService.SendAnalyticEvent("notification_popup", payload).Forget(GameLogger.Exception);
        }
    }

    async Task LoadingStepDownloadRequiredUpdates()
    {
        statusText.Value = statusStrings.CheckingForUpdates;
        var download = assetDownloadService.SetGameStage(GameStage.Ftue, showInputBlocker: false);
        // The size becomes known only while the download runs. Waiting for completion as well
        // covers the case with nothing to fetch, where the size stays 0, and a download that fails
        // early.
        await Wait.Until(() => download.IsCompleted || assetDownloadService.RequiredUpdatesTotalSize > 0, DestroyToken);

        var size = assetDownloadService.RequiredUpdatesTotalSize;
        if (size > 0)
        {
            statusText.Value = null;
            assetLoadingBarOverlay?.ShowLoadingBar(
                Streams.Watch(() => assetDownloadService.RequiredUpdatesDownloaded),
                size
            );
        }

        // Throws here if the download failed, so the bar is not hidden and the stage is not
        // reached.
        await download;
        if (assetLoadingBarOverlay is not null)
            await assetLoadingBarOverlay.HideLoadingBarAsync(size > 0 ? PauseAfterDownload : 0);
        Reach(FirstBootStage.RequiredUpdatesDownloaded);
    }

    async Task LoadingStepFetchAccountData()
    {
        GameLogger.Info("[InitLocationLoader] Refreshing Locations...");
        await locationService.RefreshLocations();

        GameLogger.Info("[InitLocationLoader] Fetching card data...");
        // Starts the load without waiting; the next line waits for it, for at most 30 seconds.
        cardDataService.FetchInitialData();
        await cardDataService.WaitUntilLoaded().Timeout(CardDataTimeout);
        Reach(FirstBootStage.CardDataInitialised);

        // The account is refreshed before the details, and the stage below is reached only when
        // both are done.
        await nakamaConnection.UpdateAccount();
        await GetAccountDetails();
        Reach(FirstBootStage.NakamaAccountUpdated);
    }

    async Task GetAccountDetails()
    {
        // The six calls run side by side, so none may depend on another. The shop and the upgrades
        // follow one after the other once all have finished.
        await Wait.All(
            deckService.GetDeckInformation(),
            rankedService.UpdateRankedState(),
            bundleService.UpdateBundles(),
            newsService.RefreshNews(),
            socialService.RefreshSocial(),
            ftueService.UpdateFtueData()
        );
        // Stops the start when the list is missing or empty, before more is fetched.
        if (deckService.GameModeList.Current() is not { Count: > 0 })
            throw new ClientException(
                "required_data_failed",
                "The server sent no game modes, and there is no play without"
            );

        await shopService.GetShopContents();
        await cardCollectionService.GetQuickUpgrades();
    }
}
