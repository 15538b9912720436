using System.Net;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A file, or the manifest, could not be fetched in the version that was asked for.</summary>
public sealed class AssetDownloadException(string problem, Exception? inner = null)
    : Exception("AssetDownloadService: " + problem, inner)
{
    /// <summary>The server holds another version than the manifest named, so only a new manifest can help.</summary>
    public bool IsManifestOutdated { get; init; }

    /// <summary>The line was bad or the server busy, so asking again later may help.</summary>
    public bool IsTemporary { get; init; }

    /// <summary>The failure of a request that was answered with this status, or with 0 not at all.</summary>
    public static AssetDownloadException From(HttpStatusCode status, string url, string? etag, Exception? inner = null)
    {
        var guess = status switch
        {
            HttpStatusCode.PreconditionFailed => "Possible asset etag mismatch",
            HttpStatusCode.NotFound => "Possible asset missing",
            _ => "Unknown network error",
        };
        var details =
            $"ResponseCode=\"{(int)status}\" Url=\"{url}\" Etag=\"{etag}\" Error=\"{inner?.Message ?? status.ToString()}\"";
        return new AssetDownloadException($"{guess}: {details}", inner)
        {
            IsManifestOutdated = status == HttpStatusCode.PreconditionFailed,
            IsTemporary =
                status
                    is default(HttpStatusCode)
                        or HttpStatusCode.TooManyRequests
                        or >= HttpStatusCode.InternalServerError,
        };
    }
}
