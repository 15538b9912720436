namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player as a match needs them, with a deck that is fit to play.</summary>
public sealed record Entrant(
    string UserId,
    string DisplayName,
    int Rank,
    IReadOnlyDictionary<string, string> Cosmetics,
    IReadOnlyList<DeckEntry> Deck
)
{
    /// <summary>The places at which they have something to do.</summary>
    public IReadOnlyList<string> SoughtLocations { get; init; } = [];

    /// <summary>How much more careful than usual the computer is to be, as their last matches against it went.</summary>
    public int Form { get; init; }

    /// <summary>Left out when one of the usual places is drawn.</summary>
    public string? LastLocation { get; init; }
}

/// <summary>How a match ended for one player.</summary>
public enum MatchResult
{
    Won,
    Lost,
    Drawn,
}

/// <summary>What one player did in a finished match.</summary>
public sealed record MatchOutcome(MatchResult Result, string LocationId)
{
    /// <summary>False for a duel that one side never played, or a lesson given up: it pays nothing, and no task counts it.</summary>
    public bool Counts { get; init; } = true;

    /// <summary>The favour won or lost; 0 for a match that leaves the rank alone.</summary>
    public int Stake { get; init; }

    /// <summary>The instance ids of the player's own cards that they put on the board.</summary>
    public IReadOnlyCollection<string> CardsPlayed { get; init; } = [];

    /// <summary>How often they put a card on the board, their own or one that the match gave them.</summary>
    public int Placements { get; init; }
    public int ConflictsWon { get; init; }
    public int PointsScored { get; init; }
    public bool IsChronicle { get; init; }

    /// <summary>A ranked match against the computer, which then plays the next one with more care, or with less.</summary>
    public bool CountsForForm { get; init; }

    /// <summary>The tutorial step that the match completes.</summary>
    public string? TutorialStepId { get; init; }
}

/// <summary>What a match brought.</summary>
/// <param name="CardXpGains">By card instance id; null when there is none.</param>
/// <param name="FavourChange">What the player's place on the ladder gained or lost.</param>
/// <param name="SeasonEnd">The end of the season in which it counts.</param>
/// <param name="Envelope">For the player's team.</param>
public sealed record Settlement(
    Dictionary<string, CardXpGain>? CardXpGains,
    Granted Earned,
    int FavourChange,
    RankChange? RankChange,
    DateTimeOffset SeasonEnd,
    Envelope Envelope
);

/// <summary>Enters players in a match, and settles with them what it brought.</summary>
public sealed class MatchParticipation(Backend backend)
{
    const int WinnerCardXp = 18;
    const int LoserCardXp = 9;

    /// <summary>A loss counts for more than a win, so that in the long run everybody wins a little more often than not.</summary>
    const int FormWon = 18;
    const int FormLost = 27;
    const int MaxForm = 60;

    /// <summary>Refuses unless the deck, or the selected one when no id is given, is fit to play.</summary>
    public Entrant Enter(string userId, string? deckId, bool deckIsLent = false) =>
        backend.Players.Use(
            userId,
            player => new Entrant(
                userId,
                backend.Accounts.Find(userId)!.DisplayName,
                player.Profile.Ranked.Rank,
                player.Profile.Equipped,
                deckIsLent ? Decks.Fit(player, deckId) ?? [] : Decks.Validated(player, deckId)
            )
            {
                SoughtLocations = Challenges.OpenLocations(player),
                Form = player.Profile.Form,
                LastLocation = player.Profile.LastLocation,
            }
        );

    /// <summary>The level, from 1, that the player is to play; refuses when they have no life left.</summary>
    public int NextChronicleLevel(string userId, string chronicleId) =>
        backend.Players.Use(userId, player => Chronicles.NextLevel(player, chronicleId));

    /// <summary>Pays experience, counts tasks, and moves the rank (with its notification) or the chronicle. Null when the account is gone.</summary>
    public Settlement? Settle(string userId, MatchOutcome outcome)
    {
        if (backend.Accounts.Find(userId) is null)
            return null;

        Dictionary<string, CardXpGain> gains = [];
        Granted earned = new();
        var favourChange = 0;
        RankChange? rankChange = null;
        DateTimeOffset seasonEnd = default;
        var envelope = backend.Players.Change(
            userId,
            player =>
            {
                seasonEnd = Period.MonthOf(player.Now).End;
                player.Profile.LastLocation = outcome.LocationId;
                if (!outcome.Counts)
                    return;

                gains = GiveCardXp(player, outcome);
                earned = Pay(player, outcome);
                CountTasks(player, outcome);
                var rank = player.Profile.Ranked;
                favourChange = MoveRank(player, outcome);
                rankChange = new(rank, player.Profile.Ranked);
                Advance(player, outcome);
            }
        );
        return new(gains.Count > 0 ? gains : null, earned, favourChange, rankChange, seasonEnd, envelope);
    }

    /// <summary>One card gains all of it, as the player is shown one.</summary>
    static Dictionary<string, CardXpGain> GiveCardXp(Player player, MatchOutcome outcome) =>
        player
            .Profile.Cards.Where(card => outcome.CardsPlayed.Contains(card.Key) && !card.Value.IsFinished)
            .Shuffle()
            .Take(1)
            .ToDictionary(
                card => card.Key,
                card => card.Value.GainXp(outcome.Result == MatchResult.Won ? WinnerCardXp : LoserCardXp)
            );

    static void CountTasks(Player player, MatchOutcome outcome)
    {
        void Count(Stat stat, int amount) => Challenges.Count(player, stat, amount, outcome.LocationId);

        Count(Stat.MatchesPlayed, 1);
        Count(Stat.MatchesWon, outcome.Result == MatchResult.Won ? 1 : 0);
        Count(Stat.CardsPlayed, outcome.Placements);
        Count(Stat.ConflictsWon, outcome.ConflictsWon);
        Count(Stat.PointsScored, outcome.PointsScored);
    }

    /// <summary>
    /// Pays a coin for each point on top. Conceding before a card is played earns nothing, or it would be the quickest way
    /// up the season pass.
    /// </summary>
    static Granted Pay(Player player, MatchOutcome outcome) =>
        outcome.Result == MatchResult.Won || outcome.CardsPlayed.Count > 0
            ? player.Grant(
                Catalogue.Bundles[outcome.Result == MatchResult.Won ? "match_won" : "match_played"],
                new([new(RewardType.Currency, "COINS", outcome.PointsScored)])
            )
            : new();

    static int MoveRank(Player player, MatchOutcome outcome) =>
        outcome.Stake > 0
            ? Ranked.GainFavour(
                player,
                outcome.Result switch
                {
                    MatchResult.Won => outcome.Stake,
                    MatchResult.Lost => -outcome.Stake,
                    _ => 0,
                }
            )
            : 0;

    static void Advance(Player player, MatchOutcome outcome)
    {
        if (outcome.CountsForForm)
            player.Profile.Form = Math.Clamp(
                player.Profile.Form
                    + outcome.Result switch
                    {
                        MatchResult.Won => FormWon,
                        MatchResult.Lost => -FormLost,
                        _ => 0,
                    },
                -MaxForm,
                MaxForm
            );
        if (outcome.IsChronicle)
            Chronicles.Record(player, outcome.Result);
        if (outcome.TutorialStepId is { } step)
            Tutorial.Complete(player, [step]);
    }
}
