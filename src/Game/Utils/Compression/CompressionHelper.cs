namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>LZF compression, without a header, of bytes, texts and files.</summary>
public static partial class CompressionHelper
{
    // The output buffer stops growing beyond this size, which bounds what a pasted code can expand to.
    const int LargestRetriedBuffer = 2047;

    public static byte[] CompressBytes(byte[] input) => ActOnBytes(input, LZFCompress);

    public static byte[] DecompressBytes(byte[] input) => ActOnBytes(input, LZFDecompress);

    /// <summary>Runs a raw operation into ever larger buffers. The result is empty if the input is invalid or the output too large.</summary>
    public static byte[] ActOnBytes(byte[] input, Func<byte[], OutputBuffer, int> operation)
    {
        if (input.Length == 0)
            return [];

        for (var size = input.Length * 2; ; size *= 2)
        {
            var output = new byte[size];
            var written = operation(input, output);
            if (written > 0 || size > LargestRetriedBuffer)
                return output[..written];
        }
    }

    /// <summary>The bytes that a raw operation writes. Being a type of its own, it is told apart from the input.</summary>
    public readonly struct OutputBuffer(byte[] bytes)
    {
        public int Length => bytes.Length;

        internal ref byte this[int index] => ref bytes[index];

        public static implicit operator OutputBuffer(byte[] bytes) => new(bytes);

        internal Span<byte> From(int start) => bytes.AsSpan(start);
    }
}
