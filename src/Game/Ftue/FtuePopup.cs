using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>A tutorial popup: its text, its place and how it goes away.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtuePopup
{
    /// <summary>A layout to use in place of the standard one.</summary>
    public string? SpecialPopupId { get; set; }
    public FtuePopupPosition? Position { get; set; }
    public FtuePopupPlacement Placement { get; set; }

    [JsonProperty("content_string")]
    public string? ContentLocString { get; set; }
    public bool BlockUntilDismissed { get; set; }
    public string? AnchorId { get; set; }
    public string? ShownTrackingEvent { get; set; }
    public float Width { get; set; }
    public bool StayUntilNextPopup { get; set; }

    public FtuePopup Clone() => (FtuePopup)MemberwiseClone();
}

/// <summary>Where on the screen a popup lies.</summary>
public sealed record FtuePopupPosition(
    [property: JsonProperty("x_pos")] float X,
    [property: JsonProperty("y_pos")] float Y
)
{
    public Vector2 ToVector2() => new(X, Y);
}

/// <summary>The side of its anchor on which a popup lies.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum FtuePopupPlacement
{
    [EnumMember(Value = "above")]
    Above,

    [EnumMember(Value = "below")]
    Below,

    [EnumMember(Value = "centre")]
    Centre,
}
