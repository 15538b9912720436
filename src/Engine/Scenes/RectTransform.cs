namespace Games.Quillmoor.Engine.Scenes;

public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>A transform with a rectangle, placed by anchors within its parent's rectangle. Its y grows upwards.</summary>
public sealed class RectTransform : Transform
{
    Vector2 anchorMin = Vector2.Half;
    Vector2 anchorMax = Vector2.Half;
    Vector2 pivot = Vector2.Half;
    Vector2 anchoredPosition;
    Vector2 sizeDelta = new(100);
    float depth;

    internal RectTransform() => Rect = new(-pivot * sizeDelta, sizeDelta);

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
    public Rect Rect { get; private set; }

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Reshape(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Reshape(ref anchorMax, value);
    }

    /// <summary>Changing it keeps the anchored position, so the rectangle moves.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Reshape(ref pivot, value);
    }

    /// <summary>The size, less that of the area between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Reshape(ref sizeDelta, value);
    }

    /// <summary>The pivot's offset from the matching point of the area between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Change(ref anchoredPosition, value);
    }

    /// <summary>The lower left corner's offset from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner's offset from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public override Vector3 LocalPosition
    {
        get => (AnchorPoint + anchoredPosition).WithZ(depth);
        set
        {
            AnchoredPosition = value.XY - AnchorPoint;
            Change(ref depth, value.Z);
        }
    }

    Rect ParentRect => (Parent as RectTransform)?.Rect ?? default;
    Vector2 AnchorPoint => ParentRect.Min + ParentRect.Size * Vector2.Lerp(anchorMin, anchorMax, pivot);
    Vector2 AnchorSpan => ParentRect.Size * (anchorMax - anchorMin);

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        AnchoredPosition = min + (max - min) * pivot;
        SizeDelta = max - min;
    }

    /// <summary>Gives the rectangle that size along one axis, whatever its anchors are.</summary>
    public void SetSize(Axis axis, float size) =>
        SizeDelta = sizeDelta.WithElement((int)axis, size - AnchorSpan[(int)axis]);

    public void SetSize(Vector2 size) => SizeDelta = size - AnchorSpan;

    /// <summary>Makes it fill its parent, less a margin on every side.</summary>
    public void Stretch(float margin = 0f)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new(margin), new(-margin));
    }

    /// <summary>Fills four points: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        corners[0] = TransformPoint(new(Rect.XMin, Rect.YMin, 0));
        corners[1] = TransformPoint(new(Rect.XMin, Rect.YMax, 0));
        corners[2] = TransformPoint(new(Rect.XMax, Rect.YMax, 0));
        corners[3] = TransformPoint(new(Rect.XMax, Rect.YMin, 0));
    }

    internal override void OnParentResized() => Resolve();

    void Reshape(ref Vector2 field, Vector2 value)
    {
        if (field.Equals(value))
            return;

        field = value;
        Resolve();
    }

    void Resolve()
    {
        MarkStale();
        var size = AnchorSpan + sizeDelta;
        var former = Rect;
        Rect = new(-pivot * size, size);
        if (Rect == former)
            return;

        for (var i = 0; i < Children.Count; i++)
            Children[i].OnParentResized();
        if (size != former.Size)
            SceneObject.Notify(HierarchyChange.RectSize);
    }
}
