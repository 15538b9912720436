/*
 * Runs a value between Start and End, while subclasses supply the reading, writing and blending.
 * Play and SetState both go through Animate, where run.Begin cancels the run before, so two runs
 * don't write the value at once. The target is stored in state when a run begins, not when it
 * ends, so SetState ignores a repeated request even halfway.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>A tween of one value. Its tasks complete normally when a run is superseded or stopped.</summary>
public abstract class TypedTween<T> : BaseTween
    where T : struct
{
    public EasingUtils.CurveParams curve = new();

    readonly LatestRun run = new();
    /// <summary>
    /// Begins as false, so a first SetState(false) does nothing. Null equals neither side, so after
    /// ClearState the next SetState animates whatever its direction.
    /// </summary>
    bool? state = false;

    public T Start { get; set; }
    public T End { get; set; }

    public override Task Play(bool forward)
    {
        state = forward;
        return Animate(Side(!forward), Side(forward));
    }

    public override async Task SetState(bool forward)
    {
        if (state == forward)
            return;
        state = forward;
        await Animate(GetValue(), Side(forward));
    }

    public override void Snap(bool forward)
    {
        run.Cancel();
        state = forward;
        SetValue(Side(forward));
    }

    public override void ClearState() => state = null;

    public void RecordStart() => Start = GetValue();

    public void RecordEnd() => End = GetValue();

    public void AnimateOutAndDisableSceneObject() => PlayThenDeactivate(forward: false).Forget();

    public Task AnimateOutAndDisableObject()
    {
        this.SetActive(true);
        return PlayThenDeactivate(forward: true);
    }

    protected abstract void SetValue(T value);

    protected abstract T GetValue();

    protected abstract T Lerp(T a, T b, float t);

    protected override void OnDisabled() => run.Cancel();

    protected override void OnDestroyed() => run.Cancel();

    T Side(bool forward) => forward ? End : Start;

    Task Animate(T a, T b) => EasingUtils.Ease(curve, t => SetValue(Lerp(a, b, t)), run.Begin()).SuppressCancellation();

    async Task PlayThenDeactivate(bool forward)
    {
        await Play(forward);
        // Destruction during the wait cancels the run, which still completes Play normally, so the
        // object may be gone here.
        this.OrNull()?.SetActive(false);
    }
}
