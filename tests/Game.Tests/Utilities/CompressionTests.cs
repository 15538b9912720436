/*
 * Pins the compressed form down byte for byte, then checks round trips over random data and what
 * happens to a file whose content cannot be expanded.
 */
using CsCheck;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Tests.Utilities;

public sealed class CompressionTests
{
    [Theory]
    [InlineData("", "")]
    [InlineData("a", "0061")]
    [InlineData("abc", "02616263")]
    [InlineData("abcabcabcabc", "03616263618002016263")]
    public void ATextHasExactlyOneCode(string text, string hex)
    {
        var code = Base64Compresser.CompressToBase64(text);

        // Compares the bytes beneath the Base64: "abc" gives 02 and then its three letters, one
        // byte more than the text.
        Assert.Equal(hex, Convert.ToHexString(Convert.FromBase64String(code)));
        Assert.Equal(text, Base64Compresser.DecompressFromBase64(code));
    }

    [Fact]
    public void ALongRunTakesLongReferences() =>
        Assert.Equal(18, CompressionHelper.CompressBytes(new byte[1000]).Length);

    /// <summary>
    /// Four distinct values give many repeats and the full range gives few; both generators can
    /// also yield an empty array.
    /// </summary>
    [Fact]
    public void AnyBytesComeBack() =>
        Gen.OneOf(Gen.Byte[0, 3].Array[0, 2000], Gen.Byte.Array[0, 300])
            .Sample(bytes =>
                bytes.SequenceEqual(CompressionHelper.DecompressBytes(CompressionHelper.CompressBytes(bytes)))
            );

    [Fact]
    public void AFileThatCannotBeExpandedIsLeftAlone()
    {
        using var folder = new TempFolder();
        File.WriteAllBytes(folder["deck"], [0x20, 0x05]);

        Assert.Throws<InvalidDataException>(() => CompressionHelper.DecompressFile(folder["deck"]));
        // The exception is not enough: the file must still hold its two bytes.
        Assert.Equal([0x20, 0x05], File.ReadAllBytes(folder["deck"]));
    }
}
