using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Has the back key press the button on its object for as long as that shows: for panels that are no route of their own.</summary>
public sealed class PressedByEscape : Component
{
    readonly string menuName = Guid.NewGuid().ToString();

    [Inject(Optional = true)]
    ISceneNavigator? sceneNavigator = null;

    protected override void OnEnabled() =>
        sceneNavigator?.RegisterMenu(menuName, () => this.GetComponent<Button>()?.RaiseClick());

    protected override void OnDisabled() => sceneNavigator?.UnregisterMenu(menuName);
}
