using System.Text;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Turns a text into a short printable code and back. Deck codes are made this way.</summary>
public static class Base64Compresser
{
    public static string CompressToBase64(string? text) =>
        Convert.ToBase64String(CompressionHelper.CompressBytes(Encoding.UTF8.GetBytes(text ?? "")));

    public static string DecompressFromBase64(string? code) =>
        Encoding.UTF8.GetString(CompressionHelper.DecompressBytes(Convert.FromBase64String(code ?? "")));
}
