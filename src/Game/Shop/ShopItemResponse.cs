using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>One item as the shop offers it to this player.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopItemResponse
{
    [JsonProperty("item")]
    public ShopItemData Item { get; set; } = new();

    /// <summary>Absent for an item that can be bought without limit.</summary>
    [JsonProperty("limited_purchase")]
    public LimitedPurchase? LimitedPurchase { get; set; }

    [JsonProperty("gacha_odds")]
    public GachaOddsResponse? GachaOddsResponse { get; set; }

    /// <summary>The contents to show, which the shop service fills in.</summary>
    [JsonIgnore]
    public BundleRewardItem[] BundleReward { get; set; } = [];

    /// <summary>What the player can earn with it later, which the shop service fills in.</summary>
    [JsonIgnore]
    public BundleRewardItem[] LaterRewards { get; set; } = [];

    /// <summary>False once the item is sold out for good.</summary>
    public bool ShouldDisplayItem() => LimitedPurchase is not { Remaining: < 1, RefreshTime: null };
}

/// <summary>The stock of a limited item.</summary>
public sealed class LimitedPurchase
{
    [JsonProperty("remaining")]
    public int Remaining { get; set; }

    [JsonProperty("refresh_time")]
    public DateTime? RefreshTime { get; set; }
}

/// <summary>The odds of a random pack.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class GachaOddsResponse
{
    [JsonProperty("rolls")]
    public GachaOddsRoll[] Rolls { get; set; } = [];
}

/// <summary>One thing that a random pack may hold.</summary>
public sealed class GachaOddsRoll : BundleSourceData
{
    [JsonProperty("odds")]
    public float Odds { get; set; }
}
