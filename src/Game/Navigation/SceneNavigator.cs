/*
 * Takes location changes from the navigation service and works them off one at a time.
 * OnLocationChanged resolves the URL to a scene name, merges the parameters and queues the
 * request. OnUpdate starts the next one when no change is running, and Process holds
 * isChangingScene for as long as it lasts. isBusy rises with the queueing and falls only when a
 * change ends with nothing waiting, so it stays up between queued changes.
 */
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Queues every change of location and turns each in turn into a change of the loaded scenes.</summary>
public sealed partial class SceneNavigator : Component, ISceneNavigator, ISceneNavigatorEditor
{
    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ISceneSelector sceneSelector = null!;

    [Inject]
    IErrorService errorService = null!;

    readonly Queue<LocationOptions> locationQueue = new();
    readonly List<IExternalSceneController> externalSceneControllers = [];
    readonly ReactiveProperty<bool> isBusy = new();
    bool isChangingScene;

    public IObservable<bool> IsBusyObservable => isBusy;
    public bool IsBusy => isBusy.Value;
    public bool IsCovered => loadingScreenViewModel is { IsVisible: true };

    static SceneLoader Scenes => Application.Current.Scenes;

    public void AddExternalSceneController(IExternalSceneController externalSceneController)
    {
        // A controller listed twice would have its hooks run twice in each change.
        if (!externalSceneControllers.Contains(externalSceneController))
            externalSceneControllers.Add(externalSceneController);
    }

    public void RemoveExternalSceneController(IExternalSceneController externalSceneController) =>
        externalSceneControllers.Remove(externalSceneController);

    protected override void OnEnabled() => navigationService.OnLocationChanged += OnLocationChanged;

    protected override void OnDisabled() => navigationService.OnLocationChanged -= OnLocationChanged;

    protected override void OnUpdate()
    {
        // During a change the back key is not read and requests wait in the queue.
        if (isChangingScene)
            return;
        if (Keyboard.WasPressed(Key.Escape))
            OnBackKey();
        // Process sets isChangingScene before its first await, so the next update cannot start a
        // second change. With nothing queued, a picture behind a dialog is taken again once its
        // size differs from the screen's, as after a window is resized.
        if (locationQueue.TryDequeue(out var location))
            Process(location).Forget(GameLogger.Exception);
        else if (currentPopupScene is not null && screenshotBackground is { } picture && picture.Size != Screen.Size)
            PictureScreenBehindDialogs().Forget(GameLogger.Exception);
    }

    static string? SceneNameOf(SceneRouteInfo route, Uri url)
    {
        // Any other type gives null, which callers treat like an empty name and drop the request.
        if (route.Type == SceneRouteInfo.RouteType.Scene)
            return route.Scene;
        GameLogger.ErrorFormat("SceneNavigator - Unhandled route type {0} for url {1}", route.Type, url.AbsolutePath);
        return null;
    }

    static Parameters? Merge(Parameters? routeParameters, Parameters? given, Uri url)
    {
        if (routeParameters is null)
            return given;

        // Values from the route win. If the route gives id 5 and the caller id 7, 5 stays and the
        // clash is logged. The route's own collection is filled and returned, not a copy.
        foreach (var (key, value) in given ?? [])
        {
            if (!routeParameters.TryAdd(key, value))
                GameLogger.Error(
                    $"SceneNavigator - Navigating to URL: {url.AbsolutePath} - Failed to add parameter: {key}"
                );
        }
        return routeParameters;
    }

    /// <summary>
    /// Parameters that cannot be serialised become an error text, so that a note for crash reports
    /// does not stop the navigation.
    /// </summary>
    static string Describe(Parameters? parameters)
    {
        try
        {
            return JsonConvert.SerializeObject(parameters);
        }
        catch (Exception exception)
        {
            return "ERROR: " + exception.Message;
        }
    }

    void OnLocationChanged(Uri url, Parameters? parameters)
    {
        var route = sceneSelector.GetRouteInfoForURL(url, out var routeParameters);
        // The metadata is set before the scene name is checked, so a request that resolves to no
        // scene is recorded too.
        CrashReportUtils.SetMetadata("url", route.Url);
        CrashReportUtils.SetMetadata("scene", route.Scene);
        CrashReportUtils.SetMetadata("navigation_parameters", Describe(parameters));

        var merged = Merge(routeParameters, parameters, url);
        if (SceneNameOf(route, url) is not { Length: > 0 } sceneName)
        {
            GameLogger.Error($"SceneNavigator - Scene for url {url.AbsolutePath} not found");
            return;
        }

        var location = new LocationOptions(sceneName, url, merged);
        FollowVisit(location);
        locationQueue.Enqueue(location);
        isBusy.Value = true;
    }

    async Task Process(LocationOptions location)
    {
        isChangingScene = true;
        try
        {
            await ChangeScene(location);
        }
        finally
        {
            // This is done in a finally because a flag left set would keep OnUpdate from taking
            // any further request.
            isChangingScene = false;
            isBusy.Value = locationQueue.Count > 0;
        }
    }

    /// <summary>One queued request.</summary>
    readonly record struct LocationOptions(string TargetSceneName, Uri Url, Parameters? Parameters)
    {
        public bool IsPopup => Flag(Consts.NavigationParams.IsPopup) ?? false;
        /// <summary>
        /// Without the flag a screen shows the loading screen and a dialog does not. A given value
        /// overrides either default.
        /// </summary>
        public bool ShowsLoadingScreen => Flag(Consts.NavigationParams.ShowLoadingScreen) ?? !IsPopup;
        public bool ForcesReload => Flag(Consts.NavigationParams.ForceReload) ?? false;
        public bool WantsScreenshot => Flag(Consts.NavigationParams.NoScreenshot) != true;
        public LoadingScreenOptions? LoadingScreenOptions =>
            Parameters?.GetParam<LoadingScreenOptions>(Consts.NavigationParams.LoadingScreenOptions);

        /// <summary>
        /// Null means that nothing was given, which lets each property choose its own default.
        /// </summary>
        bool? Flag(string key) => Parameters?.GetParam<bool?>(key);
    }
}
