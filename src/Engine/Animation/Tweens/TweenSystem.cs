/*
 * Keeps the playing tweens in one list and advances them once a frame. Schedule adds a tween, Tick
 * moves it on and lets it go once it no longer plays, and IsScheduled mirrors membership so that
 * none is listed twice.
 */
namespace Games.Quillmoor.Engine.Animation;

/// <summary>Advances the application's playing tweens.</summary>
sealed class TweenSystem : EngineSystem
{
    readonly List<Tween> tweens = [];

    public static TweenSystem Current => Application.Current.GetSystem<TweenSystem>();

    public override FramePhase Phase => FramePhase.Animation;

    public void Schedule(Tween tween)
    {
        if (!tween.IsScheduled)
            tweens.Add(tween);
        tween.IsScheduled = true;
    }

    public List<Tween> Find(object? target, string? id)
    {
        return tweens.FindAll(tween =>
            tween is { IsAlive: true, IsNested: false } && (id is null || tween.Id == id) && HasTarget(tween)
        );

        bool HasTarget(Tween tween) => target is null || Owner(tween.Target) == Owner(target);

        // An object and its transform are the same target.
        static object? Owner(object? candidate) => candidate is Transform transform ? transform.SceneObject : candidate;
    }

    protected internal override void Tick()
    {
        // The count is taken beforehand, so a tween scheduled by a callback during this loop waits
        // for the next frame.
        for (int i = 0, count = tweens.Count; i < count; i++)
            Advance(tweens[i]);

        // The predicate also writes the flag, so a tween that leaves here can be scheduled again.
        tweens.RemoveAll(static tween => !(tween.IsScheduled = tween.IsPlaying));
    }

    static void Advance(Tween tween)
    {
        if (tween.HasLostTarget)
            tween.Kill();
        if (!tween.IsPlaying)
            return;

        try
        {
            tween.Advance(tween.UsesRealTime ? Time.UnscaledDelta : Time.Delta);
        }
        catch (Exception exception)
        {
            tween.Kill();
            EngineLog.Exception(exception);
        }
    }
}
