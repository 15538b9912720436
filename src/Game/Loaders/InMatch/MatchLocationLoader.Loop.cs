using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

// The way out of the queue: one state at a time, each snapped or animated to its end before the next.
public sealed partial class MatchLocationLoader
{
    [Inject]
    INetworkTimeService networkTimeService = null!;

    readonly BehaviorSubject<GameModel?> currentModel = new(null);

    /// <summary>While a replay is paused or stepped, the last state that may be shown.</summary>
    readonly ReactiveProperty<int?> targetUpdateIndex = new();

    /// <summary>Where the screen resumes: earlier states are dropped, and this one is snapped once.</summary>
    int deltaSkipIndex;
    bool canSkip;
    bool setupFinished;
    bool showingState;
    int currentUpdateIndex;
    GameState? currentState;
    GameState? lastState;
    RoundCompletedMetric? currentRoundMetric;

    /// <summary>The match as the screen shows it now.</summary>
    public GameModel? CurrentModel => currentModel.Value;

    bool CanTakeState => pendingStates.TryPeek(out var next) && !(next.GameState.UpdateIndex > targetUpdateIndex.Value);

    async Task StateHandlerTask(CancellationToken token)
    {
        setupFinished = false;
        while (!token.IsCancellationRequested)
        {
            if (!TryTakeState(out var next))
            {
                await Wait.Until(() => CanTakeState || token.IsCancellationRequested);
                continue;
            }

            try
            {
                showingState = true;
                await HandleState(next, token);
            }
            catch (OperationCanceledException) when (token.IsCancellationRequested)
            {
                return;
            }
            catch (Exception exception)
            {
                if (testMode || token.IsCancellationRequested)
                    GameLogger.Exception(exception);
                else
                    HandleError(exception);
            }
            finally
            {
                showingState = false;
            }
        }
    }

    bool TryTakeState(out MatchState taken)
    {
        taken = default;
        if (!CanTakeState)
            return false;

        // Of a run of drag positions only the last is worth showing.
        do taken = pendingStates.Dequeue();
        while (pendingStates.TryPeek(out var next) && next.InputState.CardToDrag is not null);
        return true;
    }

    /// <summary>Not every update reaches the queue, so the next one to show may be more than one ahead.</summary>
    int NextUpdateIndex() =>
        pendingStates
            .Select(pending => pending.GameState.UpdateIndex)
            .FirstOrDefault(index => index > currentUpdateIndex, currentUpdateIndex + 1);

    async Task HandleState(MatchState next, CancellationToken token)
    {
        var state = next.GameState;
        currentUpdateIndex = state.UpdateIndex;
        var hurry = MustHurry(state);
        setupFinished |= state.SetupFinished;
        if (state.UpdateIndex < deltaSkipIndex)
            return;

        if (stages.Match is { FullscreenCardPausesState: true } && showingFullscreenCard.Value)
            await Wait.While(() => showingFullscreenCard.Value, token);
        if (currentState is { EndState: null } && state.EndState is not null)
            ftueService.UpdateFtueData().Forget();

        currentState = state;
        PredictStake(state);
        var model = CreateModel(state, next.InputState, out var game);
        currentModel.OnNext(game);

        var animated = await Show(model, state, hurry);
        token.ThrowIfCancellationRequested();

        // The end banner dismisses itself only at the end of its animation, and the way out depends on that.
        if (!animated)
            SimulateDismissEnding(state);

        await ShowFirstSightCards(token);
        TimeRound(game);
        if (!await PassFtueStage(game, token))
            return;

        lastState = state;
        matchService.SetLatestGameDeltaIndex(state.UpdateIndex);
    }

    /// <summary>Whether the states that wait behind this one leave no time to animate it.</summary>
    bool MustHurry(GameState state)
    {
        if (isReplay || pendingStates.Count == 0)
            return false;

        var newest = pendingStates.Last().GameState;
        if (surrendered && newest.EndState is not null && state.EndState is null)
        {
            GameLogger.Debug("MatchLocationLoader::StateHandlerTask Skipping until end because we surrendered");
            return true;
        }

        if (!StatePacing.IsShortOfTime(newest.Teams.ElementAtOrDefault(playerIndex), networkTimeService.Date))
            return false;

        GameLogger.Debug("MatchLocationLoader::StateHandlerTask Skipping until end because we have pending timer");
        return true;
    }

    void PredictStake(GameState state)
    {
        if (!staked || state.Teams.ElementAtOrDefault(playerIndex) is not { HasStaked: false } team)
            return;

        team.HasStaked = team.JustStaked = true;
        state.NextStake *= 2;
    }

    /// <summary>Puts a model on screen, and tells whether it got there by its animation.</summary>
    async Task<bool> Show(MatchScreenModel model, GameState state, bool hurry)
    {
        var index = state.UpdateIndex;
        var isSkipTarget = index == deltaSkipIndex && canSkip;
        if (index != 0 && setupFinished && !isSkipTarget && !hurry)
        {
            GameLogger.DebugFormat("MatchLocationLoader::StateHandlerTask Transitioning to state {0}", index);
            return await TransitionMatchModel(model);
        }

        canSkip &= !isSkipTarget;
        GameLogger.DebugFormat("MatchLocationLoader::StateHandlerTask Skipping to state {0}", index);
        SetMatchModel(model);
        await Wait.NextFrame();
        return false;
    }

    void SetMatchModel(MatchScreenModel model)
    {
        try
        {
            matchScreen?.Model = model;
        }
        catch (Exception exception) when (exception is not ClientException)
        {
            throw new MatchModelSetException(exception);
        }
    }

    async Task<bool> TransitionMatchModel(MatchScreenModel model)
    {
        try
        {
            if (matchScreen is not null)
                await matchScreen.TransitionToModel(model);
            return true;
        }
        catch (Exception exception)
        {
            // A transition that was cut short by the end of the scene has not failed.
            if (IsDestroyed)
                return false;

            GameLogger.Exception(new MatchModelTransitionException(exception));
            SetMatchModel(model);
            return false;
        }
    }

    void TimeRound(GameModel game)
    {
        var round = game.State.GetRoundNumberDisplayed();
        if (game.LastState?.GetRoundNumberDisplayed() == round)
            return;

        metricsService.StopTimer(currentRoundMetric);
        metricsService.StartTimer(currentRoundMetric = new(round));
    }
}
