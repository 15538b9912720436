using System.Globalization;

namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>The player's own record on one board.</summary>
public sealed class CachedLeaderboardRanking
{
    public bool HasRanking { get; init; }
    public string? Rank { get; init; }
    public string? Score { get; init; }
    public DateTime LastRefreshTime { get; set; }
}

/// <summary>The player's records on the boards read so far.</summary>
public sealed class CachedLeaderboardRankings
{
    public Dictionary<string, CachedLeaderboardRanking> Rankings { get; } = [];

    public int? GetRanking(string? leaderboardId) =>
        leaderboardId is not null
        && Rankings.GetValueOrDefault(leaderboardId) is { HasRanking: true } cached
        && int.TryParse(cached.Rank, CultureInfo.InvariantCulture, out var rank)
            ? rank
            : null;
}
