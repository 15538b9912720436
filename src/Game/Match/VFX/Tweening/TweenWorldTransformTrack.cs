/*
 * Blends overlapping clips into one world pose for the bound transform. For each clip the mixer
 * adds the weighted position, rotation and scale to three value mixers, and Apply then takes the
 * results and writes them to the binding.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>Tweens the bound transform's world position, world rotation and local scale.</summary>
public sealed class TweenWorldTransformTrack : Track
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new TweenWorldTransformMixerBehaviour();
}

/// <summary>A clip of a <see cref="TweenWorldTransformTrack"/>.</summary>
public sealed class TweenWorldTransformClip : TweenClip<Transform, TweenWorldTransformBehaviour>;

/// <summary>The parameters of a <see cref="TweenWorldTransformClip"/>, relative to the binding's pose in the world.</summary>
public sealed class TweenWorldTransformBehaviour : TweenTransformBehaviour
{
    /// <summary>
    /// Start values must be in world space because Apply writes world position and angles; a local
    /// pose would misplace a binding whose parent is moved or turned.
    /// </summary>
    protected override (Vector3 Position, Vector3 Angles) PoseOf(Transform binding) =>
        (binding.Position, binding.EulerAngles);
}

sealed class TweenWorldTransformMixerBehaviour : TweenMixer<Transform, TweenWorldTransformBehaviour>
{
    readonly ValueMixer<Vector3> position = new();
    readonly RotationValueMixer rotation = new();
    readonly ValueMixer<Vector3> scale = new();

    protected override void Blend(Transform binding, TweenWorldTransformBehaviour clip, float weight, float progress)
    {
        // Comes before the blends, which look up named transforms through the resolver. Another
        // player of the same timeline may have set it since.
        clip.ResolveThroughPlayer();
        position.Blend(clip.Position, binding, progress, weight);
        rotation.Blend(clip.Rotation, binding, progress, weight);
        scale.Blend(clip.Scale, binding, progress, weight);
    }

    protected override void Apply(Transform binding)
    {
        // A value is written only when its mixer yields one; otherwise the binding keeps its own.
        if (position.TryTake(out var value))
            binding.Position = value;
        if (rotation.TryTake(out value))
            binding.EulerAngles = value;
        if (scale.TryTake(out value))
            binding.LocalScale = value;
    }
}

/// <summary>Overlapping rotations compose, whatever their weights.</summary>
sealed class RotationValueMixer : ValueMixer<Vector3>
{
    /// <summary>
    /// The weight is ignored: 30 and 20 degrees about the same axis give 50. About different axes
    /// the order of the clips matters.
    /// </summary>
    protected override Vector3 Accumulate(Vector3 accumulated, Vector3 value, float weight) =>
        (Quaternion.Euler(accumulated) * Quaternion.Euler(value)).EulerAngles;
}
