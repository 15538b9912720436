/*
 * Finds stored matches and plays one on the match screen. StartReplay reads a match's text from
 * storage and hands it to StartLoadedReplay, which publishes the parsed data and opens the match
 * route; LeaveReplay publishes null again. The current replay sits in a BehaviorSubject, so a
 * screen that subscribes late still receives it.
 */
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Replay;

/// <summary>Loads a stored match and opens the match screen on it.</summary>
public sealed class ReplayService : IReplayService, IDisposable
{
    public const string ReplayCollection = "replay_data";
    const string NodeSuffix = ".nakama";

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    INavigationService navigationService = null!;

    readonly BehaviorSubject<ReplayData?> replayData = new(null);

    public IObservable<ReplayData?> ReplayData => replayData;

    /// <summary>Plays a stored match as the team of index <paramref name="perspective"/> saw it.</summary>
    public async Task StartReplay(string? matchId, int perspective)
    {
        if (string.IsNullOrEmpty(matchId))
        {
            GameLogger.Error("can not search for replay, match id is null");
            return;
        }

        // Stored keys carry the suffix but callers may omit it: "abc" becomes "abc.nakama", while
        // an id that already contains it is left alone.
        if (!matchId.Contains(NodeSuffix, StringComparison.Ordinal))
            matchId += NodeSuffix;
        // A missing object and one without text both fail this pattern, so they are logged and no
        // screen opens.
        if (await nakamaConnection.GetStorageObject(ReplayCollection, matchId, isUser: false) is { Value: { } text })
            StartLoadedReplay(text, perspective);
        else
            GameLogger.Error("can not find replay " + matchId);
    }

    public void StartLoadedReplay(string text, int perspective)
    {
        // Published before the push, so that the match screen finds the replay already there when
        // it opens.
        replayData.OnNext(JsonConvert.DeserializeObject<ReplayData>(text));
        navigationService.PushState(
            Routes.Match,
            new Parameters { [Consts.NavigationParams.IsReplay] = true, [Consts.NavigationParams.TeamID] = perspective }
        );
    }

    /// <summary>Searches the stored matches; the newest comes first.</summary>
    public async Task<FindReplayResult[]> FindReplays(FindReplayRequest request)
    {
        var reply = await nakamaConnection.SendRpc("find_replay", JsonConvert.SerializeObject(request));
        var results = JsonConvert.DeserializeObject<FindReplayResponse>(reply)?.Results ?? [];
        // A null time compares lower than any date, so matches without a creation time come last.
        return [.. results.OrderByDescending(result => result.CreateTime)];
    }

    public void LeaveReplay() => replayData.OnNext(null);

    public void Dispose() => replayData.OnCompleted();
}
