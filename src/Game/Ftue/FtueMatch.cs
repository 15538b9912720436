using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>How a scripted tutorial match is presented.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueMatch
{
    [JsonProperty("analytics_major_step_name")]
    public string? AnalyticsMajorStep { get; set; }
    public LocationData? Location { get; set; }

    /// <summary>The hub's play button leads to this match.</summary>
    public bool ForceOnFrontend { get; set; }
    public FtueMatchMatchmaking? Matchmaking { get; set; }
    public bool PlayAsTrainingMatch { get; set; }
    public bool FullscreenCardPausesState { get; set; }
    public bool UseFtueBoardReveal { get; set; }
    public bool HideInitialLocationDescription { get; set; }
    public bool DisplayLocationFtuePrompt { get; set; }

    [JsonIgnore]
    public bool ShouldShowMatchmaking => Matchmaking is { Enabled: true };
}

/// <summary>The make-believe search shown before a tutorial match.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueMatchMatchmaking
{
    public bool Enabled { get; set; }
    public float Duration { get; set; }
    public FtuePopup[]? Popups { get; set; }
    public string? StartedAnalyticsStepName { get; set; }
    public string? MatchedAnalyticsStepName { get; set; }
    public bool Cancellable { get; set; }
}

/// <summary>Asks for a tutorial match, either by its step or by its own id.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class PlayFtueMatchRequest
{
    public string? FtueStepId { get; set; }
    public string? FtueMatchId { get; set; }
    public string? DeckId { get; set; }
}

/// <summary>A tutorial match that is ready to be joined.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class PlayFtueResponse
{
    public string MatchId { get; set; } = "";
    public OpponentInfo? OpponentInfo { get; set; }
}

/// <summary>Who the player is about to face.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class OpponentInfo
{
    public string? OpponentName { get; set; }
    public int OpponentRank { get; set; }
    public int OpponentMmr { get; set; }
    public EquippedCosmetics? OpponentCosmetics { get; set; }
}
