/*
 * Tweens position, angle and scale on a single axis and keeps the other two elements as they are.
 * The track hands its axis to the clips and to the mixer. Blend gathers the clips' weighted values
 * in three value mixers, and Apply then writes the results to the transform.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>Tweens one axis of the bound transform's world position, world angles and local scale.</summary>
public sealed class TweenWorldTransformAxisTrack : Track
{
    public WorldAxis Axis { get; init; }

    public override TrackMixer CreateMixer(TimelinePlayer player)
    {
        // The parameters read anchors on their own axis while the mixer writes on the track's, so
        // the two must agree before any blending.
        foreach (var clip in Clips.OfType<TweenWorldTransformAxisClip>())
            clip.Template.Position.Axis = clip.Template.Rotation.Axis = Axis;
        return new TweenWorldTransformAxisMixerBehaviour((int)Axis);
    }
}

/// <summary>A clip of a <see cref="TweenWorldTransformAxisTrack"/>.</summary>
public sealed class TweenWorldTransformAxisClip : TweenClip<Transform, TweenWorldTransformAxisBehaviour>;

/// <summary>The parameters of a <see cref="TweenWorldTransformAxisClip"/>.</summary>
public sealed class TweenWorldTransformAxisBehaviour : TweenBehaviour<Transform>
{
    public TweenWorldPositionAxisParameter Position { get; } = new();
    public TweenWorldRotationAxisParameter Rotation { get; } = new();
    public TweenParameter<float> Scale { get; } = new();

    public override void OnTweenInitialise(Transform binding)
    {
        // Scale has no axis of its own; the track gives Position and Rotation the same one, so
        // either can supply the index.
        var axis = (int)Position.Axis;
        Position.SetInitialValue(binding, binding.Position[axis]);
        Rotation.SetInitialValue(binding, binding.EulerAngles[axis]);
        Scale.SetInitialValue(binding, binding.LocalScale[axis]);
    }
}

sealed class TweenWorldTransformAxisMixerBehaviour(int axis) : TweenMixer<Transform, TweenWorldTransformAxisBehaviour>
{
    readonly ValueMixer<float> position = new();
    readonly ValueMixer<float> rotation = new();
    readonly ValueMixer<float> scale = new();

    protected override void Blend(
        Transform binding,
        TweenWorldTransformAxisBehaviour clip,
        float weight,
        float progress
    )
    {
        // The parameters look up their anchors through this resolver, so it is set before they are
        // handed to the blends.
        clip.Position.Resolver = clip.Rotation.Resolver = Player;
        position.Blend(clip.Position, binding, progress, weight);
        rotation.Blend(clip.Rotation, binding, progress, weight);
        scale.Blend(clip.Scale, binding, progress, weight);
    }

    protected override void Apply(Transform binding)
    {
        // A mixer with nothing to take leaves its property untouched. With axis 1, a position of
        // (1, 2, 3) and a value of 5 give (1, 5, 3).
        if (position.TryTake(out var value))
            binding.Position = binding.Position.WithElement(axis, value);
        if (rotation.TryTake(out value))
            binding.EulerAngles = binding.EulerAngles.WithElement(axis, value);
        if (scale.TryTake(out value))
            binding.LocalScale = binding.LocalScale.WithElement(axis, value);
    }
}
