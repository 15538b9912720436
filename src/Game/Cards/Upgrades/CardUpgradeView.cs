using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A card's level, and what its next upgrade takes.</summary>
public sealed class CardUpgradeView
{
    public static CardUpgradeView Default => new() { Level = 1 };

    [JsonProperty("xp")]
    public int Xp { get; set; }

    [JsonProperty("required_xp")]
    public int RequiredXp { get; set; }

    [JsonProperty("required_currency_cost")]
    public int RequiredCurrencyCost { get; set; }

    [JsonProperty("currency_id")]
    public string? CurrencyId { get; set; }

    [JsonProperty("level")]
    public int Level { get; set; }

    [JsonProperty("is_max")]
    public bool IsMax { get; set; }

    [JsonProperty("collection_score_increase")]
    public int CollectionScoreIncrease { get; set; }

    [JsonProperty("can_split")]
    public bool CanSplit { get; set; }

    /// <summary>The level whose art shows. Splitting raises the level but keeps the picture.</summary>
    [JsonIgnore]
    public int VisualLevel => IsSplit ? Level - 1 : Level;

    [JsonIgnore]
    public bool IsSplit => IsMax && !CanSplit;

    public CardUpgradeView Clone() => (CardUpgradeView)MemberwiseClone();
}
