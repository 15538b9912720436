/*
 * Eases the scroll position between 0 and 1, one pass after another, with OnUpdate starting a pass
 * whenever none is running.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Scrolls the view on its object from end to end and back, for as long as it is enabled.</summary>
public sealed class MarqueeScrollRect : Component
{
    public EasingUtils.CurveParams moveCurve = new();

    /// <summary>
    /// The end where the pass begins, 0 or 1. It flips only after a completed pass.
    /// </summary>
    float curSide;
    bool swapping;

    protected override void OnUpdate()
    {
        if (!swapping && this.TryGetComponent(out ScrollView? view))
            SwapSides(view).Forget();
    }

    async Task SwapSides(ScrollView view)
    {
        // Set before the first await, so the next update cannot start a second pass. The finally
        // block clears it even if easing is cancelled or fails.
        swapping = true;
        try
        {
            await EasingUtils.Ease(
                moveCurve,
                progress => ScrollTo(view, Maths.Lerp(curSide, 1 - curSide, progress)),
                DestroyToken
            );
            curSide = 1 - curSide;
        }
        finally
        {
            swapping = false;
        }
    }

    static void ScrollTo(ScrollView view, float position)
    {
        if (view.Horizontal)
            view.HorizontalNormalisedPosition = position;
        if (view.Vertical)
            view.VerticalNormalisedPosition = position;
    }
}
