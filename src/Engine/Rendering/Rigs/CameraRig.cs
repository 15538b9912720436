namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The steps in which a rig works out its shot, in order.</summary>
public enum RigStage
{
    Body,
    Aim,
    Noise,
    Finalise,
}

/// <summary>A shot as a rig builds it up.</summary>
public struct CameraState
{
    public Vector3 RawPosition { get; set; }
    public Quaternion RawOrientation { get; set; }

    /// <summary>Added to the raw position for this frame only.</summary>
    public Vector3 PositionCorrection { get; set; }

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; }

    /// <summary>The width of the view over its height.</summary>
    public float Aspect { get; init; }

    public readonly Vector3 FinalPosition => RawPosition + PositionCorrection;

    public static CameraState Lerp(in CameraState from, in CameraState to, float t) =>
        to with
        {
            RawPosition = Vector3.Lerp(from.RawPosition, to.RawPosition, t),
            RawOrientation = Quaternion.Slerp(from.RawOrientation, to.RawOrientation, t),
            PositionCorrection = Vector3.Lerp(from.PositionCorrection, to.PositionCorrection, t),
            FieldOfView = float.Lerp(from.FieldOfView, to.FieldOfView, t),
        };
}

/// <summary>Beside a rig: has a say in its shot after every stage.</summary>
public abstract class RigExtension : Component
{
    public abstract void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime);
}

/// <summary>A place for a camera to be. A <see cref="RigDriver"/> shows the enabled rig with the highest priority.</summary>
public sealed class CameraRig : Component
{
    RigSet? system;

    public int Priority { get; set; }

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;

    /// <summary>What the rig's extensions follow, look at or frame.</summary>
    public Transform? TrackingTarget { get; set; }

    /// <summary>The shot as last worked out.</summary>
    public CameraState State { get; private set; }

    /// <summary>Works out this frame's shot. A negative time skips all damping.</summary>
    public void UpdateState(float aspect, float deltaTime)
    {
        var state = new CameraState
        {
            RawPosition = Transform.Position,
            RawOrientation = Transform.Rotation,
            FieldOfView = FieldOfView,
            Aspect = aspect,
        };

        var components = SceneObject.Components;
        for (var stage = RigStage.Body; stage <= RigStage.Finalise; stage++)
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is RigExtension { Enabled: true } extension)
                extension.AfterStage(this, stage, ref state, deltaTime);
        }

        State = state;
        if (Transform.Position != state.RawPosition)
            Transform.Position = state.RawPosition;
        if (Transform.Rotation != state.RawOrientation)
            Transform.Rotation = state.RawOrientation;
    }

    /// <summary>The share of a gap to close now, for nearly all of it to be closed within the damping time.</summary>
    internal static float Damp(float damping, float deltaTime) =>
        damping <= 0 || deltaTime < 0 ? 1 : 1 - MathF.Pow(0.01f, deltaTime / damping);

    protected override void OnEnabled() => (system = RigSet.Current).Rigs.Add(this);

    protected override void OnDisabled() => system?.Rigs.Remove(this);
}
