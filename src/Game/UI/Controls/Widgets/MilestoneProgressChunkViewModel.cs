namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One step of a progress bar, and its place in a run of steps that were just earned.</summary>
public sealed class MilestoneProgressChunkModel(bool isActive = false)
{
    public bool IsActive { get; set; } = isActive;

    /// <summary>When the run starts to fill, in the device's local time.</summary>
    public DateTime AnimateStartDateTime { get; set; }
    public int AnimationIndex { get; set; }
    public int AnimationLength { get; set; }
    public bool HasAnimation => AnimationLength > 0;
}

/// <summary>Shows one step of a progress bar. Newly earned steps wait their turn, and so fill one after another.</summary>
public sealed class MilestoneProgressChunkViewModel : AnimatedViewModel<MilestoneProgressChunkModel>
{
    public SceneObject? chunk;

    /// <summary>How far to the side the chunk is thrown as it appears; neighbours go opposite ways.</summary>
    public float flipDistance;
    public Curve delayPerIndex = Curve.Constant(0.5f);
    public bool useDelayAtEnd;
    public Curve delayPerIndexEnd = Curve.Constant(0.5f);
    public float delayMultiplier = 1;
    public float initialDelay = 1;
    public SoundEvent? animateInAudio;

    readonly SerialDisposable pending = new();

    protected override void OnModelChanged(MilestoneProgressChunkModel model)
    {
        if (chunk is null)
            return;

        var wait = model is { IsActive: true, HasAnimation: true } ? StartTimeOf(model) - Time.LocalNow : TimeSpan.Zero;
        chunk.SetActive(model.IsActive && wait <= TimeSpan.Zero);
        if (wait > TimeSpan.Zero)
            pending.Disposable = Streams.Timer(wait).Subscribe(_ => AnimateIn(chunk, model.AnimationIndex));
    }

    protected override void OnDestroyed()
    {
        pending.Dispose();
        if (chunk is not null)
            Tween.KillAll(chunk);
    }

    DateTime StartTimeOf(MilestoneProgressChunkModel model)
    {
        var delays = Enumerable
            .Range(0, Math.Max(model.AnimationIndex + 1, 0))
            .Sum(index =>
                useDelayAtEnd
                    ? MathF.Min(
                        delayPerIndex.Evaluate(index),
                        delayPerIndexEnd.Evaluate(model.AnimationLength - 1 - index)
                    )
                    : delayPerIndex.Evaluate(index)
            );
        return model.AnimateStartDateTime.AddSeconds(initialDelay + delays * delayMultiplier);
    }

    void AnimateIn(SceneObject filled, int index)
    {
        var isActive = Model?.IsActive == true;
        filled.SetActive(isActive);
        var tweens = filled.GetComponents<TweenPlayer>();
        tweens.ForEach(tween => tween.Restart());
        if (flipDistance != 0)
            filled
                .TweenTo(Animate.X, 0, tweens.Select(tween => tween.Duration).DefaultIfEmpty().Max())
                .From(MathF.CopySign(flipDistance, index % 2 == 0 ? 1 : -1));
        if (isActive)
            animateInAudio?.Post(filled);
    }
}
