namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>The scene of an <see cref="IExternalSceneController"/>, loaded at most once at a time.</summary>
public sealed class ExternalScene(string name)
{
    public Scene? Scene { get; private set; }
    public bool IsLoaded => Scene is { IsLoaded: true };

    /// <summary>Loads the scene unless it is loaded, and waits a frame for its components to start.</summary>
    public async Task Load()
    {
        if (IsLoaded)
            return;
        Scene = await Application.Current.Scenes.LoadAsync(name).Completion;
        await Wait.NextFrame();
    }

    public Task Unload() =>
        Scene is { IsLoaded: true } loaded ? Application.Current.Scenes.UnloadAsync(loaded) : Task.CompletedTask;
}
