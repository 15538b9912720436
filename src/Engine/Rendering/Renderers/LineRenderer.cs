/*
 * Turns a list of points into a band of triangles in pixels, and keeps it between draws. Draw
 * compares the line's settings, the points' version and the camera's matrix with those of the last
 * build. When they differ, PlaceJoints lays joints along the line in world space, and BuildBand
 * then projects two edge points for each and fills the batch. BuildBand reads the joints that
 * PlaceJoints leaves behind, so it must come second.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Draws a band through points, turned to face the camera, with u running along it and v across.</summary>
public sealed class LineRenderer : Renderer
{
    /// <summary>Triangles have hard edges, so a plain line is drawn with a texture that fades out at its sides.</summary>
    static readonly Texture SoftEdges = Texture.FromPixels(
        1,
        8,
        [Colour.Clear, .. Enumerable.Repeat(Colour.White, 6), Colour.Clear]
    );

    /// <summary>A curve or a gradient needs more joints than a straight line has.</summary>
    const int ShapedSegments = 16;

    readonly TriangleBatch batch = new();
    readonly List<(Vector3 Position, float Along)> joints = [];
    Vector3[] points = [];
    /// <summary>
    /// Raised whenever the points are set, since Draw compares this number and not the points
    /// themselves.
    /// </summary>
    int version;
    (int, Matrix4x4, Matrix4x4, float, Curve?, Gradient?, Colour, Colour, bool) inputs;

    /// <summary>Whether the points are world positions rather than local ones.</summary>
    public bool UseWorldSpace { get; set; } = true;

    /// <summary>Whether the last point joins the first.</summary>
    public bool Loop { get; set; }

    /// <summary>The width in world units, which the curve scales along the line.</summary>
    public float WidthMultiplier { get; set; } = 1;

    public Curve? WidthCurve { get; set; }

    /// <summary>The colours along the line. Setting the start or end colour replaces it.</summary>
    public Gradient? Gradient { get; set; }

    public Colour StartColour
    {
        get => Gradient?.Evaluate(0) ?? field;
        set
        {
            // The gradient is cleared before the other colour is set, so that setter finds none
            // and does not call back here. Setting green on a gradient from red to blue leaves
            // green to blue.
            field = value;
            if (Gradient is { } gradient)
                (Gradient, EndColour) = (null, gradient.Evaluate(1));
        }
    } = Colour.White;

    public Colour EndColour
    {
        get => Gradient?.Evaluate(1) ?? field;
        set
        {
            field = value;
            if (Gradient is { } gradient)
                (Gradient, StartColour) = (null, gradient.Evaluate(0));
        }
    } = Colour.White;

    public IReadOnlyList<Vector3> Positions
    {
        get => points;
        set => SetPositions([.. value]);
    }

    public int PositionCount
    {
        get => points.Length;
        set
        {
            // A longer array keeps its points and is filled up with zeros; a shorter one loses the
            // last.
            Array.Resize(ref points, value);
            version++;
        }
    }

    /// <summary>
    /// World points already lie where they are drawn, so the transform must not move their box
    /// again.
    /// </summary>
    public override Bounds Bounds => UseWorldSpace ? LocalBounds : base.Bounds;
    public override Vector3 SortingPosition => Bounds.Centre;

    protected override Bounds LocalBounds => Mesh.Enclose(points);

    Matrix4x4 PointsToWorld => UseWorldSpace ? Matrix4x4.Identity : Transform.LocalToWorld;

    /// <summary>Replaces all the points, and with them their number.</summary>
    public void SetPositions(params ReadOnlySpan<Vector3> positions)
    {
        PositionCount = positions.Length;
        positions.CopyTo(points);
    }

    public override void Draw(DrawContext context)
    {
        if (points.Length < 2 || context.Camera is not { } camera)
            return;

        // The camera's matrix is among the inputs because the batch holds pixels, which go stale
        // when the camera moves even if the line stands still.
        var current = (
            version,
            PointsToWorld,
            context.WorldToPixels,
            WidthMultiplier,
            WidthCurve,
            Gradient,
            StartColour,
            EndColour,
            Loop
        );
        if (current != inputs)
        {
            inputs = current;
            PlaceJoints();
            BuildBand(context, camera);
        }

        var look = LookIn(context, Colour.White);
        context.DrawInPixels(batch, look.MainTexture is null ? look with { Texture = SoftEdges } : look);
    }

    void PlaceJoints()
    {
        var toWorld = PointsToWorld;
        var segments = Loop ? points.Length : points.Length - 1;
        // Whole-number division shares the steps out: three segments get 5 each, nine or more get
        // one.
        var steps = WidthCurve is null && Gradient is null ? 1 : Math.Max(1, ShapedSegments / segments);
        var length = 0f;

        joints.Clear();
        joints.Add((Vector3.Transform(points[0], toWorld), 0));
        for (var i = 0; i < segments; i++)
        for (var step = 1; step <= steps; step++)
        {
            var position = Vector3.Transform(
                Vector3.Lerp(points[i], points[(i + 1) % points.Length], (float)step / steps),
                toWorld
            );
            var distance = Vector3.Distance(joints[^1].Position, position);
            // Steps of no length are left out, so that neighbouring joints have a direction
            // between them. If all the points coincide, one joint remains, the division below
            // never runs and no band is built.
            if (distance > 0)
                joints.Add((position, length += distance));
        }

        // Turns distances into shares: points 1 and then 2 units apart end up at 0, 1/3 and 1.
        for (var i = 1; i < joints.Count; i++)
            joints[i] = (joints[i].Position, joints[i].Along / length);
    }

    void BuildBand(DrawContext context, Camera camera)
    {
        batch.Clear(joints.Count * 6);
        Edge? previous = null;
        for (var i = 0; i < joints.Count; i++)
        {
            var edge = EdgeAt(i, context, camera);
            // A joint that could not be projected leaves a gap on both its sides, as a quad needs
            // two neighbouring edges.
            if (previous is { } from && edge is { } to)
            {
                batch.Add(from.Right, new(from.Along, 0), from.Colour);
                batch.Add(from.Left, new(from.Along, 1), from.Colour);
                batch.Add(to.Left, new(to.Along, 1), to.Colour);
                batch.Add(from.Right, new(from.Along, 0), from.Colour);
                batch.Add(to.Left, new(to.Along, 1), to.Colour);
                batch.Add(to.Right, new(to.Along, 0), to.Colour);
            }
            previous = edge;
        }
    }

    Edge? EdgeAt(int index, DrawContext context, Camera camera)
    {
        var (position, along) = joints[index];
        var last = joints.Count - 1;
        // A loop's last joint lies on its first, so at the seam the neighbour is one further in;
        // otherwise both would count as loose ends.
        var before = joints[
            index > 0 ? index - 1
            : Loop ? Math.Max(0, last - 1)
            : 0
        ].Position;
        var after = joints[
            index < last ? index + 1
            : Loop ? Math.Min(1, last)
            : last
        ].Position;

        // Widening the joint by the angle keeps the band as wide on both sides of a corner.
        var direction = (position - before).Normalised + (after - position).Normalised;
        // The sum of two unit vectors is 2 long on a straight line, which gives 1, and about 1.41
        // long at a right angle, which gives 1.41. Turns beyond 120 degrees stop at 2, so that
        // sharp corners do not shoot out.
        var mitre = before == position || after == position ? 1 : 2 / MathF.Max(direction.Length(), 1);
        var width = WidthMultiplier * (WidthCurve?.Evaluate(along) ?? 1) * mitre;
        var side = Vector3.Cross(camera.Transform.Forward, direction).Normalised * (width / 2);

        var colour = Gradient?.Evaluate(along) ?? Colour.Lerp(StartColour, EndColour, along);
        return context.TryProject(position + side, out var left) && context.TryProject(position - side, out var right)
            ? new Edge(left, right, along, colour.ToSkia())
            : null;
    }

    readonly record struct Edge(Vector2 Left, Vector2 Right, float Along, SKColor Colour);
}
