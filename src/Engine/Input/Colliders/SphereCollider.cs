/*
 * Solves the quadratic for where a ray enters a ball, taking the nearer root, so a ray that starts
 * inside misses.
 */
namespace Games.Quillmoor.Engine.Input;

/// <summary>A ball.</summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Centre { get; set; }
    public float Radius { get; set; } = 0.5f;

    protected override Vector3 LocalCentre => Centre;

    protected override bool Intersect(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        var offset = origin - Centre;
        var along = Vector3.Dot(offset, direction);
        // The direction need not have length 1, hence its squared length here. With radius 1,
        // offset (0, 0, -3) and direction (0, 0, 1) this is 1, and the distance is 2.
        var discriminant = along * along - direction.LengthSquared() * (offset.LengthSquared() - Radius * Radius);
        distance = discriminant < 0 ? -1 : (-along - MathF.Sqrt(discriminant)) / direction.LengthSquared();
        normal = offset + direction * distance;
        return distance >= 0;
    }

    protected override Vector3 ClosestLocalPoint(Vector3 point) =>
        Vector3.Distance(point, Centre) <= Radius ? point : Centre + (point - Centre).Normalised * Radius;
}
