/*
 * Compiles a route pattern into one anchored regular expression at construction and tests the path
 * of URLs against it. A ":name" piece becomes a named group that takes a single non-empty segment.
 * Match gathers those groups, then the fragment and the query, into one Parameters.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Games.Quillmoor.Navigation;

/// <summary>A route pattern such as "/card/:id", which matches URLs and extracts their parameters.</summary>
public sealed class NavigationPath(string pattern)
{
    readonly Regex expression = new($"^{string.Join(@"\/", pattern.Split('/').Select(ToExpression))}$");

    /// <summary>Tests a URL. The parameters hold its named pieces, its fragment as "#" and its query; null when it has none.</summary>
    public bool Match(Uri url, out Parameters? parameters)
    {
        parameters = null;
        var match = expression.Match(url.AbsolutePath);
        if (!match.Success)
            return false;

        var found = new Parameters();
        // The whole match is group "0", so names that begin with a digit are passed over.
        foreach (var group in match.Groups.Values.Where(group => !char.IsAsciiDigit(group.Name[0])))
            found.Add(group.Name, group.Value);
        if (!string.IsNullOrWhiteSpace(url.Fragment))
            found.Add("#", url.Fragment.Replace("#", ""));
        if (!string.IsNullOrWhiteSpace(url.Query))
            AddQuery(found, url.Query[1..]);

        parameters = found.Count > 0 ? found : null;
        return true;
    }

    static string ToExpression(string piece) => piece.StartsWith(':') ? $@"(?<{piece[1..]}>[^\/]+)" : piece;

    static void AddQuery(Parameters parameters, string query)
    {
        foreach (var pair in query.Split('&'))
        {
            // Only the first "=" splits: "a=b=c" gives "a" and "b=c". A pair without "=" throws.
            if (pair.Split('=', 2) is not [var key, var value])
                throw new ArgumentException($"Invalid query string {query} failed parsing!");
            parameters.Add(Uri.UnescapeDataString(key), ParseValue(Uri.UnescapeDataString(value)));
        }
    }

    /// <summary>
    /// "12" becomes an int, "1.5" a float, and "3000000000", too large for an int, also a float.
    /// Path pieces skip this step and stay text.
    /// </summary>
    static object ParseValue(string text)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var whole))
            return whole;
        return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var fraction)
            ? fraction
            : text;
    }
}
