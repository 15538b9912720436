/*
 * Places children one after another along the main axis and each on its own across it. Measuring
 * sums the children's wishes and the gaps. Placing takes the same sums, compares them with the
 * room inside the padding, and derives one shrink factor and one share of the spare room for the
 * whole line.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>Lines its children up. They shrink towards their minimum when room is short, and share what is spare.</summary>
public abstract class LinearLayoutGroup : LayoutGroup
{
    public abstract Axis MainAxis { get; }

    public float Spacing
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public bool ReverseOrder
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    /// <summary>Children without a fixed size fill the group from side to side.</summary>
    public bool StretchChildren
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    /// <summary>When off, children keep the sizes they have and are only moved.</summary>
    public bool ControlChildSizes
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = true;

    public override void ApplyLayout(Axis axis)
    {
        if (axis == MainAxis)
            PlaceInLine(axis);
        else
            PlaceEachAcross(axis, StretchChildren);
    }

    protected override LayoutSize MeasureContent(Axis axis)
    {
        if (axis != MainAxis)
            return MeasureLargest(axis);

        var gaps = Spacing * Math.Max(0, LayoutChildren.Count - 1);
        // The gaps count in both sums, so they keep their width while the children shrink.
        float min = gaps,
            preferred = gaps,
            flexible = 0;
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var size = SizeOf(LayoutChildren[i], axis);
            min += size.Min;
            preferred += size.Preferred;
            flexible += MathF.Max(0, size.Flexible);
        }

        // A sum of zero is reported as no wish, which leaves an outer group free to stretch this
        // one.
        return new LayoutSize(min, preferred, flexible > 0 ? flexible : -1);
    }

    /// <summary>
    /// With control off, minimum and preferred are both the present size and the flexible share is
    /// 0, so neither shrinking nor stretching changes it.
    /// </summary>
    protected override LayoutSize SizeOf(RectTransform child, Axis axis) =>
        ControlChildSizes
            ? base.SizeOf(child, axis)
            : new LayoutSize(child.SizeDelta[(int)axis], child.SizeDelta[(int)axis], 0);

    void PlaceInLine(Axis axis)
    {
        var total = MeasureContent(axis);
        var room = InnerSize(axis);
        // Two children of minimum 50 and preferred 100 in a room of 150 without gaps give (150 -
        // 100) / (200 - 100) = 0.5, so each gets 75. Below the minimum the factor stays 0 and the
        // line overflows.
        var comfort =
            total.Preferred > total.Min ? Maths.Clamp01((room - total.Min) / (total.Preferred - total.Min)) : 1;
        var spare = MathF.Max(0, room - total.Preferred);
        var sparePerShare = total.Flexible > 0 ? spare / total.Flexible : 0;
        // Alignment only matters when no child takes the spare room.
        var offset = Padding.Leading(axis) + (total.Flexible > 0 ? 0 : spare * ChildAlignment.Along(axis));

        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var child = LayoutChildren[ReverseOrder ? LayoutChildren.Count - 1 - i : i];
            var wish = SizeOf(child, axis);
            var size = Maths.Lerp(wish.Min, wish.Preferred, comfort) + MathF.Max(0, wish.Flexible) * sparePerShare;
            PlaceChild(child, axis, offset, size);
            offset += size + Spacing;
        }
    }
}

/// <summary>A row, from left to right.</summary>
public class HorizontalLayoutGroup : LinearLayoutGroup
{
    public override Axis MainAxis => Axis.Horizontal;
}

/// <summary>A column, from top to bottom.</summary>
public class VerticalLayoutGroup : LinearLayoutGroup
{
    public override Axis MainAxis => Axis.Vertical;
}
