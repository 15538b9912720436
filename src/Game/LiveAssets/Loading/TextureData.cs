/*
 * Reads a KTX 1 picture in two steps. ReadKtx checks the header and collects the image data of
 * each mipmap level, and ToTexture turns the first level into colours if the format is one of the
 * two uncompressed ones. Take cuts bytes off the front of the remaining file, so the calls in
 * ReadKtx must keep the order of the file's layout. A failed check ends in an
 * InvalidDataException.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The pixel formats of a KTX file, by their OpenGL numbers.</summary>
public enum TextureFormat : uint
{
    /// <summary>
    /// ReadKtx accepts exactly the formats listed here. A new member also needs its block size in
    /// Blocks, and a case in ToTexture if it is to be drawn.
    /// </summary>
    Rgb24 = 0x1907,
    Rgba32 = 0x1908,
    PvrtcRgb4 = 0x8C00,
    PvrtcRgb2 = 0x8C01,
    PvrtcRgba4 = 0x8C02,
    PvrtcRgba2 = 0x8C03,
    Etc2Rgb = 0x9274,
    Etc2Rgba1 = 0x9276,
    Etc2Rgba8 = 0x9278,
}

/// <summary>The header of a KTX 1 file after its identifier, laid out as in the file.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct KtxHeader(
    uint Endianness,
    uint GlType,
    uint GlTypeSize,
    uint GlFormat,
    uint GlInternalFormat,
    uint GlBaseInternalFormat,
    uint PixelWidth,
    uint PixelHeight,
    uint PixelDepth,
    uint NumberOfArrayElements,
    uint NumberOfFaces,
    uint NumberOfMipmapLevels,
    uint BytesOfKeyValueData
);

/// <summary>The contents of a KTX 1 file, with the pixel data of every mipmap level back to back.</summary>
public readonly record struct TextureData(KtxHeader FileHeader, TextureFormat Format, byte[] Bytes)
{
    const int IdentifierLength = 12;
    const int HeaderLength = 64;

    /// <summary>Reads a file, trusting none of the sizes that it claims.</summary>
    public static TextureData ReadKtx(ReadOnlySpan<byte> file)
    {
        // The identifier is skipped, which leaves 52 bytes for the header's 13 fields of 4 bytes
        // each.
        var header = MemoryMarshal.Read<KtxHeader>(Take(ref file, HeaderLength)[IdentifierLength..]);
        var format = (TextureFormat)header.GlInternalFormat;
        var levels = Math.Max(header.NumberOfMipmapLevels, 1);
        Require(Enum.IsDefined(format));
        Require(
            header
                is {
                    PixelWidth: >= 1 and <= TextureLoader.LongestSide,
                    PixelHeight: >= 1 and <= TextureLoader.LongestSide
                }
        );
        // A full chain halves the longer side down to 1, so 256 by 64 allows 8 + 1 = 9 levels.
        // This also bounds the loop below.
        Require(levels <= uint.Log2(Math.Max(header.PixelWidth, header.PixelHeight)) + 1);
        // The metadata is not used, but it has to be taken to bring the span to the first level.
        Take(ref file, header.BytesOfKeyValueData);

        var bytes = new List<byte>();
        for (var level = 0; level < levels; level++)
        {
            // Each level starts with its size in bytes, so the inner Take runs first and says how
            // much the outer one takes.
            var image = Take(ref file, BinaryPrimitives.ReadUInt32LittleEndian(Take(ref file, sizeof(uint))));
            var blocks = Blocks(header.PixelWidth, level, format) * Blocks(header.PixelHeight, level, format);
            Require(image.Length >= blocks);
            // Keeps a whole number of bytes per block: 100 bytes for 16 blocks are cut to 96.
            bytes.AddRange(image[..(image.Length / blocks * blocks)]);
        }
        return new TextureData(header, format, [.. bytes]);
    }

    /// <summary>Makes a texture of the largest level; the renderer makes its own smaller ones.</summary>
    public Texture ToTexture()
    {
        var channels = Format switch
        {
            TextureFormat.Rgb24 => 3,
            TextureFormat.Rgba32 => 4,
            _ => throw new InvalidDataException($"The renderer cannot sample {Format} textures."),
        };
        var (width, height) = ((int)FileHeader.PixelWidth, (int)FileHeader.PixelHeight);
        // The sides are at most 4096, so the product is at most 67,108,864 and fits an int.
        // Smaller levels may follow in Bytes and are not read.
        Require(Bytes.Length >= width * height * channels);

        var pixels = new Colour[width * height];
        for (var i = 0; i < pixels.Length; i++)
        {
            var pixel = Bytes.AsSpan(i * channels, channels);
            pixels[i] = new Colour(
                pixel[0] / 255f,
                pixel[1] / 255f,
                pixel[2] / 255f,
                channels == 4 ? pixel[3] / 255f : 1
            );
        }

        var texture = Texture.FromPixels(width, height, pixels);
        texture.Mipmaps = FileHeader.NumberOfMipmapLevels != 1;
        return texture;
    }

    static int Blocks(uint side, int level, TextureFormat format)
    {
        var blockSide = format is TextureFormat.Rgb24 or TextureFormat.Rgba32 ? 1 : 4;
        // Rounds up to whole blocks: a side of 10 at level 1 is 5 pixels, and (5 + 3) / 4 gives 2
        // blocks. The side never falls below 1.
        return (Math.Max(1, (int)side >> level) + blockSide - 1) / blockSide;
    }

    static ReadOnlySpan<byte> Take(scoped ref ReadOnlySpan<byte> rest, uint count)
    {
        // The uint and the int are compared as longs, so a huge count fails here and does not turn
        // negative in the casts below.
        Require(count <= rest.Length);
        var taken = rest[..(int)count];
        rest = rest[(int)count..];
        return taken;
    }

    static void Require(bool condition)
    {
        if (!condition)
            throw new InvalidDataException(TextureLoader.Unsupported);
    }
}
