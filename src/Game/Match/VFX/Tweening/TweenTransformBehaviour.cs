namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>A position, rotation and scale whose ends may name transforms, relative to the binding's local pose.</summary>
public class TweenTransformBehaviour : TweenBehaviour<Transform>
{
    public TweenPositionParameter Position { get; } = new();
    public TweenRotationParameter Rotation { get; } = new();
    public TweenLocalScaleParameter Scale { get; } = new();

    // The parameters are shared by all who play the timeline.
    public void ResolveThroughPlayer() => Position.Resolver = Rotation.Resolver = Scale.Resolver = Player;

    public override void OnTweenInitialise(Transform binding)
    {
        var (position, angles) = PoseOf(binding);
        Position.SetInitialValue(binding, position);
        Rotation.SetInitialValue(binding, angles);
        Scale.SetInitialValue(binding, binding.LocalScale);
    }

    protected virtual (Vector3 Position, Vector3 Angles) PoseOf(Transform binding) =>
        (binding.LocalPosition, binding.LocalEulerAngles);
}
