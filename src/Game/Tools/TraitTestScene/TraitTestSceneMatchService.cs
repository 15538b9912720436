/*
 * Stands in for the match connection with values held in memory. SetGameState feeds a subject from
 * which the state, the location and the end check are read, while streams such as MatchId and
 * PlayerTeams give a fixed value. Picks and turns are refused through the error path, requests
 * such as emotes complete without effect, and calls that the scene has no data for throw.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>A match without a server: it publishes the states that it is handed, and refuses the player's moves.</summary>
public sealed class TraitTestSceneMatchService : Component, IMatchService
{
    public const string FakeMatchId = "Trait Test Scene";
    public const string FakeMatchLabel = "{}";

    /// <summary>
    /// Holds null until the first SetGameState. A new subscriber at once gets the latest value, so
    /// it must expect null.
    /// </summary>
    readonly BehaviorSubject<GameState?> gameState = new(null);
    /// <summary>
    /// Keeps no value, so a subscriber misses the indexes sent before it joined.
    /// </summary>
    readonly Subject<int> latestGameDeltaIndex = new();

    public bool IsReplay => false;
    public IObservable<string?> Location =>
        gameState.WhereNotNull().Select(state => state.StaticGameState?.Location).DistinctUntilChanged();
    public IObservable<MatchStartOptions> MatchStartOptions =>
        Observable.Return(new MatchStartOptions(FakeMatchId, -1));
    public IObservable<string?> MatchId => Observable.Return(FakeMatchId);
    public IObservable<GameState?> GameState => gameState;
    public IObservable<PlayerTeams?> PlayerTeams => Observable.Return(new PlayerTeams(0, 1));
    public IObservable<IReadOnlyList<int>> ConnectedPlayers => Observable.Return<IReadOnlyList<int>>([0, 1]);
    public IObservable<Unit> Surrendered => Observable.Never<Unit>();
    /// <summary>
    /// Unlike Observable.Return, this stream stays open after its single value.
    /// </summary>
    public IObservable<bool> Staked { get; } = new BehaviorSubject<bool>(false);
    public IObservable<int> LatestGameDeltaIndex => latestGameDeltaIndex;
    public IObservable<Emote?> LastOpponentEmote => Observable.Return<Emote?>(null);
    public IObservable<bool> OpponentMuted => Observable.Return(false);
    public IObservable<string?> MatchLabel => Observable.Return(FakeMatchLabel);

    /// <summary>Publishes the state in the next frame.</summary>
    public async Task SetGameState(GameState newState)
    {
        // Subscribers are called within OnNext, so they have received the state by the time the
        // returned task completes.
        await Wait.NextFrame();
        gameState.OnNext(newState);
    }

    public GameState? GetCurrentGameState() => gameState.Value;

    public bool HasEndState() => gameState.Value?.EndState is not null;

    public void SetLatestGameDeltaIndex(int index) => latestGameDeltaIndex.OnNext(index);

    public Task<int> SetDeltaStoreActive(bool active) => Task.FromResult(0);

    public Task ConcedeGame(Action? onError = null) => Refuse(onError);

    public Task PickCards(string? inputId, IEnumerable<CardReference> cards, Action? onError = null) => Refuse(onError);

    public Task PickSlots(string? inputId, IEnumerable<string> slotIds, Action? onError = null) => Refuse(onError);

    /// <summary>
    /// The refusal travels as an error on the stream, since this call takes no callback.
    /// </summary>
    public IObservable<Unit> FullTurn(string? inputId, IEnumerable<SingleAction> actions) =>
        Observable.Throw<Unit>(new InputInvalid("trait test scene"));

    public Task FullTurnBackup(string? inputId, IEnumerable<SingleAction> actions, Action? onRefused = null) =>
        Refuse(onRefused);

    public SingleAction[]? LodgedTurn(string? inputId) => null;

    public Task Disconnect() => Task.CompletedTask;

    public Task SendEmote(Emote emote, int roundNumber) => Task.CompletedTask;

    public Task SendTimeRemainingRequest() => Task.CompletedTask;

    public Task PerformStake(Action? onError = null) => Task.CompletedTask;

    public Task AcknowledgeStake() => Task.CompletedTask;

    public Task RequestTime(float amountSeconds) => Task.CompletedTask;

    public void ToggleMuteOpponent() { }

    public void RequestDiffSend() { }

    public void LoadStatePatchMessage(StatePatchMessage? message) => throw NoPlaceFor("patches");

    public void SetReplay(bool isReplay) => throw NoPlaceFor("replays");

    public int GetUserTeam() => throw NoPlaceFor("user");

    /// <summary>
    /// The task completes successfully even though the move is refused, so a caller learns of it
    /// only through the callback, which runs before this returns.
    /// </summary>
    static Task Refuse(Action? onError)
    {
        onError?.Invoke();
        return Task.CompletedTask;
    }

    static NotImplementedException NoPlaceFor(string what) => new($"The trait test scene has no {what}.");
}
