namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Opens a developer's scene in place of the game's start-up.</summary>
public sealed class ToolLauncher(string scene) : Component
{
    protected override void OnStart() => Launch().Forget();

    async Task Launch()
    {
        await Localiser.Current.Initialisation;
        await Application.Current.Scenes.LoadAsync(scene).Completion;
    }
}
