namespace Games.Quillmoor.Engine.UI;

public partial class ScrollView
{
    const float EdgeTolerance = 0.001f;

    /// <summary>From (0, 0), showing the content's bottom left, to (1, 1), showing its top right.</summary>
    public Vector2 NormalisedPosition
    {
        get => new(HorizontalNormalisedPosition, VerticalNormalisedPosition);
        set => (HorizontalNormalisedPosition, VerticalNormalisedPosition) = (value.X, value.Y);
    }

    public float HorizontalNormalisedPosition
    {
        get => GetNormalisedPosition(Axis.Horizontal);
        set => SetNormalisedPosition(value, Axis.Horizontal);
    }

    /// <summary>1 at the top.</summary>
    public float VerticalNormalisedPosition
    {
        get => GetNormalisedPosition(Axis.Vertical);
        set => SetNormalisedPosition(value, Axis.Vertical);
    }

    /// <summary>The content's rect in the view's space, grown to the view's size about its pivot where it is smaller.</summary>
    protected Rect ContentBounds
    {
        get
        {
            if (Content is null)
                return Viewport.Rect;

            var bounds = Content.BoundsIn(Viewport);
            var shortfall = Vector2.Max(Vector2.Zero, Viewport.Rect.Size - bounds.Size);
            return new Rect(bounds.Min - shortfall * Content.Pivot, bounds.Size + shortfall);
        }
    }

    /// <summary>
    /// Scrolls just far enough to bring a descendant of the content into view. Of one that is larger than the view, its
    /// upper left corner shows.
    /// </summary>
    public void Reveal(RectTransform target)
    {
        if (Content is null)
            return;

        CanvasSystem.Current.RebuildLayouts();
        var (view, bounds) = (Viewport.Rect, target.BoundsIn(Viewport));
        var (fromMin, fromMax) = (view.Min - bounds.Min, view.Max - bounds.Max);
        var position =
            Content.AnchoredPosition
            + new Vector2(
                fromMin.X > 0 ? fromMin.X : Math.Max(Math.Min(0, fromMax.X), fromMin.X),
                fromMax.Y < 0 ? fromMax.Y : Math.Min(Math.Max(0, fromMin.Y), fromMax.Y)
            );
        StopMovement();
        SetContentAnchoredPosition(position + CorrectionFor(position));
    }

    protected virtual void SetNormalisedPosition(float value, Axis axis)
    {
        if (Content is null)
            return;

        CanvasSystem.Current.RebuildLayouts();
        var (view, content, index) = (Viewport.Rect, ContentBounds, (int)axis);
        var shift = view.Min[index] - value * (content.Size - view.Size)[index] - content.Min[index];
        if (MathF.Abs(shift) <= 0.01f)
            return;

        Content.AnchoredPosition += Vector2.Zero.WithElement(index, shift);
        Velocity = Velocity.WithElement(index, 0);
    }

    float GetNormalisedPosition(Axis axis)
    {
        var (view, content) = (Viewport.Rect, ContentBounds);
        var (passed, hidden) = ((view.Min - content.Min)[(int)axis], (content.Size - view.Size)[(int)axis]);
        return hidden > EdgeTolerance ? passed / hidden
            : passed > EdgeTolerance ? 1
            : 0;
    }

    /// <summary>The move that would keep the content covering the view, were it at this position.</summary>
    Vector2 CorrectionFor(Vector2 position)
    {
        if (MovementType == MovementType.Unrestricted || Content is null)
            return Vector2.Zero;

        var (view, content, shift) = (Viewport.Rect, ContentBounds, position - Content.AnchoredPosition);
        var (before, after) = (view.Min - content.Min - shift, view.Max - content.Max - shift);
        return new Vector2(Horizontal ? Gap(before.X, after.X) : 0, Vertical ? Gap(before.Y, after.Y) : 0);

        static float Gap(float before, float after) =>
            before < -EdgeTolerance ? before
            : after > EdgeTolerance ? after
            : 0;
    }
}
