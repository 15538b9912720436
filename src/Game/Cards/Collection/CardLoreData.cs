namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>How far the player is with one lore entry.</summary>
public enum LoreStatusType
{
    Locked,
    Claimable,
    Claimed,
}

/// <summary>The status of each of a card's lore entries, by variant id.</summary>
public sealed class CardLoreData
{
    public Dictionary<string, LoreStatusType[]> LoreContent { get; init; } = [];
}
