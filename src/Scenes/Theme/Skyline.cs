/*
 * Paints the night city as one wide texture: sky and stars, three rows of houses from far to near,
 * then the water. Panorama and Houses also serve Palace, which builds its harbour from them. In
 * Paint a single seeded Random passes through the steps, so the picture is the same on every run,
 * but an added or removed draw changes whatever is painted after it.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The city under the night sky, behind every screen. It goes on to both sides as its own mirror image.</summary>
public static class Skyline
{
    internal const float Width = 2 * Sizes.ScreenWidth;
    const float Height = Sizes.ScreenHeight;
    internal const float Waterline = Height - 150;

    static readonly Colour Haze = Colour.Hex("#33356A");

    public static Texture Texture { get; } = Panorama(Height, Paint);

    /// <summary>A picture for <see cref="Kit.Panorama"/>, as wide as this one.</summary>
    internal static Texture Panorama(float height, Action<SKCanvas> paint)
    {
        var texture = Texture.Paint((int)Width, (int)height, paint, isRepeatable: true);
        // At an edge the picture meets its own reflection, so painters need not make the left and
        // right sides match.
        texture.Wrap = TextureWrap.Mirror;
        return texture;
    }

    static void Paint(SKCanvas canvas)
    {
        var random = new Random(7);
        Sky(canvas, random);
        Houses(canvas, random, tallest: 470, Colour.Lerp(Haze, Palette.Ground, 0.55f), lamps: 0);
        Houses(canvas, random, tallest: 300, Colour.Lerp(Haze, Palette.Ground, 0.85f), lamps: 0.22f);
        Houses(canvas, random, tallest: 170, Palette.Ground.Darker(0.4f), lamps: 0.45f);
        Water(canvas, random);
    }

    static void Sky(SKCanvas canvas, Random random)
    {
        canvas.Box(
            SKRect.Create(Width, Height),
            0,
            Brush.Vertical(
                0,
                Waterline,
                Palette.Deep,
                Palette.Ground,
                Palette.Ground.Lighter(0.008f),
                Colour.Lerp(Palette.Ground, Haze, 0.5f),
                Haze
            )
        );
        // The value called height grows downwards: 0 is near the top and 1 lies at 1208. Stars
        // fade as it grows, to vanish in the haze.
        for (var star = 0; star < 220; star++)
        {
            var height = random.NextSingle();
            canvas.Disc(
                4 + random.NextSingle() * (Width - 8),
                8 + height * 1200,
                1 + random.NextSingle() * 1.3f,
                Brush.Solid(Palette.Text.WithAlpha(0.3f * (1 - height) * random.NextSingle()))
            );
        }
    }

    /// <summary>
    /// Fills the full Width with houses standing on Waterline. The walls are 45 to 100 per cent of
    /// tallest, and the roof is added above that.
    /// </summary>
    internal static void Houses(SKCanvas canvas, Random random, float tallest, Colour colour, float lamps)
    {
        for (var left = 0f; left < Width; )
        {
            var width = random.Next(56, 124);
            // A remainder under 56 would be too narrow for a house, so the last one takes it in.
            // At left = 2000 a width of 110 would leave 50, so that house runs on to 2160. This
            // also ends the loop exactly at the edge.
            var right = Width - left - width < 56 ? Width : left + width;
            var house = new SKRect(left, Waterline - tallest * (0.45f + 0.55f * random.NextSingle()), right, Waterline);
            // Grown by 1 on all sides, so that no thin gap shows between neighbours or under the
            // roof.
            canvas.Box(SKRect.Inflate(house, 1, 1), 0, Brush.Solid(colour));
            // Kinds 4 and 5 both fall to the plain gable, which makes it twice as likely as any
            // other roof.
            canvas.Path(Roof(house, random.Next(6)), Brush.Solid(colour));
            Windows(canvas, random, house, lamps);
            left = right;
        }
    }

    static string Roof(SKRect house, int kind)
    {
        var (half, third, sixth) = (house.Width / 2, house.Width / 3, house.Width / 6);
        FormattableString outline = kind switch
        {
            0 => $"M{house.Left + sixth} {house.Top}v-30l{third} -130l{third} 130v30z",
            1 =>
                $"M{house.Left + 6} {house.Top}q0 {-half} {half - 9} {-half - 8}l3 -34l3 34q{half - 9} 8 {half - 9} {half + 8}z",
            2 => $"M{house.Left} {house.Top}h{sixth}v-18h{sixth}v-18h{third}v18h{sixth}v18z",
            3 => $"M{house.Left} {house.Top}l{sixth} -26h{sixth}v-22h12v22H{house.Right - sixth}l{sixth} 26z",
            _ => $"M{house.Left} {house.Top}l{half} {-half}l{half} {half}z",
        };
        return FormattableString.Invariant(outline);
    }

    static void Windows(SKCanvas canvas, Random random, SKRect house, float brightness)
    {
        for (var y = house.Top + 20; y < house.Bottom - 30; y += 42)
        for (var x = house.Left + 16; x < house.Right - 22; x += 26)
            if (random.NextSingle() < 0.2f)
                canvas.Box(
                    SKRect.Create(x, y, 8, 16),
                    3,
                    Brush.Solid(Palette.Lamp.WithAlpha(brightness * (0.4f + 0.6f * random.NextSingle())))
                );
    }

    static void Water(SKCanvas canvas, Random random)
    {
        canvas.Box(
            new SKRect(0, Waterline, Width, Height),
            0,
            Brush.Vertical(Waterline, Height, Palette.Panel.Darker(0.35f), Palette.Deep)
        );
        // Streaks end at most at 2154, inside the edge, and grow fainter with depth.
        for (var ripple = 0; ripple < 140; ripple++)
        {
            var depth = random.NextSingle();
            var streak = SKRect.Create(
                random.NextSingle() * (Width - 70),
                Waterline + 6 + depth * 110,
                14 + random.NextSingle() * 50,
                3
            );
            canvas.Box(streak, 2, Brush.Solid(Palette.Lamp.WithAlpha(0.1f * (1 - depth))));
        }
    }
}
