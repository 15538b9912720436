using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Small pictures with no background, on a square sheet of <see cref="Size"/>.</summary>
static class Icons
{
    public static readonly SKSizeI Size = new(256, 256);

    const float Middle = 128;

    public static Action<Sheet> Single(string emblem, Palette palette) =>
        sheet =>
        {
            sheet.KeepsGlowsInside = true;
            sheet.Emblem(emblem, palette, Middle, Middle, scale: 1.22f);
        };

    /// <summary>A pyramid of one emblem, with this many in its bottom row.</summary>
    public static Action<Sheet> Heap(string emblem, Palette palette, int rows) =>
        sheet =>
        {
            var dice = new Dice(emblem);
            var step = 220 / (rows + 0.5f);
            for (var row = 0; row < rows; row++)
            for (var column = 0; column <= row; column++)
                sheet.Emblem(
                    emblem,
                    palette,
                    Middle + (column - row / 2f) * step,
                    Middle + (row - (rows - 1) / 2f) * step * 0.72f,
                    step / 125,
                    dice.Between(-18, 18)
                );
        };

    /// <summary>A purse or a box, with a heap of one emblem showing at the top.</summary>
    public static Action<Sheet> Full(string container, string emblem, Palette palette) =>
        sheet =>
        {
            var dice = new Dice(emblem);
            void Container(bool behind) =>
                sheet.At(Middle, Middle, () => sheet.Part(container, palette, behind), scale: 1.15f);

            Container(behind: true);
            for (var row = 0; row < 2; row++)
            for (var column = 0; column < 2 + row; column++)
                sheet.Emblem(
                    emblem,
                    palette,
                    Middle + (column - (1 + row) / 2f) * 46,
                    Middle - 62 + row * 26,
                    scale: 0.4f,
                    dice.Between(-18, 18)
                );
            Container(behind: false);
        };

    /// <summary>A fan of face-down cards with an emblem on the first.</summary>
    public static Action<Sheet> Cards(string emblem, Palette palette, int count) =>
        sheet =>
        {
            for (var card = count - 1; card >= 0; card--)
                sheet.At(
                    Middle + (count - 1) * 9 - card * 18,
                    Middle,
                    () =>
                    {
                        sheet.Lay(Shapes.Box(new(-72, -100, 72, 100), 14), palette[Tone.Mid]);
                        sheet.Fill(Shapes.Box(new(-62, -90, 62, 90), 8).Stroked(4), palette[Tone.Trim]);
                        sheet.Glow(0, 0, 70, palette[Tone.Light].Faded(0.6f));
                        sheet.Emblem(emblem, palette, 0, 0, scale: 0.54f);
                    },
                    degrees: 6 - card * 10
                );
        };

    /// <summary>A crest to which each tier adds an honour; its middle is left free for the rank's number.</summary>
    public static Action<Sheet> RankBadge(int tier, Palette palette) =>
        sheet =>
            sheet.At(
                Middle,
                Middle + 12,
                () =>
                {
                    for (var honour = tier; honour > 0; honour--)
                        sheet.Part($"badge.{honour}", palette, behind: true);
                    sheet.Part("badge", palette, behind: true);
                    sheet.Part("badge", palette);
                    for (var honour = 1; honour <= tier; honour++)
                        sheet.Part($"badge.{honour}", palette);
                }
            );
}
