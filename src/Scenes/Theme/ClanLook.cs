namespace QuillmoorGames.Velk.Scenes;

/// <summary>The colour, the sign and the home of a clan.</summary>
/// <param name="Temper">The term by which the collection's filter finds it.</param>
/// <param name="Seat">The place from which it rules its part of the city.</param>
public sealed record ClanLook(string Id, string Temper, string Seat, Colour Colour, Sprite Icon)
{
    public static IReadOnlyList<ClanLook> All { get; } =
    [
        new("ember", "violent", "great_forge", Palette.Ember, Icons.Flame),
        new("gilt", "elitist", "exchange", Palette.Gilt, Icons.Scales),
        new("thorn", "beasts", "wild_gardens", Palette.Thorn, Icons.Paw),
        new("ash", "murderers", "gallows_bridge", Palette.Ash, Icons.Dagger),
        new("veil", "seducers", "masque_theatre", Palette.Veil, Icons.Mask),
        new("tide", "other", "smugglers_quay", Palette.Tide, Icons.Anchor),
    ];

    /// <summary>For cards that belong to no clan.</summary>
    public static ClanLook None { get; } = new("", "", "old_palace", Palette.Muted, Icons.Lantern);

    public static ClanLook Of(string? id) => All.FirstOrDefault(clan => clan.Id == id) ?? None;
}
