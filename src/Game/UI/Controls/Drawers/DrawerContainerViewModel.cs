/*
 * Sizes and places a drawer's frame for a given visibility. Snap puts it there at once and Animate
 * eases it there; both take the size from GetTargetSize, which measures afresh, and the position
 * from the tween dictionary. Which visibility to aim for, and whether to animate, is up to the
 * derived class.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>When a drawer's blocker shows: only while it is expanded, or whenever it is not hidden.</summary>
public enum BlockingBehaviour
{
    Expand,
    Show,
}

/// <summary>Which wish of the model a drawer's button toggles.</summary>
public enum ExpandButtonBehaviour
{
    Expand,
    Show,
}

/// <summary>A part of the interface that tells when it is moving.</summary>
public interface IMovingUIElement
{
    IObservable<bool> OnMovingChanged { get; }
}

/// <summary>The frame of a drawer: its size and place at each visibility, and the movement between them.</summary>
public abstract class DrawerContainerViewModel : Component, IMovingUIElement
{
    public const string VisibleTweenKey = "visible";
    public const string HiddenTweenKey = "hidden";

    public SceneObject? containerToHide;
    public LayoutElement? layoutElement;
    public RectTransform? drawerRectTransform;
    public EasingUtils.CurveParams expandCurve = new();
    public DrawerExpandValues horizontalExpandValues = new();
    public DrawerExpandValues verticalExpandValues = new();
    public BaseDictionaryTween? positionTweenDictionary;

    readonly ReactiveProperty<bool> isMoving = new();

    public IObservable<bool> OnMovingChanged => isMoving;

    public RectTransform? DrawerRectTransform => drawerRectTransform;

    protected void ValidateSizes()
    {
        if (!drawerRectTransform.Exists())
            return;

        horizontalExpandValues.Measure(drawerRectTransform, Axis.Horizontal);
        verticalExpandValues.Measure(drawerRectTransform, Axis.Vertical);
    }

    protected void Snap(DrawerVisibility visibility, int? itemCount)
    {
        if (!drawerRectTransform.Exists())
            return;

        containerToHide?.SetActive(visibility != DrawerVisibility.Hidden);
        SetSize(GetTargetSize(visibility, itemCount));
        positionTweenDictionary?.Snap(TweenKey(visibility));
    }

    /// <summary>
    /// Unlike Snap, this leaves containerToHide alone, so the caller must switch it on before and
    /// off after. Cancellation throws and leaves the size partway, for the caller to settle.
    /// </summary>
    protected async Task Animate(DrawerVisibility visibility, int? itemCount, CancellationToken token)
    {
        if (!drawerRectTransform.Exists())
            return;

        var target = GetTargetSize(visibility, itemCount);
        var current = drawerRectTransform.Rect.Size;
        // An axis that isn't used to expand starts at its target and so doesn't ease. If only the
        // height expands, a current size of 280 by 100 and a target of 300 by 400 start at 300 by
        // 100.
        var start = new Vector2(
            horizontalExpandValues.UsedToExpand ? current.X : target.X,
            verticalExpandValues.UsedToExpand ? current.Y : target.Y
        );
        SetSize(start);

        isMoving.Value = true;
        try
        {
            // Progress is clamped, so a curve that overshoots can't push the size past its target.
            await Wait.All(
                    EasingUtils.Ease(
                        expandCurve,
                        progress => SetSize(Vector2.Lerp(start, target, Maths.Clamp01(progress))),
                        token
                    ),
                    positionTweenDictionary?.SetState(TweenKey(visibility)) ?? Task.CompletedTask
                )
                .WaitAsync(token);
            // Lands on the exact target even if the last step of the easing fell short of it.
            SetSize(target);
        }
        finally
        {
            // Reset in the finally block so that listeners hear the end of a cancelled movement
            // too.
            isMoving.Value = false;
        }
    }

    /// <summary>
    /// Visible and expanded share one position and differ only in size, so two keys serve three
    /// states.
    /// </summary>
    static string TweenKey(DrawerVisibility visibility) =>
        visibility == DrawerVisibility.Hidden ? HiddenTweenKey : VisibleTweenKey;

    Vector2 GetTargetSize(DrawerVisibility visibility, int? itemCount)
    {
        ValidateSizes();
        return new(
            horizontalExpandValues.SizeAt(visibility, itemCount),
            verticalExpandValues.SizeAt(visibility, itemCount)
        );
    }

    void SetSize(Vector2 size)
    {
        if (!drawerRectTransform.Exists())
            return;

        // SizeDelta is measured against the anchors and is not the size itself, so the missing
        // difference is added. With an actual width of 200, a delta of -40 and a wanted width of
        // 260, the delta becomes 20.
        drawerRectTransform.SizeDelta += size - drawerRectTransform.Rect.Size;
        // The layout element is told the same size, so that a surrounding layout group makes room
        // for the drawer as it moves.
        layoutElement?.PreferredWidth = size.X;
        layoutElement?.PreferredHeight = size.Y;
    }
}
