/*
 * Moves a transform along a spline by the clip's eased progress. The track chooses the transform
 * when its mixer is created, and the clip's behaviour then samples the spline at each frame.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>Carries the bound transform, or one of the play's, along splines.</summary>
public sealed class TweenSplineTrack : Track
{
    public ExposedPropertyKeys.TransformProperty TransformProperty { get; init; }

    public override TrackMixer CreateMixer(TimelinePlayer player)
    {
        // When the player has no such transform, nothing is bound here and an earlier binding
        // stays.
        player.BindFromTable(this, TransformProperty);
        return base.CreateMixer(player);
    }
}

/// <summary>One journey from a spline's start to its end.</summary>
public sealed class TweenSplinePlayableAsset : TimelineClip
{
    public NamedReference<Spline> Spline;
    public bool UseRotation;
    public EasingUtils.CurveTypeParams CurveTypeParams = new();

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new TweenSplinePlayableBehaviour(this, Spline.Resolve(player));
}

sealed class TweenSplinePlayableBehaviour(TweenSplinePlayableAsset clip, Spline? spline) : ClipBehaviour
{
    public override void ProcessFrame()
    {
        if (
            spline is null
            || Binding<Transform>() is not { } target
            || !spline.Evaluate(clip.CurveTypeParams.Evaluate(Progress), out var position, out var tangent, out var up)
        )
            return;

        // Written as local values, so the spline's result is taken in the space of the target's
        // parent.
        target.LocalPosition = position;
        // The up vector comes first and the tangent second; swapping them would turn the target
        // differently.
        if (clip.UseRotation)
            target.LocalRotation = Quaternion.LookRotation(up, tangent);
    }
}
