/*
 * Tests a ray against each triangle in local space and keeps the nearest hit. The normal is left
 * unscaled, because Collider.Raycast normalises it.
 */
namespace Games.Quillmoor.Engine.Input;

/// <summary>The triangles of a mesh, hit from either side. Overlap queries use the mesh's bounds.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }

    protected override Vector3 LocalCentre => Mesh?.Bounds.Centre ?? Vector3.Zero;

    protected override bool Intersect(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        // Infinity stands for no hit, and any real hit is nearer.
        distance = float.PositiveInfinity;
        normal = default;
        if (Mesh is not { Vertices: var vertices, Triangles: var corners })
            return false;

        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            var corner = vertices[corners[i]];
            var first = vertices[corners[i + 1]] - corner;
            var second = vertices[corners[i + 2]] - corner;
            if (!Physics.IntersectPlane(origin, direction, corner, first, second, out var at, out var along))
                continue;

            // The point is in multiples of the two edges: (0.5, 0.25) lies inside, while (0.75,
            // 0.5) sums to 1.25 and lies beyond the third side.
            if (at is { X: >= 0, Y: >= 0 } && at.X + at.Y <= 1 && along >= 0 && along < distance)
            {
                distance = along;
                normal = Vector3.Cross(first, second);
            }
        }

        // Turns the normal against the ray, whichever way the triangle is wound.
        if (Vector3.Dot(normal, direction) > 0)
            normal = -normal;
        return float.IsFinite(distance);
    }

    protected override Vector3 ClosestLocalPoint(Vector3 point) =>
        Mesh is { Bounds: var bounds } ? Vector3.Clamp(point, bounds.Min, bounds.Max) : Vector3.Zero;
}
