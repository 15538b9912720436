namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player's progress in the season that began at <see cref="Start"/>.</summary>
public sealed class SeasonState
{
    public DateTimeOffset? Start { get; set; }

    /// <summary>The month from which a clock that was put back has moved it.</summary>
    public DateTimeOffset? MovedFrom { get; set; }

    /// <summary>The player joined while it ran, so the next season is the first that they see from its start.</summary>
    public bool IsStarter { get; init; }
    public int Xp { get; set; }

    /// <summary>Claimed tracks by level id.</summary>
    public Dictionary<string, Dictionary<string, bool>> ClaimedRewards { get; init; } = [];
}

/// <summary>All that belongs to one season, as it is kept while the clock is in another.</summary>
public sealed record SeasonRecord(SeasonState Season, RankedState Ranked, ChronicleState Chronicle, int Passes);

/// <summary>How a season ended for a player.</summary>
/// <param name="Rewards">What came of all that was left unclaimed.</param>
public sealed record SeasonTransition(
    RankInfo OldRank,
    RankInfo NewRank,
    Granted Rewards,
    bool HasUnclaimedRewards,
    bool StarterSeason
)
{
    /// <summary>The rewards in one list, as they were before their packs were opened.</summary>
    public IReadOnlyList<RewardItem> Unclaimed { get; init; } = [.. Rewards.List()];
}

/// <summary>The season pass. A season lasts a calendar month, and the ladder and the chronicle begin again with it.</summary>
public static class Seasons
{
    public const string TransitionUpdate = "season_ranked_transition";

    const string FreeTrack = "free";
    const string PassTrack = "premium";
    const int MaxXp = 10_000_000;
    const int MostKept = 12;

    static Season Season => Catalogue.Season;

    public static void Register(Features features)
    {
        features.Query("get_current_season", View);
        features.Command<ClaimRequest>("claim_season_reward", Claim);
        features.Announced("claim_all_season_rewards", player => player.PayClaim(TakeRewards(player), new()));
        features.Command(
            "process_season_transition",
            player =>
                player.Resend(
                    TransitionUpdate,
                    "season",
                    "ranked_state",
                    "wallet",
                    "card_inventory",
                    "cosmetic",
                    "shop_content",
                    "user_challenge",
                    "chronicle_progress"
                )
        );
        features.Command(
            "complete_season_transition",
            player =>
            {
                player.Profile.SeasonTransition = null;
                player.Resend("wallet");
            }
        );
        features.Command<XpCheat>("debug_award_season_xp", (player, cheat) => GainXp(player, cheat.Amount));
    }

    public static void GainXp(Player player, int amount) =>
        player.Profile.Season.Xp = (int)Math.Clamp((long)player.Profile.Season.Xp + amount, 0, MaxXp);

    public static bool IsAtLastLevel(Player player) => player.Profile.Season.Xp >= Season.LevelXp[^1];

    /// <summary>What a bundle is worth to the player, for whom there may be no season experience left to gain.</summary>
    public static Bundle WorthTo(Player player, Bundle bundle) =>
        IsAtLastLevel(player)
            ? new([.. bundle.Items.Where(item => item.Type != RewardType.SeasonPassExperience)])
            : bundle;

    /// <summary>Chooses the season by the clock, which may be wrong: what a season brought stays with it.</summary>
    public static void RollForward(Player player)
    {
        var (profile, start) = (player.Profile, Period.MonthOf(player.Now).Start);
        if (profile.Season.Start is not { } current)
            profile.Season = new() { Start = start, IsStarter = true };
        else if (start == profile.Season.MovedFrom)
            (profile.Season.Start, profile.Season.MovedFrom) = (start, null);
        else if (start > current)
            Begin(player, start);
        else if (start < current && profile.OtherSeasons.Keys.Any(earlier => earlier <= start))
            Return(player, start);
        else if (start < current)
            (profile.Season.Start, profile.Season.MovedFrom) = (start, current);
    }

    static void Begin(Player player, DateTimeOffset start)
    {
        var profile = player.Profile;
        var ended = Current(profile);
        if (!WasAway(profile))
            Finish(player);
        profile.OtherSeasons[ended.Season.Start!.Value] = ended;
        if (profile.OtherSeasons.Remove(start, out var begunBefore))
        {
            Resume(profile, begunBefore);
            profile.SeasonTransition = profile.SeasonTransition! with { NewRank = Ranked.Badge(profile.Ranked.Rank) };
        }
        else
            profile.Season = new() { Start = start };

        while (profile.OtherSeasons.Count > MostKept)
            profile.OtherSeasons.Remove(profile.OtherSeasons.Keys.First());
    }

    /// <summary>Goes back to the latest season that had begun by then. One that began too early and brought nothing is forgotten.</summary>
    static void Return(Player player, DateTimeOffset start)
    {
        var profile = player.Profile;
        var tooEarly = Current(profile);
        if (HasBroughtAnything(tooEarly))
            profile.OtherSeasons[tooEarly.Season.Start!.Value] = tooEarly;
        DropNotice(player);

        var latest = profile.OtherSeasons.Keys.Last(earlier => earlier <= start);
        profile.OtherSeasons.Remove(latest, out var before);
        Resume(profile, before!);
        if (latest < start)
            Begin(player, start);
    }

    static SeasonRecord Current(Profile profile) =>
        new(profile.Season, profile.Ranked, profile.Chronicle, profile.Wallet.GetValueOrDefault(Season.PassId));

