using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Games.Quillmoor.Engine.Text;

/// <summary>A stretch of characters on one line. The width leaves out trailing spaces; the size is its largest.</summary>
readonly record struct TextLine(int Start, int End, float Width, float Size);

/// <summary>The settings that decide how much room characters take. The fit scales every size, tagged ones too.</summary>
readonly record struct TextMetrics(float Size, float Fit, float CharacterSpacing, float LineSpacing)
{
    public float SizeOf(in StyledCharacter character) =>
        MathF.Max(0, Size * character.Style.Scale + character.Style.ExtraSize) * Fit;

    public float WidthOf(in StyledCharacter character) =>
        character.Value == '\n' ? 0 : (character.Advance + CharacterSpacing) * SizeOf(character);

    /// <summary>The height of a line, with the gap above it unless it is the first.</summary>
    public float HeightOf(TextLine line) =>
        line.Size * (Font.Ascent + Font.Descent + (line.Start > 0 ? LineSpacing : 0));
}

/// <summary>Characters with their glyphs and advances, which can be broken into lines at any size and width.</summary>
sealed class ShapedText
{
    const float SpriteMargin = 0.1f;

    /// <summary>Stands for a character that no font has.</summary>
    const char Unknown = '\uFFFD';
    const char Nothing = '\u200B';

    readonly List<StyledCharacter> characters;

    public ShapedText(List<StyledCharacter> characters, Font font)
    {
        this.characters = characters;
        var all = Characters;
        ChooseFaces(all, font);
        for (var (start, end) = (0, 0); start < all.Length; start = end)
        {
            var run = (Face: all[start].Face!, all[start].IsRightToLeft);
            while (end < all.Length && (all[end].Face, all[end].IsRightToLeft) == run)
                end++;
            run.Face.Shape(all[start..end], start, Glyphs);
        }

        foreach (ref var character in all)
        {
            if (character.Sprite is { } sprite)
                character.Advance = sprite.Width + SpriteMargin;
        }
    }

    public Span<StyledCharacter> Characters => CollectionsMarshal.AsSpan(characters);
    public List<Glyph> Glyphs { get; } = [];

    /// <summary>Fills a list with the lines and returns their size. There is always at least one.</summary>
    public Vector2 Break(in TextMetrics metrics, float width, List<TextLine> lines, out bool splitWord)
    {
        lines.Clear();
        splitWord = false;
        var size = Vector2.Zero;
        var start = 0;
        do
        {
            var line = LineOf(start, FindLineEnd(metrics, start, width, ref splitWord), metrics);
            lines.Add(line);
            size = new Vector2(MathF.Max(size.X, line.Width), size.Y + metrics.HeightOf(line));
            start = line.End;
        } while (start < characters.Count || (lines[^1].Start < start && characters[^1].Value == '\n'));
        return size;
    }

    public TextLine LineOf(int start, int end, in TextMetrics metrics)
    {
        var (x, width, size) = (0f, 0f, 0f);
        foreach (ref var character in Characters[start..end])
        {
            x += metrics.WidthOf(character);
            size = MathF.Max(size, metrics.SizeOf(character));
            if (!character.IsSpace)
                width = x - metrics.CharacterSpacing * metrics.SizeOf(character);
        }
        return new TextLine(start, end, width, start < end ? size : metrics.Size * metrics.Fit);
    }

    /// <summary>Leaves to the system's fonts what the text's own cannot draw.</summary>
    static void ChooseFaces(Span<StyledCharacter> all, Font font)
    {
        for (var i = 0; i < all.Length; i++)
        {
            ref var character = ref all[i];
            character.Face = font.Styled(character.Style.Bold, character.Style.Italic);
            if (BelongsToPrevious(all, i))
            {
                if (i == 0)
                    continue;

                character.Face = all[i - 1].Face;
                character.IsRightToLeft = all[i - 1].IsRightToLeft;
                character.StandIn = all[i - 1].StandIn is null ? null : Nothing;
            }
            else if (!char.IsAscii(character.Value) && !character.IsSpace && character.Sprite is null)
            {
                var able = character.Face.FontFor(RuneAt(all, i));
                character.Face = able ?? character.Face;
                character.IsRightToLeft = IsRightToLeft(character.Value);
                character.StandIn = able is null ? Unknown : null;
            }
        }
    }

    static bool BelongsToPrevious(Span<StyledCharacter> all, int index) =>
        char.IsLowSurrogate(all[index].Value)
        || char.GetUnicodeCategory(all[index].Value)
            is UnicodeCategory.NonSpacingMark
                or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.EnclosingMark
                or UnicodeCategory.Format
        // Or the words of a name that is read from right to left would come in the wrong order.
        || (
            all[index].Value == ' '
            && index > 0
            && index < all.Length - 1
            && all[index - 1].IsRightToLeft
            && IsRightToLeft(all[index + 1].Value)
        );

    static bool IsRightToLeft(char letter) => letter is >= '\u0590' and <= '\u08FF';

    static Rune RuneAt(Span<StyledCharacter> all, int index) =>
        index < all.Length - 1 && Rune.TryCreate(all[index].Value, all[index + 1].Value, out var pair) ? pair
        : Rune.TryCreate(all[index].Value, out var single) ? single
        : Rune.ReplacementChar;

    int FindLineEnd(in TextMetrics metrics, int start, float width, ref bool splitWord)
    {
        var all = Characters;
        var (x, lastBreak, lastSpace) = (0f, start, start);
        for (var i = start; i < all.Length; i++)
        {
            if (all[i].Value == '\n')
                return i + 1;

            x += metrics.WidthOf(all[i]);
            if (x > width && !all[i].IsSpace && i > start && all[i].Advance > 0)
            {
                splitWord |= lastBreak == start;

                // What is to stay together, but has no room on one line, is still split between its words.
                return lastBreak > start ? lastBreak
                    : lastSpace > start ? lastSpace
                    : i;
            }

            var isHyphen = all[i].Value is '-' or '\u2014' && i > start && char.IsLetter(all[i - 1].Value);
            if (isHyphen || all[i].Value is ' ' or '\t' or '\u200B')
            {
                lastSpace = i + 1;
                if (!all[i].Style.NoBreak)
                    lastBreak = i + 1;
            }
        }
        return all.Length;
    }
}
