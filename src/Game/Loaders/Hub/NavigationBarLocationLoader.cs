/*
 * Shows the navigation bar and opens the tab that is pressed. CreateBar rebuilds the tabs whenever
 * the configuration, the address or the pending tab changes, and OpenOnceIdle sets and clears that
 * pending tab around a change of screens. Visibility is handled apart from the model, by the
 * subscription in Initialise.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.UITags;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Builds the tabs of the navigation bar for the current route, and shows the bar while a screen wants it.</summary>
public sealed class NavigationBarLocationLoader : BaseScreenLocationLoader<NavigationBarViewModel, NavigationBarModel>
{
    /// <summary>
    /// The bar lists its tabs in this order. A null badge, as for Home, leaves the tab without a
    /// call to action.
    /// </summary>
    static readonly (NavigationTab Tab, string? Badge)[] Tabs =
    [
        (NavigationTab.Shop, CallToActions.FreePacks),
        (NavigationTab.Collection, CallToActions.CardCollection),
        (NavigationTab.Home, null),
        (NavigationTab.Season, CallToActions.SeasonRewards),
        (NavigationTab.News, CallToActions.News),
    ];

    public SceneObject? root;
    public BaseUITagHolder? navigationBarUITagHolder;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    INavigationBarService navigationBarService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    /// <summary>A tab that was pressed during a change of screens, and opens after it.</summary>
    readonly ReactiveProperty<NavigationBarConfig.Tab?> next = new();

    /// <summary>The tab whose route is the address, or else the one that the address lies under.</summary>
    public static NavigationBarConfig.Tab? GetCurrentTab(NavigationBarConfig config, Uri? url) =>
        url is null
            ? null
            : config.Tabs.FirstOrDefault(tab => tab.Url == url.AbsolutePath)
                ?? config.Tabs.FirstOrDefault(tab => UrlIsUnderRoot(url, tab.Url));

    /// <summary>
    /// The pending tab starts as null, so it does not hold back the first bar; the configuration
    /// and the address must each have given a value.
    /// </summary>
    protected override Task<IObservable<NavigationBarModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<NavigationBarModel>?>(
            navigationBarService.NavigationBarConfig.CombineLatest(navigationBarService.CurrentUrl, next, CreateBar)
        );

    /// <summary>
    /// Compares only the first part of the path. "/shop/packs" has the segments "/", "shop/" and
    /// "packs", so it lies under "/shop", while "/" has a single segment and lies under nothing.
    /// </summary>
    static bool UrlIsUnderRoot(Uri url, string rootPath) =>
        url.Segments is [_, var first, ..] && first.TrimEnd('/') == rootPath.Trim('/');

    [Inject]
    void Initialise()
    {
        // Without a tag holder a constant false stands in, since CombineLatest would otherwise
        // never show the bar.
        var isHidden =
            navigationBarUITagHolder?.UITagConfigEntryObservable.Select(entry => entry.Hide)
            ?? Observable.Return(false);
        navigationBarService
            .IsShowing.CombineLatest(isHidden, (showing, hidden) => showing && !hidden)
            .DistinctUntilChanged()
            .Subscribe(visible => root.DoTweenSetActive(visible).Forget())
            .AddTo(this);
    }

    NavigationBarModel CreateBar(NavigationBarConfig config, Uri? url, NavigationBarConfig.Tab? chosen)
    {
        // A pressed tab wins over the address, so it is highlighted at once, even while its screen
        // has yet to open.
        var current = chosen ?? GetCurrentTab(config, url);
        var tabs = Tabs.Select(entry => new NavigationTabModel(entry.Tab, current?.NavigationTab)
        {
            CallToActionModel = entry.Badge is null
                ? null
                : new() { Amount = callToActionService.SubscribeToCta(entry.Badge) },
            OnTabPressed = pressed => Open(entry.Tab, pressed),
        });
        return new() { NavigationTabContainerModel = new([.. tabs]) };

        void Open(NavigationTab tab, SceneObject pressed)
        {
            // A tab that the configuration lacks does nothing when pressed: no sound, no timer and
            // no navigation.
            if (!config.GetTab(tab, out var target))
                return;

            target.OnPressedAudioEvent?.Post(pressed);
            metricsService.StartLoadingTimer(current?.MetricId ?? FrontendLocationLoader.MetricId);
            OpenOnceIdle(target).Forget();
        }
    }

    /// <summary>Lets a change of screens that is under way end first, and opens nothing if a later press asks for something else.</summary>
    async Task OpenOnceIdle(NavigationBarConfig.Tab tab)
    {
        // Written before the wait, so that the last press wins. With Shop and then News pressed
        // during a change, Shop's call wakes to find News here and returns, and News opens.
        next.Value = tab;
        if (sceneNavigator.IsBusy)
            await Wait.While(() => sceneNavigator.IsBusy, DestroyToken);
        if (next.Value != tab)
            return;

        // The bar may have been hidden during the wait, and then nothing opens. The pending tab is
        // cleared either way, so that the highlight follows the address again.
        if (navigationBarService.IsShowing.Current())
            NavigationService.Open(tab.Url);
        next.Value = null;
    }
}
