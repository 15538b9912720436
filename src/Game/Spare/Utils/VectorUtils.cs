using System.Globalization;

namespace QuillmoorGames.Velk.Game.Utils;

public static partial class VectorUtils
{
    /// <summary>Reads "1.5,2". A number that is missing or unreadable is 0.</summary>
    public static Vector2 ParseVector2(string text)
    {
        var pieces = text.Split(',');
        return new Vector2(Parse(pieces[0]), Parse(pieces.ElementAtOrDefault(1)));

        static float Parse(string? piece) =>
            float.TryParse(piece, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
