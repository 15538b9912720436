using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>A match against the computer that is set up by hand, for the tutorial or for a developer. Whatever it leaves out is as in any match.</summary>
public sealed record MatchScript
{
    public string? Location { get; init; }

    /// <summary>Whether the location's ability applies.</summary>
    public bool LocationAbility { get; init; } = true;
    public int? Seed { get; init; }

    /// <summary>Card ids, in place of the player's own deck.</summary>
    public IReadOnlyList<string>? PlayerDeck { get; init; }
    public IReadOnlyList<string>? OpponentDeck { get; init; }
    public string? OpponentName { get; init; }

    /// <summary>The opponent's avatar, title and card back, by kind.</summary>
    public IReadOnlyDictionary<string, string>? OpponentCosmetics { get; init; }

    /// <summary>When off, the decks are drawn in their given order and the player takes the first initiative.</summary>
    public bool Shuffle { get; init; } = true;
    public bool Mulligan { get; init; } = true;
    public bool Stakes { get; init; }
    public bool ResignAllowed { get; init; } = true;
    public int? StartingHandSize { get; init; }
    public int? Rounds { get; init; }
    public int? RequiredScore { get; init; }

    /// <summary>The computer's placements, by round; it thinks for itself once they run out.</summary>
    public IReadOnlyList<IReadOnlyList<ScriptedMove>> OpponentTurns { get; init; } = [];
    public IReadOnlyList<ScriptedLesson> Lessons { get; init; } = [];

    /// <summary>The goal banner, as the client reads it.</summary>
    public JsonElement? Goal { get; init; }
}

/// <summary>A card, by its catalogue id, put on a slot, such as "opponent_GruntMid". A move that the rules do not allow is left out.</summary>
public sealed record ScriptedMove(string Card, string Slot);

/// <summary>Tutorial stages, as the client reads them, that join the state from a phase of a round on. Rounds count from 0.</summary>
public sealed record ScriptedLesson(int Round, IReadOnlyList<JsonElement> Stages, LessonTime From = LessonTime.Turns)
{
    /// <summary>Further members of the player's choose-action payload in that round, such as "Forced".</summary>
    public IReadOnlyDictionary<string, JsonElement>? Choice { get; init; }

    /// <summary>Lanes that lie under fog throughout that round: "left", "middle" or "right".</summary>
    public IReadOnlyList<string> HiddenLanes { get; init; } = [];
}

/// <summary>The moments of a round at which a lesson can start.</summary>
public enum LessonTime
{
    Deal,
    Turns,
    Resolution,

    /// <summary>While a conflict is being fought, and once the resolution is over.</summary>
    Conflict,
    Scoring,

    /// <summary>When the match has been played to its end, whatever the round.</summary>
    End,

    /// <summary>When the player has given the match up, which leaves nothing else to explain.</summary>
    GivenUp,
}
