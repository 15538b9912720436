/*
 * Hands out tasks for each challenge event, counts progress on them and pays for finished tasks
 * and reached milestones. RollForward creates or renews the player's state for an event when its
 * period has run out, and must have run before the views and milestone claims, which expect a
 * state for the event. Other features report progress through Count, which finds the matching
 * tasks across all events. Claims mark the task or milestone first and then pay the gathered
 * bundles in one PayClaim. The state lives in Profile.ChallengeEvents, while targets, rewards and
 * pools are looked up in the catalogue.
 */
using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A task that has been handed to a player.</summary>
public sealed record ChallengeState(string Id, string ChallengeId)
{
    /// <summary>
    /// Count stops this at the target, so extra progress is not kept.
    /// </summary>
    public int Current { get; set; }
    public bool Claimed { get; set; }

    /// <summary>
    /// Looked up by id and left out of the JSON, so tasks already handed out follow the catalogue's
    /// present target and reward.
    /// </summary>
    [JsonIgnore]
    public Challenge Definition => Catalogue.Challenges[ChallengeId];

    [JsonIgnore]
    public bool IsFinished => Current >= Definition.Target;

    [JsonIgnore]
    public bool AwaitsClaim => IsFinished && !Claimed;
}

/// <summary>A player's tasks, points and claimed milestones in one period of an event.</summary>
public sealed record ChallengeEventState(List<ChallengeState> Challenges, bool[] RewardsClaimed)
{
    /// <summary>
    /// Normally the end of the period in which the tasks were dealt. RollForward renews the event
    /// once this moment is reached.
    /// </summary>
    public DateTimeOffset ExpireTime { get; set; }
    /// <summary>
    /// Measured against the milestone amounts, and back at 0 with each renewal.
    /// </summary>
    public int Points { get; set; }
}

/// <summary>Daily and season tasks.</summary>
public static class Challenges
{
    static readonly TimeSpan ForcedExpiry = TimeSpan.FromMinutes(1);

    public static void Register(Features features)
    {
        features.Object(Features.PlayerData, "user_challenge", TasksView);
        features.Query("get_user_challenge_events", EventsView);
        features.Query<EventRequest>("get_user_challenge_event", (player, request) => View(player, EventOf(request)));
        features.Command<ClaimRequest>("claim_user_challenge", ClaimTasks);
        features.Command<EventRequest>("claim_user_challenge_event", ClaimMilestones);

        features.Announced(
            "complete_all_challenges",
            player =>
            {
                // Claimed is left alone, so tasks not yet claimed now await their claim.
                foreach (var task in TasksOf(player))
                    task.Current = task.Definition.Target;
            }
        );
        features.Announced(
            "force_challenge_reset",
            player =>
            {
                // Clearing first means RollForward finds no earlier state: nothing is carried over
                // or paid out, and a full set is dealt. It has to follow at once, since View needs
                // a state for each event.
                player.Profile.ChallengeEvents.Clear();
                RollForward(player);
            }
        );
        features.Announced(
            "force_challenge_expire",
            player =>
            {
                // Nothing is renewed here; the next RollForward after that minute does it. If the
                // period itself ends sooner, the time lies beyond its end and the next RollForward
                // renews at once.
                foreach (var state in player.Profile.ChallengeEvents.Values)
                    state.ExpireTime = player.Now + ForcedExpiry;
            }
        );
    }

