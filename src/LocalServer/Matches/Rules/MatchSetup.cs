using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>Everything that decides how a match starts and what it takes to win it.</summary>
public sealed record MatchSetup(int Seed, string LocationId, IReadOnlyList<IReadOnlyList<DeckCard>> Decks)
{
    public const int MaxHandSize = 7;
    public const int MaxBlood = 7;
    public const int PrinceValuePerCard = 1;

    const int UsualLieutenantValue = 2;

    /// <summary>A match that is still level after this many extra rounds is a draw.</summary>
    public const int MaxExtraRounds = 3;

    public int StartingHandSize { get; init; } = 4;
    public int Rounds { get; init; } = 7;
    public int RequiredScore { get; init; } = 15;

    /// <summary>When off, the decks are drawn in their given order and team 0 takes the first initiative.</summary>
    public bool Shuffle { get; init; } = true;
    public bool Mulligan { get; init; } = true;
    public bool Stakes { get; init; }

    /// <summary>The location's rule in the rulebook, which is the location's own unless the match brings another.</summary>
    public string RuleId { get; init; } = LocationId;

    /// <summary>The ability that the location gives to every card. Left out of a stored match, none would become the location's own.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public Ability? LocationAbility { get; init; } = Rulebook.Locations.GetValueOrDefault(LocationId);

    /// <summary>What holding a lieutenant's seat scores each round.</summary>
    public int LieutenantValue =>
        LocationAbility is { Trigger: Trigger.WhileInPlay, Effect: Effect.Score, Amount: var extra }
            ? UsualLieutenantValue + extra
            : UsualLieutenantValue;
}

/// <summary>A card as it enters a match, with whatever its owner's upgrades add to it.</summary>
public sealed record DeckCard(string CardId, int ExtraBlood = 0, int ExtraInfluence = 0);
