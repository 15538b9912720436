using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The upgrades that can be bought for a card in chronicles.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChronicleUpgradesDefinition
{
    [JsonProperty("upgrades")]
    public Dictionary<string, ChronicleUpgradeDefinition> Upgrades { get; set; } = [];

    [JsonProperty("selection")]
    public ChronicleUpgradeSelection? Selection { get; set; }

    /// <summary>The only upgrade that can be bought next to those that are owned; none after the last.</summary>
    public ChronicleUpgradeDefinition? NextAfter(ChronicleUpgradeState? state) =>
        Selection?.Order.FirstOrDefault(id => state?.OwnedUpgrades.ContainsKey(id) != true) is { } next
            ? Upgrades.GetValueOrDefault(next)
            : null;

    public ChronicleUpgradesDefinition Clone() =>
        new()
        {
            Upgrades = Upgrades.ToDictionary(upgrade => upgrade.Key, upgrade => upgrade.Value.Clone()),
            Selection = Selection?.Clone(),
        };
}

/// <summary>One chronicle upgrade: its price, and what it adds to the card while it is selected.</summary>
public sealed class ChronicleUpgradeDefinition
{
    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("influence")]
    public int Influence { get; set; }

    [JsonProperty("blood")]
    public int Blood { get; set; }

    [JsonProperty("price")]
    public ShopPricing? Price { get; set; }

    public ChronicleUpgradeDefinition Clone()
    {
        var copy = (ChronicleUpgradeDefinition)MemberwiseClone();
        copy.Price = Price?.Clone();
        return copy;
    }
}

/// <summary>The order in which a card's chronicle upgrades are shown and may be bought.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChronicleUpgradeSelection
{
    [JsonProperty("type")]
    public ChronicleUpgradeSelectionType Type { get; set; }

    [JsonProperty("order")]
    public string[] Order { get; set; } = [];

    public ChronicleUpgradeSelection Clone() => new() { Type = Type, Order = [.. Order] };
}

/// <summary>How a card's chronicle upgrades depend on one another.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), ChronicleUpgradeSelectionType.None)]
public enum ChronicleUpgradeSelectionType
{
    None,

    /// <summary>An upgrade can be bought only after all those before it.</summary>
    Linear,
}
