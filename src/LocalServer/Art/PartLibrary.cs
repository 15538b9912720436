using System.Globalization;
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>One shape of cut paper.</summary>
/// <param name="Behind">Goes behind the whole figure.</param>
/// <param name="Flat">Is printed on the piece below, so it has no shadow or rim.</param>
/// <param name="Lit">Sheds light around itself.</param>
sealed record Piece(Tone Tone, SKPath Outline, bool Behind, bool Flat, bool Lit);

/// <summary>The drawn parts of Art/Parts, by name.</summary>
/// <remarks>
/// A part is a "[name]" line and then a line for each piece, bottom first: a tone; any of "behind", "flat", "lit",
/// "both" (add the mirror image) and "w8" (a stroke of that width); then an SVG path, or "o x y rx ry" for an oval.
/// </remarks>
static class PartLibrary
{
    static readonly string[] Files =
    [
        "heads.txt",
        "clothes.txt",
        "held.txt",
        "animals.txt",
        "landmarks.txt",
        "emblems.txt",
        "ground.txt",
    ];

    static readonly Dictionary<string, List<string>> Lines = ReadLines();

    /// <summary>Cuts the part afresh, since a path may not be shared by pictures that are painted at the same time.</summary>
    public static IEnumerable<Piece> Cut(string name)
    {
        foreach (var line in Lines[name])
        {
            var words = line.Split(' ');
            var options = words[1..].TakeWhile(word => word is not ("o" or ['M', ..])).ToList();
            using var outline = Outline(words[(1 + options.Count)..], options);
            yield return new(
                Enum.Parse<Tone>(words[0], ignoreCase: true),
                outline,
                options.Contains("behind"),
                options.Contains("flat"),
                options.Contains("lit")
            );
        }
    }

    static Dictionary<string, List<string>> ReadLines()
    {
        Dictionary<string, List<string>> parts = [];
        List<string> current = [];
        foreach (
            var line in Files.SelectMany(file =>
                ContentFile
                    .ReadText(file)
                    .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            )
        )
        {
            if (line is ['[', .. var name, ']'])
                parts.Add(name, current = []);
            else if (!line.StartsWith('#'))
                current.Add(line);
        }
        return parts;
    }

    static SKPath Outline(string[] shape, List<string> options)
    {
        var path = shape is ["o", var x, var y, var rx, var ry]
            ? Shapes.Oval(Number(x), Number(y), Number(rx), Number(ry))
            : SKPath.ParseSvgPathData(string.Join(' ', shape));
        if (options.Find(option => option.StartsWith('w')) is { } width)
            path = path.Stroked(Number(width[1..]));
        return options.Contains("both") ? path.WithMirrorImage() : path;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
