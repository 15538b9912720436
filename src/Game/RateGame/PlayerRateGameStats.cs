using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>What is remembered, on the server, about prompting this player.</summary>
public sealed class PlayerRateGameStats
{
    /// <summary>The definitions that have prompted.</summary>
    [JsonProperty(ItemConverterType = typeof(RateGameDefinitionConverter))]
    public List<RateGameDefinition> SeenDefinitions { get; set; } = [];

    public int SeenRateGameCount { get; set; }
    public int WinStreak { get; set; }
    public DateTime LastSeen { get; set; }

    /// <summary>The player rated the game, or asked not to be asked again.</summary>
    public bool AlreadyRated { get; set; }
    public bool NeverShowAgain { get; set; }
}