    static void Resume(Profile profile, SeasonRecord kept)
    {
        (profile.Season, profile.Ranked, profile.Chronicle) = (kept.Season, kept.Ranked, kept.Chronicle);
        profile.Wallet.Remove(Season.PassId);
        if (kept.Passes > 0)
            profile.Wallet[Season.PassId] = kept.Passes;
    }

    static bool HasBroughtAnything(SeasonRecord record) =>
        record
            is not {
                Season: { Xp: 0, ClaimedRewards.Count: 0 },
                Passes: 0,
                Ranked: { FavourInRank: 0, RewardsClaimed.Count: 0 },
                Chronicle: { LevelsPassed: 0, Strikes.Count: 0 }
            };

    /// <summary>Who has neither played in a season nor seen how the last one ended falls no further by another.</summary>
    static bool WasAway(Profile profile) => profile is { SeasonTransition: not null, Season.Xp: 0 };

    public static object View(Player player) =>
        new
        {
            Season = new
            {
                Season.Id,
                StartTime = Period.MonthOf(player.Now).Start,
                EndTime = Period.MonthOf(player.Now).End,
                Name = ThemeOf(player).Id,
                Tracks = new Dictionary<string, object>
                {
                    [FreeTrack] = new { PassId = "" },
                    [PassTrack] = new { Season.PassId },
                },
                Levels = LevelsFor(player)
                    .Select(level => new
                    {
                        level.Id,
                        level.XpRequired,
                        Rewards = level.Rewards.ToDictionary(
                            reward => reward.Key,
                            reward => new { BundleId = reward.Value }
                        ),
                    }),
            },
            SeasonProgress = new { player.Profile.Season.Xp, player.Profile.Season.ClaimedRewards },
        };

    /// <summary>The bundles of the season pass that hold a card, each with the level, from 1, at which it comes.</summary>
    public static IEnumerable<object> CardsOfPass(Player player) =>
        from level in LevelsFor(player).Index()
        let bundleId = level.Item.Rewards[PassTrack]
        where Catalogue.Bundles[bundleId].Items.Any(item => item.Type == RewardType.Card)
        select new { BundleId = bundleId, Level = level.Index + 1 };

    static SeasonTheme ThemeOf(Player player) => Season.ThemeOf(player.Profile.Season.Start!.Value);

    static SeasonLevel[] LevelsFor(Player player) => Season.LevelsOf(ThemeOf(player));

    /// <summary>What a season's end paid is the player's, and is told even if nobody has read the notice of it.</summary>
    static void DropNotice(Player player)
    {
        if (player.Profile.SeasonTransition is { HasUnclaimedRewards: true } unread)
            player.Notify(NotificationCode.Reward, "bundle_awarded", unread.Rewards with { WasUnclaimed = true });
        player.Profile.SeasonTransition = null;
    }

    static void Finish(Player player)
    {
        DropNotice(player);
        var profile = player.Profile;
        List<string> unclaimed =
        [
            .. TakeRewards(player),
            .. Ranked.TakeRewards(player),
            .. Chronicles.TakeRewards(player),
        ];
        var rewards = player.GrantClosed(unclaimed.Select(id => Catalogue.Bundles[id]));
        var oldRank = Ranked.Badge(profile.Ranked.Rank);

        Ranked.Reset(player);
        profile.Wallet.Remove(Season.PassId);
        profile.Chronicle = new();
        profile.SeasonTransition = new(
            oldRank,
            Ranked.Badge(profile.Ranked.Rank),
            rewards,
            HasUnclaimedRewards: unclaimed.Count > 0,
            profile.Season.IsStarter
        );
        player.OpenPacks(rewards);
    }

    static void Claim(Player player, ClaimRequest request)
    {
        var level = LevelsFor(player).FirstOrDefault(level => level.Id == request.LevelId);
        if (request.SeasonId != Season.Id || level?.Rewards.GetValueOrDefault(request.TrackId) is not { } bundle)
            throw Refusal.NotFound("Season reward not found.");
        if (!IsEarned(player, level, request.TrackId))
            throw Refusal.NotNow("The season reward has not been earned.");

        player.Resend("season");
        player.PayClaim(
            MarkClaimed(player, level, request.TrackId) ? [bundle] : [],
            new(request.Notify, request.MetricId)
        );
    }

    static List<string> TakeRewards(Player player)
    {
        List<string> bundles = [];
        foreach (var level in LevelsFor(player))
        foreach (var (track, bundle) in level.Rewards)
            if (IsEarned(player, level, track) && MarkClaimed(player, level, track))
                bundles.Add(bundle);
        return bundles;
    }

    static bool IsEarned(Player player, SeasonLevel level, string track) =>
        player.Profile.Season.Xp >= level.XpRequired
        && (track == FreeTrack || player.Profile.Wallet.ContainsKey(Season.PassId));

    static bool MarkClaimed(Player player, SeasonLevel level, string track)
    {
        var claimed = player.Profile.Season.ClaimedRewards;
        claimed.TryAdd(level.Id, []);
        return claimed[level.Id].TryAdd(track, true);
    }

    sealed record ClaimRequest(
        string SeasonId,
        string LevelId,
        string TrackId,
        string? MetricId = null,
        bool Notify = false
    );

    sealed record XpCheat(int Amount);
}
