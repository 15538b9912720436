namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Lays a scene over whatever is shown, and takes it away again.</summary>
static class OverlayScene
{
    public static bool IsShown(string name) => Application.Current.Scenes.Find(name) is not null;

    public static void Show(string name, bool show)
    {
        var scenes = Application.Current.Scenes;
        if (scenes.Find(name) is not { } loaded)
        {
            if (show)
                scenes.Load(name);
        }
        else if (!show)
            scenes.Unload(loaded);
    }
}
