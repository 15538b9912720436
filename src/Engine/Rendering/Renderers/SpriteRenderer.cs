namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Draws a sprite in the local XY plane.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The size to draw at, in place of the sprite's own.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Local units to one unit of the sprite's border.</summary>
    public float BorderScale { get; set; } = 1;

    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>Whether the sprite also shows from behind.</summary>
    public bool DoubleSided { get; set; } = true;

    protected override Bounds LocalBounds
    {
        get
        {
            var area = Area;
            return new Bounds(
                new Vector3(area.X + area.Width / 2, area.Y + area.Height / 2, 0) * Flip,
                new Vector3(area.Width, area.Height, 0)
            );
        }
    }

    Vector3 Flip => new(FlipX ? -1 : 1, FlipY ? -1 : 1, 1);

    Rect Area
    {
        get
        {
            if (Sprite is null)
                return default;

            var size = Size ?? Sprite.Size;
            return new Rect(-size.X * Sprite.Pivot.X, -size.Y * Sprite.Pivot.Y, size.X, size.Y);
        }
    }

    public override void Draw(DrawContext context)
    {
        if (Sprite is not { IsDestroyed: false } sprite)
            return;

        context.SetTransform(Matrix4x4.CreateScale(Flip) * Transform.LocalToWorld);
        if (!DoubleSided && !context.FacesCamera)
            return;

        var look = LookIn(context, Colour, sprite.Texture);
        if (sprite.HasBorder)
            context.DrawSliced(sprite, Area, look, BorderScale);
        else
            context.DrawRect(Area, sprite.Uv, look);
    }
}
