namespace Games.Quillmoor.Engine.UI;

/// <summary>Something that a canvas draws in a rect.</summary>
public abstract class Graphic : LayoutComponent
{
    public Colour Colour { get; set; } = Colour.White;

    public float Alpha
    {
        get => Colour.A;
        set => Colour = Colour with { A = value };
    }

    public Material? Material { get; set; }

    /// <summary>Rounds a picture that is drawn whole. Its corners have hard edges, so lay a rim over them.</summary>
    public float CornerRadius { get; set; }

    /// <summary>Whether the pointer hits it, seen or not, and so misses what is behind.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>Extends the area that the pointer hits beyond the rect.</summary>
    public Padding RaycastPadding { get; set; }

    /// <summary>
    /// The scale that it rests at, when something plays with its size. The pointer meets it so, or what shrinks under a press
    /// would slip from under it.
    /// </summary>
    public Vector3? RestingScale { get; set; }

    /// <summary>Leaves it undrawn while it is turned away, like the face of a flipped card.</summary>
    public bool HideBackFace { get; set; }

    public Canvas? Canvas => this.GetComponentInParent<Canvas>();

    protected internal abstract void Draw(DrawContext context);

    /// <summary>Whether the pointer hits it at a point of its rect's space.</summary>
    internal bool Touches(Vector2 point)
    {
        if (RestingScale is { } resting)
            point *= (Transform.LocalScale / resting).XY;
        return RaycastPadding.Grow(RectTransform.Rect).Contains(point);
    }
}

/// <summary>A rect that takes the pointer and shows nothing.</summary>
public sealed class HitArea : Graphic
{
    protected internal override void Draw(DrawContext context) { }
}
