using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Rewards that the server has just granted.</summary>
public sealed class BundleRewards
{
    /// <summary>Copies by "card:variant".</summary>
    [JsonProperty("cards")]
    public Dictionary<string, int>? Cards { get; set; }

    /// <summary>The packs that were opened for it, by id.</summary>
    [JsonProperty("packs")]
    public Dictionary<string, int>? Packs { get; set; }

    [JsonProperty("card_experience_points")]
    public Dictionary<string, int>? CardExperiencePoints { get; set; }

    [JsonProperty("currencies")]
    public Dictionary<string, int>? Currencies { get; set; }

    [JsonProperty("challenge_event_points")]
    public Dictionary<string, int>? ChallengeEventPoints { get; set; }

    [JsonProperty("season_pass_experience")]
    public Dictionary<string, int>? SeasonPassExperience { get; set; }

    [JsonProperty("story_sequences")]
    public Dictionary<string, bool>? StorySequences { get; set; }

    [JsonProperty("cosmetics")]
    public CosmeticInventory? Cosmetics { get; set; }

    /// <summary>By card instance id.</summary>
    [JsonProperty("card_xp_gain_result")]
    public Dictionary<string, CardXpGain>? CardXpGains { get; set; }

    /// <summary>Echoed from the request that earned the rewards.</summary>
    [JsonProperty("metric_id")]
    public string? MetricId { get; set; }

    /// <summary>Echoed from the purchase that earned the rewards.</summary>
    [JsonProperty("transaction_id")]
    public string? TransactionId { get; set; }

    /// <summary>The player left them unclaimed in their tasks until these ended.</summary>
    [JsonProperty("was_unclaimed")]
    public bool WasUnclaimed { get; set; }
}
