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

    /// <summary>Leaves it undrawn while it is turned away, like the face of a flipped card.</summary>
    public bool HideBackFace { get; set; }

    public Canvas? Canvas => this.GetComponentInParent<Canvas>();

    protected internal abstract void Draw(DrawContext context);
}

/// <summary>A rect that takes the pointer and shows nothing.</summary>
public sealed class HitArea : Graphic
{
    protected internal override void Draw(DrawContext context) { }
}
