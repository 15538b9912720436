namespace QuillmoorGames.Velk.Scenes;

/// <summary>The colour and the sign of a clan.</summary>
/// <param name="Temper">The term by which the collection's filter finds it.</param>
public sealed record ClanLook(string Id, string Temper, Colour Colour, Sprite Icon)
{
    public static IReadOnlyList<ClanLook> All { get; } =
    [
        new("ember", "violent", Palette.Ember, Icons.Flame),
        new("gilt", "elitist", Palette.Gilt, Icons.Scales),
        new("thorn", "beasts", Palette.Thorn, Icons.Paw),
        new("ash", "murderers", Palette.Ash, Icons.Dagger),
        new("veil", "seducers", Palette.Veil, Icons.Mask),
        new("tide", "other", Palette.Tide, Icons.Anchor),
    ];

    /// <summary>For cards that belong to no clan.</summary>
    public static ClanLook None { get; } = new("", "", Palette.Muted, Icons.Lantern);
}
