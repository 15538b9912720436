/*
 * Carries a computer opponent as JSON, where StringEnumConverter writes the match kind as its
 * EnumMember text, so FTUE becomes "ftue".
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Describes a computer opponent.</summary>
public sealed class CPUData
{
    [JsonProperty("deck")]
    public string[]? Deck { get; set; }

    [JsonProperty("name")]
    public string? Name { get; set; }

    /// <summary>
    /// When the JSON has no cpu_type this stays Ranked, the enum's zero value.
    /// </summary>
    [JsonProperty("cpu_type")]
    public CPUType CPUType { get; set; }
}

/// <summary>The kind of match that a computer opponent plays.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum CPUType
{
    [EnumMember(Value = "ranked")]
    Ranked,

    [EnumMember(Value = "chronicles")]
    Chronicles,

    [EnumMember(Value = "ftue")]
    FTUE,
}
