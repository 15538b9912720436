namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Decodes downloaded pictures. The first bytes of a file say what it is, not its name.</summary>
public static class TextureLoader
{
    /// <summary>Larger pictures are refused, whatever they say they are: their pixels would take hundreds of megabytes.</summary>
    public const int LongestSide = 4096;

    internal const string Unsupported = "File format not supported.";

    static ReadOnlySpan<byte> PngIdentifier => [0x89, 0x50, 0x4E, 0x47];
    static ReadOnlySpan<byte> KtxIdentifier => [0xAB, 0x4B, 0x54, 0x58];

    /// <summary>Reads and decodes a picture on a worker thread. A failure is logged and gives null.</summary>
    public static async Task<Texture?> LoadTextureData(string assetPath, string assetId, AssetLocationConfig? config)
    {
        var compress =
            config is { Compression: true } && !assetPath.Contains("nocompression", StringComparison.OrdinalIgnoreCase);
        try
        {
            return await Worker.Run(() =>
                Decode(assetPath, assetId, compress, config?.TextureWrapMode ?? TextureWrap.Repeat)
            );
        }
        catch (Exception e)
        {
            GameLogger.Error($"Unable to load texture. URL: {assetPath}. Error: {e.Message}");
            return null;
        }
    }

    /// <summary>Decodes a PNG or KTX file, or fails with an <see cref="InvalidDataException"/>.</summary>
    public static Texture Decode(
        string path,
        string assetId,
        bool compress = false,
        TextureWrap wrapMode = TextureWrap.Repeat
    )
    {
        var isKtx = StartsWith(path, KtxIdentifier);
        var texture = isKtx ? TextureData.ReadKtx(File.ReadAllBytes(path)).ToTexture() : DecodePng(path);
        texture.Name = assetId;
        texture.Wrap = isKtx ? TextureWrap.Clamp : wrapMode;

        // The renderer keeps every texture uncompressed, but the same files serve devices that do not.
        if (compress && !isKtx && !(int.IsPow2(texture.Width) && int.IsPow2(texture.Height)))
            GameLogger.Error(
                $"Unable to compress texture {assetId} as width {texture.Width} or height {texture.Height} is not a power of two."
            );
        return texture;
    }

    static Texture DecodePng(string path)
    {
        if (!StartsWith(path, PngIdentifier))
            throw new InvalidDataException(Unsupported);

        return Texture.FromFile(path, LongestSide)
            ?? throw new InvalidDataException(
                $"The picture is damaged, or one of its sides is longer than {LongestSide} pixels."
            );
    }

    static bool StartsWith(string path, ReadOnlySpan<byte> identifier)
    {
        using var file = File.OpenHandle(path);
        Span<byte> start = stackalloc byte[identifier.Length];
        return start[..RandomAccess.Read(file, start, 0)].SequenceEqual(identifier);
    }
}
