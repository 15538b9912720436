namespace Games.Quillmoor.Engine.Mathematics;

/// <summary>A half line. Distances along it are in multiples of its direction, which is normally of length one.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 GetPoint(float distance) => Origin + Direction * distance;

    /// <summary>Whether the ray meets the plane ahead of its origin, from either side.</summary>
    public bool Hits(Plane plane, out float distance)
    {
        var approach = Plane.DotNormal(plane, Direction);
        distance = MathF.Abs(approach) < 1e-8f ? -1f : -Plane.DotCoordinate(plane, Origin) / approach;
        return distance >= 0f;
    }
}

/// <summary>Builds planes from what scenes know about them.</summary>
public static class PlaneExtensions
{
    extension(Plane)
    {
        public static Plane Through(Vector3 point, Vector3 normal) =>
            new(normal.Normalised, -Vector3.Dot(normal.Normalised, point));
    }
}
