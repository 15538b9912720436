namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Small functions that several controls share: time as text arguments, clips, and projection onto a canvas.</summary>
public static partial class UiUtils
{
    static readonly int[] SecondsPerUnit = [604_800, 86_400, 3_600, 60, 1];

    public enum TimeUnits
    {
        Weeks,
        Days,
        Hours,
        Minutes,
        Seconds,
    }

    /// <summary>Splits seconds, rounded up, into every unit from weeks down to the smallest. The largest unit absorbs those above it.</summary>
    public static Dictionary<string, object?> TimeParametersForSeconds(
        double seconds,
        TimeUnits maxUnit,
        TimeUnits minUnit
    )
    {
        var remaining = double.IsFinite(seconds) ? (int)Math.Clamp(Math.Ceiling(seconds), 0, int.MaxValue) : 0;
        Dictionary<string, object?> parameters = [];
        for (var unit = TimeUnits.Weeks; unit <= minUnit; unit++)
            parameters[unit.ToString()] =
                unit < maxUnit ? 0 : Math.DivRem(remaining, SecondsPerUnit[(int)unit], out remaining);
        return parameters;
    }

    /// <summary>Cancelling ends the wait quietly, and leaves the clip playing.</summary>
    public static async Task PlayAnimation(ClipPlayer? player, AnimationClip? clip, CancellationToken token = default)
    {
        if (!player.Exists() || clip is null)
            return;

        player.Stop();
        player.Play(clip);
        await Wait.Seconds(clip.Length, token).SuppressCancellation();
    }
}
