using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>The definition of a shop item.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public class ShopItemData
{
    /// <summary>Also the server localisation key of its title, and the id of its badge.</summary>
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("image_id")]
    public string? ImageId { get; set; }

    [JsonProperty("description_id")]
    public string? DescriptionId { get; set; }

    /// <summary>The ids of the bundles it gives; for a quick upgrade, the card instance to upgrade.</summary>
    [JsonProperty("contents")]
    public string[] Contents { get; set; } = [];

    /// <summary>What a season pass lets the player earn.</summary>
    [JsonProperty("showcase")]
    public SeasonLevelReward[] Showcase { get; set; } = [];

    [JsonProperty("start_time")]
    public DateTime? StartTime { get; set; }

    [JsonProperty("end_time")]
    public DateTime? EndTime { get; set; }

    /// <summary>Absent for a free item.</summary>
    [JsonProperty("price")]
    public ShopPricing? Price { get; set; }

    [JsonProperty("is_active")]
    public bool IsActive { get; set; }

    [JsonProperty("order")]
    public int Order { get; set; }

    /// <summary>The id of the sound that a purchase plays.</summary>
    [JsonProperty("audio")]
    public string? Audio { get; set; }

    [JsonProperty("background_layers")]
    public ImageSerialization[]? BackgroundLayers { get; set; }

    /// <summary>Where the reward tiles stand over the art.</summary>
    [JsonProperty("item_positions")]
    public ChildItemPosition[]? ItemPositions { get; set; }

    [JsonProperty("banner")]
    public ShopItemBanner? Banner { get; set; }

    [JsonProperty("hide_timer")]
    public bool HideTimer { get; set; }

    /// <summary>The height of an extra-large tile; 0 or less leaves it to the view.</summary>
    [JsonProperty("height")]
    public float Height { get; set; }

    [JsonIgnore]
    public bool IsQuickUpgrade => Id.StartsWith("quick_upgrades_", StringComparison.Ordinal);

    public bool Active() => IsActive && !(StartTime > Time.UtcNow) && !(EndTime < Time.UtcNow);

    public ImageSerialization[] GetBackgroundLayers() =>
        BackgroundLayers
        ??
        [
            new()
            {
                Name = "Background",
                MaterialId = "StandardV2",
                MaterialSettings =
                [
                    new("_Image", new ShopBackgroundTexturePath(ImageId, "background")),
                    new("_MaskRect", new Vector4(0, 0, 1, 1)),
                ],
            },
        ];
}

/// <summary>A bundle that comes with a level of the season.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class SeasonLevelReward
{
    [JsonProperty("bundle_id")]
    public string BundleId { get; set; } = "";

    /// <summary>From 1.</summary>
    [JsonProperty("level")]
    public int Level { get; set; }
}

/// <summary>The text across a shop tile: a server localisation key and its arguments.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopItemBanner
{
    [JsonProperty("loc_string")]
    public string? LocString { get; set; }

    [JsonProperty("loc_params")]
    public object[] LocParams { get; set; } = [];
}
