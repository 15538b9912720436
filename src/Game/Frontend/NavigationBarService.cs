/*
 * Counts the reservations that screens hold on the navigation bar, and loads, unloads, shows or
 * hides its scene to match. UseNavigationBar raises the counts at once, and disposing what it
 * returns ends the reservation. The navigator then calls the scene steps, to which this object
 * adds itself in Initialise: AfterMainSceneLoaded settles the scene, and
 * BeforeFinishSceneNavigation brings IsShowing up to date with the counts.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Keeps the bar's scene loaded from the first screen that reserves it until the first that does not.</summary>
public sealed class NavigationBarService(NavigationBarConfig initialConfig)
    : INavigationBarService,
        IExternalSceneController
{
    public const string SceneName = "NavigationBar";

    readonly ReactiveProperty<NavigationBarConfig> config = new(initialConfig);
    readonly ReactiveProperty<int> usageCount = new();
    readonly ReactiveProperty<int> showCount = new();
    readonly ReactiveProperty<bool> isShowing = new();
    readonly ReactiveProperty<Uri?> currentUrl = new();
    readonly ExternalScene scene = new(SceneName);

    public IObservable<bool> IsShowing => isShowing;
    public IObservable<NavigationBarConfig> NavigationBarConfig => config;
    public IObservable<Uri?> CurrentUrl => currentUrl;
    public bool ReadyToProcessLoaders => scene.IsLoaded;
    public Scene? Scene => scene.Scene;

    public void SetNavigationBarConfig(NavigationBarConfig navigationBarConfig) => config.Value = navigationBarConfig;

    // Ending a reservation does not hide the bar, or it would blink between two screens that both have it.
    public IDisposable UseNavigationBar(bool hide)
    {
        // A reservation with hide set counts towards keeping the scene loaded, but not towards
        // showing the bar.
        var reservation = new CompositeDisposable(usageCount.Raise(), hide ? Disposable.Empty : showCount.Raise());
        UpdateVisibility();
        return reservation;
    }

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters)
    {
        // A popup leaves the current URL alone, so it still names the screen beneath.
        if (parameters?.GetParam<bool>(Consts.NavigationParams.IsPopup) != true)
            currentUrl.Value = url;
        return Task.CompletedTask;
    }

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters)
    {
        // While any reservation is held the scene stays, even if all of them hide the bar. With
        // none, IsShowing is brought up to date before the scene unloads.
        if (usageCount.Value > 0)
            return scene.Load();
        UpdateVisibility();
        return scene.Unload();
    }

    public Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters)
    {
        UpdateVisibility();
        return Task.CompletedTask;
    }

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);

    void UpdateVisibility() => isShowing.Value = showCount.Value > 0;
}
