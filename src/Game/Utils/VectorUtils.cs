namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Parses vectors and smooths angles.</summary>
public static partial class VectorUtils
{
    /// <summary>Moves angles in degrees towards their targets by the shortest way, as a critically damped spring.</summary>
    public static Vector3 SmoothDampEuler(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime)
    {
        if (smoothTime == 0 || Time.Delta == 0)
            return current;

        return Maths.SmoothDamp(
            current,
            current + ConvertToDeltaEulerAngles(target - current),
            ref velocity,
            smoothTime,
            Time.Delta
        );
    }

    /// <summary>The same rotation, with each angle above -180 and up to 180 degrees.</summary>
    public static Vector3 ConvertToDeltaEulerAngles(Vector3 degrees) =>
        new(WrapAngle(degrees.X), WrapAngle(degrees.Y), WrapAngle(degrees.Z));

    static float WrapAngle(float degrees)
    {
        var turn = degrees - MathF.Floor(degrees / 360) * 360;
        return turn > 180 ? turn - 360 : turn;
    }
}
