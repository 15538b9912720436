namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Where a drawer's expanded size comes from.</summary>
public enum DrawerDynamicExpandType
{
    None,
    Parent,
    Preferred,
}

/// <summary>How a drawer is sized along one axis.</summary>
public sealed class DrawerExpandValues
{
    /// <summary>When false, the axis always has its expanded size.</summary>
    public bool UsedToExpand { get; init; }
    public DrawerDynamicExpandType ExpandType { get; init; }
    public float UnexpandedSize { get; set; } = 600;
    public float ExpandedSize { get; set; } = 1080;

    /// <summary>Expands only as far as the items beyond <see cref="BaseItemCount"/> need.</summary>
    public bool UseDynamicItemExpansion { get; init; }
    public float ItemSizeIncrement { get; init; } = 300;
    public int BaseItemCount { get; init; }

    internal void Measure(RectTransform drawer, Axis axis)
    {
        if (ExpandType == DrawerDynamicExpandType.Preferred)
        {
            Layout.RebuildNow(drawer);
            ExpandedSize = Layout.PreferredSize(drawer, axis);
        }
        else if (ExpandType == DrawerDynamicExpandType.Parent && drawer.Parent is RectTransform parent)
            ExpandedSize = parent.Rect.Size[(int)axis];

        if (!UsedToExpand)
            UnexpandedSize = ExpandedSize;
    }

    internal float SizeAt(DrawerVisibility visibility, int? itemCount) =>
        visibility != DrawerVisibility.Expanded ? UnexpandedSize
        : UseDynamicItemExpansion && itemCount - BaseItemCount is > 0 and var extra
            ? Math.Min(UnexpandedSize + ItemSizeIncrement * extra, ExpandedSize)
        : ExpandedSize;
}
