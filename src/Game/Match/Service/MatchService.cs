/*
 * Turns the connection's messages and the replay data into observable match state. Initialise
 * builds the patch queue and the turn sender before it subscribes to the connection, because the
 * handlers use the queue. Every state the queue builds goes into gameStateSubject, which is also
 * what the turn sender watches. Joining another match or loading a replay runs through
 * PrepareForMatch, which clears the old match before the replay's patches are loaded.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The match session. One instance serves every match, and resets itself between them.</summary>
public sealed partial class MatchService : IMatchService, IDisposable
{
    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IReplayService replayService = null!;

    [Inject]
    AIEmoteConfigs aIEmoteConfigs = null!;

    /// <summary>
    /// Holds the latest state for late subscribers and for the synchronous getters. Null means that
    /// there is no state yet, or no match.
    /// </summary>
    readonly BehaviorSubject<GameState?> gameStateSubject = new(null);
    readonly BehaviorSubject<PlayerTeams?> playerTeams = new(null);
    readonly BehaviorSubject<Dictionary<string, int>?> userIdToTeamIndex = new(null);
    readonly BehaviorSubject<IReadOnlyList<int>> connectedTeams = new([]);
    readonly BehaviorSubject<Emote?> lastOpponentEmote = new(null);
    readonly BehaviorSubject<bool> opponentMuted = new(false);
    readonly BehaviorSubject<bool> staked = new(false);
    /// <summary>
    /// Keeps no value, unlike the subjects above: a late subscriber sees only the next index.
    /// </summary>
    readonly Subject<int> latestGameDeltaIndex = new();
    readonly Subject<Unit> surrendered = new();
    readonly CompositeDisposable disposables = [];

    /// <summary>
    /// Both stay null until Initialise has run.
    /// </summary>
    StatePatchQueue patches = null!;
    TurnSender turns = null!;

    // While this is set, the messages of other matches are dropped.
    volatile string? curMatchId;

    public bool IsReplay { get; private set; }
    public IObservable<GameState?> GameState => gameStateSubject;
    /// <summary>
    /// Many states share one location, so repeats are held back. It is null while there is no
    /// static state.
    /// </summary>
    public IObservable<string?> Location =>
        gameStateSubject.Select(state => state?.StaticGameState?.Location).DistinctUntilChanged();
    public IObservable<MatchStartOptions> MatchStartOptions => Observable.Never<MatchStartOptions>();
    public IObservable<string?> MatchId => nakamaConnection.Match.Select(match => match?.Id);
    public IObservable<string?> MatchLabel => nakamaConnection.Match.Select(match => match?.Label);
    public IObservable<PlayerTeams?> PlayerTeams => playerTeams;
    public IObservable<IReadOnlyList<int>> ConnectedPlayers => connectedTeams;
    public IObservable<Unit> Surrendered => surrendered;
    public IObservable<bool> Staked => staked;
    public IObservable<int> LatestGameDeltaIndex => latestGameDeltaIndex;
    public IObservable<Emote?> LastOpponentEmote => lastOpponentEmote;
    public IObservable<bool> OpponentMuted => opponentMuted;

    [Inject]
    void Initialise()
    {
        turns = new TurnSender(nakamaConnection, gameStateSubject);
        patches = new StatePatchQueue(nakamaConnection).AddTo(disposables);
        patches.States.Subscribe(gameStateSubject.OnNext).AddTo(disposables);

        nakamaConnection.BeforeMatchJoin += OnBeforeMatchJoin;
        Disposable.Create(() => nakamaConnection.BeforeMatchJoin -= OnBeforeMatchJoin).AddTo(disposables);
        // Nothing is received until there is both a message and a user id, as CombineLatest needs
        // a value from each.
        nakamaConnection
            .MatchState.CombineLatest(nakamaConnection.UserId)
            .Subscribe(latest => ReceiveMatchState(latest.First, latest.Second))
            .AddTo(disposables);
        nakamaConnection.Match.Subscribe(OnMatchChanged).AddTo(disposables);
        nakamaConnection.Returned().Subscribe(_ => Resume()).AddTo(disposables);
        replayService.ReplayData.Subscribe(OnReplayChanged).AddTo(disposables);

        // Published again once things have settled, in case the two threads' updates crossed.
        var present = nakamaConnection.MatchPresences.CombineLatest(userIdToTeamIndex, PresentTeams);
        present.Subscribe(connectedTeams.OnNext).AddTo(disposables);
        present.DebounceFrames(1).Subscribe(connectedTeams.OnNext).AddTo(disposables);

        // Skip drops the initial false that the subject replays, so subscribing sends nothing. The
        // debounce then sends only the last choice: on, off and on again within a second goes out
        // as a single on.
        opponentMuted.Skip(1).Debounce(TimeSpan.FromSeconds(1)).Subscribe(SendMuted).AddTo(disposables);
    }

    public GameState? GetCurrentGameState() => gameStateSubject.Value;

    public bool HasEndState() => gameStateSubject.Value?.EndState is not null;

    /// <summary>
    /// Gives -1 until the teams are known.
    /// </summary>
    public int GetUserTeam() => playerTeams.Value?.PlayerIndex ?? -1;

    public void SetReplay(bool isReplay) => IsReplay = isReplay;

    public void SetLatestGameDeltaIndex(int index) => latestGameDeltaIndex.OnNext(index);

    /// <summary>
    /// Only fills the cache. Patches older than the next expected index are ignored, and for a
    /// repeated index the first one stays. They are applied once the queue is active.
    /// </summary>
    public void LoadStatePatchMessage(StatePatchMessage? message) => patches.Load(message);

    /// <summary>
    /// Activating applies the cached patches in order and gives the index of the last one applied:
    /// 2 after patches 0 to 2, or -1 if none was. Deactivating gives 0.
    /// </summary>
    public Task<int> SetDeltaStoreActive(bool active) => patches.SetActive(active);

    /// <summary>
    /// The first press is only counted. From the second without a newly applied patch, the server
    /// is asked for patches from the next expected index, and from the fourth an error is logged
    /// too.
    /// </summary>
    public void RequestDiffSend() => patches.CountEndTurnPress();

    public async Task Disconnect()
    {
        // Comes before the await, as the reset also deactivates the queue and so stops patches
        // from being applied while the match is being left.
        ForgetPatches();

        // The server takes a player who has lost the connection out of the match by itself.
        if (nakamaConnection.Connected.Current())
            await nakamaConnection.LeaveMatch();
        else
            nakamaConnection.SetMatchAside(this);
    }

    public void Dispose()
    {
        GameLogger.Info("MatchService:Cleanup - cleaning up the delta store");
        // Ends the queue, the subscriptions and the BeforeMatchJoin handler together, as
        // Initialise put them all in here.
        disposables.Dispose();
    }

    /// <summary>
    /// A null id always counts as a new match. On a rejoin staked keeps its value, so a stake
    /// already made is confirmed again.
    /// </summary>
    void OnBeforeMatchJoin(string? matchId)
    {
        // Rejoining the same match keeps its patches, so that only the missed ones are played.
        if (matchId is null || matchId != curMatchId)
            PrepareForMatch(matchId);
        else if (staked.Value)
            ConfirmStake().Forget();
    }

    void OnMatchChanged(IMatch? match)
    {
        curMatchId = match?.Id;
        if (match is not null)
            return;

        // Cleared only when the match goes away; a change to another match leaves the clearing to
        // PrepareForMatch.
        opponentMuted.OnNext(false);
        lastOpponentEmote.OnNext(null);
        gameStateSubject.OnNext(null);
    }

    void OnReplayChanged(ReplayData? replay)
    {
        curMatchId = replay?.MatchId;
        if (replay is null)
            return;

        // Must come before the load, since it empties the patch cache. It also sets IsReplay to
        // false, so SetReplay(true) has to follow it to last.
        PrepareForMatch(replay.MatchId);
        LoadStatePatchMessage(replay.StatePatchMessage);
    }

    void PrepareForMatch(string? matchId)
    {
        GameLogger.Info("Preparing for match...");

        // Taken now, as the match's first messages reach the socket's thread before the join's answer is seen.
        curMatchId = matchId;
        IsReplay = false;
        staked.OnNext(false);
        gameStateSubject.OnNext(null);
        (debugBytesReceived, debugStatesReceived) = (0, 0);
        ForgetPatches();
    }

    void ForgetPatches()
    {
        // Besides clearing, Reset connects the queue's States to its store, so no state is
        // published before the first call.
        patches.Reset();
        latestGameDeltaIndex.OnNext(0);
    }

    /// <summary>
    /// Gives team indices in the order of the dictionary, and an empty list while the teams are
    /// unknown. With a in team 0 and b in team 1, the presence of b alone gives [1]. Users without
    /// a team are left out.
    /// </summary>
    static IReadOnlyList<int> PresentTeams(IReadOnlyList<IUserPresence> presences, Dictionary<string, int>? teams) =>
        [
            .. (teams ?? [])
                .Where(team => presences.Any(presence => presence.UserId == team.Key))
                .Select(team => team.Value),
        ];
}
