namespace QuillmoorGames.Velk.Game.UI.Utils;

/// <summary>Fits a panel to the part of the display that the device leaves free, and lays trims over the rest.</summary>
public sealed class SafeArea : Component
{
    /// <summary>Its own rect unless set.</summary>
    public RectTransform? panel;

    /// <summary>The share of the screen's height that is always left free at the bottom.</summary>
    public float deviceNavigationZoneMinMargin;
    public bool ignoreHorizontal;
    public bool ignoreVertical;
    public RectTransform? trimTop;
    public RectTransform? trimBottom;
    public RectTransform? trimLeft;
    public RectTransform? trimRight;

    Rect? applied;

    /// <summary>The free area as shares of the screen.</summary>
    public Rect CalculateAnchors()
    {
        var (min, max) = (Screen.SafeArea.Min / Screen.Size, Screen.SafeArea.Max / Screen.Size);
        min.Y = MathF.Max(min.Y, deviceNavigationZoneMinMargin);
        if (ignoreHorizontal)
            (min.X, max.X) = (0, 1);
        if (ignoreVertical)
            (min.Y, max.Y) = (0, 1);
        return Rect.FromCorners(min, max);
    }

    protected override void OnCreated() => Refresh();

    protected override void OnUpdate() => Refresh();

    static void Span(RectTransform? rect, Vector2 min, Vector2 max)
    {
        if (rect is not null)
            (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.AnchoredPosition) = (
                min,
                max,
                Vector2.Zero,
                Vector2.Zero
            );
    }

    void Refresh()
    {
        var free = CalculateAnchors();
        if (free == applied)
            return;

        applied = free;
        Span(panel ?? RectTransform, free.Min, free.Max);
        Span(trimTop, new(free.XMin, free.YMax), new(free.XMax, 1));
        Span(trimBottom, new(free.XMin, 0), new(free.XMax, free.YMin));
        Span(trimLeft, new(0, free.YMin), new(free.XMin, free.YMax));
        Span(trimRight, new(free.XMax, free.YMin), new(1, free.YMax));
    }
}
