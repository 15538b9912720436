using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>
/// Paints the table of a place's matches: the place itself, seen from above at night. The origin is the Prince's seat.
/// What stands out keeps to the four corners, where no slot lies. Nothing between the slots is of their lines' gold.
/// </summary>
sealed partial class BoardPainter(Sheet sheet, Location location)
{
    const float HalfWidth = 535;
    const float HalfHeight = 574;

    /// <summary>The middle of the free strip between the outer slots and the edge.</summary>
    const float Aside = 450;

    /// <summary>A walk as wide as the three columns of slots, and one that leads across it to the lieutenants.</summary>
    const float WalkHalfWidth = 366;
    const float CrossingHalfHeight = 128;

    static readonly SKRect Whole = new(-HalfWidth, -HalfHeight, HalfWidth, HalfHeight);
    static readonly Palette Sea = Palette.OfClan("tide");
    static readonly SKColor Timber = Palette.OfClan("ember")[Tone.Wood];

    readonly Palette palette = Palette.OfClan(location.Clan);
    readonly Dice dice = new(location.Id);

    static IEnumerable<(int Side, int End)> Corners => [(-1, -1), (1, -1), (-1, 1), (1, 1)];

    public void Paint() => Framed(PaintPlace);

    public void PaintFogged() =>
        Framed(() =>
        {
            PaintPlace();
            for (var bank = 0; bank < 24; bank++)
                sheet.Glow(
                    dice.Between(-HalfWidth, HalfWidth),
                    dice.Between(-HalfHeight, HalfHeight),
                    dice.Between(180, 340),
                    palette.At(70).Faded(0.16f)
                );
        });

    /// <summary>The light that runs along the frame.</summary>
    public void PaintGleam() =>
        Centred(() => sheet.Fill(Table(16).Stroked(10), palette[Tone.Light].Faded(0.5f), blur: 8));

    static SKPath Table(float inset) => Shapes.Box(SKRect.Inflate(Whole, -inset, -inset), 44 - inset);

    static SKPath Walks() =>
        Shapes
            .Box(new(-WalkHalfWidth, -HalfHeight - 40, WalkHalfWidth, HalfHeight + 40))
            .Combined(
                SKPathOp.Union,
                Shapes.Box(new(-HalfWidth - 40, -CrossingHalfHeight, HalfWidth + 40, CrossingHalfHeight))
            );

    static SKPath AroundSlots()
    {
        var table = Shapes.Box(Whole).Combined(SKPathOp.Difference, Shapes.Oval(0, 0, 134, 112));
        foreach (var side in new[] { -1, 1 })
            LeaveOut(
                $"M{side * 263} 0 l{side * 45} -98 h{side * 157} l{side * 45} 98 l{side * -45} 98 h{side * -157} Z"
            );
        foreach (var x in new[] { -258, 0, 258 })
        foreach (var end in new[] { -1, 1 })
        {
            LeaveOut($"M{x - 98} {end * 226 - 67} l31 -31 h134 l31 31 v134 l-31 31 h-134 l-31 -31 Z");
            LeaveOut($"M{x - 92} {end * 451 - 88} l10 -10 h164 l10 10 v176 l-10 10 h-164 l-10 -10 Z");
        }
        return table;

        void LeaveOut(FormattableString slot) => table = table.Combined(SKPathOp.Difference, Shapes.Svg(slot));
    }

    void PaintPlace()
    {
        var (ground, things) = Scene;
        Cover(palette[Tone.Ink]);
        ground();
        sheet.Fill(Shapes.Box(Whole), Palette.Night.Faded(0.3f));
        sheet.Fill(Table(0).Stroked(120), Palette.Night.Faded(0.45f), blur: 45);

        // The ground alone shows through the slots' dark floors.
        sheet.Inside(AroundSlots(), things);
        sheet.Fill(Shapes.Box(Whole), Palette.Night.Faded(0.2f));
    }

    void Centred(Action paint) => sheet.At(sheet.Width / 2, sheet.Height / 2, paint);

    void Framed(Action paint) =>
        Centred(() =>
        {
            sheet.Inside(Table(4), paint);
            sheet.Fill(Table(5).Stroked(8), palette[Tone.Ink]);
            sheet.Fill(Table(5).Stroked(4), palette[Tone.Trim]);
            sheet.Fill(Table(15).Stroked(1.5f), palette[Tone.Trim].Faded(0.5f));
        });

