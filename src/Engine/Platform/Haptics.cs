namespace Games.Quillmoor.Engine.Platform;

/// <summary>The stock vibrations of a phone.</summary>
public enum HapticPreset
{
    Selection,
    Light,
    Medium,
    Heavy,
    Rigid,
    Soft,
    Success,
    Failure,
    Warning,
}

/// <summary>A vibration as pairs of time and amplitude, with triples of time, amplitude and pitch for its taps.</summary>
public sealed record HapticPattern(double[]? Amplitudes, double[]? Transients);

/// <summary>The vibration motor, if there is one. A platform that has it follows these streams; a desktop has none.</summary>
public sealed class Haptics : EngineSystem
{
    readonly Subject<HapticPreset> presets = new();
    readonly Subject<HapticPattern> patterns = new();

    public static Haptics Current => Application.Current.GetSystem<Haptics>();

    public override FramePhase Phase => FramePhase.EndOfFrame;

    public bool HasMotor => presets.HasObservers;

    /// <summary>The strength of every vibration; 0 mutes them.</summary>
    public float Intensity { get; set; } = 1;

    public IObservable<HapticPreset> Presets => presets.Where(_ => Intensity > 0);
    public IObservable<HapticPattern> Patterns => patterns.Where(_ => Intensity > 0);

    public void Play(HapticPreset preset) => presets.OnNext(preset);

    public void Play(HapticPattern pattern) => patterns.OnNext(pattern);

    protected internal override void Tick() { }
}
