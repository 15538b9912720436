/*
 * While a target exists, updates move this object towards it through SmoothDamp, which carries its
 * speed between frames in velocity. The tilt is derived from that same velocity afterwards, so it
 * matches the motion of the current frame. SnapToTarget jumps instead, and both it and disabling
 * bring a tilting object back to its base rotation.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Trails a target with damped motion, and can tilt into the direction of travel.</summary>
public sealed class SmoothFollowTransform : Component
{
    public Transform? transformToFollow;
    public float smoothTime = 0.5f;
    public float maxSpeed = float.PositiveInfinity;
    public Vector3 baseLocalRotation;
    public bool shouldTilt;

    /// <summary>From speed to degrees of tilt for each unit of velocity.</summary>
    public Curve tiltFactor = Curve.Constant(1);
    public float maxTilt = 30;
    public float tiltSmoothTime = 0.5f;
    public bool tiltZ;
    public TiltAxis tiltAxisForX;

    Vector3 velocity;

    public enum TiltAxis
    {
        Y,
        Z,
    }

    public Quaternion BaseLocalRotation => Quaternion.Euler(baseLocalRotation);

    public void SnapToTarget(bool snapX = true, bool snapY = true, bool snapZ = true)
    {
        if (transformToFollow.Exists())
        {
            var (own, target) = (Transform.Position, transformToFollow.Position);
            Transform.Position = new(snapX ? target.X : own.X, snapY ? target.Y : own.Y, snapZ ? target.Z : own.Z);
        }

        // Speed left over from before the jump would pull the object away from where it was just
        // put.
        velocity = Vector3.Zero;
        Level();
    }

    protected override void OnUpdate()
    {
        // A NaN velocity would spread into the position, so it costs one frame of standing still
        // and starts again from zero.
        if (transformToFollow.Exists() && !float.IsNaN(velocity.LengthSquared()))
            Transform.Position = Maths.SmoothDamp(
                Transform.Position,
                transformToFollow.Position,
                ref velocity,
                smoothTime,
                Time.Delta,
                maxSpeed
            );
        else
            velocity = Vector3.Zero;

        // With a delta of 0.02 and a tiltSmoothTime of 0.5, a frame closes 4% of the remaining
        // turn; a time of zero or less gets there at once, without a division by zero.
        if (shouldTilt)
            Transform.LocalRotation = Maths.Lerp(
                Transform.LocalRotation,
                BaseLocalRotation * Tilt(),
                tiltSmoothTime <= 0 ? 1 : Time.Delta / tiltSmoothTime
            );
    }

    protected override void OnDisabled() => Level();

    void Level()
    {
        if (shouldTilt)
            Transform.LocalRotation = BaseLocalRotation;
    }

    Quaternion Tilt()
    {
        // The limit holds for each component by itself: at a factor of 1 and a maxTilt of 30, a
        // velocity of (50, 10, 0) leans by (30, 10, 0), which TiltAxis.Y turns into a yaw of -30.
        var lean = Vector3.Clamp(tiltFactor.Evaluate(velocity.Length()) * velocity, new(-maxTilt), new(maxTilt));
        var (yaw, roll) = tiltAxisForX == TiltAxis.Y ? (-lean.X, 0f) : (0f, -lean.X);
        return Quaternion.Euler(lean.Z, yaw, roll + (tiltZ ? lean.Y : 0));
    }
}
