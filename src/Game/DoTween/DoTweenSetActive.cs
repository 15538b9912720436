using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.DoTween;

/// <summary>Shows and hides its object with animations and sounds; the object stays active until a hide is over.</summary>
public sealed class DoTweenSetActive : Component
{
    /// <summary>Played forwards to show and backwards to hide.</summary>
    public List<TweenPlayer> tweens = [];
    public List<TweenPlayer> activeOnlyTweens = [];
    public List<TweenPlayer> inactiveOnlyTweens = [];
    public bool triggerOnEnable = true;
    public TweenPlayer? activeTweensTimeline;
    public TweenPlayer? inactiveTweensTimeline;
    public SoundEvent? openAudio;
    public SoundEvent? closeAudio;
    public SoundState? enterState;
    public SoundState? exitState;
    public Events events = new();
    public bool destroyOnInactive;

    readonly LatestRun run = new();
    bool animatingToInactive;

    public bool IsAnimating { get; private set; }

    /// <summary>The object's own flag, but false from the start of a hide.</summary>
    public bool ActiveSelf => !animatingToInactive && SceneObject.ActiveSelf;

    public IObservable<bool> ActiveSelfObservable =>
        Streams.EveryFrame().Select(_ => !IsDestroyed && ActiveSelf).DistinctUntilChanged();

    public async Task SetActive(bool active)
    {
        if (ActiveSelf == active)
        {
            if (!active && destroyOnInactive && !animatingToInactive)
                SceneObject.Destroy();
            return;
        }

        var token = run.Begin();
        IsAnimating = true;
        (active ? enterState : exitState)?.Set();
        await (active ? Show(token) : Hide(token));
        IsAnimating = false;
    }

    public Task Destroy()
    {
        destroyOnInactive = true;
        return SetActive(false);
    }

    protected override void OnEnabled()
    {
        if (triggerOnEnable)
            activeTweensTimeline?.Restart();
    }

    // What went out of sight while it was hiding must not be back with what surrounds it.
    protected override void OnDisabled()
    {
        var wasHiding = animatingToInactive;
        run.Cancel();
        if (wasHiding)
            SceneObject.OrNull()?.SetActive(false);
    }

    protected override void OnDestroyed() =>
        Live([.. tweens, .. activeOnlyTweens, .. inactiveOnlyTweens]).ForEach(tween => tween.Kill());

    static List<TweenPlayer> Live(IEnumerable<TweenPlayer?> players) =>
        [.. players.Where(player => player.Exists()).OfType<TweenPlayer>()];

    // The wait is abandoned inside Cancel, so the old animation has tidied up before the next one begins.
    static Task<bool> WaitFor(List<TweenPlayer> started, CancellationToken token)
    {
        var seconds = started.Select(tween => tween.FullDuration).DefaultIfEmpty().Max();
        return Wait.Seconds(seconds).WaitAsync(token).SuppressCancellation();
    }

    async Task Show(CancellationToken token)
    {
        events.onSetActive?.Invoke();
        animatingToInactive = false;
        SceneObject.SetActive(true);
        openAudio?.Post(this);

        foreach (var tween in Live([.. inactiveOnlyTweens, inactiveTweensTimeline]))
        {
            tween.GoToEnd();
            tween.Kill();
        }

        var started = Live([.. tweens, .. activeOnlyTweens, activeTweensTimeline]);
        started.ForEach(tween => tween.Restart());
        await WaitFor(started, token);
        events.onFinishSetActive?.Invoke();
    }

    async Task Hide(CancellationToken token)
    {
        events.onSetInactive?.Invoke();
        closeAudio?.Post(this);
        animatingToInactive = true;

        var reversed = Live(tweens);
        reversed.ForEach(Reverse);
        var started = Live([.. inactiveOnlyTweens, inactiveTweensTimeline]);
        started.ForEach(tween => tween.Restart());
        var cancelled = await WaitFor([.. reversed, .. started], token);
        events.onFinishSetInactive?.Invoke();

        if (destroyOnInactive)
        {
            SceneObject.OrNull()?.Destroy();
            return;
        }
        if (!cancelled)
            SceneObject.OrNull()?.SetActive(false);
        animatingToInactive = false;
    }

    static void Reverse(TweenPlayer tween)
    {
        // An object that began the scene shown has never played its tweens, yet stands at their end.
        if (!tween.HasTween)
            tween.GoToEnd();
        tween.PlayBackwards();
    }

    /// <summary>Callbacks at the start and end of showing and hiding.</summary>
    public sealed class Events
    {
        public Action? onSetActive;
        public Action? onFinishSetActive;
        public Action? onSetInactive;
        public Action? onFinishSetInactive;
    }
}
