using SkiaSharp;

namespace Games.Quillmoor.Engine.Text;

/// <summary>A typeface from the fonts folder beside the program, loaded when it is first used.</summary>
public sealed class Font
{
    /// <summary>The room a line takes above and below its baseline, in ems. Capitals sit in the middle of it.</summary>
    internal const float Ascent = 0.96f;
    internal const float Descent = 0.25f;

    const float Slant = -0.2f;

    /// <summary>Ligatures would join characters that are revealed, coloured and edited one by one.</summary>
    static readonly HarfBuzzSharp.Feature[] Features = [HarfBuzzSharp.Feature.Parse("-liga")];

    readonly Lazy<SKTypeface> typeface;
    readonly Lazy<HarfBuzzSharp.Font> shaper;
    readonly bool isBold;
    readonly bool isItalic;

    Font(string name, bool isBold = false, bool isItalic = false)
    {
        (Name, this.isBold, this.isItalic) = (name, isBold, isItalic);
        var path = Path.Combine(AppContext.BaseDirectory, "Fonts", name + ".ttf");
        typeface = new(() => SKTypeface.FromFile(path) ?? throw new FileNotFoundException("A font is missing.", path));
        shaper = new(() =>
        {
            using var file = HarfBuzzSharp.Blob.FromFile(path);
            using var face = new HarfBuzzSharp.Face(file, 0);
            return new HarfBuzzSharp.Font(face);
        });
    }

    public static Font Regular { get; } = new("OpenSans-Regular");
    public static Font Bold { get; } = new("OpenSans-Bold", isBold: true);
    public static Font Italic { get; } = new("OpenSans-Italic", isItalic: true);

    /// <summary>Narrow and bold, for titles and figures.</summary>
    public static Font Condensed { get; } = new("OpenSans_Condensed-Bold", isBold: true);

    public string Name { get; }

    /// <summary>For painting lettering into textures.</summary>
    public SKTypeface Typeface => typeface.Value;

    /// <summary>The face nearest to this one in a style. A bold face has no italic, and is slanted instead.</summary>
    internal Font Styled(bool bold, bool italic) =>
        isBold ? this
        : bold ? Bold
        : italic ? Italic
        : this;

    internal SKFont CreateSkiaFont(float size, bool italic) =>
        new(Typeface, size, skewX: italic && !isItalic ? Slant : 0)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };

    /// <summary>Finds the glyphs of a run of characters, and sets each character's advance.</summary>
    internal void Shape(Span<StyledCharacter> characters, int first, List<Glyph> glyphs)
    {
        var text = new char[characters.Length];
        for (var i = 0; i < text.Length; i++)
            text[i] = characters[i].Value is '\n' or '\t' or StyledCharacter.SpriteMark ? ' ' : characters[i].Value;

        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text.AsSpan());
        buffer.GuessSegmentProperties();
        shaper.Value.Shape(buffer, Features);
        shaper.Value.GetScale(out var unitsPerEm, out _);

        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var index = (int)infos[i].Cluster;
            var offset = new Vector2(positions[i].XOffset, positions[i].YOffset) / unitsPerEm;
            glyphs.Add(
                new Glyph(
                    (ushort)infos[i].Codepoint,
                    first + index,
                    offset with
                    {
                        X = offset.X + characters[index].Advance,
                    }
                )
            );
            characters[index].Advance += (float)positions[i].XAdvance / unitsPerEm;
        }
    }
}

/// <summary>A shape of a font, the character it belongs to, and its offset from that character in ems.</summary>
readonly record struct Glyph(ushort Id, int Character, Vector2 Offset);
