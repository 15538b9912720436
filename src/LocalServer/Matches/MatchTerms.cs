using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches;

/// <summary>Who plays a match, by which rules, and what rides on it.</summary>
public sealed record MatchTerms(MatchSetup Setup, IReadOnlyList<Contestant> Contestants)
{
    /// <summary>The client takes an id without this ending for an incomplete one.</summary>
    public string Id { get; init; } = $"{Guid.NewGuid()}.nakama";
    public bool IsRanked { get; init; }
    public bool IsChronicle { get; init; }
    public MatchScript? Script { get; init; }
    public string? TutorialMatchId { get; init; }
    public string? TutorialStepId { get; init; }

    /// <summary>The player's request for the match, by which one that comes twice is known.</summary>
    public string? Request { get; init; }

    /// <summary>The skill of the side that the computer plays; none between people.</summary>
    public ComputerSkill? Computer =>
        Contestants.Select(contestant => contestant.Computer).FirstOrDefault(skill => skill is not null);
    public bool IsAgainstComputer => Computer is not null;

    /// <summary>A lesson can hold its player as a step of the tutorial, but not when it is only repeated.</summary>
    public bool ResignAllowed =>
        Script?.ResignAllowed != false || (TutorialMatchId is not null && TutorialStepId is null);

    public string Label =>
        Json.Write(
            new
            {
                Setup.LocationId,
                FtueMatchId = TutorialMatchId ?? "",
                FtueStepId = TutorialStepId ?? "",
                UserIds = Contestants.Select(contestant => contestant.UserId),
                MatchType = "hostile_takeover",
            }
        );
}

/// <summary>How the computer plays a side; see <see cref="Tactician"/>.</summary>
public sealed record ComputerSkill(int Seed, int Carelessness);

/// <summary>A person or the computer, as one side of a match.</summary>
public sealed record Contestant(string UserId, string Name, int Rank, IReadOnlyDictionary<string, string> Cosmetics)
{
    /// <summary>The user id by which the client knows the computer.</summary>
    public const string ComputerId = "00000000-0000-0000-0000-000000000000";

    /// <summary>The owned cards behind the deck, by card index; none for a deck that is only lent.</summary>
    public IReadOnlyList<DeckEntry> Owned { get; init; } = [];
    public ComputerSkill? Computer { get; init; }

    public static Contestant Of(Entrant entrant) =>
        new(entrant.UserId, entrant.DisplayName, entrant.Rank, entrant.Cosmetics) { Owned = entrant.Deck };
}
