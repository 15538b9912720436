namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>
/// While its object shows, the back key presses the button that leads out: the first of those given that shows, or the
/// object's own. It is what anything that opens needs for the back key to close it.
/// </summary>
public sealed class WayBack(params Button[] buttons) : Component
{
    /// <summary>Used in place of a button by a panel that has none, because a click anywhere else closes it.</summary>
    public Action? close;

    [Inject(Optional = true)]
    ISceneNavigator? sceneNavigator = null;

    string MenuName => field ??= $"{SceneObject.Name}-{SceneObject.Id}";

    Button? Button => Array.Find(buttons, button => button.IsActiveAndEnabled) ?? this.GetComponent<Button>();

    protected override void OnEnabled() => sceneNavigator?.RegisterMenu(MenuName, Press);

    protected override void OnDisabled() => sceneNavigator?.UnregisterMenu(MenuName);

    static SceneObject? InFrontOf(Button button) =>
        EventSystem.Current.Raycast(button.RectTransform.ScreenRect().Centre).Object;

    /// <summary>The way out of whatever an object belongs to.</summary>
    static WayBack? Of(SceneObject? part)
    {
        for (var canvas = part?.GetComponentInParent<Canvas>(); canvas is not null; )
        {
            if (canvas.GetComponentsInChildren<WayBack>() is [.., var last])
                return last;
            canvas = canvas.Transform.Parent?.GetComponentInParent<Canvas>();
        }
        return null;
    }

    // A screen can still be arriving beneath a dialog that opened before it.
    void Press()
    {
        if (!TryPress() && Button is { } button && Of(InFrontOf(button)) is { } nearer && nearer != this)
            nearer.TryPress();
    }

    /// <summary>The key must not work a button that the tutorial, a spinner or anything else has covered.</summary>
    bool TryPress()
    {
        if (close is not null)
        {
            close();
            return true;
        }

        if (
            Button is not { IsUsable: true } button
            || InFrontOf(button)?.Transform.IsChildOf(button.Transform.Parent ?? button.Transform) != true
        )
            return false;

        button.RaiseClick();
        return true;
    }
}
