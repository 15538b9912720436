using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>Decides whether the leaderboard shows, and caches the player's own position on each board.</summary>
public sealed class LeaderboardService(IRankedService rankedService, INakamaConnection connection) : ILeaderboardService
{
    static readonly TimeSpan LeaderboardRefreshRateLimit = TimeSpan.FromSeconds(60);

    readonly BehaviorSubject<CachedLeaderboardRankings> cache = new(new());
    readonly BehaviorSubject<RankedLeaderboardConfig?> config = new(null);
    readonly ReactiveProperty<bool?> forcedVisibility = new();

    public IObservable<CachedLeaderboardRankings> LeaderboardRankings => cache;

    public IObservable<bool> IsVisible =>
        rankedService
            .RankedState.CombineLatest(
                config,
                forcedVisibility,
                (state, settings, forced) =>
                    forced ?? (settings is { Active: true } && state?.Rank >= settings.StartingRank)
            )
            .DistinctUntilChanged();

    /// <summary>A developer's override; when set, it alone decides.</summary>
    public bool? ForcedVisibility
    {
        get => forcedVisibility.Value;
        set
        {
            if (value == forcedVisibility.Value)
                return;

            forcedVisibility.Value = value;
            UpdateLeaderboardVisibility().Forget();
        }
    }

    public async Task RefreshLeaderboardRanking(string? leaderboardId)
    {
        UpdateLeaderboardVisibility().Forget();
        if (string.IsNullOrEmpty(leaderboardId) || IsFresh(leaderboardId))
            return;

        try
        {
            var record = await connection.GetOwnLeaderboardRecord(leaderboardId);
            cache.Value.Rankings[leaderboardId] = new()
            {
                HasRanking = record is not null,
                Rank = record?.Rank,
                Score = record?.Score,
                LastRefreshTime = Time.UtcNow,
            };
            cache.OnNext(cache.Value);
        }
        catch (LeaderboardNotFound)
        {
            // Nothing is cached, so the next refresh asks again.
        }
    }

    public void ResetCacheTimers()
    {
        foreach (var ranking in cache.Value.Rankings.Values)
            ranking.LastRefreshTime = DateTime.MinValue;

        cache.OnNext(cache.Value);
    }

    bool IsFresh(string leaderboardId) =>
        Time.UtcNow - cache.Value.Rankings.GetValueOrDefault(leaderboardId)?.LastRefreshTime
        < LeaderboardRefreshRateLimit;

    async Task UpdateLeaderboardVisibility()
    {
        if (await connection.GetFlag("RankedLeaderboardConfig") is { } flag)
            config.OnNext(WireJson.Read<RankedLeaderboardConfig>(flag.Value));
    }
}
