using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Counts down to a deadline with a text, bars and effects.</summary>
public sealed class TimeRemainingViewModel : ViewModel<TimeRemainingModel>
{
    public LocaliseText? timeText;
    public LocalisedString? timeString;
    public LocalisedString? expiredString;
    public LocalisedString? inactiveString;

    /// <summary>For weeks, days, hours, and anything shorter.</summary>
    public LocalisedString[] timeFormatStrings = [];
    public Image? progressBar;
    public Image? secondaryProgressBar;
    public Slider? progressSlider;
    public Slider? secondaryProgressSlider;
    public bool countUp;
    public bool hideWhenFinished;
    public bool useProgressBarCurve;
    public EasingUtils.CurveTypeParams progressBarCurve = new();
    public List<SceneObject> gameObjectsWhenNotEmpty = [];
    public List<ParticleSystem> particleSystems = [];
    public bool playVfxWhenEmpty;
    public bool playVfxWhenFull;
    public bool playVfxDuring;
    public SoundParameter? timerRTPC;

    readonly SerialDisposable ticking = new();
    readonly Subject<int?> secondsRemaining = new();
    readonly Subject<double?> secondsRemainingDouble = new();

    int textUpdatedAtRemainingSeconds = int.MaxValue;
    int textHoldsDownToSeconds = int.MaxValue;

    public static IReadOnlyDictionary<string, TimeRemainingModel> StaticTestData =>
        new Dictionary<string, TimeRemainingModel>
        {
            ["5 minutes"] = new(300f, Time.LocalNow.AddMinutes(5)),
            ["24 hours"] = new(86_400f, Time.LocalNow.AddDays(1)),
            ["Expired"] = new(300f, Time.LocalNow.AddSeconds(-1)),
        };

    public UiUtils.TimeUnits MaxTimeUnits { get; set; } = UiUtils.TimeUnits.Minutes;
    public LocalisedString? TimeString
    {
        set => timeString = value;
    }
    public LocalisedString? ExpiredString
    {
        set => expiredString = value;
    }
    public LocalisedString? InactiveString
    {
        set => inactiveString = value;
    }
    public LocalisedString[] TimeFormatString
    {
        set => timeFormatStrings = value;
    }

    /// <summary>Rounded up and never below zero; null while there is no deadline.</summary>
    public IObservable<int?> SecondsRemaining => secondsRemaining;

    /// <summary>Negative once the deadline has passed; null while there is none.</summary>
    public IObservable<double?> SecondsRemainingDouble => secondsRemainingDouble;

    double? SecondsLeft => Model?.Deadline is { } deadline ? (AsUtc(deadline) - Time.UtcNow).TotalSeconds : null;

    protected override void OnStart() =>
        secondsRemaining
            .DistinctUntilChanged()
            .Where(seconds => seconds <= 0)
            .Subscribe(_ => Model?.OnFinished?.Invoke())
            .AddTo(this);

    protected override void OnEnabled() => Refresh();

    protected override void OnModelChanged(TimeRemainingModel model) => Refresh();

    protected override void OnModelCleared() => Refresh();

    protected override void OnDisabled()
    {
        foreach (var particles in particleSystems.Where(particles => particles.Exists() && particles.IsPlaying))
            particles.Stop();
        ticking.Disposable = null;
    }

    protected override void OnDestroyed() => ticking.Dispose();

    static DateTime AsUtc(DateTime time) => time.Kind == DateTimeKind.Local ? time.ToUniversalTime() : time;

    void Refresh()
    {
        ticking.Disposable = null;
        textHoldsDownToSeconds = int.MaxValue;
        Tick();
        if (SecondsLeft > 0)
            ticking.Disposable = Streams.EveryFrame().Subscribe(_ => Tick());
    }

    void Tick()
    {
        if (IsDestroyed)
            return;

        if (Model is not { } model || SecondsLeft is not { } seconds)
        {
            ShowInactive();
            return;
        }

        var whole = (int)Math.Clamp(Math.Ceiling(seconds), 0, int.MaxValue - 1);
        secondsRemainingDouble.OnNext(seconds);
        secondsRemaining.OnNext(whole);

        // The finished callback may have set the next countdown already.
        if (Model != model)
            return;

        if (hideWhenFinished)
            this.SetActive(seconds > 0);
        if (timeText is not null && (whole < textHoldsDownToSeconds || whole > textUpdatedAtRemainingSeconds))
            ShowText(timeText, model, whole);
        ShowProgress(model.Duration, seconds);
        ShowEffects(progressBar?.FillAmount ?? progressSlider?.Value ?? 0);
    }

    void ShowInactive()
    {
        if (hideWhenFinished)
        {
            this.SetActive(false);
            return;
        }

        secondsRemaining.OnNext(null);
        secondsRemainingDouble.OnNext(null);
        timeText?.Set(inactiveString);
        Fill(0);
    }

    void ShowText(LocaliseText label, TimeRemainingModel model, int seconds)
    {
        var units = UiUtils.TimeParametersForSeconds(seconds, MaxTimeUnits, UiUtils.TimeUnits.Seconds);
        var running = model.FormatTime && timeFormatStrings.Length > 0 ? FormatFor(units) : timeString;
        var variables = model.AdditionalParams.UnionBy(units, variable => variable.Key).ToDictionary();

        // A text without seconds stays as it is for the rest of the minute, or until the end.
        var rest = running?.Mentions(nameof(UiUtils.TimeUnits.Seconds)) == false ? seconds % 60 : 0;
        (textUpdatedAtRemainingSeconds, textHoldsDownToSeconds) = (
            seconds,
            Math.Max(seconds - rest, Math.Min(seconds, 1))
        );
        label.Set(seconds < 1 && expiredString is { IsEmpty: false } ? expiredString : running, variables);
    }

    LocalisedString FormatFor(Dictionary<string, object?> units)
    {
        var emptyUnits = units.Values.TakeWhile(count => count is 0).Count();
        return timeFormatStrings[
            Math.Min(Math.Min(emptyUnits, (int)UiUtils.TimeUnits.Minutes), timeFormatStrings.Length - 1)
        ];
    }

    void ShowProgress(float? duration, double seconds)
    {
        if (duration is not { } total)
        {
            Fill(0);
            return;
        }

        var left = total == 0 ? 0 : Maths.Clamp01((float)(seconds / total));
        var progress = countUp ? 1 - left : left;
        Fill(useProgressBarCurve ? progressBarCurve.Evaluate(progress) : progress);
        if (progressSlider is { SceneObject.ActiveSelf: true })
            timerRTPC?.Set(total, this);
    }

    void Fill(float amount)
    {
        progressBar?.FillAmount = amount;
        secondaryProgressBar?.FillAmount = amount;
        progressSlider?.Value = amount;
        secondaryProgressSlider?.Value = amount;
    }

    void ShowEffects(float fill)
    {
        foreach (var particles in particleSystems)
            particles.SetActive(
                fill <= 0 ? playVfxWhenEmpty
                : fill >= 1 ? playVfxWhenFull
                : playVfxDuring
            );
        foreach (var target in gameObjectsWhenNotEmpty)
            target.SetActive(fill > 0);
    }
}
