namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Random packs, which hold no card twice for as long as they have something else to give.</summary>
public static class Packs
{
    /// <summary>Draws the rewards one by one, so that each takes account of those given before it.</summary>
    public static IEnumerable<RewardItem> Open(Player player, string packId, int count)
    {
        for (var draws = count * Catalogue.Packs[packId].Draws; draws > 0; draws--)
            yield return Draw(RollsFor(player, packId));
    }

    /// <summary>What the player may find in the pack.</summary>
    public static PackRoll[] RollsFor(Player player, string packId)
    {
        var rolls = Catalogue.Packs[packId].Rolls;
        return IsSpent(player, packId) ? rolls : [.. rolls.Where(roll => !IsOwned(player, roll))];
    }

    /// <summary>The player owns all that the pack could give.</summary>
    public static bool IsSpent(Player player, string packId) =>
        Catalogue.Packs[packId].Rolls.All(roll => IsOwned(player, roll));

    /// <summary>A random card of the table's rarity, and a new one for as long as there are any.</summary>
    public static Character DrawCard(Player player, string table) =>
        CardsOf(table).Shuffle().MinBy(card => Owns(player, new(card.Id)))!;

    static RewardItem Draw(PackRoll[] rolls)
    {
        var luck = Random.Shared.NextDouble() * rolls.Sum(roll => roll.Odds);
        var drawn = rolls.FirstOrDefault(roll => (luck -= roll.Odds) < 0) ?? rolls[^1];
        return new(drawn.Type, drawn.Id, drawn.Quantity);
    }

    static bool IsOwned(Player player, PackRoll roll) =>
        roll.Type switch
        {
            RewardType.Card => Owns(player, CardVariant.Parse(roll.Id)),
            RewardType.CardTable => CardsOf(roll.Id).All(card => Owns(player, new(card.Id))),
            _ => false,
        };

    static bool Owns(Player player, CardVariant card) => CardCollection.InstanceOf(player, card) is not null;

    static IEnumerable<Character> CardsOf(string table) =>
        Catalogue.Collectibles.Where(card => card.Rarity == Catalogue.CardTables[table]);
}
