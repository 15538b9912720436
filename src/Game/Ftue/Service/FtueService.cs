/*
 * Holds the tutorial's state in streams and keeps it up to date with the server. Initialise waits
 * for a connection, starts the first load and connects the streams: config, progress, sequences,
 * URL and parameters lead to the current step in status, and from that follow the reminder, the
 * crash metadata and the timeline to play. Server updates enter through ProcessUpdate and full
 * reloads through UpdateFtueData. The remaining public methods take in what the game reports, such
 * as navigation, parameters and timelines.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Notifications;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <inheritdoc cref="IFtueService"/>
public sealed partial class FtueService : ServerFeatureService, IFtueService
{
    const string ProgressKey = "ftue_progress";

    readonly ReactiveProperty<bool> enabled = new();
    /// <summary>
    /// Null here and in the streams below means not loaded yet, which is different from an empty
    /// table or an empty progress.
    /// </summary>
    readonly BehaviorSubject<FtueConfig?> config = new(null);
    readonly BehaviorSubject<UserFtueProgress?> progress = new(null);
    readonly BehaviorSubject<IReadOnlyDictionary<string, FtueMatch>?> matches = new(null);
    readonly BehaviorSubject<IReadOnlyDictionary<string, FtueUiSequence>?> sequences = new(null);
    readonly BehaviorSubject<FtueSequenceStatus?> status = new(null);
    readonly BehaviorSubject<string?> navigationUrl = new(null);
    /// <summary>
    /// One collection, changed in place and published again, so subscribers cannot compare the old
    /// contents with the new. The same goes for playableTimelines.
    /// </summary>
    readonly BehaviorSubject<GenericParameters> parameters = new([]);
    readonly BehaviorSubject<decimal?> uaStepCompleted = new(null);
    readonly BehaviorSubject<HashSet<string>> playableTimelines = new([]);
    readonly ReactiveProperty<string?> timelineToPlay = new();
    /// <summary>
    /// A count, so that requests can overlap: with two open and one disposed it stands at 1, and
    /// the popups stay hidden.
    /// </summary>
    readonly ReactiveProperty<int> hidePopupRequests = new();

    /// <summary>Counts what has come with other answers, as an older progress may be on its way meanwhile.</summary>
    int updates;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ISceneSelector sceneSelector = null!;

    [Inject]
    IMiscAccountDataService accountData = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    public IObservable<FtueConfig?> FtueConfig => config;
    public IObservable<UserFtueProgress?> FtueProgress => progress;
    public IObservable<IReadOnlyDictionary<string, FtueMatch>?> FtueMatches => matches;
    public IObservable<IReadOnlyDictionary<string, FtueUiSequence>?> FtueUiSequences => sequences;
    public IObservable<FtueSequenceStatus?> FtueSequenceStatus => status;
    public IObservable<FtueStep?> CurrentFtueStep => status.Select(current => current?.FtueStep);
    public IObservable<decimal?> UaFtueStepCompleted => uaStepCompleted;
    public IObservable<string?> CurrentTimelineToPlay => timelineToPlay;
    public IObservable<bool> HideFtuePopups =>
        hidePopupRequests.Select(requests => requests > 0).DistinctUntilChanged();

    public FtueConfig? GetFtueConfig() => config.Value;

    public UserFtueProgress? GetFtueProgress() => progress.Value;

    public FtueStep? GetFtueStep(string? stepId) => config.Value.GetFtueStep(stepId);

    public async Task UpdateFtueData()
    {
        // The config comes first, then the other two side by side. Each load is logged by itself,
        // so one that fails does not stop the rest.
        await Logged(UpdateFtueConfig());
        await Wait.All(Logged(UpdateFtueProgress()), Logged(UpdateFtueSequences()));
    }

    public override Task Reread() => UpdateFtueProgress();

    /// <summary>
    /// Calls with an int or a string bind to these overloads, which publish only a changed value.
    /// </summary>
    public void SetParameter(string key, int value) => SetIfChanged(key, value);

    public void SetParameter(string key, string? value) => SetIfChanged(key, value);

    /// <summary>
    /// Publishes every time, even for an equal value, and so makes step selection run again if no
    /// step is current.
    /// </summary>
    public void SetParameter<T>(string key, T value)
    {
        parameters.Value[key] = value;
        parameters.OnNext(parameters.Value);
    }

    public void RemoveParameter(string key)
    {
        if (parameters.Value.Remove(key))
            parameters.OnNext(parameters.Value);
    }

    public void UpdateLoadedNavigationUrl(Uri uri)
    {
        // The URL has to be in place before the report, because a stage's condition may compare
        // against it.
        navigationUrl.OnNext(sceneSelector.GetRouteInfoForURL(uri, out _).Url);
        RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.SceneLoaded);
    }

    public IDisposable CreateHideFtuePopupsDisposable()
    {
        hidePopupRequests.Value++;
        // The action runs once however often the result is disposed, so the count cannot drop
        // twice for one request.
        return Disposable.Create(() => hidePopupRequests.Value--);
    }

    /// <summary>
    /// The timeline to play is worked out again when accountData next publishes a change, not here.
    /// </summary>
    public void CompleteTimeline(string id) => accountData.SetTimelinePlayed(id);

    public IDisposable SetTimelineAvailable(string id)
    {
        // The first caller owns the id. A second one gets an empty disposable, so disposing it
        // does not withdraw the timeline from the first.
        if (!playableTimelines.Value.Add(id))
            return Disposable.Empty;

        playableTimelines.OnNext(playableTimelines.Value);
        return Disposable.Create(() =>
        {
            playableTimelines.Value.Remove(id);
            playableTimelines.OnNext(playableTimelines.Value);
        });
    }

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType != ProgressKey)
            return;

        // Counted before publishing, so that a read still under way in UpdateFtueProgress discards
        // its older result.
        updates++;
        progress.OnNext(WireJson.Require<UserFtueProgress>(payload));
        // Reads the progress just published, so it has to follow it.
        UpdateUaFtueCompleted();
        UpdateFtueConfig().Forget(GameLogger.Exception);
    }

    // A load that fails leaves what was published before.
    static async Task Logged(Task load)
    {
        try
        {
            await load;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Exception(error);
        }
    }

    static void TagCrashReports(FtueSequenceStatus? current)
    {
        CrashReportUtils.SetMetadata("ftue_step", current?.FtueStep.Id);
        CrashReportUtils.SetMetadata("ftue_step_stage", current?.Stage?.Id);
        GameLogger.Debug(
            "ftueSequenceStatusSubject changed to "
                + (
                    current is null
                        ? "null"
                        : $"Step:{current.FtueStep.Id} Stage:{current.Stage?.Id} Button:{current.ButtonId}"
                )
        );
    }

    [Inject]
    async Task Initialise(ILocalGameDataService localData)
    {
        // Registered before the wait for a connection, so changes made while offline are noticed
        // too.
        localData.OnChanged.Subscribe(_ => enabled.Value = localData.FtueEnabled).AddTo(Disposables);
        await Connection.Connected.Where(connected => connected).FirstValue();
        await MainThread.Switch();

        // Not awaited: the subscriptions below are made while the load is running and receive its
        // results as they arrive.
        UpdateFtueData().Forget();
        CurrentFtueStep.Subscribe(ScheduleReminder).AddTo(Disposables);
        SelectStepsWhileIdle().AddTo(Disposables);
        status.Subscribe(TagCrashReports).AddTo(Disposables);

        // Deferred, so that every subscriber has seen a stage before it is passed.
        status.ObserveOnMainThread().Subscribe(_ => PassStageIfItsScreenIsLoaded()).AddTo(Disposables);
        // Put off to the end of the frame, which gives the completion that brought this progress a
        // chance to choose the next step first.
        progress.ObserveAtEndOfFrame().Subscribe(EndStepIfCompleted).AddTo(Disposables);
        // A timeline is offered only when the step names it, it has not been played and something
        // has announced it through SetTimelineAvailable. A change in any of the three works it out
        // again.
        CurrentFtueStep
            .CombineLatest(
                accountData.OnChanged,
                playableTimelines,
                (step, _, playable) => DueTimeline(step) is { } id && playable.Contains(id) ? id : null
            )
            .Subscribe(id => timelineToPlay.Value = id)
            .AddTo(Disposables);
    }

    async Task UpdateFtueConfig()
    {
        await MainThread.Switch();
        // A missing or empty flag keeps the config that is already held.
        if (await Connection.GetFlag("FtueConfig") is not { Value: { Length: > 0 } json })
            return;

        try
        {
            config.OnNext(WireJson.WithoutGaps<FtueConfig>(json));
        }
        catch (JsonException e)
        {
            GameLogger.Error($"Skipped an unreadable FtueConfig: {e.Message}");
        }
    }

    async Task UpdateFtueProgress()
    {
        // If updates is 3 here and an update raises it to 4 during the read, the stored progress
        // is older than what was published and is dropped.
        var updatesBefore = updates;
        var stored = await Connection.GetStorageObject<UserFtueProgress>(
            Consts.StorageCollections.PlayerData,
            ProgressKey,
            isUser: true
        );
        // A player with nothing stored gets an empty progress, which counts as loaded.
        if (updates == updatesBefore)
            progress.OnNext(stored ?? new());
    }

    async Task UpdateFtueSequences()
    {
        // Matches go out first because publishing the sequences is what allows a step to start,
        // and a step may look up its match. If the matches fail to load, the sequences are not
        // read either.
        matches.OnNext(await ReadTable<FtueMatch>("ftue_matches"));
        sequences.OnNext(await ReadTable<FtueUiSequence>("ftue_ui_sequences"));
    }

    /// <summary>
    /// A missing table is read as an empty one, so it does not hold up step selection as null
    /// would.
    /// </summary>
    async Task<Dictionary<string, T>> ReadTable<T>(string key) =>
        await Connection.GetStorageObject<Dictionary<string, T>>(
            Consts.StorageCollections.StaticData,
            key,
            isUser: false
        ) ?? [];

    void SetIfChanged<T>(string key, T value)
    {
        // A key that is not held yet is published even when its value is null.
        if (!parameters.Value.TryGetValue(key, out var held) || !Equals(held, value))
            SetParameter<T>(key, value);
    }

    /// <summary>
    /// Null when there is no step, when it names no timeline or when that timeline has been played.
    /// </summary>
    string? DueTimeline(FtueStep? step) =>
        step?.FrontendTimelineSequence is { Length: > 0 } id && !accountData.HasPlayedTimeline(id) ? id : null;

    /// <summary>
    /// The status is published for each new stage as well, so the hour starts again: a stage
    /// entered at 10:00 sets 11:00, and the next at 10:20 moves it to 11:20. Without a step the
    /// reminder is only cancelled.
    /// </summary>
    void ScheduleReminder(FtueStep? step)
    {
        notificationsService.CancelNotification(LocalNotificationType.FtueReengagement);
        if (step is not null)
            notificationsService
                .ScheduleNotification(LocalNotificationType.FtueReengagement, Time.LocalNow.AddHours(1))
                .Forget();
    }

    /// <summary>
    /// Publishes the highest index among the UA steps that are completed: with 1 and 3 done it is
    /// 3. The cast to a nullable type makes Max return null when none is done, where it would
    /// otherwise throw.
    /// </summary>
    void UpdateUaFtueCompleted() =>
        uaStepCompleted.OnNext(
            config
                .Value?.UASteps?.Where(step => progress.Value?.StepsCompleted.Contains(step.FtueStepId) == true)
                .Max(step => (decimal?)step.Index)
        );
}
