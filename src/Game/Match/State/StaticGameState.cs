using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The data of a match that never changes.</summary>
public sealed class StaticGameState : StateRecord
{
    public Dictionary<int, string> PlayerNames { get; set; } = [];
    public Dictionary<int, EquippedCosmetics> PlayerCosmetics { get; set; } = [];
    public Dictionary<int, int> PlayerRanks { get; set; } = [];

    /// <summary>The template of every card that can appear, by card id.</summary>
    public Dictionary<string, CharacterTemplate>? CharacterTemplates { get; set; }
    public GameTemplate GameTemplate { get; set; } = new();
    public string? Location { get; set; }
    public bool ResignAllowed { get; set; }

    public static StaticGameState TestData =>
        new()
        {
            PlayerNames = new() { [0] = "Player0", [1] = "Player1" },
            CharacterTemplates = [],
            GameTemplate = GameTemplate.TestData,
            Location = "Clock Tower",
        };
}

/// <summary>The rules of a match. Its wire names are its members' names.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class GameTemplate
{
    public int StartingHandSize { get; set; }
    public int MaxHandSize { get; set; }
    public int StartingBlood { get; set; }

    /// <summary>By round; the last entry applies to all later rounds.</summary>
    public List<int> BloodGainValues { get; set; } = [];

    /// <inheritdoc cref="BloodGainValues"/>
    public List<int> BloodCapValues { get; set; } = [];
    public List<int> ScoringValues { get; set; } = [];
    public int RequiredScore { get; set; }
    public BoardTemplate BoardLayout { get; set; } = new();
    public int LieutenantValue { get; set; }
    public int PrinceValuePerCard { get; set; }

    /// <summary>The number of rounds.</summary>
    public int MaxRound { get; set; }

    /// <summary>What the location changes about the match.</summary>
    public Dictionary<string, ModifierData> Modifiers { get; set; } = [];
    public bool UsesSlotScoring { get; set; }
    public bool UsesScoringIndicators { get; set; }
    public bool CountDownRounds { get; set; }

    /// <summary>Whether a card can back up only one conflict a round, the leftmost.</summary>
    public bool BacksUpOnce { get; set; }

    [JsonProperty("Stake")]
    public StakeTemplate StakeTemplate { get; set; } = new();
    public bool RankGainEnabled { get; set; }

    public static GameTemplate TestData =>
        new()
        {
            StartingHandSize = 4,
            MaxHandSize = 7,
            StartingBlood = 1,
            BloodGainValues = [1, 2, 3, 4, 5, 6, 7],
            BloodCapValues = [1, 2, 3, 4, 5, 6, 7],
            ScoringValues = [1, 2, 3, 4, 5, 6, 7],
            RequiredScore = 15,
            BoardLayout = BoardTemplate.TestData,
            LieutenantValue = 2,
            PrinceValuePerCard = 1,
            UsesSlotScoring = true,
            UsesScoringIndicators = true,
            StakeTemplate = new() { Enabled = true, AfterStakeGracePeriodIntended = 5 },
        };
}

/// <summary>The rules for stakes.</summary>
public sealed class StakeTemplate : StateRecord
{
    public bool Enabled { get; set; }

    /// <summary>Seconds for which the match pauses after the opponent has staked.</summary>
    public float AfterStakeGracePeriodIntended { get; set; }
    public bool PlayersCanStake { get; set; }
}

/// <summary>One thing that a location changes about a match.</summary>
public sealed class ModifierData : StateRecord
{
    /// <summary>A key of the server's texts.</summary>
    public string? Description { get; set; }
}
