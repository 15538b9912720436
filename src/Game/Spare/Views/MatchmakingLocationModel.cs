using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The place where a match is about to be played. Without a location it shows nothing.</summary>
public sealed class MatchmakingLocationModel(LocationData? location = null)
{
    public string? LocationName { get; } = location?.Name;
    public string? LocationDescription { get; } = location?.Description;
    public string? LocationHeading { get; } = location?.Heading;
    public string? LocationBackgroundId { get; } = location?.Background;
    public bool Show { get; } = location is not null;
}
