/*
 * Walks a JSON document along a slash-separated path. Get repeatedly takes a key off the path with
 * PopFront, which also unescapes it, and steps into that child with GetImmediateChild. It stops
 * when the path is used up or a child is missing.
 */
using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Config;

/// <summary>Evaluates JSON Pointers. Unlike RFC 6901, "/" is the whole document and a trailing "/" adds nothing.</summary>
public static class JSONPointer
{
    public static JToken? Get(JToken? token, string? path)
    {
        while (token is not null && PopFront(ref path) is { } key)
            token = GetImmediateChild(token, key);
        return token;
    }

    /// <summary>Takes the first reference token off the path; null when none is left.</summary>
    public static string? PopFront(ref string? path)
    {
        // Null, "", "/" and a path without a leading slash all end the walk, so Get returns the
        // token it has reached.
        if (path is not ['/', _, ..])
            return null;

        // The search skips the leading slash: "/a/b" yields "a" and leaves "/b", which yields "b"
        // and leaves "/".
        var end = path.IndexOf('/', 1);
        var escaped = end < 0 ? path[1..] : path[1..end];
        path = end < 0 ? "/" : path[end..];
        // Unescaping must follow the split, or a "~1" inside a key would be taken for a separator.
        return Unescape(escaped);
    }

    public static string Unescape(string escaped)
    {
        var text = new StringBuilder(escaped.Length);
        // A single pass keeps decoded characters from being read again, so "~01" becomes "~1" and
        // not "/".
        for (var i = 0; i < escaped.Length; i++)
        {
            if (escaped[i] != '~')
                text.Append(escaped[i]);
            else if (++i == escaped.Length)
                throw new ArgumentException("unexpected end of escaped string", nameof(escaped));
            else
                text.Append(
                    escaped[i] switch
                    {
                        '0' => '~',
                        '1' => '/',
                        _ => throw new ArgumentException("unexpected escape", nameof(escaped)),
                    }
                );
        }
        return text.ToString();
    }

    public static JToken? GetImmediateChild(JToken? token, string key) =>
        token switch
        {
            JObject members => members[key],
            JArray elements when int.TryParse(key, CultureInfo.InvariantCulture, out var index) =>
                elements.ElementAtOrDefault(index),
            _ => null,
        };
}
