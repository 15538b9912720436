using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The game's name, cut from gold leaf.</summary>
public static class Wordmark
{
    const float Height = 244;
    const float Gap = 34;
    const float Margin = 24;

    /// <summary>Each letter with its width. It stands on the line y = 0.</summary>
    static readonly (string Outline, float Width)[] Letters =
    [
        ("M0 -240H90L80 -226L128 -78L178 -226L166 -240H232L216 -226L136 4H104L16 -226Z", 232),
        (
            "M0 -240H142L148 -182H136Q126 -214 94 -214H68V-138H84Q104 -138 108 -162H120V-88H108Q104 -112 84 -112H68V-26H98Q132 -28 144 -64H158L148 0H0L12 -14V-226Z",
            158
        ),
        ("M0 -240H80L68 -226V-26H96Q130 -28 142 -66H156L146 0H0L12 -14V-226Z", 156),
        (
            "M0 -240H80L68 -226V-130L142 -224L130 -240H204L182 -224L114 -142L200 -14L216 0H124L134 -14L82 -98L68 -80V-14L80 0H0L12 -14V-226Z",
            216
        ),
    ];

    public static Sprite Picture { get; } =
        Sprite.Paint(Letters.Sum(letter => letter.Width + Gap) - Gap + 2 * Margin, Height + 2 * Margin, Paint);

    /// <summary>The lantern that hangs over it.</summary>
    public static Sprite Lantern { get; } = Sprite.Paint(200, 260, PaintLantern);

    static void PaintLantern(SKCanvas canvas)
    {
        canvas.Translate(100, 0);
        canvas.Path("M0 0V40", Brush.Solid(Palette.BrassDark).Stroked(5));
        canvas.Disc(0, 36, 13, Brush.Solid(Palette.Brass).Stroked(6));
        canvas.Lay("M-16 50H16L26 70Q66 76 78 100H-78Q-66 76 -26 70Z", Palette.Brass, rim: 1);
        canvas.Path(
            "M-62 100H62L46 206H-46Z",
            Brush.Radial(0, 160, 78, Palette.BrassLight.Lighter(0.6f), Palette.Lamp, Colour.Hex("#E07A2C"))
        );
        canvas.Path("M0 126Q14 156 10 178Q7 192 0 192Q-7 192 -10 178Q-14 156 0 126Z", Brush.Solid(Palette.Text));
        canvas.OnBothSides(() =>
            canvas.Lay("M54 100H66L50 206H40ZM18 100H23L18 206H14Z", Palette.BrassDark, rim: 0.9f)
        );
        canvas.Lay("M-56 204H56L48 222H-48Z", Palette.Brass, rim: 1);
        canvas.Lay("M-12 222H12L0 246Z", Palette.Brass, rim: 1);
    }

    static void Paint(SKCanvas canvas)
    {
        canvas.Translate(Margin, Margin + 240);
        foreach (var (outline, width) in Letters)
        {
            using var letter = SKPath.ParseSvgPathData(outline);
            canvas.Lay(letter, Gold(), rim: 1);
            canvas.Translate(width + Gap, 0);
        }
    }

    static SKPaint Gold() =>
        Brush.Linear(
            new(0, -240),
            new(60, 0),
            Palette.BrassLight.Lighter(0.45f),
            Palette.BrassLight,
            Palette.Brass,
            Palette.BrassLight,
            Palette.Brass,
            Palette.BrassDark
        );
}
