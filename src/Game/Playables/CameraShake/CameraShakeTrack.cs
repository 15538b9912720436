/*
 * Turns a clip's velocity into one impulse: CreateBehaviour draws a direction and a speed, and the
 * behaviour hands their product to the bound source when OneShotBehaviour calls Act.
 */
namespace QuillmoorGames.Velk.Game.Playables.CameraShake;

/// <summary>A track of <see cref="CameraShakeClip"/>s, bound to an impulse source.</summary>
public sealed class CameraShakeTrack : Track;

/// <summary>Shakes the cameras that listen to the source, once.</summary>
public sealed class CameraShakeClip : TimelineClip
{
    public Vector3 velocity;
    public bool randomlyRotateVelocity;
    public bool includeZAxisRotation;
    public Vector2 randomVelocityMultiplyRange = Vector2.One;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new CameraShakePlayableBehaviour(Direction() * Speed());

    static float Between(float min, float max) => Maths.Lerp(min, max, Random.Shared.NextSingle());

    float Speed() => velocity.Length() * Between(randomVelocityMultiplyRange.X, randomVelocityMultiplyRange.Y);

    Vector3 Direction()
    {
        if (!randomlyRotateVelocity)
            return velocity.Normalised;

        var (y, x) = MathF.SinCos(Between(0, MathF.Tau));
        // Only the angle around Z is random here. The Z share of the velocity stays, so (0, 0, 5)
        // gives Z 1 beside a unit XY circle, a tilt of 45 degrees.
        if (!includeZAxisRotation)
            return new Vector3(x, y, velocity.Normalised.Z).Normalised;

        // An even z with a circle of radius √(1 − z²) spreads directions evenly over the unit
        // sphere: z 0.6 gives radius 0.8, so the length is 1.
        var z = Between(-1, 1);
        return new Vector3(new Vector2(x, y) * MathF.Sqrt(1 - z * z), z);
    }
}

sealed class CameraShakePlayableBehaviour(Vector3 velocity) : OneShotBehaviour<ImpulseSource>
{
    protected override void Act(ImpulseSource source) => source.GenerateImpulse(velocity);
}
