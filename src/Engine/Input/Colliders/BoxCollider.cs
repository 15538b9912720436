/*
 * Meets a ray with a box by cutting it against three pairs of parallel faces: the hit is the
 * latest entry, provided that it comes no later than the earliest exit.
 */
namespace Games.Quillmoor.Engine.Input;

/// <summary>A box along the object's own axes. It may be flat.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    protected override Vector3 LocalCentre => Centre;

    protected override bool Intersect(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        var half = Vector3.Abs(Size) / 2;
        var offset = origin - Centre;
        var exit = float.PositiveInfinity;
        distance = float.NegativeInfinity;
        normal = default;

        for (var axis = 0; axis < 3; axis++)
        {
            // A ray parallel to these faces never crosses them, so it must already lie between
            // them.
            if (direction[axis] == 0)
            {
                if (MathF.Abs(offset[axis]) > half[axis])
                    return false;
                continue;
            }

            var side = -MathF.Sign(direction[axis]);
            // With half 1, offset -3 and direction 1, side is -1, so the ray enters at 2 and exits
            // at 4.
            var near = (side * half[axis] - offset[axis]) / direction[axis];
            exit = MathF.Min(exit, (-side * half[axis] - offset[axis]) / direction[axis]);
            if (near > distance)
            {
                distance = near;
                normal = default;
                normal[axis] = side;
            }
        }

        // A ray that starts inside has a negative entry and misses. Equality lets a flat box be
        // hit.
        return distance >= 0 && distance <= exit;
    }

    protected override Vector3 ClosestLocalPoint(Vector3 point) =>
        Vector3.Clamp(point, Centre - Vector3.Abs(Size) / 2, Centre + Vector3.Abs(Size) / 2);
}
