/*
 * Plays a vibration on the current device when a clip starts. The behaviour made for each clip
 * calls back into the clip's Play, where a preset clip passes on its preset and a pattern clip
 * flattens its curve and taps into number arrays.
 */
using HapticsDevice = Games.Quillmoor.Engine.Platform.Haptics;

namespace QuillmoorGames.Velk.Game.Playables.Haptics;

/// <summary>A track of <see cref="HapticsClip"/>s.</summary>
public sealed class HapticsTrack : Track;

/// <summary>Vibrates the device as the clip starts.</summary>
public abstract class HapticsClip : TimelineClip
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) => new HapticsPlayableBehaviour(this);

    internal abstract void Play(HapticsDevice device);
}

/// <summary>One of the device's own vibrations.</summary>
public sealed class HapticsPresetClip(HapticPreset presetType) : HapticsClip
{
    protected override double DefaultDuration => 0.5;

    internal override void Play(HapticsDevice device) => device.Play(presetType);
}

/// <summary>A vibration whose strength follows a curve, with taps along the way.</summary>
public sealed class HapticsPatternClip : HapticsClip
{
    public Curve? AmplitudePattern;
    public List<TransientTriplet> TransientPattern = [];

    /// <summary>
    /// Lasts until the later of the last tap and the curve's end: taps at 0.2 and 0.9 with a curve
    /// ending at 0.6 give 0.9. Appending the curve's end, or 0 without a curve, keeps Max from
    /// failing on an empty list. A result of 0 falls back to the base duration.
    /// </summary>
    protected override double DefaultDuration =>
        TransientPattern.Select(tap => tap.Time).Append(AmplitudePattern?.EndTime ?? 0).Max() is > 0 and var end
            ? end
            : base.DefaultDuration;

    /// <summary>
    /// Flattens the keys into time and value pairs, with values clamped to 0 to 1: keys (0, 0.5)
    /// and (1, 1.4) become [0, 0.5, 1, 1]. A missing or empty curve gives null, not an empty array.
    /// </summary>
    public static double[]? AnimationCurveToAmplitudeArray(Curve? curve) =>
        curve is { Keys.Count: > 0 }
            ? [.. curve.Keys.SelectMany(key => new double[] { key.Time, Maths.Clamp01(key.Value) })]
            : null;

    /// <summary>
    /// Lays each tap out as time, amplitude and pitch, in list order and without clamping. No taps
    /// gives null.
    /// </summary>
    public static double[]? TransientTripletListToTransientArray(List<TransientTriplet> taps) =>
        taps.Count > 0 ? [.. taps.SelectMany(tap => new[] { tap.Time, tap.Amplitude, tap.Pitch })] : null;

    internal override void Play(HapticsDevice device) =>
        device.Play(
            new HapticPattern(
                AnimationCurveToAmplitudeArray(AmplitudePattern),
                TransientTripletListToTransientArray(TransientPattern)
            )
        );

    /// <summary>A tap. Its amplitude and pitch run from 0 to 1.</summary>
    public readonly record struct TransientTriplet(double Time, double Amplitude, double Pitch);
}

sealed class HapticsPlayableBehaviour(HapticsClip clip) : ClipBehaviour
{
    public override void OnClipPlay() => clip.Play(HapticsDevice.Current);
}
