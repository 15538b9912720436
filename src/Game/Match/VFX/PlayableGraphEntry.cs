namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>How the scene's director plays one timeline.</summary>
public record struct ScenePlayableDirectorPlayOptions
{
    /// <summary>The play waits for the first queued one whose player is on this object or above it.</summary>
    public SceneObject? WaitForTimelineGo;
    public Action? BeforeStartAction;
    public Action? DisposeAction;
    public Func<bool>? IsValidCheck;

    /// <summary>True lets the match move on while the timeline still plays.</summary>
    public IObservable<bool>? ForgetMeObservable;

    /// <summary>The play waits for all those queued before it.</summary>
    public bool WaitUntilEmpty;

    /// <summary>Zero or less is normal speed.</summary>
    public float Speed;

    /// <summary>Plays at once, outside the queue.</summary>
    public bool Standalone;

    /// <summary>Watches the playhead pass the last finish-blocking marker, for timelines that pause or loop before it.</summary>
    public bool UseRealBlockTime;
}

/// <summary>One play in the scene director's queue. Without a timeline it plays whatever its player holds.</summary>
public sealed class PlayableGraphEntry(
    TimelinePlayer playableDirector,
    Timeline? timeline,
    ScenePlayableDirectorPlayOptions options
) : IDisposable
{
    /// <summary>A field, so that owners can change single options before the play starts.</summary>
    public ScenePlayableDirectorPlayOptions Options = options;

    readonly CompositeDisposable disposables = [];
    bool isDisposed;

    public PlayableGraphEntry(TimelinePlayer playableDirector, ScenePlayableDirectorPlayOptions options)
        : this(playableDirector, null, options) { }

    public TimelinePlayer PlayableDirector => playableDirector;

    /// <summary>Seconds of the timeline for which it holds back the next play.</summary>
    public double BlockTime { get; set; }

    /// <summary>Turns true when the timeline's length has passed, or the entry is disposed.</summary>
    public BehaviorSubject<bool> IsFinishedSubject { get; } = new(false);

    public bool ShouldBlockNextState { get; set; }

    public bool IsValid =>
        playableDirector.Exists() && playableDirector.IsGraphValid && (Options.IsValidCheck?.Invoke() ?? true);

    public bool IsDone =>
        playableDirector is not { IsActiveAndEnabled: true, IsGraphValid: true }
        || (timeline is not null && playableDirector.Timeline != timeline)
        || (
            playableDirector.WrapMode == WrapMode.Hold
                ? playableDirector.Time >= playableDirector.Duration
                : playableDirector.IsGraphDone
        );

    internal double Speed => Options.Speed > 0 ? Options.Speed : 1;

    /// <summary>Whether the entry no longer holds back the next game state.</summary>
    internal bool IsReleased => IsDone || !ShouldBlockNextState || !IsValid;

    public bool TryPlay()
    {
        if (!TryPrepare())
            return false;

        var endDelay = playableDirector.Duration / Speed;
        if (Options.Speed > 0)
            playableDirector.Speed = Options.Speed;

        disposables.Clear();
        (isDisposed, ShouldBlockNextState) = (false, true);
        Options.ForgetMeObservable?.Subscribe(forget => ShouldBlockNextState = !forget).AddTo(disposables);
        Options.BeforeStartAction?.Invoke();

        GameLogger.Debug("Starting " + playableDirector.SceneObject.Name);
        playableDirector.Time = 0;
        playableDirector.Play();
        SetFinished(endDelay);
        return true;
    }

    public void SetFinished(double delay = 0)
    {
        if (delay <= 0)
            IsFinishedSubject.OnNext(true);
        else
            Streams.Timer(TimeSpan.FromSeconds(delay)).Subscribe(_ => SetFinished());
    }

    /// <summary>Disposes the entry once it is done, unless its player is destroyed first.</summary>
    public void DisposeWhenDone() => DisposeAfter(Wait.Until(() => IsDone, playableDirector.DestroyToken)).Forget();

    public void Dispose()
    {
        // The dispose action hands a pooled effect back, which must not happen twice for one play.
        if (isDisposed)
            return;
        isDisposed = true;
        disposables.Clear();
        SetFinished();
        Options.DisposeAction?.Invoke();
    }

    bool TryPrepare()
    {
        if (!playableDirector.Exists())
            return false;
        if (timeline is not null)
            playableDirector.Timeline = timeline;
        if (!playableDirector.IsGraphValid)
            playableDirector.RebuildGraph();
        return IsValid;
    }

    async Task DisposeAfter(Task wait)
    {
        await wait;
        Dispose();
    }
}
