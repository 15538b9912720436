using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// What the screen has yet to show: the server's states, each with the player's planned turn laid over it. The newest
/// joins again whenever the plan, the player's input or the tutorial changes the look of it.
/// </summary>
public sealed class MatchStateQueue(BehaviorSubject<PlayerTeams> teams, PlannedTurn plan, MatchStake stake)
    : IDisposable
{
    readonly Queue<MatchLocationLoader.MatchState> waiting = new();
    readonly CompositeDisposable disposables = [];

    /// <summary>While a replay is paused or stepped, the last update that may be shown.</summary>
    readonly ReactiveProperty<int?> pausedAt = new();

    /// <summary>What the plan makes of <see cref="ServerState"/>.</summary>
    GameState? plannedState;
    bool hasStarted;
    bool endingDismissed;
    int takenIndex;

    /// <summary>What the server sent last, or the state that stands in for it since the player answered it.</summary>
    public GameState? ServerState { get; private set; }
    public InputState Input { get; private set; } = new();
    public IEnumerable<GameState> Waiting => waiting.Select(state => state.GameState);
    public IObservable<bool> IsPlaying => pausedAt.Select(index => index is null);
    public bool CanTake => waiting.TryPeek(out var next) && !(next.GameState.UpdateIndex > pausedAt.Value);

    public bool TryTake(out MatchLocationLoader.MatchState taken)
    {
        taken = default;
        if (!CanTake)
            return false;

        // Of a run of drag positions only the last is worth showing.
        do taken = waiting.Dequeue();
        while (waiting.TryPeek(out var next) && next.InputState.CardToDrag is not null);

        hasStarted = true;
        takenIndex = taken.GameState.UpdateIndex;
        stake.Predict(taken.GameState, teams.Value.PlayerIndex);
        return true;
    }

    /// <summary>Takes the server's next state, or one that stands in for its last, such as to show a pick as made.</summary>
    public void Replace(GameState state)
    {
        ServerState = state;
        Reassess();
    }

    public void Show(InputState input)
    {
        Input = input;
        ShowAgain();
    }

    public void ShowAgain()
    {
        if (plannedState is not null)
            waiting.Enqueue(new(plannedState, Input));
    }

    /// <summary>Shows the match as over and its result as read. False if it was already.</summary>
    public bool TryDismissEnding()
    {
        if (endingDismissed || ServerState is null)
            return false;

        endingDismissed = true;
        Replace(WithEndingDismissed(ServerState));
        return true;
    }

    public void TogglePause() => pausedAt.Value = pausedAt.Value is null ? takenIndex : null;

    /// <summary>Not every update reaches the queue, so the next one to show may be more than one ahead.</summary>
    public void Step() =>
        pausedAt.Value = Waiting
            .Select(state => state.UpdateIndex)
            .FirstOrDefault(index => index > takenIndex, takenIndex + 1);

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Follow(IMatchService matchService, IFtueService ftueService)
    {
        matchService.GameState.WhereNotNull().ObserveOnMainThread().Subscribe(Admit).AddTo(disposables);
        plan.Changed.Merge(ftueService.CompletedMatchStages.AsUnit())
            .Merge(stake.Changed.ObserveOnMainThread())
            .Subscribe(_ => Reassess())
            .AddTo(disposables);
    }

    void Admit(GameState state)
    {
        state = plan.Follow(state, teams.Value.PlayerIndex);

        // It has none of the turn's cards: the screen keeps the plan until the server moves on. Only the stake may change.
        if (
            hasStarted
            && state is { EndState: null, InputRequired: { } request }
            && request.Payloads.GetValueOrDefault(teams.Value.PlayerIndex) is { Complete: true }
        )
        {
            if (ServerState is { } kept && kept.NextStake != state.NextStake)
                Replace(WithStakeOf(state, kept));
            return;
        }

        Replace(endingDismissed ? WithEndingDismissed(state) : state);
    }

    void Reassess()
    {
        if (ServerState is null)
            return;

        var planned = plan.LayOver(ServerState, teams.Value.PlayerIndex);
        if (planned == plannedState)
            return;

        plannedState = planned;
        ShowAgain();
    }

    static GameState WithStakeOf(GameState raised, GameState state)
    {
        var copy = state.Clone();
        (copy.CurrentStake, copy.NextStake) = (raised.CurrentStake, raised.NextStake);
        foreach (var (team, raisedTeam) in copy.Teams.Zip(raised.Teams))
            (team.HasStaked, team.JustStaked) = (raisedTeam.HasStaked, raisedTeam.JustStaked);
        return copy;
    }

    static GameState WithEndingDismissed(GameState state)
    {
        var copy = state.Clone();
        copy.EndState?.Dismissed = true;
        return copy;
    }
}
