/*
 * Builds the top bar from two live sources, the chosen configuration and the wallet, so a change
 * in either gives a new model. The configuration can be replaced at run time without reloading the
 * location. The settings button opens the settings as a popup and hands over the path of the
 * current screen to return to.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Fills a screen's top bar from the wallet, and opens the settings over that screen.</summary>
public sealed class TopBarLocationLoader : BaseScreenLocationLoader<TopBarViewModel, TopBarModel>
{
    public TopBarConfig? topBarConfig;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IWalletService walletService = null!;

    /// <summary>
    /// Starts out holding null, so the bar can appear before SetTopBarConfig has been called.
    /// </summary>
    readonly ReactiveProperty<TopBarConfig?> config = new();

    /// <summary>Replaces the scene's own configuration from now on.</summary>
    public void SetTopBarConfig(TopBarConfig? newConfig) => config.Value = newConfig;

    /// <summary>
    /// Takes the value that was set, then topBarConfig, then a default one. Setting null therefore
    /// brings back the scene's own configuration.
    /// </summary>
    protected override Task<IObservable<TopBarModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<TopBarModel>?>(
            config.Select(chosen => chosen ?? topBarConfig ?? new()).CombineLatest(walletService.Wallet, CreateBar)
        );

    /// <summary>
    /// The configuration decides which currencies appear and in what order; one that the wallet
    /// lacks shows 0.
    /// </summary>
    TopBarModel CreateBar(TopBarConfig shown, IReadOnlyDictionary<string, int> wallet) =>
        new()
        {
            InventoryItemContainerModel = new(
                shown.Currencies.Select(currency => new InventoryItemModel(
                    currency.CurrencyId,
                    wallet.GetValueOrDefault(currency.CurrencyId),
                    AssetType.Currency
                )
                {
                    FlyingObjectsConfig = currency.FlyingObjectsConfig,
                })
            ),
            ShowSettingsButton = shown.ShowSettingsButton,
            OnSettingsPressed = OpenSettings,
        };

    void OpenSettings()
    {
        // Started before the navigation, so the measured time includes the opening.
        metricsService.StartLoadingTimer(FrontendLocationLoader.MetricId);
        NavigationService.Open(
            Routes.Settings,
            new()
            {
                [NavigationParams.IsPopup] = true,
                [NavigationParams.ReturnURL] = NavigationService.GetCurrentHistoryState().URL.AbsolutePath,
            }
        );
    }
}
