/*
 * Turns locations and chronicles into the flat list of markers from which the map selects by
 * index. Build maps the locations first, then picks the chronicles to show and adds two markers
 * for each: the chronicle's own and that of one level. It keeps no state between calls and takes
 * the time as an argument, so that a single moment decides the whole list.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>Makes the map's markers: one for each location that shows, then a pair for each chronicle.</summary>
public sealed class LocationMarkerBuilder(IChronicleService chronicleService, IBundleService bundleService)
{
    public List<BaseLocationMarkerData> Build(
        IEnumerable<LocationData> locations,
        IReadOnlyCollection<ChronicleData> chronicles,
        IReadOnlyDictionary<string, ChronicleProgress> progressById,
        IReadOnlyDictionary<string, int> lastViewedLives,
        DateTime now
    )
    {
        // MarkerOf gives null for hidden and chronicle locations, and OfType drops those nulls.
        var markers = locations.Select(MarkerOf).OfType<BaseLocationMarkerData>().ToList();
        foreach (var chronicle in ChroniclesToShow(chronicles, now))
        {
            var progress = progressById.GetValueOrDefault(chronicle.Id) ?? new();
            // Null must stay distinct from zero: with 3 lives available and no earlier view no
            // slot animates, while an earlier view of 0 animates all three.
            int? viewedLives = lastViewedLives.TryGetValue(chronicle.Id, out var lives) ? lives : null;
            markers.Add(ChronicleMarker(chronicle, progress, viewedLives, now));
            // Both markers carry the same location id, so of the two a search by id finds the
            // chronicle's own, because it is added first.
            markers.Add(NodeMarker(chronicle, progress));
        }
        return markers;
    }

    static BaseLocationMarkerData? MarkerOf(LocationData location) =>
        location.VisibilityType switch
        {
            VisibilityType.Dormant => new DormantLocationMarkerData(location),
            VisibilityType.Ranked => new RankedLocationMarkerData(location),
            VisibilityType.PointOfInterest => new POILocationMarkerData(location),
            _ => null,
        };

    /// <summary>Those that are running, or else the next one to start.</summary>
    static IEnumerable<ChronicleData> ChroniclesToShow(IReadOnlyCollection<ChronicleData> chronicles, DateTime now) =>
        chronicles.Any(chronicle => chronicle.IsActive(now))
            ? chronicles.Where(chronicle => chronicle.IsActive(now))
            : chronicles
                .Where(chronicle => !chronicle.HasStarted(now) && !chronicle.HasFinished(now))
                .OrderBy(chronicle => chronicle.StartTime)
                .Take(1);

    /// <summary>
    /// An unclaimed reward goes before play: the node then stands at the level that owes it instead
    /// of at NextLevel.
    /// </summary>
    static ChronicleNodeMarkerData NodeMarker(ChronicleData chronicle, ChronicleProgress progress) =>
        chronicle.GetUnclaimedRewardLevel(progress.NextLevel, progress.ClaimedLevel) is { } unclaimed
            ? new(chronicle, unclaimed, NodeState.Claimable)
            : new(chronicle, progress.NextLevel, NodeState.Playable);

    ChronicleLocationMarkerData ChronicleMarker(
        ChronicleData chronicle,
        ChronicleProgress progress,
        int? viewedLives,
        DateTime now
    )
    {
        var reward = chronicle
            .GetDisplayRewardForLevel(progress.NextLevel, progress.ClaimedLevel, bundleService)
            .ToBundleRewardItem();
        // The constructor has already copied the location's values, so this initialiser adds only
        // what depends on the player's progress.
        return new(chronicle, chronicle.HasStarted(now))
        {
            LivesRegenTimeRemainingModel = LivesCountdown(chronicle),
            LivesContainerModel = new(chronicle.GetLivesRemaining(progress), chronicle.Lives.MaximumLives, viewedLives),
            LevelName = $"{progress.NextLevel}",
            RewardVisualModel = reward is null ? null : new(reward),
        };
    }

    TimeRemainingModel LivesCountdown(ChronicleData chronicle)
    {
        if (chronicle.GetNextRefresh() is not { } refresh)
            return new();

        // A serial refresh counts as one life, any other kind as the full row: with a maximum of
        // 5, NumLives is 1 or 5.
        var livesGained = chronicle.Lives.RefreshType == RefreshType.Serial ? 1 : chronicle.Lives.MaximumLives;
        return new(start: null, refresh, additionalParams: new() { ["NumLives"] = livesGained })
        {
            OnFinished = () => chronicleService.UpdateChronicleProgress(chronicle.Id).Forget(),
        };
    }
}
