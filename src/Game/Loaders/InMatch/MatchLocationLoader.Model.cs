/*
 * Turns one game state and its input into the model that the screen shows. CreateModel makes the
 * game model first, builds the screen model around it, and then attaches the callbacks group by
 * group. Those callbacks hold on to the state, game and stage they were built with, while fields
 * such as playerIndex and inputState are read when they fire. lastState must still be the previous
 * state during all this, because new phases and new stakes are found by comparing the two.
 */
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

// Builds the screen's model for a state, and leads each of its callbacks back here.
public sealed partial class MatchLocationLoader
{
    /// <summary>Operations in flight that disable the end-turn button.</summary>
    readonly ReactiveProperty<int> loadingCounter = new();

    MatchScreenModel CreateModel(GameState state, InputState input, out GameModel game)
    {
        try
        {
            // Asks for the remaining time only on entering the turns phase. A first state that is
            // already in that phase counts as entering, as lastState is null then.
            if (state.Phase == GamePhase.Turns && lastState?.Phase != GamePhase.Turns)
                matchService.SendTimeRemainingRequest().Forget();

            var stage = stages.FirstOpen(state);
            game = CreateGameModel(state, input, stage);
            UpdateInteractionPanel(state);

            var screen = new MatchScreenModel(game, gameLocationService.GetLocations(), input, stages.MatchId, stage);
            WirePlayers(screen, state, stage);
            plan.Attach(screen, game, stage);
            WireTurnControls(screen, game, stage);
            WireReplayControls(screen.ReplayControlModel);
            WireCards(screen, game, stage);
            WireStake(screen.StakeButtonModel, state);
            AddFtuePrompts(screen, state, stage);
            return screen;
        }
        catch (Exception exception)
        {
            // Gives any failure in building or wiring one type, which sets it apart from a failure
            // to set or animate the model.
            throw new MatchModelCreationException(exception);
        }
    }

    /// <summary>
    /// An input made for another request is replaced by an empty one. If it carries ID 3 and the
    /// state now asks for ID 4, it is dropped; an input without an ID is kept. In the replay model,
    /// a null target index means that playback is running.
    /// </summary>
    GameModel CreateGameModel(GameState state, InputState input, FtueStage? stage) =>
        new(
            state,
            lastState,
            playerIndex,
            opponentIndex,
            matchId,
            input.Id is null || input.Id == state.InputRequired?.Id ? input : new(),
            StateObservables,
            cardDataService,
            plan.IsLocked,
            stage
        )
        {
            AbilityComboSpeedCurve = abilityComboSpeedCurve,
            ReplayModel = new()
            {
                IsReplay = InReplay,
                IsPlaying = targetUpdateIndex.Select(target => target is null),
                ReplayLength = replayLength,
            },
            IsFtue = isFtue,
            Actions = plan.Actions,
            FtueMatch = stages.Match,
        };

    void WirePlayers(MatchScreenModel screen, GameState state, FtueStage? stage)
    {
        screen.ShowOpponentPreVis = () => SetInputState(new() { ShowOpponentPreVis = true });
        screen.HideOpponentPreVis = () =>
        {
            // Clears the input only while it is still the preview, so that another input set in
            // the meantime survives.
            if (inputState.ShowOpponentPreVis)
                SetInputState(new());
        };

        // Neither the computer nor a recording is ever among those present.
        if (!InReplay && !state.Teams[opponentIndex].IsComputer)
            screen.OpponentStatusModel.IsConnected = matchService
                .ConnectedPlayers.Select(teams => teams.Contains(opponentIndex))
                .ObserveOnMainThread();

        // While a tutorial popup is open, the panel is closed and the status buttons of this model
        // get no callback.
        if (stage?.FtuePopup is not null)
        {
            HideInteractionPanel();
            return;
        }

        screen.PlayerStatusModel.OnPlayerStatusPressed = () => DisplayInteractionsPanel(isOpponent: false, state);
        screen.OpponentStatusModel.OnPlayerStatusPressed = () => DisplayInteractionsPanel(isOpponent: true, state);
    }

    void WireTurnControls(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        var state = game.State;
        // StartWith gives a new subscriber an empty banner at once, instead of nothing until the
        // next refusal.
        screen.InvalidInputBannerModelObservable = invalidInputSubject.StartWith(new InvalidInputBannerModel());
        screen.PhaseControlsModel.SurrenderPressed += SetSurrenderConfirmation;
        // Open dialogs are closed when the match has ended or a tutorial stage needs the screen.
        if (state.EndState is not null || stage is not null)
            dialogs.ForEach(dialog => dialog.SetActive(false));
        screen.MatchEndScreenModel.OnDismissPressed += () => SimulateDismissEnding(state);

        var button = screen.PhaseControlsModel.EndTurnButtonModel;
        button.ConfirmPickCardsPressed += () => ConfirmPickedCards(game);
        button.ConfirmPickSlotsPressed += () => ConfirmPickedSlots(game);
        // The counter stays raised while leaving is in progress, which disables the button against
        // a second press.
        button.LeaveGamePressed += () => LeaveGame(game, postExitAnalytic: true).WithCounter(loadingCounter).Forget();
        // During play only the counter matters. After the end, the button also waits until no
        // timeline is left to play.
        button.ButtonEnabledObservable = loadingCounter.CombineLatest(
            ftueService.CurrentTimelineToPlay,
            (loading, timeline) => loading < 1 && (state.EndState is null || string.IsNullOrEmpty(timeline))
        );
    }

