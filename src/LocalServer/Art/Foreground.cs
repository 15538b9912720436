/*
 * Paints the band of scenery along the foot of a sheet. Paint lays an ink wash, one motif chosen
 * by clan, and a second wash that sinks the motif's base into the dark. The motifs repeat shapes
 * across the width with Row, some raise them towards the sides with Bowl, and Drift scatters
 * specks above. The rolls come from the one Dice handed in, so their order decides the picture,
 * and a Dice already rolled elsewhere gives a different one.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>What stands in front of a clan's figures, at the foot of a sheet.</summary>
sealed class Foreground(Sheet sheet, Palette palette, Dice dice)
{
    /// <summary>Whether bubbles rise past the Tide's waves.</summary>
    public bool HasBubbles { get; init; }

    /// <summary>
    /// Heights grow downwards, so Foot minus a number is that far up from the lower edge.
    /// </summary>
    float Foot => sheet.Height;

    public void Paint(string clan)
    {
        sheet.Wash(Foot - 220, Foot, palette[Tone.Ink].Faded(0), palette[Tone.Ink].Faded(0.8f));
        // A clan without a case of its own gets the waves instead of failing.
        Action paint = clan switch
        {
            "ember" => Flames,
            "gilt" => Balustrade,
            "thorn" => Brambles,
            "ash" => Railings,
            "veil" => Stage,
            _ => Waves,
        };
        paint();
        sheet.Wash(Foot - 130, Foot, palette[Tone.Ink].Faded(0), palette[Tone.Ink].Faded(0.85f));
    }

    void Flames()
    {
        // Three rows from back to front, each lower than the last, so that those behind show over
        // it. Bowl lifts the back row by 84 in the middle and 126 at the edges; the shape runs on
        // 240 below its anchor, so no gap opens at the foot.
        foreach (
            var (colour, rise) in new[] { (palette.At(52), 84f), (palette[Tone.Mid], 58), (palette[Tone.Ink], 30) }
        )
            Row(
                58,
                x =>
                    sheet.At(
                        x,
                        Foot - rise * Bowl(x) + dice.Between(-12, 12),
                        () =>
                            sheet.Lay(
                                Shapes.Svg(
                                    $"M-44 240 V40 C-50 0 -14 -10 -16 -44 C0 -30 4 -20 4 -8 C18 -24 22 -44 16 -70 C50 -30 48 0 44 40 V240 Z"
                                ),
                                colour
                            ),
                        stretch: dice.OneOf(-1, 1)
                    )
            );
        Drift(26, () => Shapes.Diamond(0, 0, 2.5f, 6), Palette.Lamplight);
    }

    void Balustrade()
    {
        Row(
            56,
            x =>
                sheet.At(
                    x,
                    Foot - 104,
                    () =>
                        sheet.Lay(
                            Shapes.Svg($"M0 0 H13 V10 H7 C6 34 22 50 18 74 Q14 88 8 92 V110 H0 Z").WithMirrorImage(),
                            palette[Tone.Dark]
                        )
                )
        );
        // Comes after the balusters, whose tops start at Foot - 104, so that the rail overlaps
        // them by 2 and hides the joint.
        sheet.Lay(Shapes.Box(new(-10, Foot - 124, sheet.Width + 10, Foot - 102)), palette[Tone.Dark]);
        float[] besideFigure = [dice.Between(26, 50), dice.Between(70, 90), sheet.Width - dice.Between(26, 60)];
        // Only sheets taller than wide get coins, though the places are rolled for either. The
        // stack's height is a fraction, rolled once: 4.3 gives coins 0 to 4, thus five. The lowest
        // rests on the rail's top at Foot - 124.
        foreach (var x in sheet.Width < sheet.Height ? besideFigure : [])
            for (var (coin, stack) = (0, dice.Between(2, 7)); coin < stack; coin++)
                sheet.Lay(
                    Shapes.Box(SKRect.Create(x - 20 + dice.Between(-3, 3), Foot - 133 - coin * 9, 40, 9), 3),
                    palette[Tone.Trim]
                );
        Drift(12, () => Shapes.Oval(0, 0, 3, 7), Palette.Lamplight);
    }

    void Brambles()
    {
        foreach (var (tone, rise) in new[] { (Tone.Mid, 84f), (Tone.Dark, 54), (Tone.Ink, 22) })
            Row(
                52,
                x =>
                    sheet.At(
                        x,
                        Foot - rise * Bowl(x) + 50,
                        () => Sprig(palette[tone]),
                        dice.Between(0.8f, 1.15f),
                        dice.Between(-28, 28)
                    )
            );
        Drift(14, () => Shapes.Disc(0, 0, 3), Palette.Lamplight);
    }

    void Sprig(SKColor colour)
    {
        sheet.Fill(Shapes.Svg($"M0 180 Q-8 40 0 -60").Stroked(6), colour);
        // The first leaf stands upright near the tip; the others turn by 55 and -55 degrees in
        // alternation, each 24 further down the stem.
        for (var leaf = 0; leaf < 5; leaf++)
            sheet.At(
                0,
                -56 + leaf * 24,
                () => sheet.Lay(Shapes.Svg($"M0 0 Q-22 -28 0 -58 Q22 -28 0 0 Z"), colour, rim: 0.3f),
                degrees: leaf == 0 ? 0 : leaf % 2 * 110 - 55
            );
    }

    void Railings()
    {
        Row(
            120,
            x =>
                sheet.Fill(Shapes.Oval(x, Foot - dice.Between(90, 150), 110, 20), palette.At(80).Faded(0.28f), blur: 14)
        );
        Row(
            46,
            x =>
                sheet.At(
                    x,
                    Foot - 122 * Bowl(x),
                    () =>
                        sheet.Lay(
                            Shapes.Svg($"M0 -34 L11 -4 L4 2 V8 H9 V14 H4 V240 H0 Z").WithMirrorImage(),
                            palette[Tone.Ink]
                        )
                )
        );
        sheet.Lay(Shapes.Box(new(-10, Foot - 72, sheet.Width + 10, Foot - 62)), palette[Tone.Ink]);
        Drift(24, () => Shapes.Diamond(0, 0, 3, 4), palette[Tone.Pale]);
    }

    void Stage()
    {
        // The right curtain is the left one mirrored at the far edge. Folds go from widest to
        // narrowest, reaching 132, 88 and 44 inwards, since the reverse order would bury the
        // narrow ones.
        foreach (var (x, side) in new[] { (0f, 1f), (sheet.Width, -1f) })
            for (var fold = 3; fold > 0; fold--)
                sheet.At(
                    x,
                    Foot,
                    () =>
                        sheet.Lay(
                            Shapes.Svg($"M-10 -330 Q{fold * 6} -190 {fold * 44} -90 V10 H-10 Z"),
                            palette.At(12 + fold * 7),
                            rim: 0.3f
                        ),
                    stretch: side
                );
        Row(
            84,
            x =>
            {
                sheet.Glow(x, Foot - 100, 54, Palette.Lamplight.Faded(0.55f));
                sheet.Lay(Shapes.Disc(x, Foot - 84, 19), palette[Tone.Ink], rim: 0.9f);
            }
        );
        // Covers the lower part of the discs painted above: each reaches up to Foot - 103, so only
        // its top 17 stay visible.
        sheet.Lay(Shapes.Box(new(-10, Foot - 86, sheet.Width + 10, Foot + 10)), palette[Tone.Ink]);
        Drift(18, () => Shapes.Box(new(-3, -5, 3, 5)), palette[Tone.Trim]);
    }

    void Waves()
    {
        foreach (
            var (colour, rise) in new[] { (palette.At(42), 108f), (palette[Tone.Dark], 78), (palette[Tone.Ink], 44) }
        )
            Row(
                96,
                x =>
                    sheet.At(
                        x,
                        Foot - rise * Bowl(x),
                        () =>
                            sheet.Lay(
                                Shapes.Svg(
                                    $"M-70 240 V30 C-40 24 -30 -30 14 -30 C36 -30 46 -14 42 -2 C30 -16 12 -6 18 12 C24 30 50 32 70 30 V240 Z"
                                ),
                                colour
                            )
                    )
            );
        if (HasBubbles)
            Drift(14, () => Shapes.Disc(0, 0, 4).Stroked(1.5f), palette[Tone.Pale]);
    }

    /// <summary>1 in the middle and more towards the sides, so that the foreground frames the figure.</summary>
    float Bowl(float x) => 1 + 0.5f * MathF.Pow(2 * x / sheet.Width - 1, 2);

    void Row(float spacing, Action<float> paint)
    {
        // Starts up to one spacing left of the sheet and runs past the right edge, so that shapes
        // cut by an edge still appear. At width 500 and spacing 96, a start of -40 gives seven,
        // the last at 536. The spacing must be above zero, or the loop never ends.
        for (var x = dice.Between(-spacing, 0); x < sheet.Width + spacing; x += spacing)
            paint(x);
    }

    /// <summary>Scatters specks in the air, away from the face.</summary>
    void Drift(int count, Func<SKPath> speck, SKColor colour)
    {
        for (var i = 0; i < count; i++)
        {
            // At most 24 percent of the width from a side: on a sheet 500 wide, specks are centred
            // within 0 to 120 or 380 to 500, and the middle stays free.
            var inset = dice.Between(0, sheet.Width * 0.24f);
            sheet.At(
                dice.Chance(0.5f) ? inset : sheet.Width - inset,
                dice.Between(Foot * 0.15f, Foot - 120),
                () => sheet.Fill(speck(), colour.Faded(dice.Between(0.4f, 0.95f))),
                dice.Between(0.6f, 1.3f),
                dice.Between(-40, 40)
            );
        }
    }
}
