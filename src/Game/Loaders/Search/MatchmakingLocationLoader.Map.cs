/*
 * Moves the map by two inputs: the label of the current match, from which FollowMatchLabel fills
 * LocationId, and matchFound, which ends the framing of ranked markers. PanToLocation, awaited
 * before the match opens, then looks for the marker whose id equals LocationId. It relies on the
 * label subscription, without which LocationId stays null.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Loaders;

// Steers the map behind the screen: over all ranked locations while searching, then to that of the match.
public sealed partial class MatchmakingLocationLoader
{
    const float LabelWaitSeconds = 1;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IGameLocationService gameLocationService = null!;

    /// <summary>Where the joined match is played.</summary>
    public string? LocationId { get; private set; }

    void FollowMatchLabel() =>
        nakamaConnection
            .Match.ObserveOnMainThread()
            .Subscribe(match => LocationId = ReadLabel(match?.Label)?.LocationId)
            .AddTo(this);

    /// <summary>
    /// Gives null for a missing or malformed label, so a bad one leaves LocationId null instead of
    /// ending the subscription with an error.
    /// </summary>
    static MatchLabel? ReadLabel(string? text)
    {
        try
        {
            return text is null ? null : JsonConvert.DeserializeObject<MatchLabel>(text);
        }
        catch (JsonException error)
        {
            GameLogger.Error($"Error deserializing match label {text}: {error}");
            return null;
        }
    }

    /// <summary>
    /// Not searching is mapped to null and dropped, so marker updates after a match is found no
    /// longer pull the view away from its location.
    /// </summary>
    void FrameRankedLocationsWhileSearching() =>
        mapService
            .InMatchmakingView.CombineLatest(matchFound, (inView, found) => inView && !found)
            .DistinctUntilChanged()
            .CombineLatest(mapService.LocationMarkerData, (searching, markers) => searching ? markers : null)
            .WhereNotNull()
            .Subscribe(markers => CentreViewOnAll(markers.Where(marker => marker.LocationType == LocationType.Ranked)))
            .AddTo(this);

    void CentreViewOnAll(IEnumerable<BaseLocationMarkerData> markers) =>
        mapService.SetContainedLocations([.. markers], locationContainmentArea);

    async Task PanToLocation()
    {
        var giveUp = Time.Now + LabelWaitSeconds;
        await Wait.Until(() => LocationId is not null || Time.Now >= giveUp, DestroyToken);
        if (TryMoveToLocation())
            return;

        // The label may be late or the marker not loaded yet. One refresh and a second try follow,
        // and if that fails too the match begins without the move.
        await gameLocationService.RefreshLocations();
        TryMoveToLocation();
    }

    bool TryMoveToLocation()
    {
        var markers = mapService.GetLocationMarkerData().ToList();
        // A marker without LocationData has a null id, which would equal a null LocationId if that
        // were not ruled out first.
        var index = markers.FindIndex(marker => LocationId is not null && marker.LocationData?.Id == LocationId);
        if (index < 0)
            return false;

        mapService.SelectLocationAndMove(markers, index, changed: false, expand: false, instant: false);
        CentreViewOnAll([markers[index]]);
        return true;
    }
}
