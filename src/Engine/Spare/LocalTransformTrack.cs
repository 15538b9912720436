/*
 * Animates a transform's local pose as three separate channels. The behaviour records the pose
 * that the transform has at initialisation, the mixer's Blend feeds each channel with a clip's
 * parameter, progress and weight, and Apply writes the results to the transform.
 */
namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Tweens the bound transform's local position, Euler angles and scale.</summary>
public class LocalTransformTrack : Track
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new Mixer();

    sealed class Mixer : TweenMixer<Transform, LocalTransformBehaviour>
    {
        readonly ValueMixer<Vector3> position = new();
        /// <summary>
        /// The turn is mixed as three Euler angles, not as a quaternion; it becomes one only in the
        /// LocalEulerAngles setter.
        /// </summary>
        readonly ValueMixer<Vector3> rotation = new();
        readonly ValueMixer<Vector3> scale = new();

        protected override void Blend(
            Transform binding,
            LocalTransformBehaviour behaviour,
            float weight,
            float progress
        )
        {
            position.Blend(behaviour.Position, binding, progress, weight);
            rotation.Blend(behaviour.Rotation, binding, progress, weight);
            scale.Blend(behaviour.Scale, binding, progress, weight);
        }

        protected override void Apply(Transform binding)
        {
            // A channel that yields no value leaves its property untouched, so one part of the
            // pose can be tweened without overwriting the others.
            if (position.TryTake(out var value))
                binding.LocalPosition = value;
            if (rotation.TryTake(out value))
                binding.LocalEulerAngles = value;
            if (scale.TryTake(out value))
                binding.LocalScale = value;
        }
    }
}

/// <summary>A clip of a <see cref="LocalTransformTrack"/>.</summary>
public sealed class LocalTransformClip : TweenClip<Transform, LocalTransformBehaviour>;

/// <summary>The parameters of a <see cref="LocalTransformClip"/>.</summary>
public sealed class LocalTransformBehaviour : TweenBehaviour<Transform>
{
    public TweenParameter<Vector3> Position { get; } = new();
    public TweenParameter<Vector3> Rotation { get; } = new();
    public TweenParameter<Vector3> Scale { get; } = new();

    public override void OnTweenInitialise(Transform binding)
    {
        // Initial values are read from the same local properties that Apply writes, so both are in
        // the parent's space.
        Position.SetInitialValue(binding, binding.LocalPosition);
        Rotation.SetInitialValue(binding, binding.LocalEulerAngles);
        Scale.SetInitialValue(binding, binding.LocalScale);
    }
}
