/*
 * Plays the cut-scene when the tutorial makes it due, or when Play is called, and then opens the
 * tutorial match that follows it, if there is one. Play hides the interface, RunTimeline waits for
 * the timeline to end or be skipped, the callback records the result, and Finish looks for the
 * match. If none opens, the cut-scene is hidden again. The flags isRunning, played and skipped are
 * shared by these steps, the skip button and OnDueChanged.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Playables.Analytics;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

/// <summary>A cut-scene over a frontend screen, which may lead into a tutorial match. Its player is on the same object.</summary>
public sealed partial class FrontendTimelineSequence : BaseTimelineSequence
{
    public TimelinePlayer? playableDirector;
    public bool playImmediately = true;

    /// <summary>Hides the cut-scene once it is no longer due, where it would stay on its last frame.</summary>
    public bool disableAfterPlay;

    /// <summary>A scene that must be loaded before the cut-scene starts.</summary>
    public string? waitForScene;
    public List<UITag> uiTagsToHide = [];
    public List<UITag> uiTagsToDisable = [];
    public string? majorStepName;
    public string? finishedAnalyticStep;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    /// <summary>
    /// Clear disposes what is held but leaves the collection usable, so a later run can hide the
    /// interface again.
    /// </summary>
    readonly CompositeDisposable uiTagRequests = [];
    bool isRunning;
    bool played;

    public override TimelinePlayer? PlayableDirector => playableDirector;

    public void Play() => Play(MarkPlayed, releaseUI: true).Forget(GameLogger.Exception);

    /// <summary>
    /// Hides the object at the end where a normal run completes the timeline, so the tutorial does
    /// not record this one as played.
    /// </summary>
    public override void DebugPlay() => Play(() => this.SetActive(false), releaseUI: true).Forget(GameLogger.Exception);

    /// <param name="onFinish">Runs when the timeline is over, before any match is made.</param>
    /// <param name="releaseUI">Brings the hidden interface back afterwards; otherwise it stays away while this lives.</param>
    public async Task Play(Action? onFinish, bool releaseUI)
    {
        // With no player the callback still runs, so the tutorial can move on, but no match is
        // looked for.
        if (playableDirector is not { } director)
        {
            onFinish?.Invoke();
            return;
        }
        // A call during a run is dropped whole, and its onFinish does not run.
        if (isRunning)
            return;

        HideInterface();
        await RunTimeline(director);
        try
        {
            // Completion comes before the search for a match, which looks for the tutorial step
            // that is current by then.
            EngineLog.Guard(() => onFinish?.Invoke());
            await Finish(releaseUI);
        }
        catch (Exception exception)
        {
            // Reached when making the match fails, for instance when no connection comes in time.
            // The game restarts once the error report yields.
            errorService
                .ReportException(exception)
                .Subscribe(_ => GameUtils.RestartGame("failed to join match after frontend cutscene"));
        }
    }

    protected override void OnDisabled()
    {
        // Hiding the object also forgets that it played.
        playableDirector?.Stop();
        played = false;
    }

    [Inject]
    void Initialise()
    {
        uiTagRequests.AddTo(this);
        // The step is followed before ShouldPlay, which may start the cut-scene as soon as it is
        // subscribed to.
        FtueService.CurrentFtueStep.Subscribe(step => currentFtueStep = step).AddTo(this);
        ShouldPlay.Subscribe(OnDueChanged).AddTo(this);
    }

    void OnDueChanged(bool isDue)
    {
        // Completing the timeline can end its turn while the match is still being sought. As
        // played is true by then, the last frame stays in view unless disableAfterPlay is set.
        if (isDue && playImmediately)
            Play(MarkPlayed, releaseUI: false).Forget(GameLogger.Exception);
        else if (!isDue && (!played || disableAfterPlay))
            this.SetActive(false);
    }

    void MarkPlayed() => FtueService.CompleteTimeline(id);

    void HideInterface()
    {
        uiTagsToHide.ApplyUITagConfigEntry(new(hide: true)).AddTo(uiTagRequests);
        uiTagsToDisable.ApplyUITagConfigEntry(new(hideCtas: true, disable: true)).AddTo(uiTagRequests);
    }

    async Task RunTimeline(TimelinePlayer director)
    {
        (isRunning, played, skipped) = (true, false, false);
        if (!string.IsNullOrEmpty(waitForScene))
            await Wait.Until(() => Application.Current.Scenes.Find(waitForScene) is { IsLoaded: true }, DestroyToken);

        director.RebuildGraph();
        // The count falls when this method is left, also when destruction cancels the wait.
        using var counted = PlayingCount.Raise();
        HideSkipPrompt();
        skipButton?.SetActive(true);
        this.SetActive(true);
        director.ResetAnalytics();
        director.Play();
        await Wait.Until(() => skipped || IsFinished(director), DestroyToken);

        skipButton?.SetActive(false);
        // A skip to the end passes over the markers in between, so their analytics are sent here.
        if (skipped)
            director.SendAllAnalytics(FtueService, FirstBootService);
        (isRunning, played) = (false, true);
    }

    async Task Finish(bool releaseUI)
    {
        var openedMatch = await CheckForFtueMatch().WithCounter(loadingSpinnerOverlay.Counter);
        // Otherwise the requests last until this component is destroyed, to which Initialise ties
        // them.
        if (releaseUI)
            uiTagRequests.Clear();
        if (!openedMatch)
        {
            art.Release();
            // The object may have been destroyed while the match was sought.
            this.OrNull()?.SetActive(false);
        }
        SendAnalytic(finishedAnalyticStep);
    }

    void SendAnalytic(string? step)
    {
        if (!string.IsNullOrEmpty(step))
            FtueService.SendFtueAnalytic(majorStepName, step);
    }

    static bool IsFinished(TimelinePlayer? director) => SequencePlayerUtils.IsFinished(director, true);
}
