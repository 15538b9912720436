/*
 * Opens and closes a tooltip through SetOpen, which ignores a request for the state it already
 * has. While open, it can also watch the selection each frame and close itself.
 */
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.UI.Tooltips;

/// <summary>Shows and hides a tooltip, and can close it when the player selects something outside it.</summary>
public sealed class TooltipOpener : Component
{
    public DoTweenSetActive? doTweenSetActive;
    public bool autoDeactivate;

    /// <summary>
    /// Taken on enabling, so whatever was selected then, even outside the tooltip, does not close
    /// it.
    /// </summary>
    SceneObject? selectionAtOpening;

    public bool IsOpen { get; private set; }

    public Task Open() => SetOpen(true);

    public Task Close() => SetOpen(false);

    public Task OpenClose() => SetOpen(!IsOpen);

    protected override void OnEnabled() => selectionAtOpening = EventSystem.Current.Selected;

    protected override void OnDisabled() => Close().Forget();

    protected override void OnUpdate()
    {
        var selection = EventSystem.Current.Selected;
        // Losing the selection altogether also counts as moving outside.
        if (
            autoDeactivate
            && IsOpen
            && selection != selectionAtOpening
            && selection?.Transform.IsChildOf(Transform) != true
        )
            Close().Forget();
    }

    async Task SetOpen(bool open)
    {
        if (IsOpen == open)
            return;

        // Set before the switch, so calls made during the animation, or from OnDisabled, see the
        // new state and return.
        IsOpen = open;
        if (doTweenSetActive is not null)
            await doTweenSetActive.SetActive(open);
        else
            this.SetActive(open);
    }
}
