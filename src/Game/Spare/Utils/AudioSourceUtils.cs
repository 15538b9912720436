/*
 * Fades sound sources by easing their volume, with two shared sets recording which fades are
 * running. A fade adds its source on entry and removes it at the end, so a second fade in the same
 * direction returns at once. Both directions use FadeTo for the easing.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Audio.Utils;

/// <summary>Fades of plain sound sources. A cancelled fade ends quietly at the volume it has reached.</summary>
public static class AudioSourceUtils
{
    static readonly HashSet<SoundSource> FadingIn = [];
    static readonly HashSet<SoundSource> FadingOut = [];

    /// <summary>
    /// A source that is only fading out does not count, even though it can still be heard.
    /// </summary>
    public static bool IsFadingInOrPlaying(this SoundSource source) =>
        FadingIn.Contains(source) || (source.IsPlaying && !FadingOut.Contains(source));

    public static async Task FadeAudioIn(
        this SoundSource source,
        EasingUtils.CurveParams curve,
        float startTime = 0,
        CancellationToken cancellation = default
    )
    {
        if (!FadingIn.Add(source))
            return;

        // A source that is already playing keeps its position and volume, and the fade continues
        // from there.
        if (!source.IsPlaying)
        {
            source.Volume = 0;
            source.Play(Math.Max(startTime, 0));
        }
        await FadeTo(1, source, curve, cancellation);
        FadingIn.Remove(source);
    }

    public static async Task FadeAudioOut(
        this SoundSource source,
        EasingUtils.CurveParams curve,
        CancellationToken cancellation = default
    )
    {
        if (!source.IsPlaying || !FadingOut.Add(source))
            return;

        await FadeTo(0, source, curve, cancellation);
        // A cancelled fade out leaves the source playing.
        if (!cancellation.IsCancellationRequested)
            source.Stop();
        FadingOut.Remove(source);
    }

    static async Task FadeTo(
        float volume,
        SoundSource source,
        EasingUtils.CurveParams curve,
        CancellationToken cancellation
    )
    {
        var start = source.Volume;
        await EasingUtils
            .Ease(curve, progress => source.Volume = Maths.Lerp(start, volume, progress), cancellation)
            .SuppressCancellation();
        // Sets the exact target once the easing is over, whatever its last step gave.
        if (!cancellation.IsCancellationRequested)
            source.Volume = volume;
    }
}
