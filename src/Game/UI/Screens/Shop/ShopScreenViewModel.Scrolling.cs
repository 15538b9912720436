/*
 * Scrolls the shop list to a category and reports which category is in view. JumpTo works out a
 * normalised position, remembers it in jump and has ScrollTo ease towards it; each scroll change
 * then runs ReportCategoryInView, which favours the remembered jump over what it measures.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Screens;

public sealed partial class ShopScreenViewModel
{
    /// <summary>A jump ends with an edge on the viewport's, which rounding must not put outside it.</summary>
    const float EdgeTolerance = 1;
    const float PlaceTolerance = 0.001f;

    public ScrollView? scrollRect;
    public EasingUtils.CurveParams moveCurve = new();

    readonly LatestRun movement = new();

    /// <summary>The last jump. At the end of the list, its category is in view below others.</summary>
    (string CategoryId, float Place)? jump;

    protected override void OnStart() =>
        scrollRect?.ValueChanged.Subscribe(_ => ReportCategoryInView(scrollRect.RectTransform)).AddTo(this);

    protected override void OnDestroyed() => movement.Cancel();

    void JumpTo(string categoryId)
    {
        if (scrollRect?.Content is not { } content)
            return;

        var (first, target) = (entries.FirstOrDefault(), entries.Find(entry => entry.CategoryId == categoryId));
        // An unknown category counts as the full content height, which leads to the end of the
        // list.
        var distance = target.Rect is null ? content.Rect.Height : first.Rect.OffsetMax.Y - target.Rect.OffsetMax.Y;
        var range = content.Rect.Height - scrollRect.Viewport.Rect.Height;
        // 1 is the top and 0 the end. With content 2000 high, a viewport of 500 and a distance of
        // 300, the place is 1 - 300/1500 = 0.8. A distance of 1800 is clamped to 0.
        var place = range > 0 ? Maths.Clamp01(1 - distance / range) : 1;
        jump = (categoryId, place);
        ScrollTo(place);
        // Needed when the list is already in place, as no scroll change would then report the
        // category.
        ReportCategoryInView(scrollRect.RectTransform);
    }

    void ScrollTo(float target)
    {
        if (scrollRect is not { } list || Maths.Approximately(list.VerticalNormalisedPosition, target))
            return;

        list.StopMovement();
        // Each step starts from the current position, not the first one, so the list closes in
        // faster than the curve alone; progress 1 lands on the target.
        EasingUtils
            .Ease(
                moveCurve,
                progress =>
                    list.VerticalNormalisedPosition = Maths.Lerp(list.VerticalNormalisedPosition, target, progress),
                movement.Begin()
            )
            .SuppressCancellation()
            .Forget();
    }

    void ReportCategoryInView(RectTransform viewport)
    {
        if (jump is var (jumpedTo, place) && MathF.Abs(scrollRect!.VerticalNormalisedPosition - place) < PlaceTolerance)
        {
            Model?.OnScrolledPastItem?.Invoke(jumpedTo);
            return;
        }

        // The first entry wholly in view wins. If there is none, nothing is reported.
        foreach (var (rect, categoryId) in entries)
        {
            if (!IsInViewport(rect, viewport))
                continue;
            Model?.OnScrolledPastItem?.Invoke(categoryId);
            return;
        }
    }

    static bool IsInViewport(RectTransform entry, RectTransform viewport)
    {
        return HeightOf(entry.Rect.YMin) >= viewport.Rect.YMin - EdgeTolerance
            && HeightOf(entry.Rect.YMax) <= viewport.Rect.YMax + EdgeTolerance;

        // Converts through world space, so that both heights are measured in the viewport's own
        // coordinates.
        float HeightOf(float y) => viewport.InverseTransformPoint(entry.TransformPoint(new(0, y, 0))).Y;
    }
}
