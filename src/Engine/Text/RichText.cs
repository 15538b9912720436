using System.Collections.Concurrent;

namespace Games.Quillmoor.Engine.Text;

/// <summary>The named styles and inline sprites that tags in a text refer to.</summary>
public static class RichText
{
    static readonly ConcurrentDictionary<string, string> Styles = new(StringComparer.OrdinalIgnoreCase);
    static readonly ConcurrentDictionary<string, InlineSprite> Sprites = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Makes a style tag stand for some opening tags, which its closing tag ends.</summary>
    public static void DefineStyle(string name, string openingTags) => Styles[name] = openingTags;

    /// <summary>Names a picture for sprite tags. A tinted one takes the colour of the text around it.</summary>
    public static void DefineSprite(string name, Sprite sprite, bool tinted = false) =>
        Sprites[name] = new InlineSprite(sprite, tinted);

    /// <summary>A text as it reads, without its tags and sprites.</summary>
    public static string Strip(string text) =>
        string.Concat(
            RichTextParser
                .Parse(text)
                .Select(character => character.Value)
                .Where(value => value != StyledCharacter.SpriteMark)
        );

    internal static string? FindStyle(string name) => Styles.GetValueOrDefault(name);

    internal static InlineSprite? FindSprite(string name) => Sprites.GetValueOrDefault(name);
}

sealed record InlineSprite(Sprite Sprite, bool Tinted)
{
    /// <summary>In ems.</summary>
    public const float Height = 1.1f;

    public float Width => Height * Sprite.Size.X / Sprite.Size.Y;
}
