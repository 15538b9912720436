/*
 * Fills the map with textured tiles that share one mesh. LoadMap clears the old tiles, builds the
 * mesh, then takes the nearest remaining entries batch by batch, waiting for each batch before it
 * picks the next. LoadMapTile fetches a texture and AddTile makes the object for it. UnloadTiles
 * undoes this, both before a new load and on destruction, where the running load is cancelled
 * first.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Map;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Lays the map's tiles a batch at a time, those nearest to the middle of the view first.</summary>
public sealed class MapLoader : Component
{
    static readonly Quaternion TileRotation = Quaternion.LookRotation(Vector3.Down, Vector3.Back);

    public Camera? viewCamera;
    public int batchLoadDelaySeconds;
    public int tileLimit = 40;
    public int batchSize = 10;
    public MapTileData? mapTileData;

    readonly LatestRun loading = new();
    readonly List<SceneObject> tiles = [];
    Mesh? quad;

    public void LoadMap() => LoadMap(loading.Begin()).Forget();

    public async Task LoadMap(CancellationToken token)
    {
        if (mapTileData is not { MapTiles.Count: > 0 } data)
            return;

        UnloadTiles();
        // Must come before the first batch, as AddTile gives this mesh to each tile.
        if (data.TileSize is { X: > 0, Y: > 0 } size)
            quad = GenerateMesh(size.X, size.Y);

        var queue = data.MapTiles;
        // The limit counts entries examined, including those without a texture, and is checked
        // before a batch, not within it. A limit of 40 with batches of 10 gives at most four
        // rounds.
        for (
            var examined = 0;
            examined < tileLimit && queue.Count > 0 && !token.IsCancellationRequested;
            examined += batchSize
        )
        {
            // Worked out again for each batch, so tiles follow a view that moves during loading.
            // It is turned into local space because tile positions are relative to this object.
            // Without a camera, or when the view misses the ground, the world's origin is used.
            var centre = Transform.InverseTransformPoint(CalculateLoadWorldPosition());
            var nearestFirst = queue.OrderBy(tile => Vector3.DistanceSquared(tile.Position, centre)).ToList();
            // Builds a new list, so the asset's own MapTiles keeps all its entries for the next
            // load.
            queue = [.. nearestFirst.Skip(batchSize)];
            await Wait.All(nearestFirst.Take(batchSize).Select(tile => LoadMapTile(tile, data.TileMaterial, token)));
            BlurSource.RetakeAll();
            // A delay below 1 is skipped. Cancelling during the wait does not throw; the loop's
            // condition then ends the run.
            if (batchLoadDelaySeconds >= 1)
                await Wait.Seconds(batchLoadDelaySeconds, token).SuppressCancellation();
        }
    }

    public void UnloadTiles()
    {
        tiles.ForEach(tile => tile.Destroy());
        tiles.Clear();
        foreach (var tile in mapTileData?.MapTiles ?? [])
            tile.Texture?.Release();
        quad?.Destroy();
        quad = null;
    }

    /// <summary>The point of the ground in the middle of the view.</summary>
    public Vector3 CalculateLoadWorldPosition() =>
        viewCamera?.ViewportPointToRay(new(0.5f)).HitGround() ?? Vector3.Zero;

    protected override void OnDestroyed()
    {
        loading.Cancel();
        UnloadTiles();
    }

    static Mesh GenerateMesh(float width, float height)
    {
        var mesh = Mesh.Rectangle(width, height);
        mesh.Name = $"{width}x{height} quad";
        return mesh;
    }

    async Task LoadMapTile(MapTileData.Entry entry, Material material, CancellationToken token)
    {
        if (entry.Texture is not { } reference)
            return;

        try
        {
            var texture = await reference.Load();
            // The token may have been cancelled during the load. The texture is then given back
            // and no tile is added.
            if (token.IsCancellationRequested)
                reference.Release();
            else
                AddTile(entry.Position, new(material) { MainTexture = texture });
        }
        catch (Exception exception)
        {
            // Logged here so that one failed texture does not fail the whole batch in Wait.All.
            GameLogger.Exception(exception);
        }
    }

    void AddTile(Vector3 position, Material material)
    {
        var tile = new SceneObject(nameof(MapTile), new MeshRenderer { Mesh = quad, SharedMaterial = material })
        {
            Layer = SceneObject.Layer,
        };
        // The parent is set first, because the position and rotation that follow are relative to
        // it.
        tile.Transform.SetParent(Transform);
        (tile.Transform.LocalPosition, tile.Transform.LocalRotation) = (position, TileRotation);
        // Each tile has a material of its own for its texture, so that material is destroyed along
        // with the tile. The shared mesh is left to UnloadTiles.
        Disposable.Create(material.Destroy).AddTo(tile);
        tiles.Add(tile);
    }
}
