using QuillmoorGames.Velk.Game.Config;

namespace QuillmoorGames.Velk.Scenes.Tables;

/// <summary>The flags of the remote configuration by which an operator can withdraw a piece of the interface.</summary>
public static class RemoteSwitches
{
    public const string Currencies = "/show_currencies";
    public const string Tasks = "/show_tasks";
    public const string NameEditing = "/allow_name_editing";

    /// <summary>Hides the part while the flag is false. It belongs on a parent, where it goes on listening.</summary>
    public static ConfigurableObject Shows(string flag, ISceneNode part) =>
        new()
        {
            configPath = flag,
            defaultValue = true,
            showOnEnabledObjects = [part.SceneObject],
        };
}
