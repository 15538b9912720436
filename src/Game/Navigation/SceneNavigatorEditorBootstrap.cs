namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Marks the navigator's object in the entry scene. It has no behaviour.</summary>
public sealed class SceneNavigatorEditorBootstrap : Component;
