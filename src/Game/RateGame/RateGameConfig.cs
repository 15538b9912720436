using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>The moments after which the player may be asked to rate the game.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum RateGameTrigger
{
    None,

    [EnumMember(Value = "won_match")]
    FirstMatchWin,

    [EnumMember(Value = "max_favour")]
    MaxFavour,

    [EnumMember(Value = "granted_card")]
    GrantedCard,

    [EnumMember(Value = "new_rank_group")]
    NewRankGroup,

    [EnumMember(Value = "win_streak")]
    WinStreak,

    [EnumMember(Value = "cleared_tasks")]
    ClearedTasks,
}

/// <summary>How the player answered the prompt.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum RateGameResponse
{
    None,

    [EnumMember(Value = "reviewed")]
    Reviewed,

    [EnumMember(Value = "dismissed")]
    Dismissed,

    [EnumMember(Value = "denied")]
    Denied,
}

/// <summary>The live-operations settings of the prompt to rate the game.</summary>
public sealed class RateGameConfig
{
    /// <summary>In order of preference.</summary>
    [JsonProperty("review_definitions", ItemConverterType = typeof(RateGameDefinitionConverter))]
    public List<RateGameDefinition> RateGameDefinitions { get; set; } = [];

    [JsonProperty("hours_between_reviews")]
    public float HoursBetweenRatings { get; set; }

    /// <summary>After this many prompts, the popup offers to stop asking.</summary>
    [JsonProperty("max_times_seen")]
    public int MaxTimesSeen { get; set; }
}
