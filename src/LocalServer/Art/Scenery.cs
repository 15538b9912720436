using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>The sky and the city, for cards and locations alike.</summary>
sealed class Scenery(Sheet sheet, Palette palette, Dice dice)
{
    enum Roof
    {
        Gable,
        Stepped,
        Dome,
        Spire,
        Chimney,
        Mast,
        Tree,
    }

    public void Sky(float horizon, float brightness)
    {
        var glow = palette.Turned(10).At(66).Mix(Palette.Lamplight, 0.45f);
        sheet.Wash(
            0,
            horizon,
            palette.Turned(-18).At(34 * brightness).Mix(Palette.Night, 0.45f),
            palette.At(46 * brightness),
            glow
        );
        sheet.Wash(horizon - 1, sheet.Height, glow, palette[Tone.Dark]);
        for (var i = 0; i < sheet.Width / 9; i++)
            sheet.Fill(
                Shapes.Disc(dice.Between(0, sheet.Width), dice.Between(0, horizon * 0.6f), dice.Between(0.6f, 1.9f)),
                Palette.Lamplight.Faded(dice.Between(0.3f, 0.9f))
            );
    }

    public void Moon(float x, float y, float radius)
    {
        sheet.Glow(x, y, radius * 2.3f, Palette.Lamplight.Faded(0.5f));
        for (var ring = 3; ring > 0; ring--)
            sheet.Fill(Shapes.Disc(x, y, radius * (1 + ring * 0.2f)), Palette.Lamplight.Faded(0.09f));
        sheet.Fill(Shapes.Disc(x, y, radius), palette.At(80).Mix(Palette.Lamplight, 0.6f));
    }

    public void Crescent(float x, float y, float radius)
    {
        sheet.Glow(x, y, radius * 3, Palette.Lamplight.Faded(0.4f));
        sheet.Fill(
            Shapes
                .Disc(x, y, radius)
                .Combined(SKPathOp.Difference, Shapes.Disc(x + radius * 0.42f, y - radius * 0.2f, radius * 0.86f)),
            Palette.Lamplight
        );
    }

    public void Rays(float x, float y, int count, float opacity)
    {
        var length = sheet.Width + sheet.Height;
        var spread = length * MathF.PI / count / 2;
        for (var i = 0; i < count; i++)
            sheet.At(
                x,
                y,
                () => sheet.Fill(Shapes.Svg($"M0 0 L{-spread} {length} H{spread} Z"), Palette.Lamplight.Faded(opacity)),
                degrees: i * 360f / count
            );
    }

    public void Clouds(float top, float bottom, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var (x, y) = (dice.Between(-40, sheet.Width + 40), float.Lerp(top, bottom, (i + 0.5f) / count));
            var cloud = Shapes.Svg(
                $"M-110 0 Q-104 -18 -76 -16 Q-66 -44 -30 -34 Q-4 -62 30 -34 Q60 -42 70 -16 Q104 -20 116 0 Z"
            );
            sheet.At(
                x,
                y,
                () => sheet.Fill(cloud, palette.At(72).Faded(0.3f)),
                dice.Between(0.6f, 1),
                stretch: dice.OneOf(-1.3f, 1.3f)
            );
        }
    }

    /// <summary>Three rows of roofs, each nearer and darker than the one behind.</summary>
    public void City(string clan, float horizon, float height)
    {
        Skyline(clan, horizon, height, palette.At(48).Mix(Palette.Lamplight, 0.12f), windows: 0);
        Skyline(clan, horizon + height * 0.22f, height * 0.85f, palette[Tone.Mid], windows: 0.22f);
        Skyline(clan, horizon + height * 0.5f, height * 0.7f, palette[Tone.Dark], windows: 0.35f);
    }

    public void Skyline(string clan, float foot, float height, SKColor colour, float windows)
    {
        for (var x = dice.Between(-40, 0); x < sheet.Width; )
        {
            var width = dice.Between(36, 62);
            var top = foot - height * dice.Between(0.35f, 0.85f);
            var roof = dice.OneOf(Roof.Gable, Roof.Stepped, Roof.Spire, RoofOf(clan), RoofOf(clan));
            sheet.At(x, top, () => sheet.Fill(Outline(roof), colour), width / 50);
            sheet.Fill(Shapes.Box(new(x, top - 1, x + width + 1, sheet.Height)), colour);
            if (roof != Roof.Tree)
                Windows(new(x + 9, top + 10, x + width - 12, foot), windows);
            x += width;
        }
    }

    /// <summary>A string of paper lanterns that hangs across the picture.</summary>
    public void Lanterns(float left, float right, float sag, int count)
    {
        sheet.Fill(
            Shapes.Svg($"M0 {left} Q{sheet.Width / 2} {(left + right) / 2 + sag * 2} {sheet.Width} {right}").Stroked(2),
            palette[Tone.Ink]
        );
        for (var i = 0; i < count; i++)
        {
            var along = (i + 0.5f) / count;
            var (x, y) = (sheet.Width * along, float.Lerp(left, right, along) + 4 * sag * along * (1 - along) + 19);
            var colour = dice.OneOf(Palette.Lamplight, SKColor.Parse("#FFB45E"), SKColor.Parse("#FF8A6B"));
            sheet.Glow(x, y, 52, colour.Faded(0.6f));
            sheet.Fill(Shapes.Box(new(x - 6, y - 20, x + 6, y + 20), 2), palette[Tone.Ink]);
            sheet.Fill(Shapes.Oval(x, y, 14, 16), colour);
        }
    }

    static Roof RoofOf(string clan) =>
        clan switch
        {
            "ember" => Roof.Chimney,
            "gilt" or "veil" => Roof.Dome,
            "thorn" => Roof.Tree,
            "tide" => Roof.Mast,
            _ => Roof.Spire,
        };

    /// <summary>A roof for a house 50 wide, with its origin at the left of the eaves.</summary>
    static SKPath Outline(Roof roof) =>
        SKPath.ParseSvgPathData(
            roof switch
            {
                Roof.Gable => "M-3 0 L25 -30 L36 -18 V-32 H43 V-11 L53 0 Z",
                Roof.Stepped => "M0 0 V-9 H8 V-19 H16 V-30 H34 V-19 H42 V-9 H50 V0 Z",
                Roof.Dome => "M2 0 C-4 -28 18 -32 23 -44 L25 -64 L27 -44 C32 -32 54 -28 48 0 Z",
                Roof.Spire => "M2 0 L12 -10 V-28 L25 -84 L38 -28 V-10 L48 0 Z",
                Roof.Chimney => "M0 0 V-16 L16 -6 V-16 L29 -7 L32 -74 H29 V-81 H46 V-74 H43 L47 0 Z",
                Roof.Mast =>
                    "M2 0 L-5 -10 H55 L48 0 Z M21 0 V-94 H24 V0 Z M27 -90 Q50 -56 52 -15 H27 Z M18 -78 V-15 H-1 Q12 -42 18 -78 Z",
                _ => "M0 4 C-22 -8 -10 -34 4 -32 C4 -62 44 -62 46 -34 C64 -34 70 -6 50 4 Z",
            }
        );

    void Windows(SKRect wall, float lit)
    {
        for (var y = wall.Top; y < wall.Bottom; y += 22)
        for (var x = wall.Left; x < wall.Right; x += 15)
            if (dice.Chance(lit))
                sheet.Fill(Shapes.Box(SKRect.Create(x, y, 6, 10), 2), Palette.Lamplight.Faded(dice.Between(0.55f, 1)));
    }
}
