namespace QuillmoorGames.Velk.Scenes;

/// <summary>The metal and the jewels of a card's frame at one level. The last level is that of a split card.</summary>
public sealed record LevelLook(int Level, Colour Metal, Colour Jewel)
{
    const int LastPlainLevel = 3;

    public static IReadOnlyList<LevelLook> All { get; } =
    [
        new(1, Colour.Hex("#66718F"), Palette.Text),
        new(2, Colour.Hex("#B9733F"), Palette.Lamp),
        new(3, Colour.Hex("#BCC7DA"), Palette.Experience),
        new(4, Colour.Hex("#E0B14A"), Palette.Blood),
        new(5, Colour.Hex("#4FC4A4"), Palette.BrassLight),
        new(6, Colour.Hex("#A678F0"), Palette.Experience),
        new(7, Colour.Hex("#F5683C"), Palette.BrassLight),
        new(8, Colour.Hex("#E6E9FF"), Colour.Hex("#FF7AD9")),
    ];

    /// <summary>The strength of the foil, from 0 to 1.</summary>
    public float Shimmer => Math.Max(0, Level - LastPlainLevel) / 5f;

    public static LevelLook Of(int level) => All[Math.Clamp(level, 1, All.Count) - 1];
}
