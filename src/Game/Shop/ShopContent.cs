using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>The whole shop, as the server last sent it.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopContent
{
    [JsonProperty("categories")]
    public ShopCategory[] Categories { get; set; } = [];

    [JsonIgnore]
    public IEnumerable<ShopItemResponse> AllItems => Categories.SelectMany(category => category.Items);
}

/// <summary>One section of the shop.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopCategory
{
    /// <summary>Also the server localisation key of its title.</summary>
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("description_id")]
    public string? DescriptionId { get; set; }

    [JsonProperty("order")]
    public int Order { get; set; }

    [JsonProperty("items")]
    public ShopItemResponse[] Items { get; set; } = [];

    [JsonProperty("item_style")]
    public ShopItemStyle ItemStyle { get; set; }

    /// <summary>Whether the shop screen has a button that jumps to it.</summary>
    [JsonProperty("has_quick_category")]
    public bool HasQuickCategory { get; set; }

    [JsonProperty("help_popup")]
    public HelpPopup? HelpPopup { get; set; }

    [JsonIgnore]
    public IEnumerable<ShopItemResponse> DisplayedItems => Items.Where(offer => offer.ShouldDisplayItem());
}

/// <summary>How the items of a category are drawn.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum ShopItemStyle
{
    None,

    [EnumMember(Value = "narrow")]
    Narrow,

    [EnumMember(Value = "narrow_with_card")]
    NarrowWithCard,

    [EnumMember(Value = "large")]
    Large,

    [EnumMember(Value = "x_large")]
    ExtraLarge,
}

/// <summary>The help of a category: server localisation keys, and the address that its button opens.</summary>
public sealed class HelpPopup
{
    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("button_text")]
    public string? ButtonText { get; set; }

    [JsonProperty("url")]
    public string? Url { get; set; }
}
