/*
 * Reads the player's tasks and events from the server, joins them with definitions from two data
 * files, and publishes the result. An event names its tasks by id, so the tasks must be published
 * before a raw event is converted. Full reads and server pushes share PublishChallenges for tasks
 * and ReplaceEvents for events. Each eventsUpdated signal then refreshes the id list, the badges
 * and the renewal timer. The updating methods compare the updates counter before and after their
 * requests, so that a slow reply does not overwrite newer tasks.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>Joins the challenge definitions with the player's state on the server, and claims their rewards.</summary>
public sealed partial class ChallengeEventService : RewardingFeatureService, IChallengeEventService
{
    readonly ClaimableState<Dictionary<string, Challenge>> challenges = new([]);
    /// <summary>
    /// One lasting subject for each event, so subscribers keep their subscription across refreshes.
    /// Its value is null until the event's data arrives.
    /// </summary>
    readonly OrderedDictionary<string, BehaviorSubject<ChallengeEvent?>> events = [];
    /// <summary>
    /// Signalled after the events or the claims within them change. It carries no data; subscribers
    /// read the events dictionary themselves.
    /// </summary>
    readonly Subject<Unit> eventsUpdated = new();

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IBundleService bundleService = null!;

    Dictionary<string, ChallengeData> challengeDefinitions = [];
    Dictionary<string, ChallengeEventData> eventDefinitions = [];

    /// <summary>Counts the server's own updates. An answer that one of them overtook may be older than it.</summary>
    int updates;

    public IObservable<Dictionary<string, Challenge>> Challenges => challenges;
    /// <summary>
    /// StartWith gives a new subscriber the present ids without waiting for a change.
    /// </summary>
    public IObservable<string[]> ChallengeEventIds =>
        eventsUpdated.StartWith(Unit.Default).Select(_ => events.Keys.ToArray());

    IEnumerable<DateTime?> Renewals =>
        events.Values.SelectMany(shown => new[] { shown.Value?.ExpireTime, shown.Value?.NextRefresh });

    /// <summary>
    /// Emits the first event, in the dictionary's order, that holds a finished, unclaimed task with
    /// this definition. It stays silent while there is none, and does not repeat the same id.
    /// </summary>
    public IObservable<string> GetEventIdForClaimableChallenge(string challengeDataId) =>
        ChallengeEventIds
            .Select(ids =>
                ids.FirstOrDefault(id =>
                    GetEvent(id)?.Challenges.Any(task => task.ChallengeDataId == challengeDataId && task.AwaitsClaim)
                    == true
                )
            )
            .WhereNotNull()
            .DistinctUntilChanged();

    public Challenge? GetChallenge(string id) => challenges.Value.GetValueOrDefault(id);

    public string GetCtaName(string challengeEventId) => $"{Consts.CallToActions.RoutineTasks}/{challengeEventId}";

    public string GetTabName(string challengeEventId) => GetEvent(challengeEventId)?.TabName ?? "";

    /// <summary>
    /// Asking for an unknown id creates its subject, so a screen can subscribe before the event has
    /// loaded.
    /// </summary>
    public IObservable<ChallengeEvent?> GetDailyTaskEvent(string? challengeEventId) =>
        string.IsNullOrEmpty(challengeEventId) ? Observable.Return<ChallengeEvent?>(null) : SubjectOf(challengeEventId);

    public ChallengeEvent UserChallengeEventToChallengeEvent(UserChallengeEvent? userChallengeEvent)
    {
        // A single event that could not be read throws here, before UpdateUserChallengeEvent
        // publishes anything for it.
        ArgumentNullException.ThrowIfNull(userChallengeEvent);
        return ChallengeEvent.From(
            userChallengeEvent,
            eventDefinitions.GetValueOrDefault(userChallengeEvent.ChallengeEventId),
            challenges.Value,
            bundleService
        );
    }

    public async Task<ChallengeEvent> GetChallengeEvent(GetUserChallengeEventRequest request, bool updateChallenges)
    {
        var reply = await Connection.Call("get_user_challenge_event", request);
        if (updateChallenges)
            await UpdateChallenges();

        return UserChallengeEventToChallengeEvent(WireJson.Read<UserChallengeEvent>(reply));
    }

    public async Task<Dictionary<string, ChallengeEvent>> GetChallengeEvents(bool updateChallenges)
    {
        var reply = await Connection.Call("get_user_challenge_events");
        // The reply stays raw until the tasks are in. Converting it earlier would leave out tasks
        // that are new to the client, since ChallengeEvent.From drops unknown ids.
        if (updateChallenges)
            await UpdateChallenges();

        return ReadEvents(reply);
    }

    public async Task UpdateUserChallengeEvent(string challengeEventId, bool updateChallenges)
    {
        // If the counter is 4 here and a push makes it 5 during the wait, the answer is dropped
        // and the subject keeps its value.
        var updatesBefore = updates;
        var answer = await GetChallengeEvent(new(challengeEventId), updateChallenges);
        if (updates != updatesBefore)
            return;

        SubjectOf(challengeEventId).OnNext(answer);
        eventsUpdated.OnNext(Unit.Default);
    }

    public async Task UpdateUserChallengeEvents(bool updateChallenges)
    {
        var updatesBefore = updates;
        var answer = await GetChallengeEvents(updateChallenges);
        if (updates == updatesBefore)
            ReplaceEvents(answer);
    }

    public override Task Reread() => UpdateUserChallengeEvents(updateChallenges: true);

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType == "user_challenge")
        {
            // Raised before publishing, so requests still under way see that their answers have
            // been overtaken.
            updates++;
            PublishChallenges(WireJson.Read<Dictionary<string, UserChallenge>>(payload));
        }
        else if (eventType == "challenge_event")
        {
            // The payload is taken as the full set: events missing from it are dropped.
            ReplaceEvents(ReadEvents(payload));
        }
    }

    [Inject]
    void Initialise(IJSONService jsonService, IBaseAssetLoaderService<AssetType> assetLoader)
    {
        FollowDefinitions<ChallengeEventData>(
            "challenge-event-data.json",
            definitions => eventDefinitions = definitions
        );
        FollowDefinitions<ChallengeData>("challenge-data.json", definitions => challengeDefinitions = definitions);
        challenges.Subscribe(ReportClaimableTasks).AddTo(Disposables);
        eventsUpdated.Subscribe(_ => UpdateBadges()).AddTo(Disposables);
        var renewal = new DeadlineTimer(Reread).AddTo(Disposables);
        // Each change passes on the new expiry and refresh times; an event without data
        // contributes nulls.
        eventsUpdated.Subscribe(_ => renewal.SetFirst(Renewals)).AddTo(Disposables);
        RemindWhileAway();

        void FollowDefinitions<T>(string fileName, Action<Dictionary<string, T>> store) =>
            assetLoader
                .GetTextAsset(new AssetPath(fileName), AssetType.DataFile)
                .Select(file => jsonService.Deserialise<Dictionary<string, T>>(file.Text) ?? [])
                .Subscribe(store, GameLogger.Exception)
                .AddTo(Disposables);
    }

    ChallengeEvent? GetEvent(string eventId) => events.GetValueOrDefault(eventId)?.Value;

    /// <summary>
    /// Adds an empty subject on first use, so the id appears among the keys from then on.
    /// </summary>
    BehaviorSubject<ChallengeEvent?> SubjectOf(string eventId) =>
        events.GetValueOrDefault(eventId) ?? (events[eventId] = new(null));

    Dictionary<string, ChallengeEvent> ReadEvents(string? json) =>
        (WireJson.Read<Dictionary<string, UserChallengeEvent>>(json) ?? []).ToDictionary(
            entry => entry.Key,
            entry => UserChallengeEventToChallengeEvent(entry.Value)
        );

    async Task UpdateChallenges()
    {
        var updatesBefore = updates;
        var answer = await Connection.GetStorageObject<Dictionary<string, UserChallenge>>(
            Consts.StorageCollections.PlayerData,
            "user_challenge",
            isUser: true
        );
        // Has its own check because a push may come during this read alone, after the events'
        // reply.
        if (updates == updatesBefore)
            PublishChallenges(answer);
    }

    /// <summary>
    /// Builds new Challenge objects for the whole set, and null counts as no tasks. A task without
    /// a definition is kept, with no description or route.
    /// </summary>
    void PublishChallenges(Dictionary<string, UserChallenge>? states) =>
        challenges.Publish(
            (states ?? []).ToDictionary(
                entry => entry.Key,
                entry =>
                    Challenge.From(
                        entry.Key,
                        entry.Value,
                        challengeDefinitions.GetValueOrDefault(entry.Value.ChallengeId)
                    )
            )
        );

    void ReplaceEvents(Dictionary<string, ChallengeEvent> fresh)
    {
        // Existing subjects receive the new value, so screens already showing an event update in
        // place.
        foreach (var (eventId, challengeEvent) in fresh)
            SubjectOf(eventId).OnNext(challengeEvent);

        // The list is copied first because the loop removes entries. Completing the subject tells
        // its subscribers that the event has ended.
        foreach (var eventId in events.Keys.Except(fresh.Keys).ToList())
        {
            if (events.Remove(eventId, out var dropped))
                dropped.OnCompleted();
        }

        // Signalled once, after additions and removals, so badges and timer never see a
        // half-replaced set.
        eventsUpdated.OnNext(Unit.Default);
    }

    /// <summary>
    /// Reports definition ids, not task ids, which is how the tutorial's requirements can name a
    /// task.
    /// </summary>
    void ReportClaimableTasks(Dictionary<string, Challenge> tasks) =>
        ftueService.SetParameter(
            Consts.FtueStepRequirementTypes.TaskIsClaimable,
            tasks.Values.Where(task => task.AwaitsClaim).Select(task => task.ChallengeDataId).ToArray()
        );

    void UpdateBadges()
    {
        var total = 0;
        foreach (var eventId in events.Keys.ToList())
        {
            // An event whose data has not arrived counts as 0. With 2 waiting in one event and 1
            // in another, their own badges show 2 and 1, and the shared one 3.
            var waiting = GetEvent(eventId)?.GetCtaAmount() ?? 0;
            callToActionService.SetCta(GetCtaName(eventId), waiting);
            total += waiting;
        }

        callToActionService.SetCta(Consts.CallToActions.RoutineTasks, total);
    }
}
