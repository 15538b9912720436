using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>The ranked ladder, with the rivals who fill its leaderboard.</summary>
public sealed record Ladder(
    string Id,
    string Name,
    int ProtectedRankEnd,
    int RankFloorInterval,
    RankTier[] Tiers,
    Rival[] Rivals
)
{
    public RankTier TierOf(int rank) => Tiers.Last(tier => tier.Rank <= rank);
}

/// <summary>A group of ranks with one badge.</summary>
public sealed record RankTier(
    string Id,
    string Name,
    int Rank,
    int FavourPerRank,
    string Colour,
    string? BundleId = null
);

/// <summary>A made-up player, with the rank that they have when a season ends.</summary>
public sealed record Rival(string Id, string Name, int Rank, Dictionary<string, string> Cosmetics);

/// <summary>What all seasons share, and the themes that they have in turn.</summary>
/// <param name="LevelXp">The experience at which each level of the season pass is reached.</param>
public sealed record Season(string Id, string PassId, int[] LevelXp, SeasonTheme[] Themes)
{
    public SeasonTheme ThemeOf(DateTimeOffset start) => Themes[(12 * start.Year + start.Month) % Themes.Length];

    public SeasonLevel[] LevelsOf(SeasonTheme theme) =>
        [
            .. LevelXp.Select(
                (xp, index) =>
                    new SeasonLevel(
                        $"level_{index + 1}",
                        xp,
                        theme.Rewards.ToDictionary(track => track.Key, track => track.Value[index])
                    )
            ),
        ];
}

/// <summary>What sets a season apart from the last one.</summary>
/// <param name="Rewards">A bundle id for each level, by track.</param>
public sealed record SeasonTheme(string Id, string Name, OrderedDictionary<string, string[]> Rewards);

/// <summary>A level of the season pass, with a bundle id for each track.</summary>
public sealed record SeasonLevel(string Id, int XpRequired, Dictionary<string, string> Rewards);

/// <summary>What tasks count.</summary>
public enum Stat
{
    MatchesPlayed,
    MatchesWon,
    CardsPlayed,
    ConflictsWon,
    PointsScored,
    CardsUpgraded,
    Purchases,
}

/// <summary>A task that a player may be handed.</summary>
/// <param name="Url">The client's screen on which it is done. Without one that is the hub.</param>
public sealed record Challenge(
    string Id,
    string Text,
    Stat Stat,
    int Target,
    string BundleId,
    string? LocationId = null,
    string? Url = null
);

/// <summary>A list of tasks that is drawn afresh from its pool each day or each season.</summary>
public sealed record ChallengeEvent(
    string Id,
    string Name,
    string TabName,
    bool Daily,
    int Count,
    Milestone[] Milestones,
    Challenge[] Pool
)
{
    public Period PeriodOf(DateTimeOffset time) => Daily ? Period.DayOf(time) : Period.MonthOf(time);
}

/// <summary>The chronicle. Past its last level it goes on with that level's match, for the final bundle each time.</summary>
public sealed record Chronicle(
    string Id,
    string Description,
    string Ending,
    string LocationId,
    int Lives,
    int RefreshSeconds,
    ChronicleLevel[] Levels,
    string FinalBundle
);

/// <summary>A match of the chronicle.</summary>
/// <param name="Rule">The rule that the place plays by, of those in the rulebook.</param>
/// <param name="Story">What leads the player to them, in one line.</param>
/// <param name="Deck">The starter deck that the opponent plays. Without one, it holds the cards of two clans.</param>
/// <param name="Carelessness">How much they overlook and misjudge.</param>
/// <param name="Influence">What each of their cards has more, or less, than it says.</param>
public sealed record ChronicleLevel(
    string BundleId,
    string Rule,
    string Opponent,
    string Avatar,
    string CardBack,
    string Story,
    int Carelessness,
    int Influence = 0,
    string? Deck = null
);

/// <summary>A news article, pictured with a location and perhaps carrying a gift.</summary>
/// <param name="Link">The web page that a press opens. It is told the player's id in place of "PlayedID".</param>
/// <param name="HideOnClaim">Whether the article goes once its gift has been taken.</param>
/// <param name="Season">The theme of the seasons in which it is told. Without one, it always is.</param>
public sealed record Article(
    string Id,
    string Title,
    string Text,
    string LocationId,
    string? BundleId = null,
    string? Link = null,
    bool HideOnClaim = false,
    string? Season = null
);

/// <summary>The tutorial, authored in the form that the client reads.</summary>
public sealed record TutorialScript(JsonElement Config, JsonElement Matches, JsonElement UiSequences)
{
    public IEnumerable<string> StepIds() => Steps().Select(IdOf);

    /// <summary>The id of the match that a step plays, if it plays one.</summary>
    public string? MatchOf(string stepId) =>
        Steps()
            .Where(step => IdOf(step) == stepId)
            .Select(step => step.TryGetProperty("ftue_match_id", out var id) ? id.GetString() : null)
            .FirstOrDefault();

    static string IdOf(JsonElement step) => step.GetProperty("id").GetString()!;

    JsonElement.ArrayEnumerator Steps() => Config.GetProperty("ftue_steps").EnumerateArray();
}

/// <summary>A link to one of the game's pages, with its icon.</summary>
public sealed record SocialLink(string AssetId, string Url);
