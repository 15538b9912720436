/*
 * Paints the palace scene as three separate pictures: Picture holds the palace with its quay,
 * steps and boat, Harbour holds the wider city and water, and Moon is a disc with a halo. Picture
 * and Harbour share one height, and both move their origin down to Waterline before painting, so
 * their helpers count y = 0 as the water's surface and negative y as up. In Picture x = 0 is the
 * middle; in Harbour it is the left edge. The order of calls is the depth: what is painted later
 * covers what came before.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The Prince's palace across the water, on the night on which the game begins. Its gate is open and its seat empty.</summary>
public static class Palace
{
    public const float Height = 1100;

    /// <summary>How far below the top of both pictures the palace meets the water.</summary>
    public const float Waterline = 640;

    public static readonly Colour Dusk = Colour.Hex("#5A4BA8");
    public static readonly Colour Moonlight = Colour.Hex("#F2DDAE");

    const float Width = Sizes.ScreenWidth;
    /// <summary>
    /// Places both the lamps on the harbour quay and their reflections in PaintWater, so the two
    /// stay in line when it changes.
    /// </summary>
    const float LampDistance = 120;

    static readonly Colour Stone = Colour.Hex("#41467F");
    static readonly Colour Shade = Colour.Hex("#2C2F5E");
    static readonly Colour Copper = Colour.Hex("#2F7480");
    static readonly Colour Night = Colour.Hex("#141737");
    static readonly Colour Firelight = Colour.Hex("#FF9A3D");

    /// <summary>
    /// In the order of the banners from left to right. PaintBanners pairs them by index with its
    /// own list of six places, so a seventh clan needs a seventh place there, or the index runs
    /// past the end.
    /// </summary>
    static readonly Colour[] Clans =
    [
        Palette.Ember,
        Palette.Gilt,
        Palette.Thorn,
        Palette.Ash,
        Palette.Veil,
        Palette.Tide,
    ];

    /// <summary>
    /// Static initialisers run from top to bottom, so the colours and Clans above must stay above
    /// this: a painter that runs during the call would otherwise find them unset.
    /// </summary>
    public static Sprite Picture { get; } = Sprite.Paint(Width, Height, Paint);

    /// <summary>The city, the quay and the water, which run on to both sides of the palace.</summary>
    public static Texture Harbour { get; } = Skyline.Panorama(Height, PaintHarbour);

    public static Sprite Moon { get; } =
        Sprite.Paint(
            540,
            540,
            canvas =>
            {
                // From the outermost disc inwards, so that the solid one lands on top. The radii
                // are about 263, 229 and 196, which fit in the half side of 270. The two faint
                // discs overlap, so the halo is denser close to the moon.
                for (var ring = 2; ring >= 0; ring--)
                    canvas.Disc(
                        270,
                        270,
                        196 * (1 + ring * 0.17f),
                        Brush.Solid(Moonlight.WithAlpha(ring == 0 ? 1 : 0.1f))
                    );
            }
        );

    static void Paint(SKCanvas canvas)
    {
        canvas.Save();
        // Puts x = 0 on the axis of the palace, which OnBothSides relies on: towers, wings and
        // lamps are given for the right side and mirrored to the left.
        canvas.Translate(Width / 2, Waterline);
        PaintCloud(canvas, -370, -420, 1);
        canvas.OnBothSides(() => PaintTower(canvas, x: 395, width: 84, height: 236, roof: 150));
        // Comes between the two pairs of towers, since the wing reaches from 120 to 366. It
        // overlaps the outer towers at 353, and is itself covered by the inner towers and the
        // hall.
        canvas.OnBothSides(() => PaintWing(canvas));
        canvas.OnBothSides(() => PaintTower(canvas, x: 196, width: 72, height: 330, roof: 130));
        PaintHall(canvas);
        // Before the crown, so that the glow lies behind it and not over it.
        canvas.Shine(0, -490, 150, Palette.Lamp, 0.5f);
        PaintCrown(canvas);
        PaintGate(canvas);
        PaintBanners(canvas);
        // The reflections come before the quay, steps and boat, which therefore cover the light on
        // the water.
        PaintReflections(canvas);
        PaintQuay(canvas);
        PaintSteps(canvas);
        PaintBoat(canvas);
        canvas.Restore();
    }

    static void PaintHarbour(SKCanvas canvas)
    {
        canvas.Save();
        canvas.Translate(0, Waterline);
        foreach (
            var (x, y, size) in (ReadOnlySpan<(float, float, float)>)
                [
                    (290, -300, 0.8f),
                    (870, -300, 1.25f),
                    (1000, -500, 0.7f),
                    (1290, -390, 0.9f),
                    (1560, -320, 1.1f),
                    (1760, -470, 0.8f),
                ]
        )
            PaintCloud(canvas, x, y, size);
        PaintCity(canvas);
        PaintWater(canvas);
        PaintQuay(canvas);
        // The lamps start half a distance in, at 60, and end at 2100. The texture is mirrored at
        // its edges, so the next lamp appears at 2220 and the spacing of 120 holds across the
        // seam.
        for (var x = LampDistance / 2; x < Skyline.Width; x += LampDistance)
            PaintLamp(canvas, x);
        PaintShip(canvas, 1270, 1);
        PaintShip(canvas, 1690, 1.25f);
        PaintShip(canvas, 1940, 0.85f);
        canvas.Restore();
    }

    static void PaintCloud(SKCanvas canvas, float x, float y, float size)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // Stretched sideways, so at size 1 the outline from -110 to 116 becomes 316 wide, while
        // its height is unchanged.
        canvas.Scale(size * 1.4f, size);
        canvas.Path(
            "M-110 0Q-104 -18 -76 -16Q-66 -44 -30 -34Q-4 -62 30 -34Q60 -42 70 -16Q104 -20 116 0Z",
            Brush.Vertical(-50, 0, Colour.Hex("#8C86C8").WithAlpha(0.55f), Colour.Hex("#4B4A8C").WithAlpha(0.35f))
        );
        canvas.Restore();
    }

    /// <summary>The roofs of the city, paler the farther they are.</summary>
    static void PaintCity(SKCanvas canvas)
    {
        canvas.Save();
        // Skyline.Houses stands its houses on Skyline.Waterline, at 1770 in its own picture. This
        // lifts them so that they stand on y = 0 here.
        canvas.Translate(0, -Skyline.Waterline);
        // Each row has a fixed seed of its own, so the city is the same on every run and a row can
        // be altered without reshuffling the others. They go from far to near, since the nearer
        // roofs must cover the farther.
        Skyline.Houses(canvas, new Random(11), tallest: 380, Colour.Hex("#2B2C62"), lamps: 0);
        Skyline.Houses(canvas, new Random(4), tallest: 250, Colour.Hex("#202250"), lamps: 0.45f);
        Skyline.Houses(canvas, new Random(8), tallest: 130, Night, lamps: 0.8f);
        canvas.Restore();
    }

    /// <summary>
    /// Here x is the middle of the tower and height is that of its walls; the roof comes on top.
    /// The inner towers thus reach 330 + 130 = 460 above the water, before the finial.
    /// </summary>
    static void PaintTower(SKCanvas canvas, float x, float width, float height, float roof)
    {
        var half = width / 2;
        canvas.Save();
        canvas.Translate(x, 0);
        canvas.Lay(Shape($"M{-half} 0V{-height}H{half}V0Z"), Shade);
        canvas.Lay(Shape($"M{-half - 8} {-height + 12}V{-height - 8}H{half + 8}V{-height + 12}Z"), Stone);
        canvas.Lay(
            Shape(
                $"M{-half} {-height - 8}C{-half - 14} {-height - roof * 0.42f} {-half * 0.3f} {-height - roof * 0.5f} 0 {-height - roof}C{half * 0.3f} {-height - roof * 0.5f} {half + 14} {-height - roof * 0.42f} {half} {-height - 8}Z"
            ),
            Copper,
            rim: 0.8f
        );
        PaintFinial(canvas, -height - roof);
        // Windows are set 62 apart, and none starts lower than 50 above the water. A height of 236
        // gives three, at -202, -140 and -78; a height of 330 gives four.
        for (var y = -height + 34; y < -50; y += 62)
            PaintWindow(canvas, 0, y, 20, 36);
        canvas.Restore();
    }

    /// <summary>
    /// Takes y as the tip of the roof. The spike starts 12 below it, so that it is rooted in the
    /// copper, and rises 30 above.
    /// </summary>
    static void PaintFinial(SKCanvas canvas, float y)
    {
        canvas.Path(Shape($"M0 {y + 12}V{y - 30}"), Brush.Solid(Palette.Brass).Stroked(4));
        canvas.Disc(0, y - 6, 7, Brush.Solid(Palette.BrassLight));
    }

    static void PaintWing(SKCanvas canvas)
    {
        canvas.Lay("M120 -150L150 -206H352L372 -150Z", Copper.Darker(0.25f), rim: 0.7f);
        canvas.Lay("M120 0V-150H366V0Z", Stone);
        canvas.Lay("M112 -142V-158H374V-142Z", Stone.Lighter(0.16f));
        // Gives columns at 252, 294 and 336. They keep clear of the inner tower, whose wall ends
        // at 232, and of the wing's own edge at 366.
        for (var x = 252; x < 350; x += 42)
        {
            PaintWindow(canvas, x, -122, 22, 40);
            PaintWindow(canvas, x, -62, 26, 62);
        }
    }

    static void PaintHall(SKCanvas canvas)
    {
        canvas.Lay("M-150 0V-262H150V0Z", Stone.Lighter(0.04f));
        canvas.Lay("M-112 -262V-322H112V-262Z", Shade);
        for (var x = -84; x <= 84; x += 28)
            PaintWindow(canvas, x, -308, 13, 34);
        canvas.Lay("M-118 -322C-122 -398 -64 -442 0 -450C64 -442 122 -398 118 -322Z", Copper, rim: 0.8f);
        // The ribs run from the foot of the dome to a common point near its top. The brass ring is
        // laid after them, to hide their feet at -324.
        foreach (var bend in (ReadOnlySpan<float>)[-78, -28, 28, 78])
            canvas.Path(
                Shape($"M{bend} -324Q{bend * 0.95f} -404 0 -448"),
                Brush.Solid(Palette.Brass.WithAlpha(0.55f)).Stroked(3)
            );
        canvas.Lay("M-122 -312V-328H122V-312Z", Palette.Brass);
        canvas.Lay("M-162 -250V-272H162V-250Z", Stone.Lighter(0.2f));
    }

    /// <summary>
    /// Keeps the coordinates of the hall, with its foot near y = -440 to sit on the dome, so a
    /// caller elsewhere must move the canvas to suit.
    /// </summary>
    internal static void PaintCrown(SKCanvas canvas)
    {
        canvas.Lay("M-52 -440L-70 -528L-33 -490L0 -552L33 -490L70 -528L52 -440Q0 -452 -52 -440Z", Palette.Gilt, rim: 1);
        canvas.Path("M-50 -450Q0 -462 50 -450", Brush.Solid(Palette.BrassDark).Stroked(4));
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-70, -530), (0, -556), (70, -530)])
            canvas.Disc(x, y, 8, Brush.Solid(Palette.BrassLight));
        canvas.Disc(0, -482, 11, Brush.Radial(3, -486, 12, Palette.Blood.Lighter(0.5f), Palette.Blood));
    }

    /// <summary>The light of the hall, in which the seat stands.</summary>
    static void PaintGate(SKCanvas canvas)
    {
        canvas.Lay("M-86 0V-150C-86 -200 -46 -232 0 -240C46 -232 86 -200 86 -150V0Z", Stone.Lighter(0.2f));
        canvas.Path(
            "M-66 0V-146C-66 -188 -36 -212 0 -218C36 -212 66 -188 66 -146V0Z",
            Brush.Radial(0, -90, 150, Palette.BrassLight.Lighter(0.4f), Palette.Lamp, Firelight)
        );
        canvas.Shine(0, -90, 300, Firelight, 0.5f);
        canvas.Save();
        canvas.Translate(0, -84);
        // Shrinks the seat to 17 per cent about a point 84 above the water. It is painted after
        // the firelight, so it stands out against it.
        canvas.Scale(0.17f);
        ThroneHall.PaintSeat(canvas);
        canvas.Restore();
    }

    /// <summary>Each clan has hung out its colours.</summary>
    static void PaintBanners(SKCanvas canvas)
    {
        ReadOnlySpan<float> places = [-196, -150, -112, 112, 150, 196];
        // Not mirrored like the towers, because the left and right banners differ in colour.
        for (var clan = 0; clan < Clans.Length; clan++)
        {
            var x = places[clan];
            canvas.Lay(Shape($"M{x - 13} -236H{x + 13}V-120L{x} -136L{x - 13} -120Z"), Clans[clan].Darker(0.15f));
        }
    }

    static void PaintWindow(SKCanvas canvas, float x, float top, float width, float height)
    {
        // The top is a half circle with this radius, so the straight sides begin at top + half: a
        // window of 20 by 36 has an arch 10 high over sides of 26. The height must not be less
        // than half the width.
        var half = width / 2;
        canvas.Path(
            Shape(
                $"M{x - half} {top + height}V{top + half}A{half} {half} 0 0 1 {x + half} {top + half}V{top + height}Z"
            ),
            Brush.Vertical(top, top + height, Palette.BrassLight, Palette.Lamp, Firelight)
        );
        canvas.Shine(x, top + height / 2, height * 1.3f, Firelight, 0.35f);
    }

    static void PaintWater(SKCanvas canvas)
    {
        var random = new Random(3);
        canvas.Box(
            new(0, 0, Skyline.Width, Height),
            0,
            Brush.Vertical(0, Height - Waterline, Colour.Hex("#1D2B5C"), Colour.Hex("#0E1738"), Palette.Deep)
        );
        // Rows stop short of 420, where Ripple's strength reaches zero; beyond that its square
        // would grow again. At 210 a ripple has a quarter of its strength.
        for (var y = 14f; y < 420; y += 8)
        {
            for (var i = 0; i < 8; i++)
                Ripple(
                    canvas,
                    50 + random.NextSingle() * (Skyline.Width - 100),
                    y,
                    10 + random.NextSingle() * 40,
                    Colour.Hex("#7C86D8"),
                    0.35f
                );
            // The test on y keeps the lamplight to the rows nearest the quay, from 14 to 118.
            for (var x = LampDistance / 2; y < 120 && x < Skyline.Width; x += LampDistance)
                Ripple(canvas, x + random.NextSingle() * 10 - 5, y, 5 + random.NextSingle() * 14, Firelight, 0.45f);
        }
    }

    /// <summary>The light of the gate and of the moon on the water.</summary>
    static void PaintReflections(SKCanvas canvas)
    {
        var random = new Random(3);
        for (var y = 14f; y < 420; y += 8)
        {
            Ripple(canvas, random.NextSingle() * 60 - 30, y, 30 + random.NextSingle() * 70, Palette.Lamp, 0.9f);
            // The moon's track is fixed about 190 to the right of the middle. Moon is a picture of
            // its own, so moving it does not move this.
            Ripple(canvas, 190 + random.NextSingle() * 120 - 60, y, 20 + random.NextSingle() * 60, Moonlight, 0.35f);
        }
    }

    /// <summary>Fainter the nearer it is, since words stand on the water there.</summary>
    static void Ripple(SKCanvas canvas, float x, float y, float half, Colour colour, float strength) =>
        canvas.Box(
            new(x - half, y, x + half, y + 3),
            2,
            Brush.Solid(colour.WithAlpha(strength * MathF.Pow(1 - y / 420, 2)))
        );

    /// <summary>
    /// Serves both pictures, whose origins differ, so it runs far past the edges of either.
    /// </summary>
    static void PaintQuay(SKCanvas canvas) =>
        canvas.Lay(Shape($"M{-Width} -20H{2 * Skyline.Width}V10H{-Width}Z"), Shade.Darker(0.3f));

    /// <summary>The steps from the gate down to the water, between two lamps.</summary>
    static void PaintSteps(SKCanvas canvas)
    {
        for (var step = 0; step < 4; step++)
        {
            // Each step is 14 wider to both sides and 10 lower than the last: from 96 at -20 to
            // 138 at 10. The lamps at 166 stay clear of the widest.
            var (half, top) = (96 + step * 14, -20 + step * 10);
            canvas.Lay(
                Shape($"M{-half} {top}H{half}V{top + 10}H{-half}Z"),
                Colour.Lerp(Palette.Lamp, Stone, 0.35f + step * 0.16f),
                rim: 0.8f
            );
        }
        canvas.OnBothSides(() => PaintLamp(canvas, 166));
    }

    /// <summary>
    /// The post starts at -16, just below the quay's top at -20, so the quay has to be painted
    /// first.
    /// </summary>
    static void PaintLamp(SKCanvas canvas, float x)
    {
        canvas.Path(Shape($"M{x} -16V-50"), Brush.Solid(Night).Stroked(5));
        canvas.Shine(x, -56, 46, Firelight, 0.8f);
        canvas.Disc(x, -56, 8, Brush.Solid(Palette.BrassLight));
    }

    /// <summary>Moored at the quay, with its sails furled.</summary>
    static void PaintShip(SKCanvas canvas, float x, float size)
    {
        canvas.Save();
        canvas.Translate(x, 26);
        // Scaled after the move, so a larger ship still sits at the same depth in the water.
        canvas.Scale(size);
        foreach (var (mast, top) in (ReadOnlySpan<(float, float)>)[(-30, -190), (34, -150)])
        {
            canvas.Path(Shape($"M{mast} -20V{top}"), Brush.Solid(Palette.Deep).Stroked(5));
            canvas.Lay(Shape($"M{mast - 36} {top + 44}Q{mast} {top + 66} {mast + 36} {top + 44}Z"), Stone, rim: 0.7f);
        }
        // The rigging meets the masts 4 below their tops, so it has to be changed along with the
        // list above.
        canvas.Path("M-92 -40L-30 -186L34 -146L98 -44", Brush.Solid(Palette.Deep).Stroked(2));
        canvas.Lay("M-96 -44L-56 -26H60L104 -48Q88 10 54 14H-50Q-84 10 -96 -44Z", Night, rim: 0.8f);
        canvas.Shine(-92, -58, 60, Firelight, 0.9f);
        canvas.Disc(-92, -58, 7, Brush.Solid(Palette.BrassLight));
        canvas.Restore();
    }

    /// <summary>A late guest, with a lantern at the prow.</summary>
    static void PaintBoat(SKCanvas canvas)
    {
        canvas.Save();
        canvas.Translate(-416, 92);
        canvas.Lay("M-92 -26Q-80 4 -40 8H44Q84 4 100 -34Q74 -14 44 -12H-40Q-72 -12 -92 -26Z", Palette.Deep, rim: 0.7f);
        canvas.Lay("M-34 -12Q-36 -62 -18 -70Q0 -62 0 -12Z", Night, rim: 0.7f);
        canvas.Disc(-17, -78, 11, Brush.Solid(Night));
        canvas.Path("M-36 -80H2L-8 -84Q-17 -98 -26 -84Z", Brush.Solid(Palette.Deep));
        canvas.Path("M8 -96L-46 26", Brush.Solid(Palette.Deep).Stroked(4));
        canvas.Path("M94 -30V-66", Brush.Solid(Palette.Deep).Stroked(4));
        canvas.Shine(94, -70, 80, Firelight, 0.9f);
        canvas.Disc(94, -70, 9, Brush.Solid(Palette.BrassLight));
        canvas.Restore();
    }

    /// <summary>
    /// Formats numbers with a point whatever the player's language. Under a culture with decimal
    /// commas 12.6 would become "12,6", which a path reads as two numbers. Pass the interpolated
    /// string directly, since one already turned into a string has lost its numbers.
    /// </summary>
    static string Shape(FormattableString outline) => FormattableString.Invariant(outline);
}
