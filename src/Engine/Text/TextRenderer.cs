namespace Games.Quillmoor.Engine.Text;

/// <summary>Text in the 3D scene, in its object's XY plane. It fills a rectangle transform, or else an area about its origin.</summary>
public sealed class TextRenderer : Renderer
{
    /// <summary>Every setting of the text, and its characters as laid out.</summary>
    public TextLayout Layout { get; } = new() { Size = 1, Alignment = TextAlignment.Centre };

    public string Text
    {
        get => Layout.Text;
        set => Layout.Text = value;
    }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The size of the area on a plain transform.</summary>
    public Vector2 Area { get; set; } = new(20, 5);

    /// <summary>Whether the text also shows, mirrored, from behind.</summary>
    public bool DoubleSided { get; set; }

    protected override Bounds LocalBounds => new(Vector3.Zero, new Vector3(Rect.Width, Rect.Height, 0));

    Rect Rect => Transform is RectTransform rect ? rect.Rect : Rect.Centred(Vector2.Zero, Area);

    public override void Draw(DrawContext context)
    {
        context.SetTransform(Transform.LocalToWorld);
        if (!DoubleSided && !context.FacesCamera)
            return;

        Layout.Rect = Rect;
        context.DrawText(Layout, Colour);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Layout.Release();
    }
}
