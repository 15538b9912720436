namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Everything that a player owns and has done, stored as one JSON document.</summary>
public sealed class Profile
{
    /// <summary>How many of the <see cref="Migrations"/> the document has behind it.</summary>
    public int Version { get; set; }

    public Dictionary<string, int> Wallet { get; init; } = [];

    /// <summary>Owned cards by instance id.</summary>
    public OrderedDictionary<string, OwnedCard> Cards { get; init; } = [];

    /// <summary>The stories read, each as "card:variant".</summary>
    public HashSet<string> LoreClaimed { get; init; } = [];

    public HashSet<string> Cosmetics { get; init; } = [];

    /// <summary>The cosmetic id worn for each kind.</summary>
    public Dictionary<string, string> Equipped { get; init; } = [];

    public int CollectionScore { get; set; }
    public SortedSet<int> CollectionLevelsClaimed { get; init; } = [];
    public ShopState Shop { get; init; } = new();
    public RankedState Ranked { get; set; } = new();

    /// <summary>How the last matches against the computer went: above zero for wins.</summary>
    public int Form { get; set; }

    /// <summary>Where they last played.</summary>
    public string? LastLocation { get; set; }

    public SeasonState Season { get; set; } = new();

    /// <summary>The outcome of a finished season that the player has not seen yet.</summary>
    public SeasonTransition? SeasonTransition { get; set; }

    /// <summary>The other seasons as the player left them, by their start, for a clock that was wrong.</summary>
    public SortedDictionary<DateTimeOffset, SeasonRecord> OtherSeasons { get; init; } = [];

    public OrderedDictionary<string, ChallengeEventState> ChallengeEvents { get; init; } = [];
    public ChronicleState Chronicle { get; set; } = new();
    public Dictionary<string, NewsMarks> News { get; init; } = [];
    public List<string> TutorialSteps { get; init; } = [];
}
