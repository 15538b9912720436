namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>How far a player has come in the chronicle.</summary>
public sealed class ChronicleState
{
    public int LevelsPassed { get; set; }

    /// <summary>When each life was lost, oldest first.</summary>
    public List<DateTimeOffset> Strikes { get; init; } = [];
    public int RewardsClaimedLevel { get; set; }
}

/// <summary>The chronicle: a run of matches against the computer, with lives that come back over time.</summary>
public static class Chronicles
{
    static Chronicle Chronicle => Catalogue.Chronicle;

    public static void Register(Features features)
    {
        features.Backend.Storage.Publish(
            "chronicles_data",
            Chronicle.Id,
            () => Definition(Period.MonthOf(features.Backend.Clock.GetUtcNow()))
        );
        features.Object("chronicles_progress", Chronicle.Id, Stats);
        features.Command<RedeemRequest>("redeem_chronicle_rewards", Redeem);
    }

    public static object ProgressView(Player player) =>
        new Dictionary<string, object> { [Chronicle.Id] = Stats(player) };

    /// <summary>Gives back the lives that were lost under a clock that ran ahead, which would be gone until it was right.</summary>
    public static void RollForward(Player player) =>
        player.Profile.Chronicle.Strikes.RemoveAll(strike => strike > player.Now);

    /// <summary>The level, from 1, that the player may play now.</summary>
    public static int NextLevel(Player player, string chronicleId)
    {
        RequireKnown(chronicleId);
        return LivesOf(player) > 0
            ? player.Profile.Chronicle.LevelsPassed + 1
            : throw Refusal.NotNow("No lives are left.");
    }

    public static void Record(Player player, MatchResult result)
    {
        if (result == MatchResult.Won)
            player.Profile.Chronicle.LevelsPassed++;
        else if (result == MatchResult.Lost)
            player.Profile.Chronicle.Strikes.Add(player.Now);
    }

    /// <summary>Marks the next rewards as claimed, in the order of their levels, and gives their bundles.</summary>
    public static List<string> TakeRewards(Player player, int most = int.MaxValue)
    {
        var state = player.Profile.Chronicle;
        List<string> bundles = [];
        while (state.RewardsClaimedLevel < state.LevelsPassed && bundles.Count < most)
            bundles.Add(
                Chronicle.Levels.ElementAtOrDefault(state.RewardsClaimedLevel++)?.BundleId ?? Chronicle.FinalBundle
            );
        return bundles;
    }

    /// <summary>Every life that was lost before the latest refresh step is back.</summary>
    static int LivesOf(Player player)
    {
        var start = Period.MonthOf(player.Now).Start;
        var lastRefresh = start.AddSeconds(
            (long)(player.Now - start).TotalSeconds / Chronicle.RefreshSeconds * Chronicle.RefreshSeconds
        );
        return Chronicle.Lives - player.Profile.Chronicle.Strikes.Count(strike => strike >= lastRefresh);
    }

    static void RequireKnown(string chronicleId)
    {
        if (chronicleId != Chronicle.Id)
            throw Refusal.NotFound("Chronicle not found.");
    }

    static object Stats(Player player) =>
        new { player.Profile.Chronicle.Strikes, player.Profile.Chronicle.RewardsClaimedLevel };

    static object Definition(Period month) =>
        new
        {
            Chronicle.Id,
            StartTime = month.Start,
            EndTime = month.End,
            Name = Texts.NameKey(Chronicle.LocationId),
            Description = Texts.DescriptionKey(Chronicle.Id),
            Location = Catalogue.Locations.Single(location => location.Id == Chronicle.LocationId).View(month.Start),
            Lives = new
            {
                StartingLives = Chronicle.Lives,
                MaximumLives = Chronicle.Lives,
                LifeRefresh = true,
                RefreshType = "parallel",
                RefreshRate = Chronicle.RefreshSeconds,
            },
            Rewards = new
            {
                Levels = Chronicle.Levels.Select(
                    (level, index) =>
                        new
                        {
                            Level = index + 1,
                            level.BundleId,
                            Story = Texts.ChronicleKey(index + 1),
                        }
                ),
                FinalReward = new
                {
                    BundleId = Chronicle.FinalBundle,
                    Story = Texts.ChronicleKey(Chronicle.Levels.Length + 1),
                },
            },
        };

    static void Redeem(Player player, RedeemRequest request)
    {
        RequireKnown(request.ChronicleId);
        player.Resend("chronicle_progress");
        player.PayClaim(TakeRewards(player, most: 1), new(request.Notify, request.MetricId));
    }

    sealed record RedeemRequest(string ChronicleId, string? MetricId = null, bool Notify = false);
}
