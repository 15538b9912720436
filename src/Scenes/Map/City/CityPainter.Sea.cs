using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes.Map;

sealed partial class CityPainter
{
    /// <summary>The room around an islet for its shoals.</summary>
    const float Shoal = 34;

    /// <summary>Open water from the north of the map to its south. It goes on to both sides as its own mirror image.</summary>
    public static Texture OpenSea(float width, float height)
    {
        var texture = Texture.Paint(
            (int)width,
            (int)height,
            canvas =>
            {
                canvas.Clear(Sea.ToSkia());
                canvas.Translate(width / 2, height / 2);
                var painter = new CityPainter(canvas);
                painter.PaintRipples(width / 2, height / 2);
                painter.PaintDusk(height / 2);
            },
            isRepeatable: true
        );
        texture.Wrap = TextureWrap.Mirror;
        return texture;
    }

    /// <summary>A small island with its shoals. The middle of its shore is that of the sprite.</summary>
    public static Sprite Islet(CityPlan plan)
    {
        var shore = plan.Islands[0];
        var size = new Vector2(shore.Extent(Vector2.UnitX), shore.Extent(Vector2.UnitY)) + new Vector2(2 * Shoal);
        return Sprite.Paint(
            size.X,
            size.Y,
            canvas =>
            {
                canvas.Translate(size.X / 2 - shore.Centre.X, size.Y / 2 - shore.Centre.Y);
                new CityPainter(canvas).PaintIslet(plan, size / 2);
            },
            pixelsPerUnit: 2.5f
        );
    }

    /// <summary>Where the moon lies on the water.</summary>
    public static Sprite MoonlitWater(float width, float height) =>
        Sprite.Paint(
            width,
            height,
            canvas =>
            {
                canvas.Translate(width / 2, height / 2);
                new CityPainter(canvas).PaintMoonlight(new Vector2(width, height) / 2);
            },
            pixelsPerUnit: 1.25f
        );

    void PaintMoonlight(Vector2 half)
    {
        PaintPool(Vector2.Zero, half, Moonlight, 0.1f);
        for (var ripple = 0; ripple < 600; ripple++)
        {
            var (sin, cos) = MathF.SinCos(random.Between(0, MathF.Tau));
            var distance = MathF.Sqrt(random.NextSingle());
            var at = new Vector2(cos, sin) * distance * half * 0.95f;
            var length = new Vector2(random.Between(2, 9), 0);
            Stroke(at - length, at + length, 0.8f, Moonlight.WithAlpha(random.Between(0.1f, 0.5f) * (1 - distance)));
        }
    }

    void PaintIslet(CityPlan plan, Vector2 half)
    {
        var middle = plan.Islands[0].Centre;
        PaintPool(middle, half, Shallows, 0.8f);
        PaintLand(plan);

        // Where there is no room for a street, a lighthouse stands alone.
        if (plan.Streets.Count > 0)
            return;

        PaintTower(middle, 7 * Storey, Copper);
        Light(middle + Up(7 * Storey - 3), Shoal, Palette.Lamp, 0.6f);
    }

    /// <summary>A patch of water in another colour, which fades out all around.</summary>
    void PaintPool(Vector2 middle, Vector2 half, Colour colour, float strength)
    {
        canvas.Save();
        canvas.Translate(middle.X, middle.Y);
        canvas.Scale(half.X, half.Y);
        Colour[] colours = [.. new[] { 1, 0.85f, 0.4f, 0.1f, 0 }.Select(share => colour.WithAlpha(share * strength))];
        canvas.Disc(0, 0, 1, Brush.Radial(0, 0, 1, colours));
        canvas.Restore();
    }
}
