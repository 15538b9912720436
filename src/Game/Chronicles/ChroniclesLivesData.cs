using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>How lost lives come back.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum RefreshType
{
    None,

    /// <summary>One life at each step.</summary>
    [EnumMember(Value = "serial")]
    Serial,

    /// <summary>Every lost life at each step.</summary>
    [EnumMember(Value = "parallel")]
    Parallel,
}

/// <summary>The lives rules of a chronicle.</summary>
public sealed class ChroniclesLivesData
{
    [JsonProperty("starting_lives")]
    public int StartingLives { get; set; }

    /// <summary>The number of slots that screens show.</summary>
    [JsonProperty("maximum_lives")]
    public int MaximumLives { get; set; }

    [JsonProperty("life_refresh")]
    public bool LifeRefresh { get; set; }

    [JsonProperty("refresh_type")]
    public RefreshType RefreshType { get; set; }

    /// <summary>Seconds between refresh steps.</summary>
    [JsonProperty("refresh_rate")]
    public int RefreshRate { get; set; }

    /// <summary>Seconds before the end in which nothing comes back.</summary>
    [JsonProperty("refresh_cutoff")]
    public int RefreshCutoff { get; set; }
}
