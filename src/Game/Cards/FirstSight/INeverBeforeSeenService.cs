using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Decides which cards are presented full screen the first time the player meets them.</summary>
public interface INeverBeforeSeenService
{
    /// <summary>The ids of the cards to present.</summary>
    IObservable<string> OnRequestReceived { get; }

    NeverBeforeSeenConfig Config { get; }

    /// <summary>Starts rereading <see cref="Config"/> from its flag.</summary>
    void UpdateConfig();

    /// <summary>A card has come into view. Whoever presents it registers it as seen afterwards.</summary>
    void RequestNewCard(string cardId);

    void RegisterCardAsSeen(string cardId);
}

/// <summary>The live-operations settings of the first-sight screen.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class NeverBeforeSeenConfig
{
    [JsonProperty("enabled")]
    public bool Enabled { get; set; }

    [JsonProperty("ignored_card_ids")]
    public HashSet<string> IgnoredCardIds { get; set; } = [];

    /// <summary>Seconds after which the screen closes by itself.</summary>
    [JsonProperty("max_duration")]
    public float MaxDuration { get; set; }

    /// <summary>For how many seconds before that its countdown bar shows.</summary>
    [JsonProperty("progress_bar_appear_time")]
    public float ProgressBarAppearTime { get; set; }
}
