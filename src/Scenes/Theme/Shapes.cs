using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>White shapes, to be tinted.</summary>
public static class Shapes
{
    const float Side = 192;
    const float Half = Side / 2;

    /// <summary>Keeps an outline off the edge of its picture, where it would be jagged once it is tilted.</summary>
    const float ClearRim = 1;

    static readonly Colour White = Colour.White;
    static readonly Colour Gone = Colour.White.WithAlpha(0);

    public static Sprite Rounded { get; } = Sliced(Sizes.Corner, null);
    public static Sprite RoundedOutline { get; } = Sliced(Sizes.Corner, 3);

    /// <summary>Fully round ends at any height up to 96.</summary>
    public static Sprite Pill { get; } = Sliced(48, null);
    public static Sprite PillOutline { get; } = Sliced(48, 4);

    /// <summary>A pill that darkens downwards, for the fill of a bar.</summary>
    public static Sprite GlossyPill { get; } =
        Sprite.Paint(
            100,
            96,
            canvas =>
                canvas.Box(
                    SKRect.Create(100, 96),
                    48,
                    Brush.Vertical(0, 96, White, White, new Colour(0.66f, 0.66f, 0.7f))
                ),
            new Vector4(48)
        );

    public static Sprite Circle { get; } = Square(canvas => canvas.Disc(Half, Half, Half - 1, Brush.Solid(White)));
    public static Sprite Ring { get; } =
        Square(canvas => canvas.Disc(Half, Half, Half - 4, Brush.Solid(White).Stroked(6)));
    public static Sprite ThickRing { get; } =
        Square(canvas => canvas.Disc(Half, Half, Half - 11, Brush.Solid(White).Stroked(20)));
    public static Sprite Diamond { get; } =
        Square(canvas => canvas.Path("M96 2L190 96L96 190L2 96Z", Brush.Solid(White)));
    public static Sprite Wedge { get; } = Square(canvas => canvas.Path("M0 0H192L96 190Z", Brush.Solid(White)));
    public static Sprite Sparkle { get; } =
        Square(canvas => canvas.Path("M96 0Q106 86 192 96Q106 106 96 192Q86 106 0 96Q86 86 96 0Z", Brush.Solid(White)));

    /// <summary>A small disc, with room around it for a soft edge.</summary>
    public static Sprite Dot { get; } = Sprite.Paint(48, 48, canvas => canvas.Disc(24, 24, 20, Brush.Solid(White)));

    public static Sprite Glow { get; } =
        Square(canvas =>
            canvas.Disc(
                Half,
                Half,
                Half,
                Brush.Radial(
                    Half,
                    Half,
                    Half,
                    White,
                    White.WithAlpha(0.55f),
                    White.WithAlpha(0.22f),
                    White.WithAlpha(0.06f),
                    Gone
                )
            )
        );

    /// <summary>Clear in the middle and solid in the corners.</summary>
    public static Sprite Vignette { get; } =
        Square(canvas =>
            canvas.Box(
                SKRect.Create(Side, Side),
                0,
                Brush.Radial(Half, Half, Half * 1.42f, Gone, Gone, White.WithAlpha(0.35f), White)
            )
        );

    /// <summary>Solid at the top and gone at the bottom.</summary>
    public static Sprite FadeDown { get; } = Ramp(new SKPoint(0, Side), White, Gone);
    public static Sprite FadeUp { get; } = Ramp(new SKPoint(0, Side), Gone, White);
    public static Sprite FadeRight { get; } = Ramp(new SKPoint(Side, 0), White, Gone);
    public static Sprite FadeLeft { get; } = Ramp(new SKPoint(Side, 0), Gone, White);

    /// <summary>Solid in the middle and gone at both sides, for rules and banners.</summary>
    public static Sprite Band { get; } = Ramp(new SKPoint(Side, 0), Gone, White, White, White, Gone);

    /// <summary>The same, but also gone at the bottom.</summary>
    public static Sprite Drape { get; } =
        Square(canvas =>
        {
            var box = SKRect.Create(Side, Side);
            canvas.Box(box, 0, Brush.Linear(SKPoint.Empty, new(Side, 0), Gone, White, White, White, Gone));
            var hem = Brush.Linear(SKPoint.Empty, new(0, Side), White, White, Gone);
            hem.BlendMode = SKBlendMode.DstIn;
            canvas.Box(box, 0, hem);
        });

    /// <summary>A sunburst, to turn slowly behind a reward.</summary>
    public static Sprite Rays { get; } =
        Sprite.Paint(
            512,
            512,
            canvas =>
            {
                for (var ray = 0; ray < 16; ray++)
                {
                    canvas.Path(
                        ray % 2 == 0 ? "M256 256L228 0H284Z" : "M256 256L244 0H268Z",
                        Brush.Radial(256, 256, 250, White, White.WithAlpha(0.45f), Gone).Blurred(3)
                    );
                    canvas.RotateDegrees(22.5f, 256, 256);
                }
            }
        );

    /// <summary>A ring that trails away, for a spinner.</summary>
    public static Sprite Comet { get; } =
        Square(canvas =>
        {
            using var sweep = SKShader.CreateSweepGradient(
                new SKPoint(Half, Half),
                [Gone.ToSkia(), White.ToSkia()],
                [0.15f, 1]
            );
            canvas.Disc(Half, Half, Half - 9, new SKPaint { Shader = sweep, IsAntialias = true }.Stroked(14));
            canvas.Disc(Side - 9, Half, 7, Brush.Solid(White));
        });

    static Sprite Square(Action<SKCanvas> paint) => Sprite.Paint(Side, Side, paint);

    static Sprite Ramp(SKPoint end, params Colour[] colours)
    {
        var ramp = Square(canvas =>
            canvas.Box(SKRect.Create(Side, Side), 0, Brush.Linear(SKPoint.Empty, end, colours))
        );

        // Squeezed into a hairline, it would be drawn from a copy so small that the fade is averaged away.
        ramp.Texture.Mipmaps = false;
        return ramp;
    }

    static Sprite Sliced(float radius, float? stroke)
    {
        var box = SKRect.Create(2 * radius + 4, 2 * radius + 4);
        return Sprite.Paint(
            box.Width,
            box.Height,
            canvas =>
            {
                if (stroke is { } width)
                    canvas.Box(
                        box.Inset(ClearRim + width / 2),
                        radius - ClearRim - width / 2,
                        Brush.Solid(White).Stroked(width)
                    );
                else
                    canvas.Box(box, radius, Brush.Solid(White));
            },
            new Vector4(radius)
        );
    }
}
