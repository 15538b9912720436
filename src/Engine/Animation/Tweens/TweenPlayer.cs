namespace Games.Quillmoor.Engine.Animation;

/// <summary>
/// A tween authored on an object, from one channel or from a whole timeline of them. It keeps its
/// tween between plays, so it can be reversed half-way.
/// </summary>
public sealed class TweenPlayer(params Channel[] channels) : Component
{
    public float delay;
    public int loops = 1;
    public LoopMode loopMode;
    public bool playOnEnable;
    public bool usesRealTime;

    Tween? tween;

    /// <summary>Seconds that one loop takes.</summary>
    public float Duration => channels.Length > 0 ? channels.Max(channel => channel.Duration) : 0;

    /// <summary>The delay and every loop; an endless tween counts one loop.</summary>
    public float FullDuration => delay + Duration * Math.Max(loops, 1);

    public bool HasTween => tween is { IsAlive: true };
    public bool IsPlaying => tween is { IsPlaying: true };

    /// <summary>An endless animation that runs while its object is active.</summary>
    public static TweenPlayer Looping(params Channel[] channels) =>
        new(channels) { loops = Tween.Forever, playOnEnable = true };

    /// <summary>An animation that runs each time its object is activated.</summary>
    public static TweenPlayer OnEnable(params Channel[] channels) => new(channels) { playOnEnable = true };

    /// <summary>A new, paused tween of the channels that belongs to the caller.</summary>
    public Tween Generate() =>
        new ChannelTween(Array.ConvertAll(channels, channel => channel.Bind(SceneObject)), Duration)
        {
            UsesRealTime = usesRealTime,
        }
            .WithDelay(delay)
            .WithLoops(loops, loopMode)
            .WithTarget(SceneObject)
            .Paused();

    /// <summary>The component's own tween, made paused when there is none.</summary>
    public Tween Create() => tween is { IsAlive: true } ? tween : tween = Generate().KeptAlive();

    public void Play() => Create().PlayForwards();

    public void Restart() => Create().Restart();

    public void PlayBackwards() => Create().PlayBackwards();

    public void GoTo(float position, bool play = false) => Create().GoTo(position, play);

    public void GoToEnd() => Create().GoToEnd();

    public void Kill() => tween?.Kill();

    public Task WaitForEnd(CancellationToken token = default) => tween?.WaitForEnd(token) ?? Task.CompletedTask;

    protected override void OnEnabled()
    {
        if (playOnEnable)
            Restart();
    }

    protected override void OnDisabled()
    {
        if (playOnEnable)
            tween?.Pause();
    }

    protected override void OnDestroyed() => Kill();

    sealed class ChannelTween(Action<float>[] samplers, float duration) : Tween
    {
        public override float Duration => duration;

        protected override bool HasFixedStart => true;

        protected override void Apply(float time, bool notify)
        {
            foreach (var sample in samplers)
                sample(time);
        }
    }
}
