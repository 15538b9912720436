using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

// The way in: a state from the server, with the player's planned turn laid over it, joins the queue for the screen.
public sealed partial class MatchLocationLoader
{
    readonly Queue<MatchState> pendingStates = new();

    /// <summary>The newest state taken from the server.</summary>
    GameState? gameState;

    /// <summary><see cref="gameState"/> as the player should see it.</summary>
    GameState? displayedState;
    InputState inputState = new();

    /// <summary>Whether the screen has shown everything that there is to show.</summary>
    public bool IsIdle => pendingStates.Count == 0 && !showingState;

    void Admit(GameState state)
    {
        var payload = state.InputRequired?.Payloads.GetValueOrDefault(playerIndex);

        // It only confirms the turn, and has none of its cards: the screen keeps the plan until the server moves on.
        if (lastState is not null && payload is { Complete: true } && state.EndState is null)
            return;

        plan.Follow(state, playerIndex);
        SetGameState(endingDismissed ? WithEndingDismissed(state) : state);
    }

    void SetGameState(GameState state)
    {
        gameState = state;
        Reassess();
    }

    void SetInputState(InputState input)
    {
        inputState = input;
        QueueDisplayedState();
    }

    /// <summary>Shows the state again, keeping of the player's input only what has been picked.</summary>
    void RefreshState() => SetInputState(PicksOnly());

    InputState PicksOnly() =>
        new()
        {
            Id = inputState.Id,
            SelectedCards = inputState.SelectedCards,
            SelectedSlots = inputState.SelectedSlots,
            SelectedCardsFromSelection = inputState.SelectedCardsFromSelection,
        };

    /// <summary>Works out the displayed state anew, after a change to anything that it depends on.</summary>
    void Reassess()
    {
        if (gameState is null)
            return;

        var predicted = Predict(gameState);
        if (predicted == displayedState)
            return;

        displayedState = predicted;
        QueueDisplayedState();
    }

    GameState Predict(GameState state)
    {
        if (state.InputRequired is null)
            return state;

        var stage = stages.FirstOpen(state);
        if (stage is { ForceCardPlacement: true } && plan.Actions.Length > 0)
            Observable
                .Return(stage)
                .DelayFrames(1)
                .Subscribe(placing => stages.CheckCardPlacement(placing, plan.Actions))
                .AddTo(disposables);
        return new TurnPrediction(playerIndex, plan.Actions, stage).Apply(state, plan.IsLocked);
    }

    void QueueDisplayedState()
    {
        if (displayedState is not null)
            pendingStates.Enqueue(new(displayedState, inputState));
    }

    /// <summary>A state that waits to be shown, with the input that goes with it.</summary>
    readonly record struct MatchState(GameState GameState, InputState InputState);
}
