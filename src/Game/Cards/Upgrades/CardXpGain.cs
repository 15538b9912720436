using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>How one card's experience changed.</summary>
public sealed class CardXpGain
{
    [JsonProperty("initial_xp")]
    public int InitialXp { get; set; }

    [JsonProperty("next_xp")]
    public int NextXp { get; set; }

    [JsonProperty("newly_upgradeable")]
    public bool NewlyUpgradeable { get; set; }
}

/// <summary>The content of a UI command that lists experience gains, by card instance id.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardXpGainedUICommand
{
    [JsonProperty("changes")]
    public Dictionary<string, CardXpGain> Changes { get; set; } = [];
}
