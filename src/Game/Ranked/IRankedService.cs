namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The ranked ladder and the player's place on it. Each stream gives null until it is known.</summary>
public interface IRankedService
{
    int RankLevel { get; }
    IObservable<RankInfo?> RankInfo { get; }
    IObservable<RankedState?> RankedState { get; }
    IObservable<NextRankInfo?> NextRankInfo { get; }
    IObservable<RankedConfig?> RankedConfig { get; }
    IObservable<List<int>> ClaimedMilestoneIndexes { get; }

    /// <summary>The rank change that no screen has shown yet.</summary>
    RankChangeNotificationContent? RankChange { get; }

    IObservable<RankChangeNotificationContent> RankChangeObservable { get; }

    /// <summary>The pending rank change has been shown: it is deleted on the server and forgotten.</summary>
    Task CompleteRankChangeNotification();

    Task UpdateRankedState();

    Task<RankInfo?> GetRankInfoOfUser(string userId, CancellationToken token = default);

    RankInfo? GetRankInfo(int rank);

    /// <summary>Whether the pending rank change reached a new milestone.</summary>
    bool HasNewRewards();

    Task ClaimRewards();
}
