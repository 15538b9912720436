namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A span that a random value is taken from. A single number converts to a span of one value.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public static implicit operator FloatRange((float Min, float Max) range) => new(range.Min, range.Max);

    public float Pick(Random random) => float.Lerp(Min, Max, random.NextSingle());
}

/// <summary>The forms that particles are born in.</summary>
public enum EmitterKind
{
    /// <summary>A ball; particles fly outwards.</summary>
    Sphere,

    /// <summary>A disc in the local XY plane; particles fly outwards within the plane.</summary>
    Circle,

    /// <summary>A disc in the local XY plane; particles fly along +z, spread by the angle.</summary>
    Cone,

    /// <summary>A box; particles fly along +z.</summary>
    Box,

    /// <summary>The surface of a mesh; particles fly away from its front.</summary>
    Mesh,
}

/// <summary>Where particles are born and which way they set off, in the particle system's local space.</summary>
public sealed class EmitterShape
{
    public EmitterKind Kind { get; set; }
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public float Radius { get; set; }

    /// <summary>How far up or down particles set off, in degrees from the local x axis, to both of its sides.</summary>
    public float Steepest { get; set; } = 90;

    /// <summary>The share of the radius, from the rim inwards, that particles are born in.</summary>
    public float Thickness { get; set; } = 1;

    /// <summary>Half the opening of a cone, in degrees.</summary>
    public float Angle { get; set; } = 25;

    public Vector3 BoxSize { get; set; } = Vector3.One;
    public Mesh? Mesh { get; set; }

    internal (Vector3 Position, Vector3 Direction) Pick(Random random)
    {
        var (position, direction) = PickInShape(random);
        return (Position + Vector3.Transform(position, Rotation), Vector3.Transform(direction, Rotation));
    }

    (Vector3, Vector3) PickInShape(Random random)
    {
        var (sin, cos) = MathF.SinCos(
            float.DegreesToRadians((random.NextSingle() * 2 - 1) * Steepest + random.Next(2) * 180)
        );
        var outwards = new Vector3(cos, sin, 0);
        var reach = float.Lerp(1 - Thickness, 1, MathF.Sqrt(random.NextSingle()));
        switch (Kind)
        {
            case EmitterKind.Circle:
                return (outwards * Radius * reach, outwards);
            case EmitterKind.Cone:
                var (spread, ahead) = MathF.SinCos(float.DegreesToRadians(Angle) * reach);
                return (outwards * Radius * reach, outwards * spread + Vector3.UnitZ * ahead);
            case EmitterKind.Box:
                return (
                    (new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector3(0.5f))
                        * BoxSize,
                    Vector3.UnitZ
                );
            case EmitterKind.Mesh:
                return Mesh is { Triangles.Length: > 0 } mesh
                    ? PickOnSurface(mesh, random)
                    : (Vector3.Zero, Vector3.UnitZ);
            default:
                var z = random.NextSingle() * 2 - 1;
                var direction = outwards * MathF.Sqrt(1 - z * z) + Vector3.UnitZ * z;
                return (direction * Radius * reach, direction);
        }
    }

    static (Vector3, Vector3) PickOnSurface(Mesh mesh, Random random)
    {
        var corners = mesh.Triangles.AsSpan(random.Next(mesh.Triangles.Length / 3) * 3, 3);
        var origin = mesh.Vertices[corners[0]];
        var (first, second) = (mesh.Vertices[corners[1]] - origin, mesh.Vertices[corners[2]] - origin);
        var (a, b) = (random.NextSingle(), random.NextSingle());
        if (a + b > 1)
            (a, b) = (1 - a, 1 - b);
        return (origin + first * a + second * b, Vector3.Cross(first, second).Normalised);
    }
}
