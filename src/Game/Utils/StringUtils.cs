/*
 * Text helpers, written as extension methods, for display and for loose comparison. The two
 * diacritic tests share one path: both texts are upper-cased and have Æ expanded, a
 * culture-invariant search ignores the remaining accents, and the position found decides the
 * answer. Tags and whitespace are removed by generated regular expressions.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Cleans up, compares and reshapes texts.</summary>
public static partial class StringUtils
{
    /// <summary>
    /// The text between the brackets may not hold another "&lt;", so a stray one survives: "a &lt;
    /// b &lt;i&gt;c&lt;/i&gt;" becomes "a &lt; b c".
    /// </summary>
    const string Tag = "<[^<]*?>";

    static readonly string[] SizeUnits = ["KB", "MB", "GB", "TB"];

    [GeneratedRegex(@"\s+")]
    private static partial Regex Whitespace { get; }

    [GeneratedRegex(Tag)]
    private static partial Regex AnyTag { get; }

    /// <summary>
    /// Steps are of 1000, and a value of exactly 1000 keeps its unit: 1,500,000 gives 1.5 MB, but
    /// 1,000,000 gives 1000 KB. The largest int stops at GB, within the array.
    /// </summary>
    public static string ToStorageSizeString(this int bytes)
    {
        if (bytes <= 1000)
            return $"{bytes} bytes";

        var size = bytes / 1000f;
        var unit = 0;
        for (; size > 1000; size /= 1000)
            unit++;
        return $"{size} {SizeUnits[unit]}";
    }

    [return: NotNullIfNotNull(nameof(text))]
    public static string? RemoveWhitespace(this string? text) => text is null ? null : Whitespace.Replace(text, "");

    [return: NotNullIfNotNull(nameof(text))]
    public static string? RemoveRichText(this string? text) => text is null ? null : AnyTag.Replace(text, "");

    /// <summary>
    /// Upper-casing comes first, so that one replacement also covers "æ".
    /// </summary>
    public static string NormalizeSpaceCombiningDiacritics(this string text) =>
        text.ToUpperInvariant().Replace("Æ", "AE");

    public static bool StartsWithIgnoreDiacritics(
        this string text,
        string value,
        CompareOptions options = CompareOptions.None
    ) => IndexIgnoringDiacritics(text, value, options) == 0;

    public static bool ContainsIgnoreDiacritics(
        this string text,
        string value,
        CompareOptions options = CompareOptions.None
    ) => IndexIgnoringDiacritics(text, value, options) >= 0;

    /// <summary>
    /// Lower-casing comes first because the library leaves words that are wholly in capitals
    /// unchanged.
    /// </summary>
    public static string ToTitleCase(this string text) =>
        CultureInfo.CurrentCulture.TextInfo.ToTitleCase(text.ToLower(CultureInfo.CurrentCulture));

    public static void CopyToClipboard(this string text) => Application.Current.Platform.Clipboard = text;

    /// <summary>"ViewModel" becomes "view_model". Every capital gets an underscore, even in a run of them.</summary>
    public static string ToSnakeCase(this string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        var snake = new StringBuilder();
        foreach (var letter in text)
        {
            if (snake.Length > 0 && char.IsUpper(letter))
                snake.Append('_');
            snake.Append(char.ToLowerInvariant(letter));
        }
        return snake.ToString();
    }

    /// <summary>
    /// The position counts in the converted text, where Æ takes two letters, so use it only as a
    /// test. An empty value is found at 0.
    /// </summary>
    static int IndexIgnoringDiacritics(string text, string value, CompareOptions options) =>
        CultureInfo.InvariantCulture.CompareInfo.IndexOf(
            text.NormalizeSpaceCombiningDiacritics(),
            value.NormalizeSpaceCombiningDiacritics(),
            CompareOptions.IgnoreNonSpace | options
        );
}
