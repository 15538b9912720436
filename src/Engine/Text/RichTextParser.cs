/*
 * Walks a text once from left to right, copying plain stretches with Append and handing each tag
 * match to TryApply. A tag adds a character, changes the current style or is refused, and a
 * refused one is copied as text with the next stretch. Tags in force stay in a list, from which
 * the style is worked out again when one closes. A parser keeps the state of a single Parse call,
 * while named styles and sprites come from RichText.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Games.Quillmoor.Engine.Text;

/// <summary>Turns a text with tags into styled characters. Whatever is not a known tag is kept as it was written.</summary>
sealed partial class RichTextParser
{
    static readonly Dictionary<string, string> NamedColours = new(StringComparer.OrdinalIgnoreCase)
    {
        ["black"] = "#000000",
        ["white"] = "#FFFFFF",
        ["grey"] = "#808080",
        ["red"] = "#FF0000",
        ["green"] = "#00FF00",
        ["blue"] = "#0000FF",
        ["yellow"] = "#FFFF00",
        ["orange"] = "#FF8000",
        ["purple"] = "#A020F0",
    };

    readonly List<StyledCharacter> characters = [];
    /// <summary>
    /// Oldest first. The current style equals RunStyle.Plain with these changes applied in turn, so
    /// the two must be updated together.
    /// </summary>
    readonly List<(string Name, Func<RunStyle, RunStyle> Apply)> open = [];
    RunStyle style = RunStyle.Plain;

    public static List<StyledCharacter> Parse(string text, bool readTags = true)
    {
        var parser = new RichTextParser();
        var position = 0;
        if (readTags && text.Contains('<'))
        {
            foreach (Match tag in Tag().Matches(text))
            {
                parser.Append(text.AsSpan(position..tag.Index));
                // After a refused tag the position stays at its opening bracket, so the next
                // Append copies it: "a<x>b" is appended as "a" and then "<x>b".
                position = parser.TryApply(tag) ? tag.Index + tag.Length : tag.Index;
            }
        }

        parser.Append(text.AsSpan(position));
        return parser.characters;
    }

    void Append(ReadOnlySpan<char> text)
    {
        foreach (var value in text)
        {
            if (value != '\r')
                characters.Add(new StyledCharacter(value, style));
        }
    }

    bool TryApply(Match tag)
    {
        var (name, value) = Read(tag);
        if (tag.Groups["close"].Success)
            return TryClose(name);

        // These two add a character and are never opened, so a closing br or sprite tag is refused
        // and stays in the text.
        if (name == "br")
            Append("\n");
        else if (name == "sprite")
            characters.Add(
                new StyledCharacter(StyledCharacter.SpriteMark, style) { Sprite = RichText.FindSprite(value) }
            );
        else if ((name == "style" ? NamedStyle(value) : Change(name, value)) is { } change)
            Open(name, change);
        else
            return false;
        return true;
    }

    void Open(string name, Func<RunStyle, RunStyle> change)
    {
        open.Add((name, change));
        style = change(style);
    }

    /// <summary>
    /// Takes out the latest opening of that name, wherever it stands, and replays the rest, so
    /// "&lt;b&gt;&lt;i&gt;&lt;/b&gt;" leaves italic alone. A known name with nothing to close is
    /// still swallowed.
    /// </summary>
    bool TryClose(string name)
    {
        if (open.FindLastIndex(tag => tag.Name == name) is >= 0 and var index)
            open.RemoveAt(index);
        style = open.Aggregate(RunStyle.Plain, (current, tag) => tag.Apply(current));
        return name is "b" or "i" or "u" or "s" or "nobr" or "link" or "color" or "size" or "style";
    }

    static (string Name, string Value) Read(Match tag) =>
        tag.Groups["name"].Success
            ? (tag.Groups["name"].Value.ToLowerInvariant(), tag.Groups["value"].Value)
            : ("color", tag.Groups["value"].Value);

    /// <summary>
    /// The definition is looked up when the change is applied, and an unknown name passes the style
    /// through unaltered. Change has no case for "style", so a definition cannot lead into another
    /// or into itself.
    /// </summary>
    static Func<RunStyle, RunStyle> NamedStyle(string name) =>
        style =>
            Tag()
                .Matches(RichText.FindStyle(name) ?? "")
                .Select(Read)
                .Aggregate(style, (current, tag) => Change(tag.Name, tag.Value)?.Invoke(current) ?? current);

    static Func<RunStyle, RunStyle>? Change(string name, string value) =>
        name switch
        {
            "b" => style => style with { Bold = true },
            "i" => style => style with { Italic = true },
            "u" => style => style with { Underline = true },
            "s" => style => style with { Strikethrough = true },
            "nobr" => style => style with { NoBreak = true },
            "link" => style => style with { Link = value },
            "color" when ReadColour(value) is { } colour => style => style with { Colour = colour },
            "size" when ReadSize(value) is var (scale, extra) => style =>
                style with
                {
                    Scale = scale,
                    ExtraSize = extra,
                },
            _ => null,
        };

    static Colour? ReadColour(string value)
    {
        var hex = NamedColours.GetValueOrDefault(value, value);
        if (!HexColour().IsMatch(hex))
            return null;

        // Short forms have each digit doubled: "#f80" becomes "#ff8800".
        return Colour.Hex(hex.Length > 5 ? hex : "#" + string.Concat(hex[1..].Select(digit => new string(digit, 2))));
    }

    static (float Scale, float Extra)? ReadSize(string value)
    {
        if (
            !float.TryParse(
                value.TrimEnd('%', 'e', 'm'),
                NumberStyles.Float,
                CultureInfo.InvariantCulture,
                out var number
            ) || !float.IsFinite(number)
        )
            return null;

        // The suffix is tested before the sign, so "+50%" is a scale of 0.5. "150%" gives (1.5,
        // 0), "+4" gives (1, 4) and "20" gives (0, 20), where the zero scale cancels the text's
        // own size.
        return value switch
        {
            [.., '%'] => (number / 100, 0),
            [.., 'e', 'm'] => (number, 0),
            ['+' or '-', ..] => (1, number),
            _ => (0, number),
        };
    }

    /// <summary>
    /// Looser than what is accepted: "&lt;#zz&gt;" matches too, and is left for ReadColour to turn
    /// down.
    /// </summary>
    [GeneratedRegex(
        """<(?:(?<value>#\w+)|(?<close>/)?(?<name>[A-Za-z]+)(?:(?:\s+name)?=(?:"(?<value>[^"<>]*)"|'(?<value>[^'<>]*)'|(?<value>[^\s<>]*))[^<>]*|\s*/)?)>"""
    )]
    private static partial Regex Tag();

    [GeneratedRegex("^#([0-9A-Fa-f]{3,4}|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$")]
    private static partial Regex HexColour();
}
