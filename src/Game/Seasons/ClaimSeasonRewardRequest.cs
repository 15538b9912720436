using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>The payload of the season claims. Members that are not set are written as null.</summary>
public sealed class ClaimSeasonRewardRequest
{
    [JsonProperty("season_id")]
    public string? SeasonId { get; set; }

    [JsonProperty("level_id")]
    public string? LevelId { get; set; }

    [JsonProperty("track_id")]
    public string? TrackId { get; set; }

    [JsonProperty("metric_id")]
    public string? MetricId { get; set; }

    [JsonProperty("notify")]
    public bool Notify { get; set; }
}
