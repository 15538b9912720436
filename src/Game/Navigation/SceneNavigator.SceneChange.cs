/*
 * Carries out one change of location, from the first sounds to the removal of the loading screen.
 * ChangeScene leaves the old loaders, loads and activates the target, runs its loaders, uncovers
 * it and then tells the loaders how it went. The current scenes and loaders are kept in fields
 * from one change to the next, so two changes must not overlap. A loader that fails to leave, or a
 * failed load, is logged and the change goes on; a failure in the new loaders is handed to them,
 * and anything else thrown in the try ends in Recover.
 */
using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Navigation;

public sealed partial class SceneNavigator
{
    /// <summary>The sounds of entering and leaving each scene.</summary>
    public IdToWwiseStartEndMapping? onLoadingStartEndAudioMapping;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// Holds the loaders of the latest change, which are asked to navigate away at the next one and
    /// dropped once they lose focus.
    /// </summary>
    List<ILocationLoader> currentLocationLoaders = [];
    Scene? currentScene;
    Scene? currentPopupScene;

    async Task ChangeScene(LocationOptions location)
    {
        var shown = location.IsPopup ? currentPopupScene : currentScene;
        // A URL that opens the scene already shown reuses it and only runs its loaders again,
        // unless a reload is forced. Dialogs are compared with the open dialog, screens with the
        // current screen.
        var loadNewScene = location.ForcesReload || shown?.Name != location.TargetSceneName;
        using var hiddenPopups =
            loadNewScene && !location.IsPopup ? ftueService.CreateHideFtuePopupsDisposable() : null;
        using var feed = new LoadingFeed();
        try
        {
            // This has to come before EnterScene, while currentScene still names the scene being
            // left.
            PlaySceneSounds(location.TargetSceneName);
            var isCovered = loadNewScene && location.ShowsLoadingScreen;
            if (isCovered)
                await ShowLoadingScreen(location.LoadingScreenOptions, feed);

            await LeaveCurrentScene(location);
            await EnterScene(location, loadNewScene);
            var failure = await RunLoaders(location, feed);
            await ForEachController(controller =>
                controller.BeforeFinishSceneNavigation(location.Url, location.Parameters)
            );
            if (isCovered)
            {
                Application.Current.AnnounceLull();
                BlurSource.RetakeAll();
            }
            await HideLoadingScreen();
            NotifyLoaders(location, failure);
        }
        catch (Exception exception)
        {
            await Recover(location, exception);
        }

        // This stands after the try so that a failed change to a screen also drops the picture. A
        // dialog keeps it as its background.
        if (!location.IsPopup)
            RemoveScreenshotBackground();
    }

    void PlaySceneSounds(string targetSceneName)
    {
        onLoadingStartEndAudioMapping?.GetDataForId(targetSceneName)?.PlayStart(this);
        if (currentScene is not null)
            onLoadingStartEndAudioMapping?.GetDataForId(currentScene.Name)?.PlayEnd(this);
    }

    async Task LeaveCurrentScene(LocationOptions location)
    {
        await ForEachController(controller => controller.BeforeSceneNavigation(location.Url, location.Parameters));
        // Only the loaders are guarded here: one that throws cannot keep the player from leaving,
        // whereas a controller that throws above ends the change in Recover.
        await LogFailure(
            "Exception while navigating away from scene",
            () =>
                Wait.All([
                    .. currentLocationLoaders.Select(loader =>
                        loader.NavigateAway(location.Url, location.Parameters, location.IsPopup)
                    ),
                ])
        );
    }

    async Task EnterScene(LocationOptions location, bool loadNewScene)
    {
        // A load that throws is only logged, because the search for the target scene below decides
        // whether the change can go on.
        await LogFailure("Exception thrown from external location loader", () => LoadScenes(location, loadNewScene));
        await Wait.NextFrame();
        ftueService.UpdateLoadedNavigationUrl(location.Url);
        await ForEachController(controller => controller.AfterMainSceneLoaded(location.Url, location.Parameters));

        // With screen S shown, opening dialog D gives (S, D), and going on to screen T gives (T,
        // null).
        var scene = Scenes.Active =
            LatestSceneNamed(location.TargetSceneName)
            ?? throw new InvalidOperationException($"Scene {location.TargetSceneName} did not load.");
        (currentScene, currentPopupScene) = location.IsPopup ? (currentScene, scene) : (scene, null);
    }

    async Task LoadScenes(LocationOptions location, bool loadNewScene)
    {
        // A held load of another scene is dropped before anything loads, while one of the target
        // is left for Load to take.
        if (preloadedSceneName != location.TargetSceneName)
            CancelPreloadScene();

        // A dialog that is already open matches neither branch, so nothing loads and only its
        // loaders run again.
        if (location.IsPopup && loadNewScene)
            await OpenDialog(location);
        else if (!location.IsPopup)
            await OpenScreen(location, loadNewScene);
    }

    async Task OpenDialog(LocationOptions location)
    {
        // A dialog that replaces another takes no new picture, since the screen was pictured when
        // the first one opened.
        if (currentPopupScene is null && location.WantsScreenshot)
            await PictureScreenBehindDialogs();

        LocationLoadersLoseFocus();
        await UnloadDialog();
        await Load(location.TargetSceneName);
    }