    void Cover(SKColor colour) => sheet.Fill(Shapes.Box(Whole), colour);

    /// <summary>Rows of stones, plates or planks, each a little lighter or darker than the next.</summary>
    /// <param name="shift">How far each row is moved against the one above, in stones.</param>
    void Lay(float width, float height, SKColor colour, float shift = 0.5f, float unevenness = 0.12f, float degrees = 0)
    {
        const float Reach = HalfWidth + HalfHeight;
        var (right, bottom) = degrees == 0 ? (HalfWidth, HalfHeight) : (Reach, Reach);
        sheet.At(
            0,
            0,
            () =>
            {
                for (var (y, row) = (-bottom, 0); y < bottom; y += height, row++)
                for (var x = -right - row * shift % 1 * width; x < right; x += width)
                    LayOne(SKRect.Create(x, y, width, height), colour, dice.Between(-unevenness, unevenness));
            },
            degrees: degrees
        );
    }

    void LayOne(SKRect stone, SKColor colour, float lightness)
    {
        var face = colour.Mix(lightness > 0 ? Palette.Lamplight : Palette.Night, Math.Abs(lightness));
        stone.Inflate(-1, -1);
        sheet.Fill(Shapes.Box(stone, 3), face.Mix(Palette.Lamplight, 0.12f));
        sheet.Fill(Shapes.Box(new(stone.Left, stone.Top + 2, stone.Right - 2, stone.Bottom), 3), face);
    }

    void Water()
    {
        Cover(Sea[Tone.Mid].Mix(Palette.Night, 0.2f));
        Ripples(700, Sea[Tone.Light].Faded(0.4f));
        Ripples(120, Palette.Lamplight.Faded(0.5f));
    }

    void Ripples(int count, SKColor colour)
    {
        for (var i = 0; i < count; i++)
            sheet.Fill(
                Shapes.Oval(
                    dice.Between(-HalfWidth, HalfWidth),
                    dice.Between(-HalfHeight, HalfHeight),
                    dice.Between(8, 36),
                    1.6f
                ),
                colour.Faded(dice.Between(0.3f, 1))
            );
    }

    /// <summary>Planks on the water. Their outline may run over the edge.</summary>
    void Deck(Func<SKPath> outline, SKColor planks, bool lengthwise = false)
    {
        sheet.At(-8, 12, () => sheet.Fill(outline(), Palette.Night.Faded(0.7f), blur: 9));
        sheet.Inside(outline(), () => Lay(246, 31, planks, shift: 0.43f, degrees: lengthwise ? 90 : 0));
        sheet.Lay(outline().Stroked(9), planks.Mix(Palette.Lamplight, 0.12f), rim: 0.3f);
    }

    void Ring(float radius, float width, SKColor colour) =>
        sheet.Fill(Shapes.Disc(0, 0, radius).Stroked(width), colour);

    /// <summary>Wedges around the middle.</summary>
    void Rosette(float inner, float outer, int petals, SKColor colour)
    {
        var half = outer * MathF.Tan(MathF.PI / petals / 2);
        sheet.Inside(
            Shapes.Disc(0, 0, outer).Combined(SKPathOp.Difference, Shapes.Disc(0, 0, inner)),
            () =>
            {
                for (var petal = 0; petal < petals; petal++)
                    sheet.At(
                        0,
                        0,
                        () => sheet.Fill(Shapes.Svg($"M0 0 L{-half} {-outer * 1.1f} H{half} Z"), colour),
                        degrees: petal * 360f / petals
                    );
            }
        );
    }

    /// <summary>Puts a drawn part on the board's right, and its mirror image on the left.</summary>
    void OnBothSides(string thing, float y, float x = Aside, float scale = 1, float degrees = 0)
    {
        foreach (var side in new[] { -1, 1 })
            sheet.At(side * x, y, () => sheet.Emblem(thing, palette, 0, 0, degrees: degrees), scale, stretch: side);
    }

    void InEachCorner(string thing, float y, float x = Aside, float scale = 1, float degrees = 0)
    {
        OnBothSides(thing, -y, x, scale, degrees);
        OnBothSides(thing, y, x, scale, -degrees);
    }
}
