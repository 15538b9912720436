namespace QuillmoorGames.Velk.Scenes;

/// <summary>The metal in which an edition casts a card's frame.</summary>
public sealed record EditionLook(string Id, Colour Metal)
{
    public static IReadOnlyList<EditionLook> All { get; } =
    [new("Base_Gilded", Colour.Hex("#F2B437")), new("Base_Moonlit", Colour.Hex("#8FB6FF"))];
}
