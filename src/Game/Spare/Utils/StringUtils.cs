using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Utils;

public static partial class StringUtils
{
    /// <summary>Removes every tag except those whose name begins with one of the given names.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? RemoveRichTextIgnoreTags(this string? text, params string[]? keptTags) =>
        text is null ? null : AnyTag.Replace(text, tag => IsOneOf(tag.Value, keptTags ?? []) ? tag.Value : "");

    static bool IsOneOf(string tag, string[] names) =>
        names.Any(name => tag.TrimStart('<', '/').StartsWith(name, StringComparison.Ordinal));
}
