using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>A timed period with a pass of levels, each with a reward on some of its tracks.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class Season
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("start_time")]
    public DateTime? StartTime { get; set; }

    [JsonProperty("end_time")]
    public DateTime? EndTime { get; set; }

    /// <summary>A server localisation key.</summary>
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("repeatable_level_start_xp")]
    public int RepeatableLevelStartXp { get; set; }

    [JsonProperty("tracks")]
    public Dictionary<string, TrackData> Tracks { get; set; } = [];

    /// <summary>In ascending order of required experience.</summary>
    [JsonProperty("levels")]
    public LevelData[] Levels { get; set; } = [];

    public static string GetRewardId(string seasonId, string trackId, string levelId) =>
        $"{seasonId}_{trackId}_{levelId}";

    /// <summary>The number of levels reached with this much experience.</summary>
    public int GetLevel(int xp) => Levels.TakeWhile(level => xp >= level.XpRequired).Count();

    public bool IsTrackOpen(string trackId, IEnumerable<string> ownedPassIds) =>
        Tracks.TryGetValue(trackId, out var track)
        && (string.IsNullOrEmpty(track.PassId) || ownedPassIds.Contains(track.PassId));
}

/// <summary>One reward track of a season.</summary>
public sealed class TrackData
{
    /// <summary>The wallet item that opens the track; empty for the free one.</summary>
    [JsonProperty("pass_id")]
    public string? PassId { get; set; }
}

/// <summary>One level of a season's pass.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class LevelData
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    /// <summary>The total experience at which the level is reached.</summary>
    [JsonProperty("xp_required")]
    public int XpRequired { get; set; }

    /// <summary>By track id.</summary>
    [JsonProperty("rewards")]
    public Dictionary<string, BundleOrBundleId> Rewards { get; set; } = [];
}
