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
        PackRoll[] useful = [.. rolls.Where(roll => NewCardsIn(player, roll) != 0)];
        return useful is [] ? rolls : useful;
    }

    /// <summary>The player lacks fewer cards than the pack promises.</summary>
    public static bool IsSpent(Player player, string packId)
    {
        var pack = Catalogue.Packs[packId];
        return pack.Rolls.Sum(roll => NewCardsIn(player, roll) ?? pack.Draws) < pack.Draws;
    }

    /// <summary>A random card of the table's rarity, and a new one for as long as there are any.</summary>
    public static Character DrawCard(Player player, string table) =>
        CardsOf(table).Shuffle().MinBy(card => CardCollection.Has(player, card.Id))!;

    static RewardItem Draw(PackRoll[] rolls)
    {
        var luck = Random.Shared.NextDouble() * rolls.Sum(roll => roll.Odds);
        var drawn = rolls.FirstOrDefault(roll => (luck -= roll.Odds) < 0) ?? rolls[^1];
        return new(drawn.Type, drawn.Id, drawn.Quantity);
    }

    /// <summary>Null for what is not a card.</summary>
    static int? NewCardsIn(Player player, PackRoll roll) =>
        roll.Type switch
        {
            RewardType.Card => CardCollection.InstanceOf(player, CardVariant.Parse(roll.Id)) is null ? 1 : 0,
            RewardType.CardTable => CardsOf(roll.Id).Count(card => !CardCollection.Has(player, card.Id)),
            _ => null,
        };

    static IEnumerable<Character> CardsOf(string table) =>
        Catalogue.Collectibles.Where(card => card.Rarity == Catalogue.CardTables[table]);
}
