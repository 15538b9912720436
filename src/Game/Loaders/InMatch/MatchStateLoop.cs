using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Takes the waiting states to the screen, one at a time, and each to its end before the next.</summary>
sealed class MatchStateLoop(
    MatchScreenViewModel? screen,
    MatchStateQueue states,
    StatePacing pacing,
    MatchModels models,
    IObserver<GameModel?> shown,
    InspectedCard openCard,
    FirstSightCards firstSightCards,
    MatchEnding ending,
    RoundTimer rounds,
    TutorialGate tutorial
)
{
    /// <summary>The name under which the log has always told what the loop does.</summary>
    public const string LogName = "MatchLocationLoader::StateHandlerTask";

    [Inject]
    IMatchService matchService = null!;

    /// <summary>What was on screen before.</summary>
    GameState? previousState;

    /// <summary>A state that fails is logged and passed over, and does not end the loop.</summary>
    public bool IsTest { get; init; }
    public bool IsShowing { get; private set; }

    /// <summary>Runs until the player leaves the match.</summary>
    public async Task StateHandlerTask(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            if (!states.TryTake(out var next))
            {
                await Wait.Until(() => states.CanTake || token.IsCancellationRequested);
                continue;
            }

            try
            {
                IsShowing = true;
                if (!await Show(next, token))
                    return;
            }
            catch (Exception exception) when (IsTest && !token.IsCancellationRequested)
            {
                GameLogger.Exception(exception);
            }
            finally
            {
                IsShowing = false;
            }
        }
    }

    /// <summary>False when the player has left the match for a cut-scene.</summary>
    async Task<bool> Show(MatchLocationLoader.MatchState next, CancellationToken token)
    {
        var state = next.GameState;
        if (pacing.IsPast(state))
            return true;

        await openCard.UntilRead(token);
        var model = models.CreateModel(next, previousState, out var game);
        shown.OnNext(game);

        // A new phase sets up so much that its model and its screen each take a frame of their own.
        if (state.Phase != previousState?.Phase)
            await Wait.NextFrame(token);

        var isAnimated = await Show(model, state);
        token.ThrowIfCancellationRequested();

        // The end banner dismisses itself only at the end of its animation, and the way out depends on that.
        if (!isAnimated)
            ending.SimulateDismissEnding(game);

        await firstSightCards.ShowAll(token);
        rounds.Follow(game);
        if (!await tutorial.Pass(game, isAnimated, token))
            return false;

        previousState = state;
        matchService.SetLatestGameDeltaIndex(state.UpdateIndex);
        return true;
    }

    /// <summary>Puts a model on screen, and tells whether it got there by its animation.</summary>
    async Task<bool> Show(MatchScreenModel model, GameState state)
    {
        if (!pacing.Snaps(state, states.Waiting.LastOrDefault()))
        {
            GameLogger.DebugFormat(LogName + " Transitioning to state {0}", state.UpdateIndex);
            return await TransitionMatchModel(model);
        }

        GameLogger.DebugFormat(LogName + " Skipping to state {0}", state.UpdateIndex);
        SetMatchModel(model);
        await Wait.NextFrame();
        return false;
    }

    void SetMatchModel(MatchScreenModel model)
    {
        try
        {
            screen?.Model = model;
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
            if (screen is not null)
                await screen.TransitionToModel(model);
            return true;
        }
        catch (Exception exception)
        {
            // A transition that was cut short by the end of the scene has not failed.
            if (screen is { IsDestroyed: true })
                return false;

            GameLogger.Exception(new MatchModelTransitionException(exception));
            SetMatchModel(model);
            return false;
        }
    }
}
