namespace Games.Quillmoor.Engine.Animation;

/// <summary>A smooth path through points in its object's space.</summary>
public sealed class Spline(params Vector3[] points) : Component
{
    public Vector3[] Points { get; set; } = points;

    /// <summary>Gives the world pose at a fraction of the path; false with fewer than two points.</summary>
    public bool Evaluate(float fraction, out Vector3 position, out Vector3 tangent, out Vector3 up)
    {
        position = tangent = up = default;
        if (Points.Length < 2)
            return false;

        var along = Maths.Clamp01(fraction) * (Points.Length - 1);
        var index = Math.Min((int)along, Points.Length - 2);
        var t = along - index;
        var (a, b, c, d) = (At(index - 1), At(index), At(index + 1), At(index + 2));
        var (linear, square, cube) = (c - a, 2 * a - 5 * b + 4 * c - d, 3 * (b - c) + d - a);

        position = Transform.TransformPoint(b + 0.5f * t * (linear + t * (square + t * cube)));
        tangent = Transform.TransformVector(0.5f * (linear + t * (2 * square + 3 * t * cube)));
        up = Quaternion.LookRotation(tangent, Transform.Up) * Vector3.Up;
        return true;
    }

    Vector3 At(int index) => Points[Math.Clamp(index, 0, Points.Length - 1)];
}
