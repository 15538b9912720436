using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The city under the night sky, behind every screen. It repeats sideways to fill a wide window.</summary>
public static class Skyline
{
    const float Width = Sizes.ScreenWidth;
    const float Height = Sizes.ScreenHeight;
    const float Waterline = Height - 150;

    /// <summary>Its half size then just fills the usual window, so the full size need not be kept there.</summary>
    const float Resolution = 1;

    static readonly Colour Haze = Colour.Hex("#33356A");
    static readonly Colour Moonlight = Colour.Hex("#DCC79C");

    const float PalaceHeight = 640;

    public static Texture Texture { get; } = Paint();

    /// <summary>The Prince's palace before the moon, with a light in its gate and nobody on the seat. The city swallows its foot.</summary>
    public static Sprite Palace { get; } = Sprite.Paint(Width, PalaceHeight, PaintPalace);

    static Texture Paint()
    {
        var texture = Texture.Paint(
            (int)(Width * Resolution),
            (int)(Height * Resolution),
            canvas =>
            {
                var random = new Random(7);
                canvas.Scale(Resolution);
                Sky(canvas, random);
                Houses(canvas, random, tallest: 470, Colour.Lerp(Haze, Palette.Ground, 0.55f), lamps: 0);
                Houses(canvas, random, tallest: 300, Colour.Lerp(Haze, Palette.Ground, 0.85f), lamps: 0.22f);
                Houses(canvas, random, tallest: 170, Palette.Ground.Darker(0.4f), lamps: 0.45f);
                Water(canvas, random);
            },
            isRepeatable: true
        );
        texture.Wrap = TextureWrap.Repeat;
        return texture;
    }

    static void PaintPalace(SKCanvas canvas)
    {
        var (wall, tower) = (Colour.Lerp(Haze, Palette.Ground, 0.78f), Colour.Lerp(Haze, Palette.Ground, 0.6f));
        canvas.SaveLayer();
        canvas.Disc(650, 280, 280, Brush.Radial(650, 280, 280, Moonlight.WithAlpha(0.5f), Moonlight.WithAlpha(0)));
        canvas.Disc(650, 280, 208, Brush.Solid(Moonlight.WithAlpha(0.12f)));
        canvas.Disc(650, 280, 178, Brush.Solid(Moonlight));

        canvas.Save();
        canvas.Translate(Width / 2, PalaceHeight - 80);
        foreach (var side in new[] { -1, 1 })
        {
            canvas.Save();
            canvas.Scale(side, 1);
            canvas.Path("M150 0V-220H250V0Z", Brush.Solid(wall));
            canvas.Path("M142 -220C150 -290 188 -300 200 -350C212 -300 250 -290 258 -220Z", Brush.Solid(tower));
            canvas.Path("M-1 -290H110V-236H150V0H-1Z", Brush.Solid(tower));
            canvas.Path("M-1 -290H96C96 -370 50 -400 -1 -404Z", Brush.Solid(wall));
            canvas.Path("M190 -180H210V-130H190ZM86 -200H104V-150H86Z", Brush.Solid(Palette.Lamp.WithAlpha(0.75f)));
            canvas.Restore();
        }
        canvas.Path("M-52 -392L-66 -476L-30 -440L-4 -496L24 -440L64 -466L48 -392Z", Brush.Solid(Palette.Brass));
        canvas.Disc(0, -100, 190, Brush.Radial(0, -100, 190, Palette.Lamp.WithAlpha(0.4f), Palette.Lamp.WithAlpha(0)));
        canvas.Path("M-60 0V-140C-60 -170 -40 -200 0 -200C40 -200 60 -170 60 -140V0Z", Brush.Solid(Palette.Lamp));
        canvas.Path("M-26 -58V-120H26V-58H36V0H-36V-58Z", Brush.Solid(Palette.Deep));
        canvas.Restore();

        canvas.Translate(0, PalaceHeight - Waterline);
        Houses(canvas, new Random(5), tallest: 90, Palette.Ground.Darker(0.2f), lamps: 0.5f);
        canvas.Translate(0, Waterline - PalaceHeight);
        Fade(canvas, Brush.Vertical(PalaceHeight - 110, PalaceHeight, Colour.White, Colour.Clear));
        Fade(
            canvas,
            Brush.Linear(new(0, 0), new(Width, 0), Colour.Clear, Colour.White, Colour.White, Colour.White, Colour.Clear)
        );
        canvas.Restore();

        static void Fade(SKCanvas canvas, SKPaint mask)
        {
            mask.BlendMode = SKBlendMode.DstIn;
            canvas.Box(SKRect.Create(Width, PalaceHeight), 0, mask);
        }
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
        for (var star = 0; star < 110; star++)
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

    static void Houses(SKCanvas canvas, Random random, float tallest, Colour colour, float lamps)
    {
        for (var left = 0f; left < Width; )
        {
            var width = random.Next(56, 124);
            var right = Width - left - width < 56 ? Width : left + width;
            var house = new SKRect(left, Waterline - tallest * (0.45f + 0.55f * random.NextSingle()), right, Waterline);
            canvas.Box(SKRect.Inflate(house, 1, 1), 0, Brush.Solid(colour));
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
        for (var ripple = 0; ripple < 70; ripple++)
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
