/*
 * Checks that KTX pictures, PNG pictures and OBJ meshes decode to the right values, and that bad
 * input ends in an InvalidDataException. The fixtures are built in memory: Ktx assembles a file
 * from a header and its levels, EncodePng makes the PNGs, and Quad is the OBJ text. Decode passes
 * bytes through a temporary file because the texture loader takes a path. Fuzz then damages copies
 * of such fixtures and sends them through the same readers.
 */
using System.Text;
using CsCheck;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

public sealed class AssetDecodingTests
{
    /// <summary>
    /// Mixes line endings and doubled spaces, and writes its corners in four ways: 1/1/1 has a
    /// texture coordinate and a normal, 2//1 only a normal, 3/1 only a texture coordinate, and 4
    /// neither.
    /// </summary>
    const string Quad = "# a quad\nv 1 0 0\r\nv  0  1  0\nv 0 0 1\nv 1 1 1\nvt 0.5 1\nvn 1 0 0\nf 1/1/1 2//1 3/1 4\n";

    [Fact]
    public void AKtxFileIsReadBottomRowFirstDownToItsSmallestLevel()
    {
        byte[] tall = [255, 0, 0, 255, .. new byte[8], 0, 0, 255, 255];
        // Levels of 1x4, 1x2 and 1x1 pixels take 16, 8 and 4 bytes, so finding 1, 2, 3, 4 at the
        // end proves that the third level was read.
        var file = Ktx(TextureFormat.Rgba32, 1, 4, tall, new byte[8], [1, 2, 3, 4]);

        var texture = Decode(file);

        Assert.Equal([1, 2, 3, 4], TextureData.ReadKtx(file).Bytes[^4..]);
        Assert.Equal(
            (new Colour(1, 0, 0, 1), new Colour(0, 0, 1, 1)),
            (texture.GetPixel(0, 0), texture.GetPixel(0, 3))
        );
    }

    /// <summary>
    /// Each case spoils one claim: the format, a zero width, a width one over the limit, two sides
    /// that are within it but promise far more than the four bytes that follow, and a second level
    /// for a single pixel.
    /// </summary>
    [Theory]
    [InlineData(0x1234, 1, 1, 1)]
    [InlineData(TextureFormat.Rgba32, 0, 1, 1)]
    [InlineData(TextureFormat.Rgba32, TextureLoader.LongestSide + 1, 1, 1)]
    [InlineData(TextureFormat.Rgba32, TextureLoader.LongestSide, TextureLoader.LongestSide, 1)]
    [InlineData(TextureFormat.Rgba32, 1, 1, 2)]
    public void AKtxHeaderThatClaimsTooMuchIsRefused(TextureFormat format, int width, int height, int levels)
    {
        var file = Ktx(format, width, height, [.. Enumerable.Repeat(new byte[4], levels)]);

        Assert.Equal(
            "File format not supported.",
            Assert.Throws<InvalidDataException>(() => TextureData.ReadKtx(file)).Message
        );
    }

    [Fact]
    public void APictureWithTooLongASideIsRefusedUnpainted()
    {
        var file = Texture.FromPixels(TextureLoader.LongestSide + 1, 1, new Colour[TextureLoader.LongestSide + 1]);

        Assert.Contains(
            "longer than 4096",
            Assert.Throws<InvalidDataException>(() => Decode(file.EncodePng())).Message
        );
    }

    [Fact]
    public void AnObjFaceIsFannedIntoTrianglesWithXFlippedAndNormalsKept()
    {
        var mesh = ObjImporter.Parse(Quad, flipX: true);

        Assert.Equal([0, 1, 2, 0, 2, 3], mesh.Triangles);
        Assert.Equal([new(-1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(-1, 1, 1)], mesh.Vertices);
        Assert.Equal([new(0.5f, 1), default, new(0.5f, 1), default], mesh.UV);
        Assert.Equal([Vector3.UnitX, Vector3.UnitX, default, default], mesh.Normals);
    }

    [Fact]
    public void ADamagedFileIsReadOrRefusedButNeverAnythingWorse()
    {
        var png = Texture.FromPixels(8, 8, new Colour[64]).EncodePng();
        var ktx = Ktx(TextureFormat.Rgb24, 2, 2, new byte[12], new byte[3]);

        Fuzz(png, file => Decode(file).Destroy());
        Fuzz(ktx, file => Decode(file).Destroy());
        Fuzz(
            Encoding.UTF8.GetBytes(Quad),
            file =>
            {
                var mesh = ObjImporter.Parse(Encoding.UTF8.GetString(file), flipX: true);
                // The mesh is built too, so that triangles which parse but which its constructor
                // rejects with some other exception also fail the test.
                _ = new Mesh(mesh.Vertices, mesh.Triangles, mesh.UV);
            }
        );
    }

    static Texture Decode(byte[] file)
    {
        using var folder = new TempFolder();
        File.WriteAllBytes(folder["picture"], file);
        return TextureLoader.Decode(folder["picture"], "picture");
    }

    /// <summary>
    /// Needs a non-empty original, since positions run from 0 to its last byte. About half the
    /// samples keep the full length, so that changed bytes are tried without a cut as well as with
    /// one.
    /// </summary>
    static void Fuzz(byte[] original, Action<byte[]> read)
    {
        var damage = Gen.Select(Gen.Int[0, original.Length - 1], Gen.Byte).Array[0, 4];
        var length = Gen.OneOf(Gen.Const(original.Length), Gen.Int[0, original.Length]);
        Gen.Select(damage, length)
            .Sample(
                (changes, kept) =>
                {
                    // Works on a copy, so damage does not add up between samples, and changes it
                    // before the cut, so each position is valid whatever length is kept.
                    byte[] file = [.. original];
                    foreach (var (at, value) in changes)
                        file[at] = value;
                    return Record.Exception(() => read(file[..kept])) is null or InvalidDataException;
                },
                iter: 3000,
                threads: 1
            );
    }

    static byte[] Ktx(TextureFormat format, int width, int height, params byte[][] levels)
    {
        // The first number tells a reader the byte order. The last is the length of the metadata,
        // here the four bytes of "keys", which must be skipped to reach the first level.
        int[] header = [0x04030201, 0, 0, 0, (int)format, 0, width, height, 0, 0, 1, levels.Length, 4];
        return
        [
            0xAB,
            .. "KTX 11"u8,
            0xBB,
            .. "\r\n\u001A\n"u8,
            .. header.SelectMany(BitConverter.GetBytes),
            .. "keys"u8,
            .. levels.SelectMany(level => BitConverter.GetBytes(level.Length).Concat(level)),
        ];
    }
}
