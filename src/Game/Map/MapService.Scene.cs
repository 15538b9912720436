using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Map;

public sealed partial class MapService : IExternalSceneController
{
    readonly ExternalScene mapScene = new(settings.SceneAddress);

    public bool ReadyToProcessLoaders => mapScene.IsLoaded;
    public Scene? Scene => mapScene.Scene;

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters)
    {
        if (!NeedsMap(url) && Scene is { IsLoaded: true } scene)
        {
            // It closes with the map, which then opens with the player's own view.
            SetExpandDrawer(false);
            foreach (var root in scene.Roots.ToList())
                root.SetActive(false);
            mapScene.Unload().Forget();
        }
        return Task.CompletedTask;
    }

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) =>
        NeedsMap(url) ? mapScene.Load() : Task.CompletedTask;

    public Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters) => Task.CompletedTask;

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);

    bool NeedsMap(Uri url) =>
        settings.LoadedMapUris.Any(path => url.AbsolutePath.StartsWith(path, StringComparison.Ordinal));

    /// <summary>The name of the map's scene, and the beginnings of the paths on which it stays loaded.</summary>
    public sealed record Settings(string SceneAddress, IReadOnlyList<string> LoadedMapUris);
}
