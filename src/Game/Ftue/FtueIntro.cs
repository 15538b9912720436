/*
 * Describes the intro as Json.NET reads it: who the two speakers are, their lines before and after
 * the opponent is found, and the timings in seconds. The attributes fix the names in the JSON, so
 * properties can be renamed without touching the data, but the attribute strings cannot.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>A conversation shown around the search for a tutorial opponent.</summary>
public sealed class FtueIntro
{
    [JsonProperty("playerName")]
    public string? PlayerNameId { get; set; }

    [JsonProperty("playerAvatar")]
    public string? PlayerAvatarId { get; set; }

    [JsonProperty("opponentName")]
    public string? OpponentNameId { get; set; }

    [JsonProperty("opponentAvatar")]
    public string? OpponentAvatarId { get; set; }

    /// <summary>
    /// Stays null when the JSON leaves it out, unlike an empty array, so readers must allow for
    /// both.
    /// </summary>
    [JsonProperty("scriptBeforeMatched")]
    public FtueIntroScript[]? ScriptBeforeMatched { get; set; }

    [JsonProperty("scriptAfterMatched")]
    public FtueIntroScript[]? ScriptAfterMatched { get; set; }

    [JsonProperty("matchmakingDelaySeconds")]
    public float MatchmakingDelay { get; set; }

    [JsonProperty("gapDurationSeconds")]
    public float GapDuration { get; set; }
}

/// <summary>One line of an intro.</summary>
public sealed class FtueIntroScript
{
    [JsonProperty("speaker")]
    public FtueIntroScriptSpeaker Speaker { get; set; }

    [JsonProperty("text")]
    public string? TextId { get; set; }

    [JsonProperty("durationSeconds")]
    public float Duration { get; set; }
}

/// <summary>Who speaks a line of an intro.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum FtueIntroScriptSpeaker
{
    /// <summary>
    /// The default value, which a line has when its JSON names no speaker.
    /// </summary>
    None,

    [EnumMember(Value = "player")]
    Player,

    [EnumMember(Value = "opponent")]
    Opponent,
}
