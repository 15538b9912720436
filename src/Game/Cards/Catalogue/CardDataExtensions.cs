using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Reads card ids out of the longer ids that carry them.</summary>
public static class CardDataExtensions
{
    /// <summary>The catalogue id inside a match card's id, which may have a prefix.</summary>
    public static string GetPureCardId(this string rawCardId) =>
        rawCardId.IndexOf("Card_", StringComparison.Ordinal) is > 0 and var start ? rawCardId[start..] : rawCardId;

    /// <summary>Splits "card:variant"; an id without a colon has no variant.</summary>
    public static (string CardId, string? VariantId) SplitVariant(string id)
    {
        var pieces = id.Split(':');
        return (pieces[0], pieces.ElementAtOrDefault(1));
    }

    /// <summary>What the card costs and is worth in a chronicle, with the upgrades that are selected for it there.</summary>
    public static (int Blood, int Influence) GetChronicleStats(this CardData card, ChronicleUpgradeState? upgrades)
    {
        var (blood, influence) = (card.Blood, card.Influence);
        foreach (var id in upgrades?.SelectedUpgrades?.Keys ?? Enumerable.Empty<string>())
        {
            if (card.ChronicleUpgrades?.Upgrades.GetValueOrDefault(id) is { } bonus)
                (blood, influence) = (blood + bonus.Blood, influence + bonus.Influence);
        }

        return (Math.Max(blood, 1), influence);
    }
}
