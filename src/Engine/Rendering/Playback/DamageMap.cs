using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// Finds where a picture differs from the last. Each tile of it has a hash of the calls that touch it, in their order, so
/// whatever appears, goes, moves, changes or is sorted anew is found with no word from the scene.
/// </summary>
sealed class DamageMap(SKRectI area)
{
    const int Tile = 16;

    /// <summary>Playing the list once more costs about as much as drawing this many pixels again.</summary>
    const int PartCost = 12_000;

    const int MostParts = 24;

    readonly int columns = TilesIn(area.Right);
    readonly List<SKRectI> parts = new(MostParts + 1);
    ulong[] tiles = new ulong[TilesIn(area.Right) * TilesIn(area.Bottom)];
    ulong[] formerTiles = new ulong[TilesIn(area.Right) * TilesIn(area.Bottom)];

    /// <summary>Makes all of the next picture count as changed.</summary>
    public void Forget() => Array.Clear(tiles);

    /// <summary>A few rectangles that hold every pixel in which this list's picture may differ from the last one's.</summary>
    public ReadOnlySpan<SKRectI> Compare(DisplayList list)
    {
        (tiles, formerTiles) = (formerTiles, tiles);
        Array.Fill(tiles, 1UL);
        foreach (ref readonly var call in list.Calls)
        {
            if (call.IsScattered)
                StampEach(list.Triangles.Positions.Slice(call.Corners.First, call.Corners.Count), call);
            else
                Stamp(call.Bounds, call.Signature);
        }

        parts.Clear();
        for (var row = area.Top / Tile; row * Tile < area.Bottom; row++)
            AddChangedRuns(row);
        return CollectionsMarshal.AsSpan(parts);
    }

    static int TilesIn(int pixels) => (pixels + Tile - 1) / Tile;

    static int PixelsIn(SKRectI rect) => rect.Width * rect.Height;

    void StampEach(ReadOnlySpan<SKPoint> corners, in DrawCall call)
    {
        for (var i = 0; i < corners.Length; i += 3)
            Stamp(Footprint.Cover(TriangleBatch.Enclose(corners.Slice(i, 3)), call.Bounds), call.Signature);
    }

    void Stamp(SKRectI bounds, int signature)
    {
        const ulong Prime = 0x100000001B3;
        var (first, end) = (bounds.Left / Tile, TilesIn(bounds.Right));
        for (var row = bounds.Top / Tile; row * Tile < bounds.Bottom; row++)
        {
            foreach (ref var tile in tiles.AsSpan(row * columns + first, end - first))
                tile = (tile ^ (uint)signature) * Prime;
        }
    }

    void AddChangedRuns(int row)
    {
        for (var column = area.Left / Tile; column < columns; column++)
        {
            var first = column;
            while (column < columns && tiles[row * columns + column] != formerTiles[row * columns + column])
                column++;
            if (column > first)
                AddPart(SKRectI.Intersect(new(first * Tile, row * Tile, column * Tile, (row + 1) * Tile), area));
        }
    }

    /// <summary>Joins the part to its nearest neighbour for as long as that is cheaper than drawing the two apart.</summary>
    void AddPart(SKRectI part)
    {
        while (parts.Count > 0)
        {
            var (nearest, leastWaste) = (0, int.MaxValue);
            for (var i = 0; i < parts.Count; i++)
            {
                var waste = PixelsIn(SKRectI.Union(parts[i], part)) - PixelsIn(parts[i]) - PixelsIn(part);
                if (waste < leastWaste)
                    (nearest, leastWaste) = (i, waste);
            }

            if (leastWaste > PartCost && parts.Count < MostParts)
                break;

            part = SKRectI.Union(parts[nearest], part);
            parts.RemoveAt(nearest);
        }
        parts.Add(part);
    }
}
