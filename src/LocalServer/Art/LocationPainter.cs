using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Paints a location: its view across the water, and the nameplate of its matches.</summary>
sealed class LocationPainter(Location location)
{
    const float LandmarkSpan = 560;

    readonly Palette palette = Palette.OfClan(location.Clan);

    /// <summary>The landmark on its waterfront, fitted to a sheet of any shape.</summary>
    public void View(Sheet sheet) => View(sheet, sheet.Width, sheet.Width / 2);

    /// <summary>The landmark as a tall screen shows it, in a city that runs on to both sides for the widest.</summary>
    public void Panorama(Sheet sheet) => View(sheet, TallScreen(sheet), sheet.Width / 2);

    /// <summary>
    /// The same behind a match, dimmed. What a tall screen shows is at the left, so that the landmark stands beside the board
    /// on a wide one.
    /// </summary>
    public void Backdrop(Sheet sheet)
    {
        View(sheet, TallScreen(sheet), TallScreen(sheet) / 2);
        new Foreground(sheet, palette, new(location.Id)).Paint(location.Clan);
        sheet.Wash(0, sheet.Height, Palette.Night.Faded(0.55f), Palette.Night.Faded(0.3f), Palette.Night.Faded(0.7f));
    }

    static float TallScreen(Sheet sheet) => sheet.Height * 9 / 16;

    void View(Sheet sheet, float stage, float middle)
    {
        var dice = new Dice(location.Id);
        var scenery = new Scenery(sheet, palette, dice);
        var waterline = sheet.Height * (sheet.Height > stage ? 0.6f : 0.82f);
        var scale = Math.Min(stage * 0.9f, waterline) / LandmarkSpan;
        var stages = (int)(sheet.Width / stage);

        scenery.Sky(waterline, brightness: 0.75f);
        scenery.Moon(middle + 120 * scale, waterline - 360 * scale, 120 * scale);
        scenery.Clouds(waterline * 0.15f, waterline * 0.7f, count: 6 * stages);
        scenery.City(location.Clan, waterline - 110 * scale, 220 * scale);
        sheet.Emblem($"landmark.{location.Id}", palette, middle, waterline, scale);
        Water(sheet, dice, waterline, middle, ripples: 3 * stages);
    }

    public void Nameplate(Sheet sheet)
    {
        SKPath Plate(float inset) =>
            Shapes.Svg(
                $"M{inset * 1.3f} {sheet.Height / 2} L{64 + inset / 2} {inset} H{sheet.Width - 64 - inset / 2} L{sheet.Width - inset * 1.3f} {sheet.Height / 2} L{sheet.Width - 64 - inset / 2} {sheet.Height - inset} H{64 + inset / 2} Z"
            );

        sheet.Inside(
            Plate(8),
            () =>
            {
                sheet.Wash(0, sheet.Height, palette[Tone.Dark], palette[Tone.Mid]);
                new Scenery(sheet, palette, new(location.Id)).Skyline(
                    location.Clan,
                    sheet.Height,
                    70,
                    palette[Tone.Dark],
                    windows: 0
                );
            }
        );
        sheet.Fill(Plate(8).Stroked(5), palette[Tone.Trim]);
    }

    void Water(Sheet sheet, Dice dice, float waterline, float middle, int ripples)
    {
        sheet.Wash(waterline, sheet.Height, palette[Tone.Mid], palette[Tone.Dark], palette[Tone.Ink]);
        sheet.Fill(Shapes.Box(new(0, waterline - 3, sheet.Width, waterline + 7)), palette[Tone.Ink]);
        for (var y = waterline + 14; y < sheet.Height; y += 9)
        {
            var depth = (y - waterline) / (sheet.Height - waterline);
            void Ripple(float x, float length, SKColor colour) =>
                sheet.Fill(Shapes.Oval(x, y, length, 1.8f), colour.Faded(1 - depth));

            Ripple(middle + dice.Between(-50, 50), dice.Between(20, 90), Palette.Lamplight.Faded(0.75f));
            for (var i = 0; i < ripples; i++)
                Ripple(dice.Between(0, sheet.Width), dice.Between(10, 50), palette[Tone.Light].Faded(0.4f));
        }
    }
}
