namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Pulls a rig back along its view while narrowing its lens, so that as much of the ground stays in sight.</summary>
public sealed class CinemachineDollyZoom : RigExtension
{
    /// <summary>From 0.01 to 30: the distance as a multiple of what it was when the zoom began.</summary>
    public float dollyZoomAmount = 1;

    /// <summary>Sets the height of the plane that the zoom pivots on.</summary>
    public Transform? focalPoint;

    bool hasSetInitialValues;
    float heightAtDistance;
    float initialDistance;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (Maths.Approximately(dollyZoomAmount, 1))
        {
            hasSetInitialValues = false;
            return;
        }

        if (stage != RigStage.Noise)
            return;

        var view = new Ray(state.RawPosition, state.RawOrientation * Vector3.Forward);
        if (!hasSetInitialValues)
            Measure(view, state.FieldOfView);
        if (hasSetInitialValues)
            Apply(view, ref state);
    }

    static float FrustumHeight(float distance, float fieldOfView) =>
        2 * distance * MathF.Tan(float.DegreesToRadians(fieldOfView / 2));

    static float FieldOfViewFor(float height, float distance) =>
        float.RadiansToDegrees(2 * MathF.Atan(height / 2 / distance));

    static float? DistanceToLevel(Ray view, Vector3 point) =>
        view.Hits(Plane.Through(point, Vector3.Up), out var distance) && distance > 0 ? distance : null;

    void Measure(Ray view, float fieldOfView)
    {
        if (DistanceToLevel(view, Vector3.Zero) is not { } distance)
            return;

        initialDistance = distance;
        heightAtDistance = FrustumHeight(distance, fieldOfView);
        hasSetInitialValues = true;
    }

    void Apply(Ray view, ref CameraState state)
    {
        if (DistanceToLevel(view, focalPoint.OrNull()?.Position ?? Vector3.Zero) is not { } toPivot)
            return;

        var distance = dollyZoomAmount * initialDistance;
        state.PositionCorrection += view.Direction * (toPivot - distance);
        state.FieldOfView = FieldOfViewFor(heightAtDistance, distance);
    }
}
