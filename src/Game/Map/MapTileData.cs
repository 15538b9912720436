namespace QuillmoorGames.Velk.Game.Map;

/// <summary>A texture that is loaded when it is needed, and given back afterwards.</summary>
public interface ITextureReference
{
    Task<Texture> Load();

    /// <summary>Does nothing unless the texture is loaded.</summary>
    void Release();
}

/// <summary>The tiles that make up the ground of the map.</summary>
public sealed record MapTileData(Material TileMaterial, Vector2 TileSize, IReadOnlyList<MapTileData.Entry> MapTiles)
{
    /// <summary>A tile, with its centre in the loader's space. One without a texture is left out.</summary>
    public sealed record Entry(Vector3 Position, ITextureReference? Texture);
}
