using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>One card of the catalogue. Shared by every screen: change only a <see cref="Clone"/>.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardData
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    /// <summary>A server localisation key, or the name itself once <see cref="Localised"/>.</summary>
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("rarity")]
    [JsonConverter(typeof(StringEnumConverter))]
    public CardRarity Rarity { get; set; }

    [JsonProperty("clan")]
    public string? Clan { get; set; }

    /// <summary>The card's cost.</summary>
    [JsonProperty("blood")]
    public int Blood { get; set; }

    /// <summary>The card's power.</summary>
    [JsonProperty("influence")]
    public int Influence { get; set; }

    [JsonProperty("traits")]
    public Dictionary<string, TraitTemplate>? Traits { get; set; }

    /// <summary>Made by other cards during a match; never part of a deck.</summary>
    [JsonProperty("token")]
    public bool Token { get; set; }

    /// <summary>Held back from players whose account does not show hidden cards.</summary>
    [JsonProperty("hidden")]
    public bool Hidden { get; set; }

    [JsonProperty("flags")]
    public string[]? Flags { get; set; }

    [JsonProperty("search_terms")]
    public string[]? SearchTerms { get; set; }

    [JsonProperty("audio_id")]
    public string? AudioId { get; set; }

    [JsonProperty("variants")]
    public VariantData[]? Variants { get; set; }

    [JsonProperty("chronicle_upgrades")]
    public ChronicleUpgradesDefinition? ChronicleUpgrades { get; set; }

    [JsonProperty("character_lore")]
    public CharacterLore? CharacterLore { get; set; }

    [JsonProperty("series")]
    public int Series { get; set; }

    /// <summary>Set on a copy whose text keys have been replaced by the player's language.</summary>
    [JsonIgnore]
    public bool Localised { get; set; }

    public VariantData? GetVariantData(string? id) => Variants?.FirstOrDefault(variant => variant.Id == id);

    public CardData Clone()
    {
        var copy = (CardData)MemberwiseClone();
        copy.Traits = Traits?.ToDictionary(trait => trait.Key, trait => trait.Value.Clone());
        copy.Variants = Variants?.Select(variant => variant.Clone()).ToArray();
        copy.ChronicleUpgrades = ChronicleUpgrades?.Clone();
        copy.CharacterLore = CharacterLore?.Clone();
        return copy;
    }
}

/// <summary>One art variant of a card.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class VariantData
{
    /// <summary>The variant of a card that has no special art.</summary>
    public const string None = Consts.DefaultCustomisations.DefaultVariant;

    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("card_art_config")]
    public CardArtConfig CardArtConfig { get; set; }

    public VariantData Clone() => new() { Id = Id, CardArtConfig = CardArtConfig.Clone() };
}
