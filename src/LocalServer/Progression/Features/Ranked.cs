/*
 * Keeps a player's rank, favour and milestone claims, and answers the client's ladder queries.
 * Match results come in through GainFavour, which sets the floor and leaves the climbing or
 * falling to MoveTo; that also stores the new state, sends it and announces milestones newly
 * reached. Claims go through TakeRewards, which marks each milestone before its bundle is paid. At
 * a season's end the unclaimed rewards must be taken before Reset, which empties the claims.
 * Rivals are not stored but computed from the time.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player's place on the ladder.</summary>
public sealed record RankedState(int Rank = 0, int FavourInRank = 0, int HighestRankAchieved = 0)
{
    /// <summary>Keyed by milestone index.</summary>
    public Dictionary<int, bool> RewardsClaimed { get; init; } = [];
}

/// <summary>A player's place on the ladder before a match, and after it.</summary>
public sealed record RankChange(RankedState StartingRank, RankedState NewRank);

/// <summary>What a rank badge shows.</summary>
public sealed record RankInfo(int Rank, string ImageId, string NameId);

/// <summary>The ranked ladder: favour fills ranks, and ranks reach milestones.</summary>
public static class Ranked
{
    /// <summary>
    /// Only told to the client, in Config. The reset itself happens when Reset is called.
    /// </summary>
    const string MonthlyReset = "0 0 1 * *";
    const int MaxRank = 999;

    static Ladder Ladder => Catalogue.Ladder;

    public static void Register(Features features)
    {
        features.Query(
            "get_ranked_config_and_state",
            player => new Envelope(Success: true, [], new { Config = Config(), State = View(player) })
        );
        features.Command(
            "redeem_ranked_rewards",
            player =>
            {
                // TakeRewards returns an empty list when nothing is waiting, so a repeated claim
                // pays no bundle twice.
                player.Resend("ranked_state");
                player.PayClaim(TakeRewards(player), new());
            }
        );
        features.Backend.Procedures.Add<RankQuery>(
            "get_rank_of_users",
            (_, query) => new { UserRanks = RanksOf(features.Backend, query.UserIds) }
        );

        // The rank change is applied first and the favour then moves on from there. Sums are made
        // in long so that extreme amounts cannot overflow before they are limited, and floor 0
        // sets aside the protection that GainFavour gives.
        features.Command<ForcedChange>(
            "force_rank_change",
            (player, change) =>
                MoveTo(
                    player,
                    (int)Math.Clamp((long)player.Profile.Ranked.Rank + change.Amount, 0, MaxRank),
                    (long)player.Profile.Ranked.FavourInRank + change.FavourAmount,
                    floor: 0
                )
        );
        features.Command("force_ranked_reset", Reset);
        features.Command("delete_ranked_progress", player => player.Profile.Ranked = new());
    }

    public static object View(Player player) => View(player, player.Profile.Ranked);

    /// <summary>
    /// The tier's id serves as both image and name.
    /// </summary>
    public static RankInfo Badge(int rank) => new(rank, Ladder.TierOf(rank).Id, Ladder.TierOf(rank).Id);

    /// <summary>
    /// Adds or takes favour, and tells how much it came to: a loss never takes a rank from a beginner, nor carries anyone
    /// through a floor.
    /// </summary>
    public static int GainFavour(Player player, int favour)
    {
        var state = player.Profile.Ranked;
        // Below ProtectedRankEnd the floor is the present rank; from there on it is the last
        // multiple of the interval. With an interval of 10, rank 47 can fall to 40 but not to 39.
        var floor =
            state.Rank < Ladder.ProtectedRankEnd ? state.Rank : state.Rank - state.Rank % Ladder.RankFloorInterval;
        // What MoveTo could not place is subtracted. A loss of 30 with 10 favour left at the floor
        // leaves -20 over, so the result is -30 - (-20) = -10.
        return favour - MoveTo(player, state.Rank, state.FavourInRank + favour, floor);
    }

    /// <summary>Marks every reached milestone as claimed, and gives the bundles of those that were not.</summary>
    public static List<string> TakeRewards(Player player)
    {
        // Goes by the highest rank achieved, not the present one, so a milestone can still be
        // claimed after falling below it. TryAdd comes last in the condition, so only milestones
        // that are reached and have a bundle are marked.
        var state = player.Profile.Ranked;
        List<string> bundles = [];
        foreach (var (index, tier) in Ladder.Tiers.Index())
            if (
                tier.Rank <= state.HighestRankAchieved
                && tier.BundleId is { } bundle
                && state.RewardsClaimed.TryAdd(index, true)
            )
                bundles.Add(bundle);
        return bundles;
    }

    /// <summary>The rivals as they stand now. Like everybody, they begin each season at half their rank.</summary>
    public static IEnumerable<Rival> RivalsAt(DateTimeOffset time)
    {
        // Progress runs from 0 at the month's start towards 1 at its end. A rival authored at rank
        // 100 starts at 50, stands at 75 halfway and nears 100 at the end.
        var season = Period.MonthOf(time);
        var progress = (time - season.Start) / (season.End - season.Start);
        return Ladder.Rivals.Select(rival =>
        {
            var first = RankAfterReset(rival.Rank);
            return rival with { Rank = first + (int)Math.Round((rival.Rank - first) * progress) };
        });
    }

    public static void Reset(Player player)
    {
        // The new state has no favour and no claims, and its highest rank starts at the halved
        // rank, so milestones above that must be reached anew.
        var rank = RankAfterReset(player.Profile.Ranked.Rank);
        player.Profile.Ranked = new(rank, HighestRankAchieved: rank);
        player.Backend.Notifications.Send(
            player.Id,
            NotificationCode.Ranked,
            "ranked_reset",
            Routes.Done,
            persistent: false
        );
    }

    /// <summary>Gives the favour that found no room on the ladder: below zero at its floor, above it at its top.</summary>
    static int MoveTo(Player player, int rank, long favour, int floor)
    {
        // Falling adds the size of the rank being entered. With 100 favour per rank, rank 5 at -30
        // becomes rank 4 at 70.
        for (; favour < 0 && rank > floor; rank--)
            favour += Ladder.TierOf(rank - 1).FavourPerRank;
        // Climbing takes off the size of the rank being left: rank 5 with 250 becomes rank 7 with
        // 50. At MaxRank the surplus stays in favour.
        for (; favour >= Ladder.TierOf(rank).FavourPerRank && rank < MaxRank; rank++)
            favour -= Ladder.TierOf(rank).FavourPerRank;

        var before = player.Profile.Ranked;
        var kept = (int)Math.Clamp(favour, 0, Ladder.TierOf(rank).FavourPerRank);
        // The copy shares its RewardsClaimed dictionary with the state before, so claims carry
        // over.
        player.Profile.Ranked = before with
        {
            Rank = rank,
            FavourInRank = kept,
            HighestRankAchieved = Math.Max(rank, before.HighestRankAchieved),
        };
        player.Notify(
            NotificationCode.Ranked,
            "rank_changed",
            new { StartingRank = View(player, before), NewRank = View(player) }
        );
        // Must follow the assignment above, since the new highest rank is read from the profile.
        AnnounceRewards(player, before.HighestRankAchieved);
        return (int)(favour - kept);
    }

    /// <summary>Tells the client of each reward that now waits on the ladder's track.</summary>
    static void AnnounceRewards(Player player, int highestBefore)
    {
        // Looks only at milestones between the old and new highest rank, so regaining a lost rank
        // announces nothing again.
        foreach (var tier in Ladder.Tiers)
            if (
                tier.Rank > highestBefore
                && tier.Rank <= player.Profile.Ranked.HighestRankAchieved
                && tier.BundleId is { } bundle
            )
                player.Notify(NotificationCode.Reward, "ranked_reward", Catalogue.Bundles[bundle]);
    }

    /// <summary>
    /// Whole division rounds down: 7 becomes 3, and 1 becomes 0.
    /// </summary>
    static int RankAfterReset(int rank) => rank / 2;

    static object View(Player player, RankedState state) =>
        new
        {
            state.Rank,
            state.FavourInRank,
            state.HighestRankAchieved,
            state.RewardsClaimed,
            NextResetTimeUnix = Period.MonthOf(player.Now).End.ToUnixTimeSeconds(),
            RankedConfigId = Ladder.Id,
        };

    static object Config() =>
        new
        {
            ResetSchedule = MonthlyReset,
            SeasonLocName = Texts.NameKey(Ladder.Id),
            Milestones = Ladder.Tiers.Select(tier => new
            {
                tier.Rank,
                IconId = tier.Id,
                LocName = tier.Id,
                tier.FavourPerRank,
                tier.BundleId,
            }),
            Ladder.ProtectedRankEnd,
            Ladder.RankFloorInterval,
            DisplayLeaderboard = new { Ladder.Id },
        };

    /// <summary>
    /// Null, repeated and unknown ids are dropped, so the answer may hold fewer entries than were
    /// asked for.
    /// </summary>
    static Dictionary<string, int> RanksOf(Backend backend, string?[] userIds) =>
        userIds
            .OfType<string>()
            .Distinct()
            .Where(id => backend.Accounts.Find(id) is not null)
            .ToDictionary(id => id, id => backend.Players.Read(id).Ranked.Rank);

    sealed record RankQuery(string?[] UserIds);

    sealed record ForcedChange(int Amount = 0, int FavourAmount = 0);
}
