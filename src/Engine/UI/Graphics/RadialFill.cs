namespace Games.Quillmoor.Engine.UI;

/// <summary>The slice of a rect that a clock hand has swept, as a fan of triangles kept until it changes.</summary>
sealed class RadialFill
{
    const int Segments = 8;

    static readonly int[] ClockwiseFan = [.. Enumerable.Range(1, Segments).SelectMany(i => new[] { 0, i, i + 1 })];
    static readonly int[] AnticlockwiseFan = [.. ClockwiseFan.Reverse()];

    readonly Mesh mesh = new();
    readonly Vector3[] vertices = new Vector3[Segments + 2];
    readonly Vector2[] uvs = new Vector2[Segments + 2];
    (Rect Area, Rect Uv, float Sweep) built;

    /// <param name="area">The whole rect.</param>
    /// <param name="uv">The part of the texture that covers it.</param>
    /// <param name="sweep">The fraction of a turn; negative turns anticlockwise.</param>
    public Mesh MeshFor(Rect area, Rect uv, float sweep)
    {
        if (built == (area, uv, sweep))
            return mesh;

        built = (area, uv, sweep);
        SetVertex(0, Vector2.Zero);
        for (var i = 0; i <= Segments; i++)
        {
            var (x, y) = MathF.SinCos(
                MathF.CopySign(MathF.Min((float)i / Segments, MathF.Abs(sweep)), sweep) * MathF.Tau
            );
            SetVertex(i + 1, new Vector2(x, y) / MathF.Max(MathF.Abs(x), MathF.Abs(y)));
        }

        mesh.Set(vertices, sweep > 0 ? ClockwiseFan : AnticlockwiseFan, uvs);
        return mesh;
    }

    void SetVertex(int index, Vector2 fromCentre)
    {
        var fraction = (fromCentre + Vector2.One) / 2;
        vertices[index] = new Vector3(built.Area.Min + built.Area.Size * fraction, 0);
        uvs[index] = built.Uv.Min + built.Uv.Size * fraction;
    }
}
