/*
 * Collects interface helpers that name the parts of a date, pose a target from an animation clip
 * and map world points onto a canvas.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI;

public static partial class UiUtils
{
    public static Dictionary<string, object?> DateTimeParameters(DateTime date) =>
        new()
        {
            ["Year"] = date.Year,
            ["Month"] = date.Month,
            ["Day"] = date.Day,
            ["Hour"] = date.Hour,
            ["Minute"] = date.Minute,
            ["Second"] = date.Second,
        };

    public static async Task PlayAnimationSampled(
        ISceneNode target,
        AnimationClip? clip,
        EasingUtils.CurveParams curve,
        CancellationToken token = default
    )
    {
        if (clip is null)
            return;

        await MainThread.Switch();
        // Eased progress is scaled to clip time: 0.5 of a clip of length 2 samples at 1.
        // Cancelling ends the await normally and leaves the last sampled pose.
        await EasingUtils
            .Ease(curve, progress => clip.Sample(target, progress * clip.Length), token)
            .SuppressCancellation();
    }

    /// <summary>
    /// Samples the clip at its full length, which gives its end pose without playing it.
    /// </summary>
    public static void SkipAnimation(ClipPlayer? player, AnimationClip? clip)
    {
        if (player.Exists())
            clip?.Sample(player, clip.Length);
    }

    /// <summary>
    /// Goes through screen space, and gives zero when the point cannot be converted.
    /// </summary>
    public static Vector2 WorldToUISpace(Canvas canvas, Vector3 world) =>
        canvas.RectTransform.ScreenToLocal(
            RectGeometry.WorldToScreen(world, canvas.WorldCamera),
            canvas.WorldCamera,
            out var local
        )
            ? local
            : Vector2.Zero;
}
