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
}