    public static void RollForward(Player player)
    {
        // Bundles of all events are gathered here and paid as one claim after the loop, when the
        // new states are in place.
        List<string> unclaimed = [];
        foreach (var definition in Catalogue.ChallengeEvents)
        {
            // An end beyond this period was set by a clock that has been put right since.
            var period = definition.PeriodOf(player.Now);
            var state = player.Profile.ChallengeEvents.GetValueOrDefault(definition.Id);
            // A missing state compares as false and is created below. For a period ending at
            // 12:00, a state expiring at 12:00 is kept at 11:59 and renewed at 12:00 sharp.
            if (state?.ExpireTime > player.Now && state.ExpireTime <= period.End)
                continue;

            // The milestones start afresh, so what they still owe is paid out.
            if (state is not null)
                unclaimed.AddRange(TakeRewards(definition, state));
            // The new state starts with no points and no milestone claimed, so TakeRewards has to
            // see the old one first.
            player.Profile.ChallengeEvents[definition.Id] = new(
                Renew(player, definition, period, state?.Challenges ?? []),
                new bool[definition.Milestones.Length]
            )
            {
                ExpireTime = period.End,
            };
        }

        if (unclaimed.Count > 0)
        {
            player.Resend("wallet", "card_inventory", "cosmetic");
            player.PayClaim(unclaimed, new(WasUnclaimed: true));
        }
    }

    /// <summary>A task stays until it is claimed. As many new ones come as it takes for the list to have its number to do, if possible others than before.</summary>
    static List<ChallengeState> Renew(
        Player player,
        ChallengeEvent definition,
        Period period,
        List<ChallengeState> before
    )
    {
        // Claimed tasks fall into neither list and disappear here. So does an unfinished upgrade
        // task once the player has no card left to upgrade.
        var finished = before.FindAll(task => task.AwaitsClaim);
        var open = before.FindAll(task => !task.IsFinished && CanBeDone(player, task.Definition));
        var others = definition.Pool.Where(task =>
            CanBeDone(player, task) && !open.Exists(kept => kept.ChallengeId == task.Id)
        );
        // Pick is asked for as many as the whole pool, so the sort can choose among all
        // candidates. Tasks absent from the old list sort first, and known ones fill up what is
        // left. With a Count of 6, two open and one awaiting its claim, four are dealt and the
        // list holds seven.
        var fresh = period
            .Pick(others, definition.Pool.Length)
            .OrderBy(task => before.Exists(known => known.ChallengeId == task.Id))
            .Take(definition.Count - open.Count)
            .Select(task => new ChallengeState(Guid.NewGuid().ToString(), task.Id));
        return [.. finished, .. open, .. fresh];
    }

    /// <summary>
    /// Upgrade tasks need a card that is not finished; tasks for other statistics pass.
    /// </summary>
    static bool CanBeDone(Player player, Challenge task) =>
        task.Stat != Stat.CardsUpgraded || player.Profile.Cards.Values.Any(card => !card.IsFinished);

    /// <summary>Advances every task that counts this statistic.</summary>
    public static void Count(Player player, Stat stat, int amount = 1, string? locationId = null)
    {
        // A task without a location takes on the caller's and so matches anywhere. One that names
        // a location needs the same id, and a call without one does not advance it. Progress is
        // capped: 9 of 10 plus 3 gives 10.
        foreach (var task in TasksOf(player))
            if (task.Definition.Stat == stat && (task.Definition.LocationId ?? locationId) == locationId)
                task.Current = Math.Min(task.Current + amount, task.Definition.Target);
    }

    /// <summary>The places that the player's unfinished tasks name.</summary>
    public static IReadOnlyList<string> OpenLocations(Player player) =>
        [
            .. TasksOf(player)
                .Where(task => !task.IsFinished)
                .Select(task => task.Definition.LocationId)
                .OfType<string>(),
        ];

    /// <summary>
    /// Keyed by the id of the handed-out task, as the same ChallengeId can occur more than once.
    /// </summary>
    public static object TasksView(Player player) =>
        TasksOf(player)
            .ToDictionary(
                task => task.Id,
                task => new
                {
                    task.ChallengeId,
                    StatId = task.Definition.Stat,
                    LocationId = task.Definition.LocationId ?? "",
                    task.Definition.Target,
                    task.Current,
                    BundleVisual = Seasons.WorthTo(player, Catalogue.Bundles[task.Definition.BundleId]),
                    task.Claimed,
                }
            );

    public static object EventsView(Player player) =>
        Catalogue.ChallengeEvents.ToDictionary(definition => definition.Id, definition => View(player, definition));

