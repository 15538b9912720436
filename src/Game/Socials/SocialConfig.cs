using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Socials;

/// <summary>The game's social media pages, in display order.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class SocialConfig
{
    [JsonProperty("socials")]
    public SocialIcon[] Socials { get; set; } = [];
}

/// <summary>One social media page and its icon.</summary>
public sealed class SocialIcon
{
    [JsonProperty("asset_id")]
    public string? AssetId { get; set; }

    [JsonProperty("url")]
    public string? Url { get; set; }
}
