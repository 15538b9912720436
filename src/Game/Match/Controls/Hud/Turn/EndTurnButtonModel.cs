/*
 * Condenses the match into what the end-turn button needs: one state to show, whether a press is
 * allowed, and what the press is for. The constructor copies the plain facts, ReadInput interprets
 * what the match waits for, and the end of the match then overrides the permission to press.
 * TargetState is worked out from these flags on every read, so it follows later changes to them.
 * The callbacks are not set here and stay null until a caller assigns them.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the end-turn button has to say.</summary>
public enum EndTurnButtonState
{
    DuringPlay,

    /// <summary>No move is left, or the tutorial asks for the press.</summary>
    DuringPlayCta,
    /// <summary>
    /// TargetState never answers with this or with OutOfTime. EndTurnButtonViewModel chooses them
    /// from the countdown.
    /// </summary>
    RunningOutOfTime,
    OutOfTime,
    /// <summary>
    /// The player has no input left to give, but the opponent still has.
    /// </summary>
    DuringPlayPressedBeforeOpponent,
    DuringResolution,
    DuringScoring,
    LeaveGame,
    LeaveGameFtue,
}

/// <summary>The looks of the end-turn button's graphic.</summary>
public enum ButtonStates
{
    Active,
    Inactive,
    Default,
}

/// <summary>The main action in one state: ending the turn, confirming a pick, or leaving the match.</summary>
public sealed class EndTurnButtonModel : IDisposable
{
    public EndTurnButtonModel() { }

    public EndTurnButtonModel(GameModel game, FtueStage? uncompletedFtueStage)
    {
        var state = game.State;
        IsFtue = game.IsFtue;
        Phase = state.Phase;
        CurrentRound = state.GetRoundNumberDisplayed();
        MaxRounds = state.GameTemplate.MaxRound;
        FullscreenOpen = game.StateObservables?.ShowingFullscreenCard;
        // A stage that forces the end of the turn is passed on with true, whether or not it
        // highlights "end_turn". Other stages are judged by that highlight target.
        FtueStagesModel = new(
            state.FtueStage,
            stage => stage.ForceEndTurn ? new(stage, true) : new HighlightTarget("end_turn").RelevanceOf(stage)
        );

        // When no input is required, the flags keep their defaults: nobody has input, nothing is
        // confirmed and the press is not allowed.
        if (state.InputRequired is { } required)
            ReadInput(game, required, uncompletedFtueStage);

        // Has to follow ReadInput, because a finished match replaces the CanPress found there:
        // leaving is allowed only once the end has been dismissed. A finished match also gets no
        // countdown.
        if (state.EndState is { } end)
            (GameFinished, CanPress) = (true, end.Dismissed);
        else if (TimerCounts(game.PlayerTeam) || TimerCounts(game.OpponentTeam))
            TimeRemainingModel = new(game.PlayerTeam.State.Timer);
    }

    public TimeRemainingModel? TimeRemainingModel { get; set; }

    /// <summary>Whether the match's state allows the press.</summary>
    public bool CanPress { get; set; }

    /// <summary>The press confirms a pick instead of ending the turn.</summary>
    public bool Confirming { get; set; }

    /// <summary>How many are picked so far.</summary>
    public int Picked { get; set; }
    public bool IsFtue { get; set; }
    public bool PlayerHasInput { get; set; }
    public bool OpponentHasInput { get; set; }
    public bool NoRemainingMoves { get; set; }
    public bool GameFinished { get; set; }
    public bool ShowPrompt { get; set; }
    public float PromptDelay { get; set; }
    public IObservable<bool>? FullscreenOpen { get; set; }
    public int CurrentRound { get; set; }
    public int MaxRounds { get; set; }
    public FtueStagesModel FtueStagesModel { get; set; } = FtueStagesModel.None;
    public GamePhase Phase { get; set; }
    public InputRequiredTypes InputRequiredType { get; set; }
    public Action? ConfirmPickCardsPressed { get; set; }
    public Action? ConfirmPickSlotsPressed { get; set; }

    /// <summary>Ends the turn, or answers with the reason why it did not.</summary>
    public Func<LocalisedString?>? YieldPressed { get; set; }
    public Action? LeaveGamePressed { get; set; }
    public Action? InvalidInputPressed { get; set; }

    /// <summary>Whether nothing outside the match's state holds the player up.</summary>
    public IObservable<bool> ButtonEnabledObservable { get; set; } = Observable.Return(true);

    /// <summary>
    /// The first matching case wins, so the order is the rule. A finished match beats everything,
    /// and a pick that the player must confirm beats the phase. In the Resolution phase a pick
    /// therefore gives DuringPlay, while NoRemainingMoves gives DuringResolution.
    /// </summary>
    public EndTurnButtonState TargetState =>
        this switch
        {
            { GameFinished: true, IsFtue: true } => EndTurnButtonState.LeaveGameFtue,
            { GameFinished: true } => EndTurnButtonState.LeaveGame,

            // An ability may ask for a choice in the middle of a round, and the button must not be dead then.
            { PlayerHasInput: true, Confirming: true } => EndTurnButtonState.DuringPlay,
            { Phase: GamePhase.Resolution } => EndTurnButtonState.DuringResolution,
            { Phase: GamePhase.Scoring } => EndTurnButtonState.DuringScoring,
            { PlayerHasInput: true, NoRemainingMoves: true } => EndTurnButtonState.DuringPlayCta,
            { PlayerHasInput: true } => EndTurnButtonState.DuringPlay,
            { OpponentHasInput: true } => EndTurnButtonState.DuringPlayPressedBeforeOpponent,
            _ => EndTurnButtonState.DuringResolution,
        };

    public void Dispose() => ConfirmPickCardsPressed = ConfirmPickSlotsPressed = LeaveGamePressed = null;

    /// <summary>
    /// A timer counts if it has a deadline above zero and its team is being waited for, or if no
    /// input is required at all. A missing timer or deadline fails the pattern.
    /// </summary>
    static bool TimerCounts(TeamModel team) =>
        team.State.Timer is { Deadline: > 0 }
        && (team.Game.State.InputRequired is null || team.Game.HasInput(team.TeamIndex));

    void ReadInput(GameModel game, InputRequired required, FtueStage? stage)
    {
        InputRequiredType = required.Type;
        OpponentHasInput = game.HasInput(game.OpponentIndex);
        // Without a payload the player is not asked for anything. PlayerHasInput and CanPress stay
        // false, and only the kind of input is noted.
        if (!required.Payloads.TryGetValue(game.PlayerIndex, out var payload))
        {
            Confirming = required.Type != InputRequiredTypes.ChooseAction;
            return;
        }

        PlayerHasInput = true;
        switch (required.Type)
        {
            // The player's action is already complete, so the flag set above is taken back.
            // Outside Resolution and Scoring, TargetState can then show that the opponent is still
            // to play.
            case InputRequiredTypes.ChooseAction when payload.Complete:
                PlayerHasInput = false;
                break;
            case InputRequiredTypes.ChooseAction when payload.ChooseAction is { } choice:
                // In the tutorial an open stage allows the press only if it forces the end of the
                // turn. With no open stage, stage is null, the pattern does not match and the
                // press depends on the choice alone.
                CanPress = choice.IsComplete(game.Actions) && (!IsFtue || stage is not { ForceEndTurn: false });
                NoRemainingMoves = !choice.HasMoreMoves(game.Actions);
                break;
            case InputRequiredTypes.PickCards when payload.PickCards is { } pick:
                ReadPick(game.InputState?.SelectedCards?.Count ?? 0, pick.MinCards, pick.MaxCards, pick.Optional);
                break;
            case InputRequiredTypes.PickSlots when payload.PickSlots is { } pick:
                ReadPick(game.InputState?.SelectedSlots?.Count ?? 0, pick.MinSlots, pick.MaxSlots, pick.Optional);
                break;
            // An input type without its matching payload also ends here: the player has input, but
            // CanPress stays false.
            default:
                break;
        }
    }

    void ReadPick(int picked, int min, int max, bool optional)
    {
        // With min 2, max 3 and optional, the counts 0, 2 and 3 may be confirmed, but 1 and 4 may
        // not. Without optional, 0 is refused as well.
        CanPress = (picked >= min && picked <= max) || (picked == 0 && optional);
        (Confirming, Picked) = (true, picked);
    }
}
