using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>What a rank badge shows.</summary>
public sealed class RankInfo
{
    [JsonProperty("rank")]
    public int Rank { get; set; }

    [JsonProperty("image_id")]
    public string? ImageId { get; set; }

    [JsonProperty("name_id")]
    public string? NameLocId { get; set; }
}

/// <summary>The badge of the next rank group.</summary>
public sealed record NextRankInfo(RankInfo? RankInfo);
