/*
 * Holds plain JSON values; nothing here derives NewlyUpgradeable from the two amounts or checks
 * their order.
 */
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
