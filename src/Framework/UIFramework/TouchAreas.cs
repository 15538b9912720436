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
        var lost = (1 / scale - 1) / 2 * graphic.RectTransform.Rect.Size;
        graphic.RaycastPadding = new(
            resting.Left + lost.X,
            resting.Top + lost.Y,
            resting.Right + lost.X,
            resting.Bottom + lost.Y
        );
        return Disposable.Create(() => graphic.RaycastPadding = resting);
    }
}
