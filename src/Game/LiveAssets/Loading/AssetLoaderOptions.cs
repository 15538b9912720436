/*
 * Maps a kind of asset to its settings, with a separate list for each form, so that one kind can
 * have a different format and placeholder as a sprite than as a texture. Each getter scans its own
 * list on every call and caches nothing. A kind missing from that list yields null, which
 * GetAssetPath accepts by joining the path's parts, so "a" and "b" become "ab".
 */
namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Finds the configuration of a kind of asset, for each form in which it can be loaded.</summary>
public interface IBaseAssetLoaderOptions<T>
    where T : struct, Enum
{
    SpriteConfig<T>? GetSpriteConfig(T type);
    MeshConfig<T>? GetMeshConfig(T type);
    TextureConfig<T>? GetTextureConfig(T type);
    TextAssetConfig<T>? GetTextAssetConfig(T type);
    TextureMaterialAssetConfig<T>? GetTextureMaterialConfig(T type);
    VideoConfig<T>? GetVideoConfig(T type);
    BinaryAssetFileConfig<T>? GetBinaryFileAssetConfig(T type);
}

/// <summary>Lists of configurations, in which the first for a kind is the one used.</summary>
public class BaseAssetLoaderOptions<T> : IBaseAssetLoaderOptions<T>
    where T : struct, Enum
{
    /// <summary>
    /// The list cannot be replaced after initialisation, but entries can still be added, and the
    /// next lookup sees them.
    /// </summary>
    public List<SpriteConfig<T>> SpriteConfigs { get; init; } = [];
    public List<MeshConfig<T>> MeshConfigs { get; init; } = [];
    public List<TextureConfig<T>> TextureConfigs { get; init; } = [];
    public List<TextAssetConfig<T>> TextAssetConfigs { get; init; } = [];
    public List<TextureMaterialAssetConfig<T>> TextureMaterialAssetConfigs { get; init; } = [];
    public List<VideoConfig<T>> VideoConfigs { get; init; } = [];
    public List<BinaryAssetFileConfig<T>> BinaryAssetFileConfigs { get; init; } = [];

    /// <summary>
    /// Equals is needed because a type parameter constrained only to enums has no == operator.
    /// </summary>
    public SpriteConfig<T>? GetSpriteConfig(T type) => SpriteConfigs.Find(config => config.Type.Equals(type));

    public MeshConfig<T>? GetMeshConfig(T type) => MeshConfigs.Find(config => config.Type.Equals(type));

    public TextureConfig<T>? GetTextureConfig(T type) => TextureConfigs.Find(config => config.Type.Equals(type));

    public TextAssetConfig<T>? GetTextAssetConfig(T type) => TextAssetConfigs.Find(config => config.Type.Equals(type));

    /// <summary>
    /// A kind listed only in TextureConfigs gives null here, as the two forms share no entries.
    /// </summary>
    public TextureMaterialAssetConfig<T>? GetTextureMaterialConfig(T type) =>
        TextureMaterialAssetConfigs.Find(config => config.Type.Equals(type));

    public VideoConfig<T>? GetVideoConfig(T type) => VideoConfigs.Find(config => config.Type.Equals(type));

    /// <summary>
    /// With the default empty list, this gives null for every kind.
    /// </summary>
    public BinaryAssetFileConfig<T>? GetBinaryFileAssetConfig(T type) =>
        BinaryAssetFileConfigs.Find(config => config.Type.Equals(type));
}

/// <summary>The configurations of the game's own kinds of asset.</summary>
public sealed class AssetLoaderOptions : BaseAssetLoaderOptions<AssetType>;
