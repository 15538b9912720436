/*
 * Gathers what the drawer needs for one location: values read from the marker in the constructor,
 * and the controls, callbacks and private-game flag that the caller gives through initialisers.
 * The drawer's view reads the computed flags at the end to choose what to open and which mode's
 * controls to show. The two mode flags are never both true, and for a private game both are false.
 */
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The selected location, and the ways to play there.</summary>
public sealed class LocationDrawerModel : DrawerContainerModel
{
    public LocationDrawerModel(BaseLocationMarkerData? marker = null)
    {
        // Without a marker the properties set below keep their defaults and cannot be filled
        // later; the init ones can still be given.
        if (marker is null)
            return;

        (Name, LocationType) = (marker.Name, marker.LocationType);
        LocationDescriptionModel = new(marker);
        (LivesRegenTimeRemainingModel, LivesContainerModel) = (
            marker.LivesRegenTimeRemainingModel,
            marker.LivesContainerModel
        );
        if (marker.EndTime is { } end)
            TimeRemainingModel = new(marker.StartTime, end);
    }

    public string? Name { get; }
    public LocationType LocationType { get; }
    public TimeRemainingModel? TimeRemainingModel { get; }
    public LocationDescriptionModel? LocationDescriptionModel { get; }
    public TimeRemainingModel? LivesRegenTimeRemainingModel { get; }
    public LivesContainerModel? LivesContainerModel { get; }

    public LocationSelectorModel? LocationSelectorModel { get; init; }
    public LocationPlayAreaModel? LocationPlayAreaModel { get; init; }
    public FrontendDeckSelectionModel? FrontendDeckSelectionModel { get; init; }
    public RankedButtonModel? RankedButtonModel { get; init; }
    public ChronicleLevelButtonModel? ChronicleLevelButtonModel { get; init; }
    public bool IsPrivateGame { get; init; }

    public Action? OnInfoClicked { get; init; }
    public Action? OnSwitchToRankedPressed { get; init; }
    public Action? OnSwitchToChroniclesPressed { get; init; }
    public Action? OnDeckSelectorPressed { get; init; }
    public Action? OnLeaderboardPressed { get; init; }

    /// <summary>
    /// Both are needed: a drawer that shows but is not expanded counts as closed.
    /// </summary>
    public bool IsOpen => this is { Show: true, Expanded: true };
    public bool ShowRanked => LocationType == LocationType.Ranked && !IsPrivateGame;
    public bool ShowChronicles => LocationType == LocationType.Chronicles && !IsPrivateGame;
}
