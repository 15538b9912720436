/*
 * Eases the element's minimum size between zero and the preferred size on the axes in use. Each
 * run starts by recording its target in state, which SetState compares to skip a repeat. Play
 * starts from the opposite end, SetState from the present size.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Opens and closes the layout element on its object, between nothing and its preferred size.</summary>
public sealed class TweenLayoutElementMinToPreferred : BaseTween
{
    public EasingUtils.CurveParams curve = new();
    public bool useWidth;
    public bool useHeight;

    readonly LatestRun running = new();
    bool? state;

    LayoutElement Element => field ??= this.GetOrAdd<LayoutElement>();

    public override Task Play(bool forward) => Animate(Amount(!forward), forward);

    public override Task SetState(bool forward) =>
        state == forward ? Task.CompletedTask : Animate(new(Element.MinWidth, Element.MinHeight), forward);

    public override void Snap(bool forward)
    {
        running.Cancel();
        state = forward;
        SetAmount(Amount(forward));
    }

    /// <summary>
    /// With no state recorded, the next SetState animates whichever way it is asked to go.
    /// </summary>
    public override void ClearState() => state = null;

    protected override void OnDestroyed() => running.Cancel();

    Task Animate(Vector2 from, bool forward)
    {
        state = forward;
        var to = Amount(forward);
        return EasingUtils.Ease(curve, progress => SetAmount(Maths.Lerp(from, to, progress)), running.Begin());
    }

    Vector2 Amount(bool open) => new(Along(Axis.Horizontal, useWidth, open), Along(Axis.Vertical, useHeight, open));

    /// <summary>
    /// An axis not in use has the same value open or closed, so the easing leaves it still.
    /// </summary>
    float Along(Axis axis, bool used, bool open) =>
        !used ? Layout.MinSize(RectTransform, axis)
        : open ? Layout.PreferredSize(RectTransform, axis)
        : 0;

    void SetAmount(Vector2 size) => (Element.MinWidth, Element.MinHeight) = (size.X, size.Y);
}
