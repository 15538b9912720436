namespace Games.Quillmoor.Engine.UI;

/// <summary>The direction in which an image's fill amount uncovers it.</summary>
public enum FillMethod
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,

    /// <summary>Like the hand of a clock, from twelve.</summary>
    Clockwise,
    Anticlockwise,
}

/// <summary>Shows a sprite, nine-sliced when it has a border, or plain colour without one. It asks nothing of a layout.</summary>
public class Image : Graphic
{
    RadialFill? radialFill;

    public Sprite? Sprite { get; set; }

    /// <summary>Fits the sprite into the rect without distorting it, and shows nothing while there is no sprite.</summary>
    public bool PreserveAspect { get; set; }

    /// <summary>Makes the corners of a sliced sprite larger or smaller.</summary>
    public float BorderScale { get; set; } = 1;

    /// <summary>Draws beyond the rect, for a sprite with a shadow or a glow baked around its shape.</summary>
    public Padding Outset { get; set; }
    public FillMethod FillMethod { get; set; }
    public float FillAmount
    {
        get;
        set => field = Maths.Clamp01(value);
    } = 1;

    protected internal override void Draw(DrawContext context)
    {
        var area = DrawnArea();
        if (FillAmount <= 0 || (PreserveAspect && Sprite is null) || Colour.A <= 0 || !context.IsVisible(area))
            return;

        if (FillAmount >= 1)
        {
            DrawWhole(context, area);
        }
        else if (FillMethod is FillMethod.Clockwise or FillMethod.Anticlockwise)
        {
            var sweep = FillMethod == FillMethod.Clockwise ? FillAmount : -FillAmount;
            radialFill ??= new RadialFill();
            context.DrawMesh(
                radialFill.MeshFor(area, Sprite?.Uv ?? Rect.Unit, sweep),
                Colour,
                Material,
                Sprite?.Texture
            );
        }
        else
        {
            context.PushClip(FilledPart(area));
            DrawWhole(context, area);
            context.PopClip();
        }
    }

    protected virtual void DrawWhole(DrawContext context, Rect area)
    {
        if (Sprite is { HasBorder: true })
            context.DrawSliced(Sprite, area, Colour, BorderScale, Material);
        else
            context.DrawSprite(Sprite, area, Colour, Material, CornerRadius);
    }

    Rect DrawnArea()
    {
        var area = Outset.Grow(RectTransform.Rect);
        if (!PreserveAspect || Sprite is null)
            return area;

        var size = Sprite.Size * MathF.Min(area.Width / Sprite.Size.X, area.Height / Sprite.Size.Y);
        return new Padding((area.Width - size.X) / 2, (area.Height - size.Y) / 2).Shrink(area);
    }

    Rect FilledPart(Rect area)
    {
        var empty = area.Size * (1 - FillAmount);
        var cut = FillMethod switch
        {
            FillMethod.LeftToRight => new Padding(0, 0, empty.X, 0),
            FillMethod.RightToLeft => new Padding(empty.X, 0, 0, 0),
            FillMethod.BottomToTop => new Padding(0, empty.Y, 0, 0),
            _ => new Padding(0, 0, 0, empty.Y),
        };
        return cut.Shrink(area);
    }
}
