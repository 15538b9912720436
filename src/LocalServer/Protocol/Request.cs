using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>An HTTP request whose body has arrived.</summary>
public sealed class Request(HttpRequest http, string body)
{
    /// <summary>The most that a request body or a socket message may hold.</summary>
    public const int MaxBytes = 256 * 1024;

    const int MaxPageSize = 100;

    /// <summary>The address at which the client reached this server.</summary>
    public string Origin => $"{http.Scheme}://{http.Host}";

    public bool HasBody => body.Length > 0;

    public string BearerToken => Credentials("Bearer ");

    public int PageSize =>
        Number("limit", 1) is >= 1 and <= MaxPageSize and var limit
            ? (int)limit
            : throw Refusal.Invalid($"Invalid limit - limit must be between 1 and {MaxPageSize}.");

    public T Body<T>() => Json.ReadRequest<T>(body);

    public string Route(string name) => http.RouteValues[name] as string ?? "";

    public string Query(string name) => http.Query[name].FirstOrDefault() ?? "";

    public string[] QueryList(string name) => [.. http.Query[name].OfType<string>()];

    public long Number(string name, long whenAbsent) =>
        Query(name) switch
        {
            "" => whenAbsent,
            var text when long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) =>
                number,
            _ => throw Refusal.Invalid($"Malformed {name}."),
        };

    /// <summary>Refuses the request unless its basic credentials name the key.</summary>
    public void RequireKey(string key)
    {
        if (Credentials("Basic ") != Convert.ToBase64String(Encoding.UTF8.GetBytes(key + ":")))
            throw Refusal.Unauthenticated("Server key invalid");
    }

    string Credentials(string scheme) =>
        http.Headers.Authorization.ToString() is var header && header.StartsWith(scheme, StringComparison.Ordinal)
            ? header[scheme.Length..]
            : "";
}