    /// <summary>
    /// Walks the live lists lazily. Callers may change the tasks they get, but must not add or
    /// remove any meanwhile.
    /// </summary>
    static IEnumerable<ChallengeState> TasksOf(Player player) =>
        player.Profile.ChallengeEvents.Values.SelectMany(state => state.Challenges);

    static ChallengeEvent EventOf(EventRequest request) =>
        Catalogue.ChallengeEvents.FirstOrDefault(definition => definition.Id == request.Id)
        ?? throw Refusal.NotFound("Challenge event not found.");

    static object View(Player player, ChallengeEvent definition)
    {
        // Needs the state that RollForward creates. The expiry shown is the stored one, so after a
        // forced expiry it differs from the period's end used for RefreshData.
        var state = player.Profile.ChallengeEvents[definition.Id];
        var period = definition.PeriodOf(player.Now);
        return new
        {
            ChallengeEventId = definition.Id,
            state.ExpireTime,
            state.RewardsClaimed,
            state.Points,
            UserChallengeIds = state.Challenges.Select(task => task.Id),
            definition.TabName,
            // What only waits to be claimed takes no place from the tasks that come next.
            MaxChallenges = definition.Count + state.Challenges.Count(task => task.AwaitsClaim),
            RefreshData = definition.Daily
                ? new
                {
                    RefreshTime = period.Start,
                    CadenceSeconds = (int)(period.End - period.Start).TotalSeconds,
                    MaxChallengeRefresh = definition.Count,
                }
                : null,
        };
    }

    static void ClaimTasks(Player player, ClaimRequest request)
    {
        List<string> bundles = [];
        foreach (var id in request.Ids)
        {
            var task =
                TasksOf(player).FirstOrDefault(task => task.Id == id) ?? throw Refusal.NotFound("Challenge not found.");
            if (!task.IsFinished)
                throw Refusal.NotNow("The challenge is not complete.");

            // Tested before the flag is set, so an id named twice in a request, or claimed
            // earlier, yields no second bundle and is not refused.
            if (!task.Claimed)
                bundles.Add(task.Definition.BundleId);
            task.Claimed = true;
        }

        player.PayClaim(bundles, new(request.Notify, request.MetricId));
    }

    static void ClaimMilestones(Player player, EventRequest request)
    {
        // Goes through the same TakeRewards as RollForward, so a milestone claimed here is not
        // paid again at renewal.
        var definition = EventOf(request);
        player.PayClaim(
            TakeRewards(definition, player.Profile.ChallengeEvents[definition.Id]),
            new(MetricId: request.MetricId)
        );
    }

    /// <summary>Marks the rewards of all milestones reached as claimed, and gives those that were not.</summary>
    static List<string> TakeRewards(ChallengeEvent definition, ChallengeEventState state)
    {
        List<string> bundles = [];
        foreach (var (index, milestone) in definition.Milestones.Index())
        {
            // RewardsClaimed runs parallel to Milestones, which is why RollForward sizes it by
            // them. With milestones at 10, 20 and 30, the first claimed and 25 points, just the
            // second is given. Exactly 20 points would do as well.
            if (state.RewardsClaimed[index] || milestone.Amount > state.Points)
                continue;

            state.RewardsClaimed[index] = true;
            bundles.Add(milestone.BundleId);
        }
        return bundles;
    }

    /// <summary>
    /// The explicit names hold whatever naming policy the serializer uses; the same goes for
    /// ClaimRequest.
    /// </summary>
    sealed record EventRequest(
        [property: JsonPropertyName("Id")] string Id,
        [property: JsonPropertyName("MetricId")] string? MetricId = null
    );

    sealed record ClaimRequest(
        [property: JsonPropertyName("Ids")] string[] Ids,
        [property: JsonPropertyName("Notify")] bool Notify = false,
        [property: JsonPropertyName("MetricId")] string? MetricId = null
    );
}
