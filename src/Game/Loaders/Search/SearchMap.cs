/*
 * Keeps the map in step with a search from Follow until the handle it returns is disposed. Follow
 * subscribes to the current match, whose label fills LocationId, and to the markers, which it
 * frames while no match is found. PanToLocation then moves to the marker whose id equals
 * LocationId, so it depends on Follow having been called and still being active.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Steers the map behind a search: over all ranked locations at first, then to that of the match.</summary>
sealed class SearchMap(
    IMapService mapService,
    IGameLocationService gameLocationService,
    INakamaConnection nakamaConnection
)
{
    const float LabelWaitSeconds = 1;

    RectTransform? area;

    /// <summary>Where the joined match is played.</summary>
    public string? LocationId { get; private set; }

    /// <summary>Follows the search, and keeps the locations within an area of the screen.</summary>
    public IDisposable Follow(IObservable<bool> matchFound, RectTransform? containmentArea)
    {
        // Set before the subscriptions below, which may emit as soon as they are made and frame
        // the markers within this area.
        area = containmentArea;
        mapService.SetInMatchmakingView(true);
        // Disposing this leaves the matchmaking view and ends both subscriptions. LocationId keeps
        // its last value.
        return new CompositeDisposable(
            Disposable.Create(() => mapService.SetInMatchmakingView(false)),
            nakamaConnection
                .Match.ObserveOnMainThread()
                .Subscribe(match => LocationId = ReadLabel(match?.Label)?.LocationId),
            mapService
                .InMatchmakingView.CombineLatest(matchFound, (inView, found) => inView && !found)
                .DistinctUntilChanged()
                .CombineLatest(mapService.LocationMarkerData, (searching, markers) => searching ? markers : null)
                .WhereNotNull()
                .Subscribe(markers =>
                    CentreViewOnAll(markers.Where(marker => marker.LocationType == LocationType.Ranked))
                )
        );
    }

    public async Task PanToLocation(CancellationToken token)
    {
        // Begun at 10, the wait ends by 11 even without a label. Only the token breaks it off
        // earlier without a location.
        var giveUp = Time.Now + LabelWaitSeconds;
        await Wait.Until(() => LocationId is not null || Time.Now >= giveUp, token);
        if (TryMoveToLocation())
            return;

        // Reached when the label is late or its marker is not loaded. The second try may fail as
        // well, and then the view stays where it is and the caller carries on.
        await gameLocationService.RefreshLocations();
        TryMoveToLocation();
    }

    static MatchLabel? ReadLabel(string? text)
    {
        try
        {
            // No label gives null without a log entry, while malformed text is logged and also
            // gives null, which clears LocationId.
            return text is null ? null : JsonConvert.DeserializeObject<MatchLabel>(text);
        }
        catch (JsonException error)
        {
            GameLogger.Error($"Error deserializing match label {text}: {error}");
            return null;
        }
    }

    bool TryMoveToLocation()
    {
        var markers = mapService.GetLocationMarkerData().ToList();
        // The null check keeps an unknown location from matching a marker that has no
        // LocationData, since both ids would be null.
        var index = markers.FindIndex(marker => LocationId is not null && marker.LocationData?.Id == LocationId);
        if (index < 0)
            return false;

        mapService.SelectLocation(markers, index, changed: false, expand: false);
        // Passing the chosen marker alone replaces the set of ranked locations that was framed
        // during the search.
        CentreViewOnAll([markers[index]]);
        return true;
    }

    void CentreViewOnAll(IEnumerable<BaseLocationMarkerData> markers) =>
        mapService.SetContainedLocations([.. markers], area);
}
