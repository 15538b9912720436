using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>A game state joined with what the player is doing, as the match screen reads it. Built anew for each state.</summary>
public sealed class GameModel
{
    const string MissingName = "#MISSING#";

    public GameModel(
        GameState state,
        GameState? lastState,
        int playerIndex,
        int opponentIndex,
        string? matchId,
        InputState? inputState,
        StateObservables? stateObservables,
        ICardDataService? cardDataService,
        bool actionsLocked,
        FtueStage? uncompletedFtueStage
    )
    {
        State = state;
        LastState = lastState;
        InputState = inputState;
        PlayerIndex = playerIndex;
        OpponentIndex = opponentIndex;
        MatchId = matchId;
        StateObservables = stateObservables;
        PlayerInitiative = state.TeamPriority.Count == 0 || state.TeamPriority[0] == playerIndex;

        if (state.StaticGameState is { } match)
        {
            PlayerName = match.PlayerNames.GetValueOrDefault(playerIndex, MissingName);
            OpponentName = match.PlayerNames.GetValueOrDefault(opponentIndex, MissingName);
            PlayerRank = match.PlayerRanks.GetValueOrDefault(playerIndex);
            OpponentRank = match.PlayerRanks.GetValueOrDefault(opponentIndex);
        }

        Slots = state.BoardState.Slots.ToDictionary(
            slot => slot.Key,
            slot => new SlotModel(this, slot.Key, slot.Value)
        );
        Teams =
        [
            .. state.Teams.Select(
                (_, team) =>
                    new TeamModel(
                        this,
                        state,
                        lastState,
                        team,
                        playerIndex,
                        inputState,
                        Slots,
                        cardDataService,
                        actionsLocked,
                        uncompletedFtueStage
                    )
            ),
        ];
    }

    public static GameModel TestData => new(GameState.TestData, null, 0, 1, null, null, null, null, false, null);

    /// <summary>The state shown before this one.</summary>
    public GameState? LastState { get; }
    public GameState State { get; }
    public InputState? InputState { get; }
    public TeamModel[] Teams { get; }
    public Dictionary<string, SlotModel> Slots { get; }
    public int PlayerIndex { get; }
    public string PlayerName { get; } = "";
    public int PlayerRank { get; }
    public int OpponentIndex { get; }
    public string OpponentName { get; } = "";
    public int OpponentRank { get; }
    public string? MatchId { get; }
    public ReplayModel? ReplayModel { get; set; }
    public bool IsFtue { get; set; }

    /// <summary>How fast effects play, by the state's combo counter.</summary>
    public Curve AbilityComboSpeedCurve { get; set; } = Curve.Constant(1);
    public StateObservables? StateObservables { get; }

    /// <summary>What the player has chosen so far this turn.</summary>
    public IReadOnlyList<SingleAction>? Actions { get; set; }
    public bool PlayerInitiative { get; }
    public bool ActionsLocked { get; set; }
    public Ftue.FtueMatch? FtueMatch { get; set; }

    /// <summary>How much faster animations play at this point of a run of abilities.</summary>
    public float AbilityComboSpeed => AbilityComboSpeedCurve.Evaluate(State.AbilityComboCounter);

    public bool IsReplay => ReplayModel is { IsReplay: true };
    public TeamModel PlayerTeam => Teams[PlayerIndex];
    public TeamModel OpponentTeam => Teams[OpponentIndex];

    /// <summary>Null for a draw, and until the match has ended.</summary>
    public bool? PlayerWon => State.EndState is { WinningTeam: >= 0 and var winner } ? winner == PlayerIndex : null;

    /// <summary>Not while the rival has yet to answer the player's raise.</summary>
    public bool CanSurrender =>
        State.EndState is null && State.Phase != GamePhase.Mulligan && !PlayerTeam.State.JustStaked;

    public SlotModel? FindSlot(string? slotId) => slotId is null ? null : Slots.GetValueOrDefault(slotId);

    public bool HasInput(int teamIndex) => State.InputRequired?.Payloads.ContainsKey(teamIndex) ?? false;

    public bool HasValidPlacementSlots(int teamIndex) =>
        State.InputRequired?.Payloads.GetValueOrDefault(teamIndex)?.ChooseAction?.HasMoreMoves(actions: null) ?? false;

    public bool ShouldShowRoundBanner() =>
        LastState switch
        {
            null or { SetupFinished: false } or { Phase: GamePhase.FtueBeforeStart } => State.SetupFinished
                && State.Phase != GamePhase.Mulligan,
            { Phase: GamePhase.Mulligan } => State.Phase != GamePhase.Mulligan,
            _ => State.GetRoundNumberDisplayed() != LastState.GetRoundNumberDisplayed(),
        };
}

/// <summary>What the match screen needs to know of a replay.</summary>
public sealed class ReplayModel
{
    public bool IsReplay { get; set; }

    /// <summary>False while the replay seeks to a state.</summary>
    public IObservable<bool>? IsPlaying { get; set; }

    /// <summary>The number of states in the replay.</summary>
    public int ReplayLength { get; set; }
}

/// <summary>Streams that last for a whole match, shared by all its game models.</summary>
public sealed class StateObservables
{
    public IObservable<bool> ShowingFullscreenCard { get; set; } = Observable.Return(false);
    public IObservable<IReadOnlyList<CharacterRef>> InspectedCards { get; set; } =
        Observable.Return<IReadOnlyList<CharacterRef>>([]);
}
