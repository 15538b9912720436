namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>Whether the ranked leaderboard shows, and the player's own position on it.</summary>
public interface ILeaderboardService
{
    IObservable<bool> IsVisible { get; }

    /// <summary>Always the same object, published again after each change.</summary>
    IObservable<CachedLeaderboardRankings> LeaderboardRankings { get; }

    /// <summary>Rereads the feature flag and, at most once a minute for each board, the player's record.</summary>
    Task RefreshLeaderboardRanking(string? leaderboardId);

    /// <summary>Makes the next refresh of every board ask the server.</summary>
    void ResetCacheTimers();
}
