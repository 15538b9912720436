using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>What the server says an upgrade did.</summary>
public sealed class UpgradeCardResponse
{
    [JsonProperty("new_visual")]
    public bool NewVisual { get; set; }

    /// <summary>The card was split onto a new base.</summary>
    [JsonProperty("new_split")]
    public bool NewSplit { get; set; }

    [JsonProperty("new_split_base_id")]
    public string? NewSplitBaseId { get; set; }
}
