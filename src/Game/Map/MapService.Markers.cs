/*
 * Keeps the marker list current. SetLocationData joins the locations, the chronicle streams, the
 * hard selection and a refresh signal, and news from any of them builds a list that is posted to
 * the main thread. Publish then sets a timer for the next start or end time, restores the
 * selection if need be and sends the list out. When the timer fires, refreshSignal starts the next
 * round.
 */
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Map;

public sealed partial class MapService
{
    [Inject]
    INetworkTimeService networkTimeService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    IGameLocationService gameLocationService = null!;

    readonly BehaviorSubject<Unit> refreshSignal = new(Unit.Default);
    readonly SerialDisposable pipeline = new();
    readonly SerialDisposable refreshTimer = new();

    /// <summary>
    /// SetLocationData resets lastMarkerCount but not this, so the fallback to a ranked marker gets
    /// one chance in the service's life.
    /// </summary>
    bool firstLoad = true;
    int lastMarkerCount;

    public void SetLocationData()
    {
        var builder = new LocationMarkerBuilder(chronicleService, bundleService);
        var running = new CompositeDisposable();
        (pipeline.Disposable, lastMarkerCount) = (running, 0);

        // Handling a list may select a marker, and the selection is an input: the queue keeps that from recursing.
        Observable
            .CombineLatest(
                gameLocationService.Locations,
                chronicleService.Chronicles,
                chronicleService.ChronicleProgress,
                chronicleService.LastViewedLives,
                hardSelection,
                refreshSignal,
                (locations, chronicles, progress, viewedLives, _, _) =>
                    builder.Build(locations, chronicles.Values, progress, viewedLives, networkTimeService.Date)
            )
            .Subscribe(markers =>
                MainThread.Post(() =>
                {
                    // A list may still be queued when a later SetLocationData or Dispose ends its
                    // run, and must then be dropped.
                    if (!running.IsDisposed)
                        Publish(markers);
                })
            )
            .AddTo(running);
    }

    void Publish(List<BaseLocationMarkerData> markers)
    {
        // Locations start out empty, and an empty list must not use up firstLoad.
        if (markers.Count > 0)
        {
            ScheduleRefresh(markers);
            // A selection made here brings the pipeline round again, but then with an equal count
            // and an index of at least 0, so the loop ends.
            if (markers.Count != lastMarkerCount || hardSelection.Value < 0)
                RestoreSelection(markers);
        }
        markerList.OnNext(markers);
    }

    void ScheduleRefresh(List<BaseLocationMarkerData> markers)
    {
        var now = networkTimeService.Date;
        // Null times fail the comparison, and Min of nothing is null, which clears the timer. At
        // 12:00, times of 11:00, 14:00 and 18:00 give a wait of two hours.
        var nextChange = markers
            .SelectMany(marker => new[] { marker.StartTime, marker.EndTime })
            .Where(time => time > now)
            .Min();
        refreshTimer.Disposable = nextChange is { } due
            ? Streams.Timer(due - now).Subscribe(_ => refreshSignal.OnNext(Unit.Default))
            : null;
    }

    void RestoreSelection(List<BaseLocationMarkerData> markers)
    {
        var isFirst = firstLoad;
        (firstLoad, lastMarkerCount) = (false, markers.Count);

        var storedId = Application.Current.Preferences.GetString(SelectedLocationKey);
        var stored = markers.FindIndex(marker => marker.LocationData.Id == storedId);
        if (stored >= 0)
            SelectLocation(markers, stored, changed: true, expand: false);
        else if (
            isFirst && markers.FindIndex(marker => marker.LocationType == LocationType.Ranked) is >= 0 and var ranked
        )
            SelectLocation(markers, ranked, changed: true, expand: false);
    }
}
