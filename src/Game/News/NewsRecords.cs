using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.News;

/// <summary>The articles by id, in the order in which they were published.</summary>
public sealed class NewsConfig
{
    public Dictionary<string, NewsItem> News { get; } = [];
}

/// <summary>One article. Its title and description are server localisation keys.</summary>
public sealed class NewsItem
{
    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("image_url")]
    public string? ImageUrl { get; set; }

    [JsonProperty("link")]
    public string? Link { get; set; }

    [JsonProperty("reward", NullValueHandling = NullValueHandling.Ignore)]
    public BundleData Reward { get; set; }

    [JsonProperty("hide_on_claim")]
    public bool HideOnClaim { get; set; }

    [JsonIgnore]
    public bool IsSeen { get; set; }

    [JsonIgnore]
    public bool IsClaimed { get; set; }

    [JsonIgnore]
    public bool HasGift => Reward.Sources?.Any() == true;
}

/// <summary>The player's marks on one article.</summary>
public sealed class NewsPlayerData
{
    [JsonProperty("seen")]
    public bool Seen { get; set; }

    [JsonProperty("claimed")]
    public bool Claimed { get; set; }
}

/// <summary>The payload of "mark_news_as_seen".</summary>
public sealed record MarkNewsAsSeenRequest([property: JsonProperty("news_ids")] IReadOnlyList<string> NewsIds);

/// <summary>The payload of "claim_news_reward".</summary>
public sealed record ClaimNewsRewardRequest([property: JsonProperty("news_id")] string NewsId);
