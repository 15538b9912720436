using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// The cards that the player means to place this turn. The screen shows them at once, the server keeps a copy in case
/// time runs out, and the end-turn button sends them.
/// </summary>
public sealed class PlannedTurn(
    TutorialStages stages,
    LocalisedString? playOneCard,
    bool isLearning,
    IObserver<InvalidInputBannerModel> refusals
) : IMatchControl, IDisposable
{
    readonly Subject<Unit> changed = new();
    readonly SerialDisposable sending = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    IMatchService matchService = null!;

    /// <summary>The server's request that the plan answers.</summary>
    string? requestId;

    /// <summary>Whether the player is to blame that their time ran out, and not the line; null while it has not.</summary>
    bool? hasDawdled;

    /// <summary>Completes once the player sees the match, and not the screen that covers it while it loads.</summary>
    public Task Entered { get; init; } = Task.CompletedTask;
    public IObservable<Unit> Changed => changed;
    public SingleAction[] Actions { get; private set; } = [];

    /// <summary>It has been sent, and the server has neither refused it nor moved on.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>Starts a new plan when the server has moved on. A player who comes back finds the cards that they had placed.</summary>
    /// <returns>The state, without a reproach for time that the line took.</returns>
    public GameState Follow(GameState state, int player)
    {
        var (request, team) = (state.InputRequired, state.Teams.ElementAtOrDefault(player));
        var asked = request?.Payloads.GetValueOrDefault(player);
        hasDawdled = team is { TimedOut: true } ? hasDawdled ?? !IsLocked : null;
        if (asked is null || request?.Id != requestId)
        {
            // A card that is still in the hand did not reach the server in time.
            if (
                state.EndState is null
                && Actions.Any(action => team?.Hand.Contains(action.PlaceCardIndex ?? -1) == true)
            )
            {
                hasDawdled = false;
                SayThatItCameTooLate().Forget();
            }

            sending.Disposable = null;
            (Actions, requestId, IsLocked) = ([], request?.Id, false);
        }

        if (asked is not null && Actions.Length == 0)
            Actions = matchService.LodgedTurn(requestId) ?? team?.PlannedTurn?.For(requestId) ?? [];
        if (asked is { Complete: true } && !IsLocked)
            Lock(true);
        if (hasDawdled != false)
            return state;

        var excused = state.Clone();
        excused.Teams[player].TimedOut = false;
        return excused;
    }

    /// <summary>What the plan makes of the server's state.</summary>
    public GameState LayOver(GameState state, int player)
    {
        if (state.InputRequired is null)
            return state;

        var stage = stages.FirstOpen(state);
        if (stage is { ForceCardPlacement: true } && Actions.Length > 0)
            Observable
                .Return(stage)
                .DelayFrames(1)
                .Subscribe(placing => stages.CheckCardPlacement(placing, Actions))
                .AddTo(disposables);
        return new TurnPrediction(player, Actions, stage).Apply(state, IsLocked);
    }

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        var inputId = game.State.InputRequired?.Id;
        screen.TurnControlsModel.HasActionsToUndo = Actions.Length > 0 && !IsLocked;
        screen.TurnControlsModel.OnUndoClicked += () => UndoAllActions(inputId);
        screen.CardReturnedToHand += () => UndoLastAction(inputId);
        screen.PhaseControlsModel.EndTurnButtonModel.YieldPressed = () => EndTurn(game, stage);
        screen.PhaseControlsModel.EndTurnButtonModel.InvalidInputPressed = matchService.RequestDiffSend;
    }

    public bool QueuePlaceCard(string? inputId, int card, string slotId) =>
        Actions.Places(card)
            ? UpdatePlaceCard(inputId, card, slotId)
            : TryChange(inputId, [.. Actions, new(card, slotId)]);

    public bool UpdatePlaceCard(string? inputId, int card, string slotId) =>
        Actions.All(action => action.SlotId != slotId)
        && TryChange(
            inputId,
            [.. Actions.Select(action => action.PlaceCardIndex == card ? new(card, slotId) : action)]
        );

    public void UndoPlaceCard(string? inputId, int card)
    {
        if (Actions.Places(card))
            TryChange(inputId, [.. Actions.Where(action => action.PlaceCardIndex != card)]);
    }

    public void Dispose()
    {
        sending.Dispose();
        disposables.Dispose();
    }

    async Task SayThatItCameTooLate()
    {
        await Entered;
        refusals.OnNext(new(InputError.TooLate));
    }

    void UndoAllActions(string? inputId) => TryChange(inputId, [], onRefused: []);

    void UndoLastAction(string? inputId)
    {
        if (Actions is [.. var kept, _])
            TryChange(inputId, kept);
    }

    /// <summary>Changes the plan, unless the request comes from a screen that the match has left behind.</summary>
    bool TryChange(string? inputId, SingleAction[] actions, SingleAction[]? onRefused = null)
    {
        if (!IsOpen(inputId))
            return false;

        var fallback = onRefused ?? Actions;
        Change(actions);
        matchService.FullTurnBackup(inputId, actions, TakeBack).Forget();
        return true;

        void TakeBack()
        {
            if (!IsOpen(inputId))
                return;
            Change(fallback);
            refusals.OnNext(new(InputError.InvalidCardSlot));
        }

        void Change(SingleAction[] planned)
        {
            Actions = planned;
            changed.OnNext(Unit.Default);
        }
    }

    bool IsOpen(string? inputId) => inputId == requestId && !IsLocked;

    /// <summary>Sends the turn, or gives the reason why not.</summary>
    LocalisedString? EndTurn(GameModel game, FtueStage? stage)
    {
        // Mostly it only counts the press: see there.
        matchService.RequestDiffSend();
        if (stages.HoldsTurn(game.State, stage))
            return stage is { ForceCardPlacement: true } && !TutorialStages.HasForcedPlacement(stage, Actions)
                ? playOneCard
                : null;
        if (isLearning && Actions.Length == 0 && game.HasValidPlacementSlots(game.PlayerIndex))
            return playOneCard;

        if (IsOpen(game.State.InputRequired?.Id))
            Send(game.State, stage);
        return null;
    }

    void Send(GameState state, FtueStage? stage)
    {
        var refused = false;
        Lock(true);
        sending.Disposable = matchService
            .FullTurn(requestId, Actions)
            .ObserveOnMainThread()
            .Finally(() =>
            {
                // The next state may overtake the server's answer and end this subscription: the turn was taken then too.
                if (!refused && !sending.IsDisposed)
                    stages.OnTurnTaken(state, stage);
            })
            .Subscribe(
                static _ => { },
                error =>
                {
                    refused = true;
                    Lock(false);

                    // The next state shows what became of a turn that the rules refuse.
                    if (error is not InputInvalid)
                        GameLogger.Exception(error);
                }
            );
    }

    void Lock(bool locked)
    {
        IsLocked = locked;
        changed.OnNext(Unit.Default);
    }
}
