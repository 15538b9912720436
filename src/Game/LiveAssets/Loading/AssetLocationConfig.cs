using System.Globalization;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>How the paths of one kind of asset turn into the file names of the manifest.</summary>
public abstract class AssetLocationConfig
{
    /// <summary>A composite format, whose placeholders take the path's parts in order.</summary>
    public required string LocationFormat { get; init; }

    /// <summary>Whether a picture should be compressed on the device, which takes sides that are powers of two.</summary>
    public bool Compression { get; init; }

    public TextureWrap TextureWrapMode { get; init; } = TextureWrap.Repeat;
}

/// <summary>Where one kind of asset lies, and what stands in for it until it is loaded.</summary>
public abstract class AssetLocationConfig<T, TFile> : AssetLocationConfig
    where TFile : class
{
    public required T Type { get; init; }

    /// <summary>The placeholder, which also stays when the load fails. The loader never destroys it.</summary>
    public TFile? DefaultValue { get; init; }
}

/// <summary>A kind of asset that is loaded as a sprite.</summary>
public sealed class SpriteConfig<T> : AssetLocationConfig<T, Sprite>;

/// <summary>A kind of asset that is loaded as a texture.</summary>
public sealed class TextureConfig<T> : AssetLocationConfig<T, Texture>;

/// <summary>A kind of asset that is loaded as the main texture of a copy of the default material.</summary>
public sealed class TextureMaterialAssetConfig<T> : AssetLocationConfig<T, Material>;

/// <summary>A kind of asset that is loaded as a mesh.</summary>
public sealed class MeshConfig<T> : AssetLocationConfig<T, Mesh>;

/// <summary>A kind of asset that is loaded as text.</summary>
public sealed class TextAssetConfig<T> : AssetLocationConfig<T, TextAsset>;

/// <summary>A kind of asset that is a video. Only its path is handed out.</summary>
public sealed class VideoConfig<T> : AssetLocationConfig<T, string>;

/// <summary>A kind of asset that is loaded as bytes.</summary>
public sealed class BinaryAssetFileConfig<T> : AssetLocationConfig<T, BinaryFileAsset>;

/// <summary>Turns asset paths into file names.</summary>
public static class AssetPathExtensions
{
    /// <summary>The manifest's name for the asset. Without a configuration, the path's parts run together.</summary>
    public static string GetAssetPath(this IAssetPath assetPath, AssetLocationConfig? config) =>
        config is null
            ? string.Concat(assetPath.Args)
            : string.Format(CultureInfo.InvariantCulture, config.LocationFormat, assetPath.Args);
}
