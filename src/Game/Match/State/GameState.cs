using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.Diffing;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The whole state of a match, as the server worked it out.</summary>
public sealed class GameState : StateRecord<GameState>, IDeltaState
{
    /// <summary>The index of the last patch that went into this state.</summary>
    [JsonProperty("UpdateIndex")]
    public int UpdateIndex { get; set; }

    /// <summary>The planned turn that has been laid over this copy; none on a state from the server.</summary>
    [JsonIgnore]
    public IReadOnlyList<SingleAction>? CurrentActions { get; set; }

    public Dictionary<string, int> PlayerIndex { get; set; } = [];

    [JsonConverter(typeof(ConvertedOnce))]
    public StaticGameState? StaticGameState { get; set; }

    [JsonProperty(ItemConverterType = typeof(ConvertedOnce))]
    public List<TeamState> Teams { get; set; } = [];

    /// <summary>Team indexes; the first holds the initiative.</summary>
    public List<int> TeamPriority { get; set; } = [];

    /// <summary>Counted from 0, and negative before the first round.</summary>
    public int RoundNumber { get; set; }
    public int RoundScore { get; set; }
    public int ExtraRoundCount { get; set; }
    public List<int> RoundWinners { get; set; } = [];
    public int RolledOverScore { get; set; }
    public InputRequired? InputRequired { get; set; }
    public bool CanSurrender { get; set; }
    public EndState? EndState { get; set; }
    public bool SetupFinished { get; set; }

    /// <summary>The abilities being resolved; the first is the current one.</summary>
    public List<ActiveAbility> ActiveAbilityStack { get; set; } = [];
    public Dictionary<string, ChannellingAbility> ChannellingAbilities { get; set; } = [];
    public GamePhase Phase { get; set; }
    public SkippedInput? SkippedInput { get; set; }
    public int AbilityComboCounter { get; set; }
    public bool DisableCpu { get; set; }
    public bool CardsInteractionsEnabled { get; set; }
    public List<FtueStage> FtueStage { get; set; } = [];
    public BoardState BoardState { get; set; } = new();
    public List<ConflictState> ConflictStates { get; set; } = [];
    public List<Lane> LanesHidden { get; set; } = [];
    public List<CharacterRef> RevealOrder { get; set; } = [];

    /// <summary>The trigger state of each of the template's modifiers.</summary>
    [JsonProperty("trait_states")]
    public Dictionary<string, TriggerEffectState> Modifiers { get; set; } = [];
    public int CurrentStake { get; set; }

    /// <summary>The stake once the pending raise has taken effect.</summary>
    public int NextStake { get; set; }
    public MatchGoal? MatchGoal { get; set; }

    /// <summary>The rules of the match. Every state that reaches the screen has them.</summary>
    [JsonIgnore]
    public GameTemplate GameTemplate =>
        StaticGameState?.GameTemplate ?? throw new InvalidOperationException("The static game state has not arrived.");

    /// <summary>A new sample: an empty board and two teams without cards.</summary>
    public static GameState TestData =>
        new()
        {
            PlayerIndex = new() { ["PLAYER_0"] = 0, ["PLAYER_1"] = 1 },
            StaticGameState = StaticGameState.TestData,
            Teams = [TeamState.TestData, TeamState.TestData],
            TeamPriority = [0, 1],
            SetupFinished = true,
            Phase = GamePhase.Resolution,
            BoardState = BoardState.TestData,
        };

    protected override void Detach()
    {
        CurrentActions = null;
        Teams = Teams.CloneEach();
        InputRequired = InputRequired?.Clone();
        EndState = EndState?.Clone();
        ActiveAbilityStack = ActiveAbilityStack.CloneEach();
        ChannellingAbilities = ChannellingAbilities.CloneEach();
        FtueStage = FtueStage.CloneEach();
        BoardState = BoardState.Clone();
        ConflictStates = ConflictStates.CloneEach();
        LanesHidden = [.. LanesHidden];
        RevealOrder = RevealOrder.CloneEach();
        Modifiers = Modifiers.CloneEach();
        MatchGoal = MatchGoal?.Clone();
    }
}

/// <summary>How a match ended.</summary>
public sealed class EndState : StateRecord<EndState>
{
    /// <summary>Negative for a draw.</summary>
    public int WinningTeam { get; set; }
    public bool Conceded { get; set; }
    public JToken? Error { get; set; }
    public WinReason WinReason { get; set; }

    /// <summary>The player has read the result.</summary>
    [JsonIgnore]
    public bool Dismissed { get; set; }
}

/// <summary>The goal banner of a tutorial match.</summary>
public sealed class MatchGoal : StateRecord<MatchGoal>
{
    public string? LocId { get; set; }
    public List<string> OnPressSlotHighlight { get; set; } = [];
    public float DelaySeconds { get; set; }
    public string? GoalImageId { get; set; }

    protected override void Detach() => OnPressSlotHighlight = [.. OnPressSlotHighlight];
}