    async Task OpenScreen(LocationOptions location, bool loadNewScene)
    {
        // Returning to the screen beneath a dialog skips this block and only closes the dialog.
        if (loadNewScene)
        {
            LocationLoadersLoseFocus();
            await LeaveScreen(location.ShowsLoadingScreen);
            await Load(location.TargetSceneName);
        }

        if (currentPopupScene is not null)
        {
            // The picture covers the screen underneath until its loaders have filled it again.
            if (location.WantsScreenshot)
                await CreateNewScreenshotBackground();
            // If a new screen was loaded above, the list is already empty, so no loader loses
            // focus twice.
            LocationLoadersLoseFocus();
            await UnloadDialog();
        }
        // Dialog entries leave the history once a screen is entered, so that going back does not
        // land on a closed dialog.
        navigationService.DeleteHistoryWhere(entry =>
            entry.Parameters?.GetParam<bool>(Consts.NavigationParams.IsPopup) == true
        );
    }

    async Task LeaveScreen(bool isCovered)
    {
        if (currentScene is null)
            return;

        await Unload(currentScene);
        currentScene = null;

        if (!isCovered)
            return;

        // Its memory is given back before the next screen asks for more. Its pictures go a frame after it.
        await Wait.NextFrame();
        Application.Current.AnnounceLull();
    }

    async Task UnloadDialog()
    {
        await Unload(currentPopupScene);
        currentPopupScene = null;
    }

    /// <summary>Starts every loader of the new scenes, and gives the first failure among them.</summary>
    async Task<Exception?> RunLoaders(LocationOptions location, LoadingFeed feed)
    {
        currentLocationLoaders =
        [
            .. externalSceneControllers
                .Where(controller => controller.ReadyToProcessLoaders)
                .Select(controller => controller.Scene)
                .Append(Scenes.Active)
                .SelectMany(scene =>
                    scene is { IsLoaded: true } ? scene.FindAll<ILocationLoader>(includeInactive: true) : []
                ),
        ];

        // The async lambda turns an exception that NavigateTo throws at once into a failed task,
        // so the remaining loaders still start.
        var loading = Wait.All([
            .. currentLocationLoaders.Select(async loader =>
                await loader.NavigateTo(location.Url, location.Parameters)
            ),
        ]);
        feed.Follow(currentLocationLoaders);
        try
        {
            // Cancelling the feed ends the wait but not the loaders. They run on with later
            // failures logged, and the null result makes the change count as loaded. A
            // cancellation that comes from a loader itself is returned as a failure.
            await loading.WaitAsync(feed.Cancellation);
        }
        catch (OperationCanceledException) when (feed.Cancellation.IsCancellationRequested)
        {
            loading.Forget(GameLogger.Exception);
        }
        catch (Exception exception)
        {
            return exception;
        }
        return null;
    }

    /// <summary>
    /// The failure of one loader is reported to them all, and none of them then gets OnLoaded or
    /// OnFocusGained.
    /// </summary>
    void NotifyLoaders(LocationOptions location, Exception? failure)
    {
        foreach (var loader in currentLocationLoaders)
        {
            if (failure is not null)
            {
                loader.OnError(failure);
                continue;
            }
            loader.OnLoaded(location.Url, location.Parameters);
            loader.OnFocusGained();
        }
    }

    /// <summary>After a failure that no loader answers for: tells the player, and does not leave them on an empty screen.</summary>
    async Task Recover(LocationOptions location, Exception exception)
    {
        _ = errorService.ReportException(exception);
        await LogFailure("Exception while hiding the loading screen", HideLoadingScreen);

        navigationService.GetHistory(out var index);
        // Going back is only for a target that is not loaded. A waiting request will bring its own
        // scene, and at index 0 there is no earlier entry.
        if (LatestSceneNamed(location.TargetSceneName) is null && locationQueue.Count == 0 && index > 0)
            navigationService.Back();
    }

    void LocationLoadersLoseFocus()
    {
        // The field is emptied before the callbacks run, so one that leads back here finds no
        // loader to tell again.
        var leaving = currentLocationLoaders;
        currentLocationLoaders = [];
        foreach (var loader in leaving)
            EngineLog.Guard(loader.OnFocusLost);
    }

    /// <summary>
    /// The hooks run over a copy, so a controller may be added or removed by one of them without
    /// breaking the enumeration.
    /// </summary>
    Task ForEachController(Func<IExternalSceneController, Task> hook) =>
        Wait.All([.. externalSceneControllers.ToList().Select(hook)]);

    static Task Unload(Scene? scene) => scene is null ? Task.CompletedTask : Scenes.UnloadAsync(scene);

    static Scene? LatestSceneNamed(string name) => Scenes.Loaded.LastOrDefault(scene => scene.Name == name);

    /// <summary>
    /// It takes a function instead of a task so that an exception thrown before the first await is
    /// caught as well.
    /// </summary>
    static async Task LogFailure(string message, Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception exception)
        {
            GameLogger.Exception(new Exception(message, exception));
        }
    }
}
