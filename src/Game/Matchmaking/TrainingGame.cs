/*
 * Defines the request and the reply that TrainingService exchanges with the server to create a
 * match against the computer. The naming strategy turns property names into snake case, so
 * GameMode travels as game_mode, and renaming a property changes the message. A request can also
 * be built from matchmaking options, which fill only the mode, deck and match type.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Asks the server for a match against the computer.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class CreateTrainingGameRequest
{
    public CreateTrainingGameRequest() { }

    public CreateTrainingGameRequest(string? gameMode, string? deckId, string? matchType) =>
        (GameMode, DeckId, MatchType) = (gameMode, deckId, matchType);

    public CreateTrainingGameRequest(MatchMakingOptions options)
        : this(options.GameMode, options.DeckId, options.MatchType) { }

    public string? GameMode { get; set; }
    public string? DeckId { get; set; }
    public string? MatchType { get; set; }

    /// <summary>
    /// Named outright, so the key does not depend on how the strategy splits the capitals.
    /// </summary>
    [JsonProperty("cpu_id")]
    public string? CPUId { get; set; }
    /// <summary>
    /// Not nullable, so an unset seed is 0 rather than null.
    /// </summary>
    public int ForcedSeed { get; set; }
    public string? ForcedLocation { get; set; }
    public string? ForcedMatchId { get; set; }
    public string? FtueStepId { get; set; }
    public string? FtueMatchId { get; set; }
}

/// <summary>A match against the computer that is ready to be joined.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class TrainingGameInfo
{
    public string[]? Users { get; set; }
    /// <summary>
    /// Stays an empty string when the reply leaves the id out.
    /// </summary>
    public string MatchId { get; set; } = "";
    public string? OpponentName { get; set; }
    public int OpponentRank { get; set; }
    public int OpponentMmr { get; set; }
    public EquippedCosmetics? OpponentCosmetics { get; set; }
}
