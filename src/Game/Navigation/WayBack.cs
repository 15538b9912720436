namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>
/// While its object shows, the back key presses the button that leads out: the first of those given that shows, or the
/// object's own. It is what anything that opens needs for the back key to close it.
/// </summary>
public sealed class WayBack(params Button[] buttons) : Component
{
    [Inject(Optional = true)]
    ISceneNavigator? sceneNavigator = null;

    string MenuName => field ??= $"{SceneObject.Name}-{SceneObject.Id}";

    protected override void OnEnabled() => sceneNavigator?.RegisterMenu(MenuName, Press);

    protected override void OnDisabled() => sceneNavigator?.UnregisterMenu(MenuName);

    /// <summary>The key must not work a button that the tutorial, a spinner or anything else has covered.</summary>
    static bool IsWithinReach(Button button) =>
        EventSystem
            .Current.Raycast(button.RectTransform.ScreenRect().Centre)
            .Object?.Transform.IsChildOf(button.Transform.Parent ?? button.Transform) == true;

    void Press()
    {
        var button = Array.Find(buttons, button => button.IsActiveAndEnabled) ?? this.GetComponent<Button>();
        if (button is { IsUsable: true } && IsWithinReach(button))
            button.RaiseClick();
    }
}
