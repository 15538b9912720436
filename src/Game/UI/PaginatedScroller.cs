using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>A page that has a say in how a <see cref="PaginatedScroller"/> treats it.</summary>
public interface IPaginatedScrollerChild
{
    /// <summary>What is centred, in place of the page itself.</summary>
    RectTransform FocusPoint { get; }

    bool IsActivePage { get; }
}

/// <summary>A scroll view that knows which of its pages is in focus, and comes to rest on one after a drag.</summary>
public sealed class PaginatedScroller : ScrollView
{
    // A snap closes in on its page for ever; it is over once what remains cannot be seen.
    const float NegligibleShare = 1e-4f;

    public bool centreChildAfterDrag = true;

    readonly ReactiveProperty<SceneObject?> focusedChild = new();
    readonly LatestRun snap = new();

    public IObservable<SceneObject?> FocusedChild => focusedChild;

    public void ScrollTo(ISceneNode target, bool instant)
    {
        StopScroll();
        if (Content is not { } content)
            return;

        var focus = target.GetComponent<IPaginatedScrollerChild>()?.FocusPoint ?? target.SceneObject.Transform;
        var point = focus.TransformPointTo(Vector3.Zero, content);
        var (pivot, place) = (PivotOffset(content), content.LocalPosition);
        var end =
            content.AnchoredPosition
            + new Vector2(Horizontal ? pivot.X - point.X - place.X : 0, Vertical ? -(point.Y + pivot.Y) - place.Y : 0);

        StopMovement();
        if (instant)
            content.AnchoredPosition = end;
        else
            Glide(content, end, snap.Begin()).Forget();
    }

    public void StopScroll() => snap.Cancel();

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        StopScroll();
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        var coasting = Velocity / MathF.Log(DecelerationRate);
        if (centreChildAfterDrag && GetClosestChild(new(coasting.X, -coasting.Y)) is { } page)
            ScrollTo(page, instant: false);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ValueChanged
            .AsUnit()
            .StartWith(Unit.Default)
            .Subscribe(_ => focusedChild.Value = GetClosestChild(Vector2.Zero))
            .AddTo(this);
        Disposable.Create(StopScroll).AddTo(this);
    }

    static Vector2 PivotOffset(RectTransform content) =>
        new Vector2(content.Pivot.X, 1 - content.Pivot.Y) * content.Rect.Size;

    /// <summary>The page nearest to what would be in focus after scrolling so much further.</summary>
    SceneObject? GetClosestChild(Vector2 further)
    {
        if (Content is not { } content)
            return null;

        var location = PivotOffset(content) + new Vector2(-content.LocalPosition.X, content.LocalPosition.Y) + further;
        return content
            .Children.OfType<RectTransform>()
            .Where(page =>
                page.SceneObject.ActiveSelf && page.GetComponent<IPaginatedScrollerChild>()?.IsActivePage != false
            )
            .MinBy(page => Vector2.DistanceSquared(new(page.AnchoredPosition.X, -page.AnchoredPosition.Y), location))
            ?.SceneObject;
    }

    async Task Glide(RectTransform content, Vector2 end, CancellationToken token)
    {
        var start = content.AnchoredPosition;
        for (var remaining = 1f; remaining > NegligibleShare; remaining *= MathF.Pow(DecelerationRate, Time.Delta))
        {
            content.AnchoredPosition = Vector2.Lerp(end, start, remaining);
            await Wait.NextFrame(token);
        }

        content.AnchoredPosition = end;
    }
}
