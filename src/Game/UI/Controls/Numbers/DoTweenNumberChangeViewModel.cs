/*
 * Steps a displayed number towards a target, with a pulse of scale and sounds on the way.
 * Transition shows the number directly if nothing has been shown or nothing is left to count;
 * otherwise it runs Pulse, and also Count when the number keeps its own time. Both loops work on
 * the shared currentNumber through PerformNumberTick and end once Remaining gives 0. Each run has
 * a token from running, and cancelling it is how a newer model or the end of the object stops a
 * count.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The sounds of a counter's pulse.</summary>
public sealed record DoTweenNumberChangePulseAudio(SoundEvent? OnIncreaseAudio, SoundEvent? OnDecreaseAudio);

/// <summary>The sounds of a counter's number changing.</summary>
public sealed record DoTweenNumberChangeNumberAudio(SoundEvent? OnIncreaseAudio, SoundEvent? OnDecreaseAudio);

/// <summary>A number for the lighter counter to step to.</summary>
public sealed class DoTweenNumberChangeModel(int number = 0)
{
    public int Number { get; set; } = number;

    /// <summary>Jumps to the number at the first tick.</summary>
    public bool SingleTick { get; set; }
    public string? FormatString { get; set; } = "{0}";
    public DoTweenNumberChangePulseAudio? OverridePulseAudio { get; set; }
    public DoTweenNumberChangeNumberAudio? OverrideNumberAudio { get; set; }
}

/// <summary>A counter that steps by one with each pulse. A new number takes over from the one it is heading for.</summary>
public sealed class DoTweenNumberChangeViewModel : AnimatedViewModel<DoTweenNumberChangeModel>
{
    public Label? text;
    public Transform? pulseTransform;
    public bool clampToZero;
    public Vector3 pulseTargetScale = Vector3.One;
    public float pulseInDuration = 0.25f;
    public Ease pulseInEaseType = Ease.InQuad;
    public float pulseOutDuration = 0.25f;
    public Ease pulseOutEaseType = Ease.OutQuad;

    /// <summary>From the share counted so far to the seconds before the next pulse.</summary>
    public Curve pulseSpeedCurve = Curve.Constant(1);
    public bool numberChangesWithPulse = true;
    /// <summary>
    /// Used only when numberChangesWithPulse is off: from the share counted so far to the seconds
    /// before the next step.
    /// </summary>
    public Curve numberChangeDelayCurve = Curve.Constant(1);
    public DoTweenNumberChangePulseAudio? pulseAudio;
    public DoTweenNumberChangeNumberAudio? numberAudio;

    readonly LatestRun running = new();
    Tween? pulseTween;
    /// <summary>
    /// Null until a number has been written to the text. It holds the clamped value, so that it can
    /// be compared with a clamped target.
    /// </summary>
    int? currentNumber;

    protected override async Task Transition(DoTweenNumberChangeModel newModel)
    {
        // Without a text, currentNumber stays null, so this direct path is taken for each model.
        if (currentNumber is null || Remaining(newModel) == 0)
        {
            Model = newModel;
            return;
        }

        var token = running.Begin();
        var counting = Wait.All(
            Pulse(newModel, token),
            numberChangesWithPulse ? Task.CompletedTask : Count(newModel, token)
        );
        // The wait yields true if the run was cancelled. An overtaken run must not store its model
        // over the newer one.
        if (!await counting.SuppressCancellation())
            StoreModel(newModel);
    }

    protected override void OnModelChanged(DoTweenNumberChangeModel model)
    {
        // A count still under way has to stop first, or its next tick would write over this
        // number.
        running.Cancel();
        PerformNumberTick(model);
    }

    protected override void OnDestroyed()
    {
        // Cancel before the tween goes: Pulse takes a missing tween for a finished one and would
        // otherwise start another.
        running.Cancel();
        StopPulse();
    }

    int Clamped(int number) => clampToZero ? Math.Max(number, 0) : number;

    /// <summary>
    /// The subtraction binds before the null fallback, so an unset number leaves nothing to count.
    /// With clamping on, a target of -2 and a current number of 0 also give 0.
    /// </summary>
    int Remaining(DoTweenNumberChangeModel model) => Clamped(model.Number) - currentNumber ?? 0;

    async Task Pulse(DoTweenNumberChangeModel model, CancellationToken token)
    {
        // The total is fixed at the start while Remaining shrinks. Where each pulse counts one, a
        // change of 4 evaluates the curve at 0, 0.25, 0.5 and 0.75.
        var total = Math.Abs(Remaining(model));
        for (var count = 0; Remaining(model) != 0; count++)
        {
            var progress = (float)count / total;
            EngineLog.Log($"Delay is {progress} : Count is {count} : Total is {total}");
            var peak = StartPulse(pulseSpeedCurve.Evaluate(progress));
            // The override replaces the whole pair, so a sound missing from it is silent and does
            // not fall back to the counter's own.
            var audio = model.OverridePulseAudio ?? pulseAudio;
            (Remaining(model) < 0 ? audio?.OnDecreaseAudio : audio?.OnIncreaseAudio)?.PostWhileActive(this);
            if (numberChangesWithPulse)
            {
                // The number changes while the pulse is at its largest. Waiting with the token
                // matters, since a pulse that is killed early never completes its peak.
                await peak.WaitAsync(token);
                PerformNumberTick(model);
            }

            await Wait.While(() => pulseTween is { IsAlive: true, IsPlaying: true }, token);
        }
    }

    async Task Count(DoTweenNumberChangeModel model, CancellationToken token)
    {
        var total = Math.Abs(Remaining(model));
        for (var count = 0; Remaining(model) != 0; count++)
        {
            var delay = numberChangeDelayCurve.Evaluate((float)count / total);
            EngineLog.Log($"The delay is {delay}");
            await Wait.Seconds(delay, token);
            PerformNumberTick(model);
        }
    }

    /// <summary>The task ends when the pulse is at its largest.</summary>
    Task StartPulse(float delay)
    {
        // The old pulse is rewound before the scale is read below; otherwise a half-grown scale
        // would become the one to return to.
        StopPulse();
        // With nothing to scale, the peak counts as reached at once and the delay is not waited
        // for.
        if (pulseTransform is null)
            return Task.CompletedTask;

        var peak = new TaskCompletionSource();
        pulseTween = Tween
            .Sequence()
            .AppendPause(delay)
            .Append(
                pulseTransform.TweenTo(Animate.LocalScale, pulseTargetScale, pulseInDuration).WithEase(pulseInEaseType)
            )
            .AppendCallback(() => peak.TrySetResult())
            .Append(
                pulseTransform
                    .TweenTo(Animate.LocalScale, pulseTransform.LocalScale, pulseOutDuration)
                    .WithEase(pulseOutEaseType)
            );
        return peak.Task;
    }

    void StopPulse()
    {
        // Rewinding puts the starting scale back, which must happen while the tween is still
        // alive.
        pulseTween?.Rewind();
        pulseTween?.Kill();
        pulseTween = null;
    }

    void PerformNumberTick(DoTweenNumberChangeModel model)
    {
        var step = Math.Sign(Remaining(model));
        var audio = model.OverrideNumberAudio ?? numberAudio;
        if (step != 0)
            (step < 0 ? audio?.OnDecreaseAudio : audio?.OnIncreaseAudio)?.PostWhileActive(this);
        if (text is null)
            return;

        // From 4 towards 7 this gives 5, or 7 at once for a single tick. When nothing is left, or
        // nothing has been shown yet, it is the model's own number.
        var number = model.SingleTick || step == 0 ? model.Number : currentNumber + step ?? model.Number;
        text.Text = NumberText.Format(number, model.FormatString, clampToZero);
        // Storing the clamped value lets Remaining reach 0 for a target below zero, which ends the
        // loops.
        currentNumber = Clamped(number);
    }
}
