namespace Games.Quillmoor.Engine.Mathematics;

/// <summary>A cell of a grid, or a size in whole pixels.</summary>
public readonly record struct Vector2Int(int X, int Y)
{
    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.X - b.X, a.Y - b.Y);

    public static implicit operator Vector2(Vector2Int cell) => new(cell.X, cell.Y);

    public override string ToString() => $"({X}, {Y})";
}
