/*
 * Paints patterned grounds and keeps no state between calls: CardBack centres an emblem on a
 * bordered lattice, and Showcase sets a clan's city under rays of light. Colours come from the
 * clan's palette. Showcase seeds its scenery with the clan itself, so a clan gets the same
 * backdrop each time.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Card backs, deck covers and shop backdrops: patterns around an emblem.</summary>
static class Ornament
{
    public static readonly Palette Midnight = Palette.Of("#3A55A8");

    public static void Lattice(Sheet sheet, float spacing, SKColor colour)
    {
        // The remainder puts one diamond exactly on the centre, which keeps the pattern even on
        // both sides. At width 500 and spacing 56, 250 % 56 is 26, so x starts at -30 and its
        // sixth value is 250.
        for (var y = sheet.Height / 2 % spacing - spacing; y < sheet.Height + spacing; y += spacing)
        for (var x = sheet.Width / 2 % spacing - spacing; x < sheet.Width + spacing; x += spacing)
            sheet.Fill(Shapes.Diamond(x, y, spacing / 2, spacing / 2), colour);
    }

    /// <summary>A clan's emblem, or the city's lamp, on a patterned ground in a brass border.</summary>
    public static void CardBack(Sheet sheet, string? clan)
    {
        var palette = clan is null ? Midnight : Palette.OfClan(clan);
        var (x, y, brass) = (sheet.Width / 2, sheet.Height / 2, palette[Tone.Trim]);
        // The corners tighten with the inset, from 44 at the rim to 31 at an inset of 26, so that
        // nested borders follow each other.
        SKPath Border(float inset) => Shapes.Box(SKRect.Inflate(sheet.Bounds, -inset, -inset), 44 - inset / 2);

        sheet.Fill(Border(0), palette[Tone.Ink]);
        sheet.Inside(
            Border(26),
            () =>
            {
                sheet.Wash(0, sheet.Height, palette[Tone.Dark], palette[Tone.Mid], palette[Tone.Dark]);
                Lattice(sheet, 56, palette[Tone.Ink].Faded(0.25f));
                sheet.Glow(x, y, sheet.Width * 0.6f, palette[Tone.Light].Faded(0.5f));
            }
        );
        sheet.Fill(Border(26).Stroked(7), brass);
        sheet.Fill(Border(42).Stroked(2), brass.Faded(0.6f));

        var radius = sheet.Width * 0.27f;
        // Goes before the disc, which then hides its middle and leaves the points showing.
        sheet.Lay(Shapes.Diamond(x, y, radius * 1.4f, sheet.Height * 0.4f).Stroked(5), brass);
        sheet.Lay(Shapes.Disc(x, y, radius), palette[Tone.Ink]);
        sheet.Lay(Shapes.Disc(x, y, radius).Stroked(8), brass);
        sheet.Emblem(clan is null ? "lamp" : $"clan.{clan}", palette, x, y, radius / 128);
    }

    /// <summary>A burst of light over the roofs, for goods to be shown against.</summary>
    public static void Showcase(Sheet sheet, string clan)
    {
        var palette = Palette.OfClan(clan);
        var scenery = new Scenery(sheet, palette, new(clan));
        scenery.Sky(sheet.Height, brightness: 0.6f);
        scenery.Rays(sheet.Width / 2, sheet.Height * 0.45f, count: 14, opacity: 0.07f);
        scenery.City(clan, sheet.Height * 0.86f, height: 170);
        sheet.Wash(0, sheet.Height, Palette.Night.Faded(0.45f), Palette.Night.Faded(0.2f), Palette.Night.Faded(0.75f));
    }
}
