namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Copies another rect's size delta.</summary>
public sealed class CopyRectTransformSize : RectController
{
    public RectTransform? other;
    public bool copyWidth;
    public bool copyHeight;

    Vector2 Wanted
    {
        get
        {
            var own = RectTransform.SizeDelta;
            return other is null
                ? own
                : new(copyWidth ? other.SizeDelta.X : own.X, copyHeight ? other.SizeDelta.Y : own.Y);
        }
    }

    public override void ApplyLayout(Axis axis) => RectTransform.SizeDelta = Wanted;

    protected override void OnUpdate()
    {
        if (RectTransform.SizeDelta != Wanted)
            MarkDirty();
    }
}

/// <summary>Makes its rect as large as its parent, up to a limit.</summary>
public sealed class ExpandRectTransform : RectController
{
    public Vector2 maxSize = new(float.PositiveInfinity);

    public override void ApplyLayout(Axis axis)
    {
        if (ParentRect is { } parent)
            RectTransform.SetSize(axis, Vector2.Min(parent.Rect.Size, maxSize)[(int)axis]);
    }
}

/// <summary>Asks for its own sizes, but never for more than another rect asks for plus a margin.</summary>
public sealed class LayoutElementWithMaxFromOther : LayoutElement
{
    public RectTransform? other;
    public float horizontalAdd;
    public float verticalAdd;

    public override float MinWidth => Cap(base.MinWidth, OtherSize(Axis.Horizontal)?.Min + horizontalAdd);
    public override float MinHeight => Cap(base.MinHeight, OtherSize(Axis.Vertical)?.Min + verticalAdd);
    public override float PreferredWidth =>
        Cap(base.PreferredWidth, OtherSize(Axis.Horizontal)?.Preferred + horizontalAdd);
    public override float PreferredHeight =>
        Cap(base.PreferredHeight, OtherSize(Axis.Vertical)?.Preferred + verticalAdd);

    static float Cap(float own, float? limit) => MathF.Min(own, limit ?? own);

    LayoutSize? OtherSize(Axis axis) => other is null ? null : Layout.SizeOf(other, axis);
}

/// <summary>Asks for a new layout whenever its rect changes size.</summary>
public sealed class LayoutWatchSizeChange : LayoutComponent
{
    protected override void OnRectSizeChanged() => MarkDirty();
}

/// <summary>Fits its rect to its content, up to a limit.</summary>
public sealed class ContentSizeFitterWithMaxSize : ContentSizeFitter
{
    public Vector2 maxSize;

    protected override float Limit(Axis axis, float size) =>
        Transform.Parent is RectTransform ? MathF.Min(size, maxSize[(int)axis]) : size;
}

/// <summary>Fits its rect to its content, but never smaller than its parent.</summary>
public sealed class ContentSizeFitterWithMinFromParent : ContentSizeFitter
{
    protected override float Limit(Axis axis, float size) =>
        Transform.Parent is RectTransform parent ? MathF.Max(size, parent.Rect.Size[(int)axis]) : size;
}

/// <summary>Makes the scroll view on its object ask for as much room as its content has, up to a limit.</summary>
public sealed class ScrollRectLayoutElement : Component
{
    public Vector2 maxSize;

    protected override void OnStart()
    {
        if (
            this.GetComponent<ScrollView>() is not { Content: { } content } view
            || !this.TryGetComponent(out LayoutElement? element)
        )
            return;

        Streams
            .Watch(() => Vector2.Min(maxSize, content.SizeDelta))
            .Subscribe(size =>
                (element.MinWidth, element.MinHeight) = (
                    view.Horizontal ? size.X : element.MinWidth,
                    view.Vertical ? size.Y : element.MinHeight
                )
            )
            .AddTo(this);
    }
}

/// <summary>Scales its rect to fit inside its parent, or to cover it.</summary>
public sealed class ScaleTransformToFitParent : RectController
{
    public bool scaleZ;
    public bool expandToFill;

    Vector2 parentSize;

    public override void ApplyLayout(Axis axis)
    {
        if (ParentRect?.Rect is not { } parent || RectTransform.Rect.Width == 0)
            return;

        var own = RectTransform.SizeDelta;
        var excess = own.X / own.Y - parent.Width / parent.Height;
        var goesByHeight = own is { X: > 0, Y: > 0 } && MathF.Abs(excess) > 0.01f && expandToFill == excess >= 0;
        var scale = (goesByHeight ? parent.Height * own.X / own.Y : parent.Width) / RectTransform.Rect.Width;
        Transform.LocalScale = new(scale, scale, scaleZ ? scale : Transform.LocalScale.Z);
    }

    protected override void OnUpdate() => SetAndMarkDirty(ref parentSize, ParentRect?.Rect.Size ?? default);
}
