using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The upgrades that the shop offers to finish at once.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class QuickUpgradesData
{
    [JsonProperty("current_upgrades")]
    public QuickUpgradeView[] CurrentUpgrades { get; set; } = [];
}

/// <summary>One quick upgrade on offer.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class QuickUpgradeView
{
    [JsonProperty("card_instance_id")]
    public string CardInstanceId { get; set; } = "";

    [JsonProperty("collection_level_gain")]
    public int CollectionLevelGain { get; set; }
}
