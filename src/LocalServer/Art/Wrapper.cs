/*
 * Paints the wrapper on a 512-wide sheet in layers, from back to front. Paint lays the zigzag
 * shape from Outline, passes the same shape to sheet.Inside for the rays, crimped ends and trim,
 * and then puts the central emblem and the row of marks on top. Later calls paint over earlier
 * ones, so their order is part of the picture. Both methods measure from Body, so a change to it
 * moves everything except the marks' height, which MarkY fixes.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>The sealed paper in which cards are sold. It names what may be in it, or has a diamond for each card.</summary>
sealed record Wrapper(string Emblem, Palette Palette, string[]? Contents = null)
{
    public const float SheetWidth = 512;
    const float MarkY = 614;
    /// <summary>
    /// The height of the band at each end: 40 to 86 at the top and 682 to 728 at the bottom.
    /// </summary>
    const float Crimp = 46;

    /// <summary>
    /// It is 400 wide with a margin of 56 on either side, so its middle, 256, is also the sheet's.
    /// </summary>
    static readonly SKRect Body = new(56, 40, 456, 728);

    /// <summary>
    /// The count matters only while Contents is null. An empty Contents draws no marks at all.
    /// </summary>
    public void Paint(Sheet sheet, int cards)
    {
        var palette = Palette;
        var (x, y, brass) = (Body.MidX, Body.MidY - 8, palette[Tone.Trim]);
        sheet.Lay(Outline(), palette[Tone.Mid]);
        sheet.Inside(
            Outline(),
            () =>
            {
                sheet.Wash(Body.Top, Body.Bottom, palette.At(44), palette[Tone.Mid], palette[Tone.Dark]);
                // Steps of 20 degrees bring 18 rays round the full circle. Their length of 620
                // outreaches the farthest corner of Body, which is about 405 from the centre.
                for (var ray = 0; ray < 18; ray++)
                    sheet.At(
                        x,
                        y,
                        () => sheet.Fill(Shapes.Svg($"M0 0 L-34 -620 L34 -620 Z"), palette[Tone.Light].Faded(0.16f)),
                        degrees: ray * 20
                    );
                sheet.Glow(x, y, 250, palette[Tone.Light].Faded(0.75f));
                foreach (var edge in new[] { Body.Top, Body.Bottom - Crimp })
                {
                    sheet.Fill(
                        Shapes.Box(new(Body.Left, edge, Body.Right, edge + Crimp)),
                        palette[Tone.Ink].Faded(0.35f)
                    );
                    // Ribs 4 wide start at 62, 74 and so on to 446, which makes 33 in each band.
                    for (var fold = Body.Left + 6; fold < Body.Right; fold += 12)
                        sheet.Fill(
                            Shapes.Box(new(fold, edge + 6, fold + 4, edge + Crimp - 6)),
                            palette[Tone.Light].Faded(0.4f)
                        );
                }
                // The lower offset of 22 is the gap of 16 plus the line's own thickness of 6, so
                // both lines stand 16 clear of their bands.
                foreach (var line in new[] { Body.Top + Crimp + 16, Body.Bottom - Crimp - 22 })
                    sheet.Fill(Shapes.Box(new(Body.Left, line, Body.Right, line + 6)), brass);
                sheet.Fill(
                    Shapes.Svg(
                        $"M{Body.Left + 26} {Body.Top} H{Body.Left + 74} L{Body.Left + 34} {Body.Bottom} H{Body.Left + 10} Z"
                    ),
                    SKColors.White.Faded(0.13f)
                );
            }
        );

        sheet.Lay(Shapes.Diamond(x, y, 150, 208), palette[Tone.Ink]);
        sheet.Lay(Shapes.Diamond(x, y, 150, 208).Stroked(9), brass);
        sheet.Lay(Shapes.Disc(x, y, 112), palette[Tone.Dark]);
        sheet.Lay(Shapes.Disc(x, y, 112).Stroked(9), brass);
        sheet.Emblem(Emblem, palette, x, y, scale: 0.86f);
        for (var mark = 0; mark < (Contents?.Length ?? cards); mark++)
        {
            // Centres the row on x: three marks get -1, 0 and 1, two get -0.5 and 0.5. Dividing by
            // 2f keeps the half that an even count needs.
            var place = mark - ((Contents?.Length ?? cards) - 1) / 2f;
            if (Contents is null)
                sheet.Lay(Shapes.Diamond(x + place * 52, MarkY, 19, 27), brass);
            else
                sheet.Emblem(Contents[mark], palette, x + place * 108, MarkY, scale: 0.36f);
        }
    }

    /// <summary>Cut with pinking shears at both ends.</summary>
    static SKPath Outline() =>
        Shapes.Build(path =>
        {
            const int teeth = 20;
            var tooth = Body.Width / teeth;
            path.MoveTo(Body.Left, Body.Top);
            for (var i = 0; i < teeth; i++)
            {
                // Notches cut 10 inwards, so the shape never leaves Body. With teeth 20 wide, the
                // first runs from 56 through 66 to 76.
                path.LineTo(Body.Left + (i + 0.5f) * tooth, Body.Top + 10);
                path.LineTo(Body.Left + (i + 1) * tooth, Body.Top);
            }
            path.LineTo(Body.Right, Body.Bottom);
            // The bottom edge is walked from right to left, so the path goes once round and Close
            // draws the left side.
            for (var i = teeth; i > 0; i--)
            {
                path.LineTo(Body.Left + (i - 0.5f) * tooth, Body.Bottom - 10);
                path.LineTo(Body.Left + (i - 1) * tooth, Body.Bottom);
            }
            path.Close();
        });
}
