namespace QuillmoorGames.Velk.Scenes;

/// <summary>The colour and the sign of a clan.</summary>
public sealed record ClanLook(string Id, Colour Colour, Sprite Icon)
{
    public static IReadOnlyList<ClanLook> All { get; } =
    [
        new("ember", Palette.Ember, Icons.Flame),
        new("gilt", Palette.Gilt, Icons.Scales),
        new("thorn", Palette.Thorn, Icons.Paw),
        new("ash", Palette.Ash, Icons.Dagger),
        new("veil", Palette.Veil, Icons.Mask),
        new("tide", Palette.Tide, Icons.Anchor),
    ];

    /// <summary>For cards that belong to no clan.</summary>
    public static ClanLook None { get; } = new("", Palette.Muted, Icons.Lantern);
}
