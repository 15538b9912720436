using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Games.Quillmoor.Engine.Text;

/// <summary>A typeface: one from the fonts folder beside the program, loaded when it is first used, or one of the system's.</summary>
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
        shaper = new(CreateShaper);
    }

    internal Font(SKTypeface typeface)
    {
        (Name, isBold, isItalic) = (typeface.FamilyName, typeface.IsBold, typeface.IsItalic);
        this.typeface = new(typeface);
        shaper = new(CreateShaper);
    }

    public static Font Regular { get; } = new("OpenSans-Regular");
    public static Font Bold { get; } = new("OpenSans-Bold", isBold: true);
    public static Font Italic { get; } = new("OpenSans-Italic", isItalic: true);

    /// <summary>Narrow and bold, for titles and figures.</summary>
    public static Font Condensed { get; } = new("OpenSans_Condensed-Bold", isBold: true);

    public string Name { get; }

    /// <summary>For painting lettering into textures.</summary>
    public SKTypeface Typeface => typeface.Value;

    /// <summary>Whether a text leaves any mark at all, in this font or one of the system's.</summary>
    public bool CanShow(string text) =>
        text.EnumerateRunes().Any(character => FontFor(character)?.Marks(character) == true);

    /// <summary>This font if it has the character, or else one of the system's, if any.</summary>
    internal Font? FontFor(Rune character) => Has(character) ? this : SystemFonts.FontFor(character);

    internal bool Has(Rune character) => shaper.Value.TryGetNominalGlyph((uint)character.Value, out _);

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
            text[i] = characters[i] switch
            {
                { StandIn: { } other } => other,
                { Value: '\n' or '\t' or StyledCharacter.SpriteMark } => ' ',
                { Value: var value } => value,
            };

        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text.AsSpan());
        buffer.GuessSegmentProperties();
        var isRightToLeft = buffer.Direction == HarfBuzzSharp.Direction.RightToLeft;
        shaper.Value.Shape(buffer, Features);
        shaper.Value.GetScale(out var unitsPerEm, out _);

        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            // Characters are placed from left to right, so those of a script that runs the other way change places.
            var cluster = (int)infos[i].Cluster;
            var index = isRightToLeft ? text.Length - 1 - cluster : cluster;
            var offset = new Vector2(positions[i].XOffset, positions[i].YOffset) / unitsPerEm;
            glyphs.Add(
                new Glyph(
                    char.IsWhiteSpace(text[cluster]) ? Glyph.Blank : (ushort)infos[i].Codepoint,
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

    bool Marks(Rune character) =>
        shaper.Value.TryGetNominalGlyph((uint)character.Value, out var glyph)
        && (!shaper.Value.TryGetGlyphExtents(glyph, out var extents) || extents.Width != 0);

    HarfBuzzSharp.Font CreateShaper()
    {
        using var file = Typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new HarfBuzzSharp.Face(file, index);
        return new HarfBuzzSharp.Font(face);
    }
}

/// <summary>A shape of a font, the character it belongs to, and its offset from that character in ems.</summary>
readonly record struct Glyph(ushort Id, int Character, Vector2 Offset)
{
    public const ushort Blank = 0;
}
