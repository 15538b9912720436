namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>A convex piece of ground. Its corners run clockwise on the page, where y points south.</summary>
sealed class Outline(IReadOnlyList<Vector2> corners)
{
    public IReadOnlyList<Vector2> Corners => corners;
    public IEnumerable<Side> Sides =>
        corners.Select((corner, index) => new Side(corner, corners[(index + 1) % corners.Count]));
    public Side LongestSide => Sides.MaxBy(side => side.Length);
    public Vector2 Centre =>
        Sides.Aggregate(Vector2.Zero, (sum, side) => sum + side.Middle * side.Length) / Sides.Sum(side => side.Length);
    public float Area => Sides.Sum(side => side.From.X * side.To.Y - side.To.X * side.From.Y) / 2;

    public static Outline Box(Vector2 centre, float width, float depth)
    {
        var (x, y) = (new Vector2(width / 2, 0), new Vector2(0, depth / 2));
        return new([centre - x - y, centre + x - y, centre + x + y, centre - x + y]);
    }

    /// <summary>What is left behind a line, given by a point on it and the direction in which the rest is cut away.</summary>
    public Outline Cut(Vector2 point, Vector2 outwards)
    {
        List<Vector2> kept = [];
        foreach (var (from, to) in Sides)
        {
            var (start, end) = (Vector2.Dot(from - point, outwards), Vector2.Dot(to - point, outwards));
            if (start <= 0)
                kept.Add(from);
            if (start * end < 0)
                kept.Add(Vector2.Lerp(from, to, start / (start - end)));
        }
        return new(kept);
    }

    public Outline Inset(float by) =>
        Sides.Aggregate(this, (rest, side) => rest.Cut(side.From - side.Outwards * by, side.Outwards));

    /// <summary>How far the outline reaches along a direction, from end to end.</summary>
    public float Extent(Vector2 direction) =>
        corners.Max(corner => Vector2.Dot(corner, direction)) - corners.Min(corner => Vector2.Dot(corner, direction));
}

/// <summary>A side of an <see cref="Outline"/>.</summary>
readonly record struct Side(Vector2 From, Vector2 To)
{
    public float Length => Vector2.Distance(From, To);
    public Vector2 Middle => (From + To) / 2;
    public Vector2 Along => (To - From) / MathF.Max(Length, 1e-4f);
    public Vector2 Outwards => new(Along.Y, -Along.X);

    /// <summary>Points spread evenly along the side, about so far apart.</summary>
    public IEnumerable<Vector2> Every(float gap)
    {
        var (from, to, count) = (From, To, (int)(Length / gap));
        return Enumerable.Range(0, count).Select(step => Vector2.Lerp(from, to, (step + 0.5f) / count));
    }
}
