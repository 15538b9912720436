using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>The papers that a piece can be cut from.</summary>
enum Tone
{
    Ink,
    Dark,
    Mid,
    Light,
    Pale,
    Coat,
    Skin,
    Hair,
    Accent,
    Trim,
    Steel,
    Wood,
    Glow,
    Flame,
    Shade,
    Blood,
    Venom,
    Violet,
    Copper,
}

/// <summary>A few tones of one hue, with brass and lamplight.</summary>
sealed record Palette(float Hue, float Saturation)
{
    public static readonly SKColor Night = SKColor.Parse("#0B1020");
    public static readonly SKColor Lamplight = SKColor.Parse("#FFE7A6");

    static readonly SKColor Brass = SKColor.Parse("#E0B455");

    public float CoatLightness { get; init; } = 26;
    public SKColor Skin { get; init; } = SKColor.Parse("#EBC9A4");
    public SKColor Hair { get; init; } = SKColor.Parse("#2A1E22");

    /// <summary>The colour of scarves and linings, where it is not a strong tone of the hue.</summary>
    public SKColor? Accent { get; init; }

    public SKColor this[Tone tone] =>
        tone switch
        {
            Tone.Ink => At(8).Mix(Night, 0.55f),
            Tone.Dark => At(18).Mix(Night, 0.3f),
            Tone.Mid => At(32).Mix(Night, 0.12f),
            Tone.Light => At(62),
            Tone.Pale => At(86).Mix(SKColor.Parse("#F3EBD9"), 0.65f),
            Tone.Coat => At(CoatLightness).Mix(Night, 0.2f),
            Tone.Skin => Skin.Mix(At(65), 0.08f),
            Tone.Hair => Hair.Mix(At(25), 0.18f),
            Tone.Accent => Accent ?? At(48),
            Tone.Trim => Brass,
            Tone.Steel => SKColor.Parse("#A9B4C2").Mix(At(55), 0.2f),
            Tone.Wood => SKColor.Parse("#7A4E2E").Mix(At(28), 0.22f),
            Tone.Glow => Lamplight,
            Tone.Flame => SKColor.Parse("#F58A2E"),
            Tone.Shade => At(10).WithAlpha(70),
            Tone.Blood => SKColor.Parse("#C22F43"),
            Tone.Venom => SKColor.Parse("#6FC47A"),
            Tone.Violet => SKColor.Parse("#9A62C2"),
            _ => SKColor.Parse("#2F7480"),
        };

    public static Palette Of(string hex)
    {
        SKColor.Parse(hex).ToHsl(out var hue, out var saturation, out _);
        return new(hue, Math.Min(saturation * 1.1f, 74));
    }

    public static Palette OfClan(string clanId) => Of(Catalogue.Clans[clanId].Colour);

    /// <summary>The hue at a lightness from 0 to 100. Yellows turn warmer as they darken, or they would go olive.</summary>
    public SKColor At(float lightness)
    {
        var warmth = Hue is > 25 and < 65 ? Math.Max(0, 55 - lightness) * 0.4f : 0;
        return SKColor.FromHsl(Hue - warmth, Saturation, lightness);
    }

    public Palette Turned(float degrees) => this with { Hue = (Hue + degrees + 360) % 360 };
}

static class ColourExtensions
{
    public static SKColor Mix(this SKColor from, SKColor to, float amount)
    {
        byte Channel(byte a, byte b) => (byte)float.Lerp(a, b, amount);

        return new(Channel(from.Red, to.Red), Channel(from.Green, to.Green), Channel(from.Blue, to.Blue), from.Alpha);
    }

    public static SKColor Faded(this SKColor colour, float opacity) => colour.WithAlpha((byte)(colour.Alpha * opacity));
}
