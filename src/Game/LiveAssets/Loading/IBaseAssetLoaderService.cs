namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Loads live assets, one load for all who want the same file.</summary>
/// <remarks>
/// A subscription holds its asset. It gets the kind's placeholder if there is one, then the asset, then every
/// newer copy, and the placeholder once more when disposed. A file that is missing or broken publishes nothing.
/// The asset is destroyed a frame after its last holder lets go.
/// </remarks>
public interface IBaseAssetLoaderService<T>
    where T : struct, Enum
{
    /// <summary>The progress is 0 until the sprite itself has arrived, and then 1.</summary>
    IObservable<Sprite> GetSprite(IAssetPath assetPath, T type, out IObservable<float> progress);

    IObservable<Mesh> GetMesh(IAssetPath assetPath, T type);

    /// <summary>The progress is 0 until the texture itself has arrived, and then 1.</summary>
    IObservable<Texture> GetTexture(IAssetPath assetPath, T type, out IObservable<float> progress);

    /// <summary>The manifest's name for a texture.</summary>
    string GetTexturePath(IAssetPath assetPath, T type);

    /// <summary>The location format of a kind's textures, if it has any.</summary>
    string? GetTextureFormatString(T type);

    IObservable<TextAsset> GetTextAsset(IAssetPath assetPath, T type);
    IObservable<Material> GetTextureMaterial(IAssetPath assetPath, T type);

    /// <summary>Where a video lies on the device; null while it does not.</summary>
    IObservable<string?> GetVideoPath(IAssetPath assetPath, T type);

    IObservable<BinaryFileAsset> GetBinaryFileAsset(IAssetPath assetPath, T type);
}
