/*
 * Subscribes to the focus rect published under an ID and moves the panel's anchors to its edges on
 * the chosen sides. Enabling first resets the panel to its whole parent; disabling only
 * unsubscribes, so the last cut stays until then.
 */
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Cuts a panel back so that it leaves the element that the tutorial focuses uncovered.</summary>
public sealed class AdjustRectTransformForFocusUI : Component
{
    public string id = "";
    public bool cutFromBottom = true;
    public bool cutFromLeft;
    public bool cutFromRight;
    public bool cutFromTop;

    readonly SerialDisposable following = new();

    [Inject(Optional = true)]
    UIFocusService? uiFocusService = null;

    protected override void OnEnabled()
    {
        (RectTransform.AnchorMin, RectTransform.AnchorMax) = (Vector2.Zero, Vector2.One);
        if (id != "")
            following.Disposable = uiFocusService?.GetObservable(id).Subscribe(CutAround);
    }

    protected override void OnDisabled() => following.Disposable = null;

    void CutAround(Rect focus)
    {
        // A focus from 0.2 to 0.3 in height, cut from the bottom, lifts the panel's lower anchor
        // to 0.3.
        RectTransform.AnchorMin = new(cutFromLeft ? focus.XMax : 0, cutFromBottom ? focus.YMax : 0);
        RectTransform.AnchorMax = new(cutFromRight ? focus.XMin : 1, cutFromTop ? focus.YMin : 1);
    }
}
