/*
 * Runs compression or decompression over strings and whole files. The four named methods only
 * choose the operation, while ActOnString and ActOnFile carry the data to and from it.
 */
using System.Text;

namespace QuillmoorGames.Velk.Game.Utils;

public static partial class CompressionHelper
{
    public static string CompressString(string text) => ActOnString(text, CompressBytes);

    public static string DecompressString(string text) => ActOnString(text, DecompressBytes);

    public static void CompressFile(string path) => ActOnFile(path, CompressBytes);

    public static void DecompressFile(string path) => ActOnFile(path, DecompressBytes);

    public static string ActOnString(string text, Func<byte[], byte[]> operation) =>
        Encoding.Unicode.GetString(operation(Encoding.Unicode.GetBytes(text)));

    /// <summary>Replaces a file's content with the operation's result, unless the operation failed.</summary>
    public static void ActOnFile(string path, Func<byte[], byte[]> operation)
    {
        var input = File.ReadAllBytes(path);
        var output = operation(input);
        // An empty result from input that was not empty counts as failure. The check comes before
        // the write, so the file keeps its content; an empty file may stay empty.
        if (output.Length == 0 && input.Length > 0)
            throw new InvalidDataException($"'{path}' is damaged or expands too much, and was left as it is.");

        File.WriteAllBytes(path, output);
    }
}
