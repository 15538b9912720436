/*
 * Keeps the known chronicles and the player's progress in each as observable dictionaries with the
 * same keys. Initialise wires up the reward count and the reload timer, then starts
 * LoadChronicles, which publishes the chronicles and rereads the progress for each. After that,
 * progress changes through rereads, through "chronicle_progress" updates from the server and
 * through claims. The progress and last viewed lives dictionaries are changed in place, so each
 * change must be followed by a publish for subscribers to hear of it.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>Loads the chronicles and the player's progress, starts their matches and claims their rewards.</summary>
public sealed class ChronicleService : RewardingFeatureService, IChronicleService
{
    const string ChroniclesDataCollection = "chronicles_data";
    const string ChroniclesProgressCollection = "chronicles_progress";
    const int PageSize = 100;
    const float LivesAnimationSeconds = 2;

    readonly BehaviorSubject<Dictionary<string, ChronicleData>> chronicles = new([]);
    readonly ClaimableState<Dictionary<string, ChronicleProgress>> progress = new([]);
    /// <summary>
    /// Lags behind the real lives until UpdateLastViewedLives runs, so a view can compare the two.
    /// </summary>
    readonly BehaviorSubject<Dictionary<string, int>> lastViewedLives = new([]);

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    public IObservable<Dictionary<string, ChronicleData>> Chronicles => chronicles;
    public IObservable<Dictionary<string, ChronicleProgress>> ChronicleProgress => progress;
    public IObservable<Dictionary<string, int>> LastViewedLives => lastViewedLives;

    public bool IsChronicleLocation(string? locationId) =>
        chronicles.Value.Values.Any(chronicle => chronicle.Location.Id == locationId);

    public ChronicleProgress? GetChronicleProgress(string? chronicleId) =>
        chronicleId is null ? null : progress.Value.GetValueOrDefault(chronicleId);

    /// <summary>
    /// Waits for all chronicles even if one fails, then logs the first failure instead of passing
    /// it to the caller.
    /// </summary>
    public async Task UpdateChronicleProgress()
    {
        try
        {
            await Task.WhenAll([.. chronicles.Value.Keys.Select(UpdateChronicleProgress)]);
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
        }
    }

    /// <summary>
    /// Builds a new progress object and stores it only after both reads, so a failed read leaves
    /// the old one in place. Its GivenLevel starts at 0, which lets the server's claimed level
    /// decide again.
    /// </summary>
    public async Task UpdateChronicleProgress(string chronicleId)
    {
        await Connection.GetConnectedSession();
        var fresh = new ChronicleProgress();
        await ReadLevelsPassed(chronicleId, fresh);
        fresh.Stats = await Connection.GetStorageObject<ChronicleProgressStats>(
            ChroniclesProgressCollection,
            chronicleId,
            isUser: true
        );

        progress.Value[chronicleId] = fresh;
        progress.Publish(progress.Value);
    }

    /// <summary>
    /// The chronicle and its progress must both be loaded, as the indexers throw on an unknown id.
    /// The lives are read after the wait, so a change during it counts.
    /// </summary>
    public async Task UpdateLastViewedLives(string chronicleId)
    {
        await Wait.Seconds(LivesAnimationSeconds);
        lastViewedLives.Value[chronicleId] = chronicles
            .Value[chronicleId]
            .GetLivesRemaining(progress.Value[chronicleId]);
        lastViewedLives.OnNext(lastViewedLives.Value);
    }

    public async Task<CreateChronicleGameResponse> CreateChronicleGame(CreateChronicleGameRequest request)
    {
        // Checked first, so that a player already in a match gets the exception before any
        // matchmaking is cancelled.
        if (Connection.GetUserMatchState() == UserMatchStates.InMatch)
            throw new AlreadyInMatch();

        await Connection.CancelMatchmaking();
        return await Connection.Call<CreateChronicleGameResponse>("play_chronicles_game", request);
    }

    public Task ClaimChroniclesRewards(string chronicleId)
    {
        var metric = new RewardMetric(Guid.NewGuid().ToString(), "chronicles");
        metricsService.StartRedeemTimer(metric);
        // Taken before the claim starts, because setting GivenLevel raises ClaimedLevel and would
        // move NextReward on to a later reward.
        var (claimed, next) = (GetChronicleProgress(chronicleId)?.ClaimedLevel ?? 0, NextReward(chronicleId));
        // Setting GivenLevel makes the reward count as claimed before the server's stats say so.
        // With 3 claimed and the next reward at level 5, it becomes 5 and ClaimedLevel is max(3,
        // 5) = 5; setting it back to 0 returns ClaimedLevel to 3. The last argument tests whether
        // the server's own claimed level has passed the one held at the start.
        return Claim(
            $"chronicle {chronicleId}",
            next?.Reward.GetBundleVisual(bundleService)?.Items,
            metric,
            notify =>
                CallAndDispatch(
                    "redeem_chronicle_rewards",
                    new RedeemChronicleRewardsRequest(chronicleId, metric.Id, notify)
                ),
            progress,
            (held, isGiven) =>
                held.GetValueOrDefault(chronicleId)?.GivenLevel = isGiven && next is var (level, _) ? level : 0,
            new(this, () => GetChronicleProgress(chronicleId)?.Stats?.RewardsClaimedLevel > claimed)
        );
    }

    public override Task Reread() => Wait.All(chronicles.Value.Keys.Select(UpdateChronicleProgress));

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType != "chronicle_progress")
            return;

        // Chronicles without loaded progress are passed over. GivenLevel drops to 0 because the
        // stats that have just come from the server take its place.
        foreach (var (chronicleId, stats) in WireJson.Read<Dictionary<string, ChronicleProgressStats>>(payload) ?? [])
            if (GetChronicleProgress(chronicleId) is { } held)
                (held.Stats, held.GivenLevel) = (stats, 0);

        progress.Publish(progress.Value);

        // The levels passed are not in it, and a new season takes these back, too.
        Changes.UntilAnswered(RereadLevelsPassed).Forget();
    }

    /// <summary>
    /// A chronicle whose progress has not been read yet counts as 0, rather than as if nothing had
    /// been claimed.
    /// </summary>
    static int UnclaimedRewards(ChronicleData chronicle, Dictionary<string, ChronicleProgress> progress) =>
        progress.TryGetValue(chronicle.Id, out var held) ? chronicle.CountUnclaimedRewards(held) : 0;

    [Inject]
    void Initialise(ICallToActionService callToActionService)
    {
        // Recounts when progress is published, not when the chronicles are; LoadChronicles rereads
        // the progress afterwards, which brings the count up to date.
        progress
            .Select(held => chronicles.Value.Values.Sum(chronicle => UnclaimedRewards(chronicle, held)))
            .Subscribe(count => callToActionService.SetCta(Consts.CallToActions.ChronicleRewards, count))
            .AddTo(Disposables);
        var nextRun = new DeadlineTimer(LoadChronicles).AddTo(Disposables);
        // Each new set of chronicles hands its end times to the timer, whose action loads the
        // chronicles again.
        chronicles
            .Subscribe(known => nextRun.SetFirst(known.Values.Select(chronicle => chronicle.EndTime)))
            .AddTo(Disposables);
        LoadOnceConnected(LoadChronicles).Forget();
    }

    async Task LoadChronicles()
    {
        // Must come before Reread, which takes the ids to read from the published chronicles.
        chronicles.OnNext(
            await Connection.ListStorageObjects<ChronicleData>(
                ChroniclesDataCollection,
                PageSize,
                listAll: true,
                isUser: false
            )
        );
        await Reread();
    }

    /// <summary>
    /// Refreshes only the record and next level of the held objects; Stats and GivenLevel stay as
    /// they are.
    /// </summary>
    async Task RereadLevelsPassed()
    {
        await Task.WhenAll([.. progress.Value.Select(held => ReadLevelsPassed(held.Key, held.Value))]);
        progress.Publish(progress.Value);
    }

    async Task ReadLevelsPassed(string chronicleId, ChronicleProgress into)
    {
        try
        {
            into.CurrentRecord = await Connection.GetOwnLeaderboardRecord($"chronicle_{chronicleId}");
            // The score counts levels passed, so "4" gives level 5 and a missing record gives
            // level 1.
            into.NextLevel = int.Parse(into.CurrentRecord?.Score ?? "0", CultureInfo.InvariantCulture) + 1;
        }
        catch (LeaderboardNotFound)
        {
            // The board is made when the first match of the chronicle ends.
        }
    }

    (int Level, BundleOrBundleId Reward)? NextReward(string chronicleId) =>
        GetChronicleProgress(chronicleId) is { } held
            ? chronicles.Value.GetValueOrDefault(chronicleId)?.Rewards?.NextAfter(held.ClaimedLevel)
            : null;
}
