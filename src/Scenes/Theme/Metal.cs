namespace QuillmoorGames.Velk.Scenes;

/// <summary>What large letters are cut from.</summary>
/// <param name="light">Lies on their edges, and tints words that have to be typed.</param>
/// <param name="glow">What they shed on the dark behind them.</param>
/// <param name="sheen">Their face, from top to bottom.</param>
public sealed class Metal(Colour light, Colour glow, params Colour[] sheen)
{
    public static Metal Gold { get; } =
        new(
            Palette.BrassLight,
            Palette.Lamp,
            Palette.BrassLight.Lighter(0.45f),
            Palette.BrassLight,
            Palette.Brass,
            Palette.BrassLight,
            Palette.Brass,
            Palette.BrassDark
        );

    /// <summary>By moonlight.</summary>
    public static Metal Silver { get; } =
        new(
            Colour.Hex("#E6ECF8"),
            Palette.Ash,
            Colour.Hex("#F2F5FB"),
            Colour.Hex("#C3CDE0"),
            Colour.Hex("#8B97B5"),
            Colour.Hex("#C3CDE0"),
            Colour.Hex("#7F8BAC"),
            Colour.Hex("#4C5678")
        );

    /// <summary>Iron that has left the fire, and still glows at its foot.</summary>
    public static Metal Ember { get; } =
        new(
            Colour.Hex("#FFB08A"),
            Palette.Opponent,
            Colour.Hex("#9A3B3D"),
            Colour.Hex("#B23D38"),
            Colour.Hex("#D24A30"),
            Colour.Hex("#EE6A33"),
            Colour.Hex("#FFA552")
        );

    public Colour Light => light;
    public Colour Glow => glow;
    public Colour[] Sheen => sheen;
}
