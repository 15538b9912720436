/*
 * Loads one scene ahead of need and holds it until a navigation asks for it by name. PreloadScene
 * starts the held load, Load takes it over or starts a fresh one, and CancelPreloadScene drops it.
 * They share TakePreloadedScene, which clears the fields and ends the lowered priority.
 */
namespace QuillmoorGames.Velk.Game.Navigation;

public sealed partial class SceneNavigator
{
    [Inject]
    IBackgroundThreadPriorityService backgroundThreadPriorityService = null!;

    SceneLoad? preloadedScene;
    string? preloadedSceneName;
    IDisposable? loweredPriority;

    public void PreloadScene(string url)
    {
        var resolved = navigationService.ResolveURL(url);
        if (SceneNameOf(sceneSelector.GetRouteInfoForURL(resolved, out _), resolved) is not { Length: > 0 } name)
        {
            GameLogger.Error($"SceneNavigator - Failed to preload scene with url {url}: Could not resolve scene name");
            return;
        }
        // Asking again for the scene already held keeps its load and the progress made.
        if (name == preloadedSceneName)
            return;

        if (preloadedSceneName is not null)
            GameLogger.Warning($"SceneNavigator - Unloading previously preloaded scene {preloadedSceneName}...");
        CancelPreloadScene();

        GameLogger.Info($"SceneNavigator - Preloading Scene {name}...");
        (preloadedScene, preloadedSceneName) = (Scenes.LoadAsync(name, held: true), name);
        loweredPriority = backgroundThreadPriorityService.LowerBackgroundPriority();
    }

    public void CancelPreloadScene() => TakePreloadedScene()?.Cancel();

    Task<Scene> Load(string sceneName)
    {
        var load = (sceneName == preloadedSceneName ? TakePreloadedScene() : null) ?? Scenes.LoadAsync(sceneName);
        // A load taken over from preloading was started held, so it is released before its
        // completion is awaited.
        load.AllowActivation = true;
        return load.Completion;
    }

    SceneLoad? TakePreloadedScene()
    {
        var load = preloadedScene;
        (preloadedScene, preloadedSceneName) = (null, null);
        loweredPriority?.Dispose();
        return load;
    }
}
