/*
 * Gives a pin's view its data by reading through to the marker at each access, so a later change
 * in the marker shows at the next read. The countdown is the exception, as it is kept once made.
 * The settable members hold the pin's own state, and setting one notifies nobody, so the view must
 * be given the model again to show it.
 */
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A pin on the map. Its texts are server keys.</summary>
public sealed class LocationMarkerModel(BaseLocationMarkerData marker)
{
    public string Id => marker.Id;
    public Vector3 Position => Location.Position;
    public string? Name => marker.Name;
    public VisibilityType VisibilityType => Location.VisibilityType;
    public bool IsRanked => VisibilityType == VisibilityType.Ranked;
    public bool IsFeatured => Location.Featured;
    public bool WillBeFeatured => Location.UpcomingFeatured;
    public string? IconId => Location.IconId;
    public string? TooltipTitleLocString => Location.Name;
    public string? TooltipDescLocString => Location.LoreDescription;
    public string? Clan => Location.Clan;
    public string? FeaturedImage => Location.FeaturedImage;
    public string? Background => Location.Background;
    public MatchmakingLocationModel MatchmakingLocationModel => new(Location);

    /// <summary>
    /// A countdown to a coming feature's start wins over one to a running feature's end. The first
    /// that is not null is kept for the model's life; while both are null, each read asks again.
    /// </summary>
    public TimeRemainingModel? TimeRemainingModel =>
        field ??= (WillBeFeatured ? marker.UntilStart() : null) ?? (IsFeatured ? marker.UntilEnd() : null);

    /// <summary>The zoom beyond which the pin hides. A ranked location's never does.</summary>
    public float? ZoomVisibilityLevel => IsRanked ? float.MaxValue : Location.ZoomVisibilityLevel;

    public string? IconText { get; set; }
    public bool Selected { get; set; }
    public bool Hidden { get; set; }
    public bool ShowSpinner { get; set; }
    public bool ShowTooltip { get; set; }
    public Action? OnClick { get; set; }

    LocationData Location => marker.LocationData;
}
