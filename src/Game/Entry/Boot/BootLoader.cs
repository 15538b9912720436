namespace QuillmoorGames.Velk.Game.Boot;

/// <summary>Replaces the boot scene with the entry scene, after a moment in which the window can show itself.</summary>
public sealed class BootLoader : Component
{
    public string entryScene = "Entry";
    public float delay = 0.1f;

    protected override void OnStart() => LoadEntry().Forget();

    async Task LoadEntry()
    {
        await Wait.Seconds(delay, DestroyToken);
        await Application.Current.Scenes.LoadAsync(entryScene, LoadMode.Single).Completion;
    }
}
