using System.Runtime.Serialization;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>The kinds of thing with which a player dresses their profile.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum CosmeticType
{
    Invalid,

    [EnumMember(Value = "avatar")]
    Avatar,

    [EnumMember(Value = "title")]
    Title,

    [EnumMember(Value = "card_back")]
    CardBack,
}

/// <summary>One cosmetic that the server knows, owned or not.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CosmeticState
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    /// <summary>A server localisation key.</summary>
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("unlocked")]
    public bool Unlocked { get; set; }
}

/// <summary>Every cosmetic, by kind and id.</summary>
public sealed class CosmeticInventoryState : Dictionary<CosmeticType, Dictionary<string, CosmeticState>>
{
    public Dictionary<string, CosmeticState> Get(CosmeticType type) => this.GetValueOrDefault(type) ?? [];
}

/// <summary>The cosmetics among granted rewards, by kind and id.</summary>
public sealed class CosmeticInventory : Dictionary<CosmeticType, Dictionary<string, bool>>
{
    public Dictionary<string, bool> Get(CosmeticType type) => this.GetValueOrDefault(type) ?? [];
}

/// <summary>The id of the equipped cosmetic of each kind; an empty id means none.</summary>
public sealed class EquippedCosmetics : Dictionary<CosmeticType, string>
{
    public bool IsEquipped(CosmeticType type, string id) => TryGetValue(type, out var equipped) && equipped == id;
}
