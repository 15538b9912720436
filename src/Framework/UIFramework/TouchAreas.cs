namespace Games.Quillmoor.UIFramework;

/// <summary>Keeps what gives way to a press in reach of the pointer.</summary>
public static class TouchAreas
{
    /// <summary>
    /// Keeps a graphic that shrinks as large to the pointer as it was, until disposed, or a click at its edge would be let go
    /// beside it.
    /// </summary>
    public static IDisposable HoldTouchArea(this Graphic graphic, float scale)
    {
        var resting = graphic.RaycastPadding;
        var (area, more) = (resting.Grow(graphic.RectTransform.Rect), 1 / scale - 1);
        graphic.RaycastPadding = new(
            resting.Left - more * area.XMin,
            resting.Top + more * area.YMax,
            resting.Right + more * area.XMax,
            resting.Bottom - more * area.YMin
        );
        return Disposable.Create(() => graphic.RaycastPadding = resting);
    }
}
