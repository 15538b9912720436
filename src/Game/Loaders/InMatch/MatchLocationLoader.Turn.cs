using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

// The planned turn: a list of placements that is shown at once, backed up at every change, and sent whole.
public sealed partial class MatchLocationLoader
{
    readonly SerialDisposable turnBeingSent = new();

    SingleAction[]? currentActions;

    /// <summary>The required input that <see cref="currentActions"/> answers.</summary>
    string? currentActionsInputId;

    /// <summary>The turn has been sent, and the server has neither refused it nor moved on.</summary>
    bool currentActionsLocked;

    SingleAction[] Actions => currentActions ?? [];

    bool IsPlanned(int card) => Actions.Any(action => action.PlaceCardIndex == card);

    bool QueuePlaceCard(string? inputId, int card, string slotId) =>
        IsPlanned(card) ? UpdatePlaceCard(inputId, card, slotId) : Plan(inputId, [.. Actions, new(card, slotId)]);

    bool UpdatePlaceCard(string? inputId, int card, string slotId) =>
        Actions.All(action => action.SlotId != slotId)
        && Plan(inputId, [.. Actions.Select(action => action.PlaceCardIndex == card ? new(card, slotId) : action)]);

    void UndoPlaceCard(string? inputId, int card)
    {
        if (IsPlanned(card))
            Plan(inputId, [.. Actions.Where(action => action.PlaceCardIndex != card)]);
    }

    void UndoAllActions(string? inputId) => Plan(inputId, [], onFailure: []);

    void UndoLastAction(string? inputId)
    {
        if (Actions is [.. var kept, _])
            Plan(inputId, kept);
    }

    /// <summary>Changes the plan, unless the request comes from a screen that the match has left behind.</summary>
    bool Plan(string? inputId, SingleAction[] actions, SingleAction[]? onFailure = null)
    {
        if (!IsOpen(inputId))
            return false;

        var fallback = onFailure ?? Actions;
        SetCurrentActions(actions);
        matchService.FullTurnBackup(inputId, actions, () => SetCurrentActions(fallback)).Forget();
        return true;

        void SetCurrentActions(SingleAction[] planned)
        {
            if (!IsOpen(inputId))
                return;
            StoreActions(planned, inputId);
            Reassess();
        }
    }

    bool IsOpen(string? inputId) => inputId == currentActionsInputId && !currentActionsLocked;

    void StoreActions(SingleAction[]? actions, string? inputId) =>
        (currentActions, currentActionsInputId, currentActionsLocked) = (actions, inputId, false);

    void LockCurrentActions(bool locked)
    {
        currentActionsLocked = locked;
        Reassess();
    }

    /// <summary>Sends the turn, or gives the reason why not.</summary>
    LocalisedString? EndTurn(GameModel game, FtueStage? stage)
    {
        matchService.RequestDiffSend();
        if (FtueHoldsTurn(game.State, stage))
            return stage is { ForceCardPlacement: true } && !HasForcedPlacement(stage) ? playOneCardString : null;

        var isLearning = trainingData is not null || game.IsFtue;
        if (isLearning && Actions.Length == 0 && game.HasValidPlacementSlots(playerIndex))
            return playOneCardString;

        if (IsOpen(game.State.InputRequired?.Id))
            SendTurn(game.State, stage);
        return null;
    }

    void SendTurn(GameState state, FtueStage? stage)
    {
        var refused = false;
        LockCurrentActions(true);
        turnBeingSent.Disposable = matchService
            .FullTurn(state.InputRequired?.Id, Actions)
            .ObserveOnMainThread()
            .Finally(() =>
            {
                // The next state may overtake the server's answer and end this subscription: the turn was taken then too.
                if (!refused && !cancellationTokenSource.IsCancellationRequested)
                    TrackFtueTurn(state, stage);
            })
            .Subscribe(
                static _ => { },
                error =>
                {
                    refused = true;
                    LockCurrentActions(false);
                    errorService.ReportException(error);
                }
            );
    }
}