    /// <summary>
    /// Playback is steered by targetUpdateIndex alone. Pausing sets it to the current index, which
    /// holds back later states, and playing sets it to null.
    /// </summary>
    void WireReplayControls(ReplayControlModel controls)
    {
        controls.OnEndReplayClicked = LeaveReplay;
        // At index 4 with 7 next in the queue, one step sets the target to 7. With nothing newer
        // waiting it becomes 5, and the loop waits for that state.
        controls.OnNextActionClicked = () => targetUpdateIndex.Value = NextUpdateIndex();
        controls.OnPlayButtonClicked = () =>
            targetUpdateIndex.Value = targetUpdateIndex.Value is null ? currentUpdateIndex : null;
    }

    void WireCards(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        foreach (var card in screen.BoardCardsModel.BoardCardModels.Values)
        {
            // Inspecting returns null when the card may not be inspected, and adding null to an
            // event adds no handler.
            card.ShowDetail += Inspecting(card);
            // The maximum is looked up at the moment of the press, and is null if the player has
            // no such request.
            card.Selected += () => ToggleCard(game, TeamOf(card), card.CardIndex, PayloadOf(game)?.PickCards?.MaxCards);
        }

        foreach (var card in screen.BoardCardsModel.PendingCardModels.Values)
            card.ShowDetail += Inspecting(card);

        foreach (var (_, card) in screen.PlayerHandModel.CardModels)
        {
            card.ShowDetail += Inspecting(card);
            card.Selected += () => ToggleCard(game, playerIndex, card.CardIndex, maximum: null);
            // Dragging a card closes its own fullscreen view, which would otherwise cover the
            // board.
            card.OnDragStart += () => HideFullscreenCard(new(playerIndex, card.CardIndex));
        }

        // Each pass has its own slotId, so each callback keeps the slot it was made for.
        foreach (var (slotId, slot) in screen.GridModel.GameGrid.CardSlotModels)
        {
            slot.ItemDropped += item => OnDroppedOnSlot(game.State.InputRequired?.Id, item, slotId);
            slot.Selected += () => ToggleSlot(game, slotId);
        }

        // The hand accepts drops only if at least one of the player's cards can still be taken
        // back.
        if (game.PlayerTeam.Cards.Any(card => card.CanUndoPlacement))
            screen.PlayerHandModel.ItemDropped += item => OnDroppedOnHand(game, item);

        int TeamOf(BaseCardModel card) => card.IsPlayerCard ? playerIndex : opponentIndex;

        Action? Inspecting(BaseCardModel card) =>
            GameStateUtils.CanInspectCard(stage, TeamOf(card), card.CardIndex)
                ? () => ShowFullscreenCard(new(TeamOf(card), card.CardIndex))
                : null;
    }

    void WireStake(StakeButtonModel button, GameState state)
    {
        // Only true values pass, so the button hears that a stake was made and never that it was
        // not.
        button.PlayerStakedObservable = matchService.Staked.Where(hasStaked => hasStaked).AsUnit();
        button.OnPressed += () => Stake(state);

        // Acknowledges the opponent's stake once, in the state where it is new: a change from
        // false to true counts, true after true does not.
        if (lastState is not null && JustStaked(state) && !JustStaked(lastState))
            AcknowledgeStake(state.GameTemplate.StakeTemplate.AfterStakeGracePeriodIntended)
                .Forget(error => GameLogger.Warning("Failed to acknowledge stake: " + error.Message));

        bool JustStaked(GameState at) => at.Teams.ElementAtOrDefault(opponentIndex) is { JustStaked: true };
    }

    async Task AcknowledgeStake(float gracePeriod)
    {
        // A grace period of zero or less acknowledges immediately. If the wait is cancelled, it
        // yields true and nothing is sent.
        if (gracePeriod > 0 && await Wait.Seconds(gracePeriod, cancellationTokenSource.Token).SuppressCancellation())
            return;
        await matchService.AcknowledgeStake();
    }

    /// <summary>
    /// Null if the state asks for no input, or asks for none from this player.
    /// </summary>
    static InputRequiredPayload? PayloadOf(GameModel game) =>
        game.State.InputRequired?.Payloads.GetValueOrDefault(game.PlayerIndex);
}
