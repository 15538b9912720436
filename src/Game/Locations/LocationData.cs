/*
 * Holds what the server tells the map about a place, and answers whether it shows and can be
 * played. Json.NET fills LocationData from the reply to get_locations, and the marker builder then
 * picks a marker class by VisibilityType. EndTime decides when the list is fetched again and,
 * together with StartTime, when the markers are rebuilt. Clone gives a chronicle's node an
 * instance of its own, whose layers and modifiers are cloned one by one.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>How the map shows a location.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum VisibilityType
{
    /// <summary>
    /// As the first value this is also the default, so a listed location whose JSON has no
    /// visibility_type gets no marker.
    /// </summary>
    [EnumMember(Value = "hidden")]
    Hidden,

    [EnumMember(Value = "dormant")]
    Dormant,

    [EnumMember(Value = "ranked")]
    Ranked,

    /// <summary>
    /// A location of this kind in the server's list gets no marker of its own: the builder takes
    /// chronicle markers from the chronicles' data.
    /// </summary>
    [EnumMember(Value = "chronicle")]
    Chronicle,

    [EnumMember(Value = "point_of_interest")]
    PointOfInterest,
}

/// <summary>A place on the world map.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public class LocationData
{
    /// <summary>
    /// Nulls in the JSON are ignored, so the empty string survives a missing or null id. The saved
    /// selection is matched against this value.
    /// </summary>
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("heading")]
    public string? Heading { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("lore_description")]
    public string? LoreDescription { get; set; }

    [JsonProperty("icon_id")]
    public string? IconId { get; set; }

    [JsonProperty("clan")]
    public string? Clan { get; set; }

    [JsonProperty("featured_image")]
    public string? FeaturedImage { get; set; }

    [JsonProperty("story_image")]
    public string? StoryImage { get; set; }

    [JsonConverter(typeof(Vec3Conv))]
    [JsonProperty("position")]
    public Vector3 Position { get; set; }

    [JsonProperty("background")]
    public string? Background { get; set; }

    [JsonProperty("modifiers")]
    public Dictionary<string, Modifier>? Modifiers { get; set; }

    [JsonProperty("background_layers")]
    public ImageSerialization[]? BackgroundLayers { get; set; }

    /// <summary>Changes to the background layers when they show outside a match.</summary>
    [JsonProperty("frontend_background_override")]
    public ImageSerializationLayerOverride[]? FrontendBackgroundOverride { get; set; }

    [JsonProperty("visibility_type")]
    public VisibilityType VisibilityType { get; set; }

    /// <summary>The zoom beyond which the map hides the marker.</summary>
    [JsonProperty("zoom_visibility_level")]
    public float? ZoomVisibilityLevel { get; set; }

    [JsonProperty("featured")]
    public bool Featured { get; set; }

    [JsonProperty("upcoming_featured")]
    public bool UpcomingFeatured { get; set; }

    /// <summary>
    /// A null here or in EndTime never counts as later than now, so it schedules no rebuild of the
    /// markers.
    /// </summary>
    [JsonProperty("start_time")]
    public DateTime? StartTime { get; set; }

    [JsonProperty("end_time")]
    public DateTime? EndTime { get; set; }

    /// <summary>
    /// A dormant place or a point of interest is visible but fails this test.
    /// </summary>
    public bool IsPlayable() => VisibilityType is VisibilityType.Ranked or VisibilityType.Chronicle;

    public bool IsVisible() => VisibilityType != VisibilityType.Hidden;

    /// <summary>A copy without the story, background id, zoom limit and upcoming flag, as a chronicle's node needs.</summary>
    public LocationData Clone() =>
        new()
        {
            Id = Id,
            Name = Name,
            Description = Description,
            Position = Position,
            IconId = IconId,
            Clan = Clan,
            FeaturedImage = FeaturedImage,
            VisibilityType = VisibilityType,
            Featured = Featured,
            StartTime = StartTime,
            EndTime = EndTime,
            BackgroundLayers = BackgroundLayers?.Select(layer => layer.Clone()).ToArray(),
            FrontendBackgroundOverride = FrontendBackgroundOverride?.Select(change => change.Clone()).ToArray(),
            Modifiers = Modifiers?.ToDictionary(modifier => modifier.Key, modifier => modifier.Value.Clone()),
        };
}
