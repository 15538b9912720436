namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>Why a deck is not valid in a game mode. It is kept as a value, never thrown.</summary>
public abstract class DeckException(string code, IEnumerable<string>? cardIds = null) : Exception(code)
{
    public string Code { get; } = code;

    /// <summary>The cards at fault.</summary>
    public string[] CardIds { get; } = [.. cardIds ?? []];

    public abstract DeckException Clone();
}

/// <summary>The deck is larger than its mode's size.</summary>
public sealed class TooManyCards() : DeckException("too_many_cards")
{
    public override DeckException Clone() => new TooManyCards();
}

/// <summary>The deck is smaller than its mode's size.</summary>
public sealed class TooFewCards(int missing) : DeckException("too_few_cards")
{
    public int Missing { get; } = missing;

    public override DeckException Clone() => new TooFewCards(Missing);
}

/// <summary>Some cards fill more slots than the mode allows.</summary>
public sealed class TooManyDuplicates(IEnumerable<string>? cardIds) : DeckException("too_many_duplicates", cardIds)
{
    public override DeckException Clone() => new TooManyDuplicates(CardIds);
}

/// <summary>Some cards are tokens, or unknown to the catalogue.</summary>
public sealed class IncludesTokens(IEnumerable<string>? cardIds) : DeckException("includes_tokens", cardIds)
{
    public override DeckException Clone() => new IncludesTokens(CardIds);
}

/// <summary>Some cards are hidden, or lack an owned copy of their own.</summary>
public sealed class UnownedCards(IEnumerable<string>? cardIds) : DeckException("unowned_cards", cardIds)
{
    public override DeckException Clone() => new UnownedCards(CardIds);
}
