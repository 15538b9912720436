/*
 * RigSet.Update calls Drive, which picks a rig, has it work out its shot and writes the result to
 * the camera and this transform. The last shot is kept, so a takeover, even in mid-blend, starts
 * from what was shown. With no camera or matching rig, nothing changes, LiveRig included.
 */
namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Beside a camera: moves it to the live rig's shot, blending when another rig takes over.</summary>
public sealed class RigDriver : Component
{
    RigSet? system;
    CameraState shown;
    CameraState blendStart;
    float blendTime = float.PositiveInfinity;

    public float BlendDuration { get; set; } = 1;

    /// <summary>The object layers whose rigs this camera follows.</summary>
    public int RigLayers { get; set; } = Camera.AllLayers;

    public CameraRig? LiveRig { get; private set; }
    public bool IsBlending => blendTime < BlendDuration;

    internal void Drive(List<CameraRig> rigs, float deltaTime)
    {
        if (this.GetComponent<Camera>() is not { } camera || Choose(rigs) is not { } rig)
            return;

        var tookOver = rig != LiveRig;
        // Infinity stays infinite as time is added, so with no earlier rig the shot cuts.
        if (tookOver)
            (blendStart, blendTime) = (shown, LiveRig.Exists() ? 0 : float.PositiveInfinity);
        LiveRig = rig;

        // The negative time puts a new rig at its goal at once, leaving the blend to smooth the
        // change.
        rig.UpdateState(camera.Aspect, tookOver ? -1 : deltaTime);
        blendTime += deltaTime;
        var progress = blendTime / BlendDuration;
        // Eases in and out: progress 0.25 gives 0.0625 * 2.5, about 0.16.
        shown = IsBlending
            ? CameraState.Lerp(blendStart, rig.State, progress * progress * (3 - 2 * progress))
            : rig.State;

        camera.FieldOfView = shown.FieldOfView;
        if (Transform.Position != shown.FinalPosition)
            Transform.Position = shown.FinalPosition;
        if (Transform.Rotation != shown.RawOrientation)
            Transform.Rotation = shown.RawOrientation;
    }

    protected override void OnEnabled() => (system = RigSet.Current).Drivers.Add(this);

    protected override void OnDisabled()
    {
        system?.Drivers.Remove(this);
        // Makes the next enabling cut, not blend from an old shot.
        LiveRig = null;
    }

    /// <summary>Among equal priorities, the rig enabled last wins.</summary>
    CameraRig? Choose(List<CameraRig> rigs)
    {
        CameraRig? best = null;
        foreach (var rig in rigs)
        {
            // Rigs are appended when enabled, so >= favours the later.
            if ((RigLayers & (1 << rig.SceneObject.Layer)) != 0 && (best is null || rig.Priority >= best.Priority))
                best = rig;
        }
        return best;
    }
}
