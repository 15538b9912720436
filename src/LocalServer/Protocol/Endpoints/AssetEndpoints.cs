/*
 * Serves the asset manifest and the single assets of the library, both through Send, which sets
 * type and length before it writes the body in chunks. Only single assets carry an entity tag and
 * honour a precondition.
 */
using Microsoft.AspNetCore.Http;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>The asset host. A name is looked up in the library and never becomes a path.</summary>
static class AssetEndpoints
{
    public const string Folder = "/LiveAssets/";

    /// <summary>The host copies a whole write into buffers that it then keeps.</summary>
    const int ChunkSize = 32 * 1024;

    public static void Map(Routes routes)
    {
        routes.Raw($"GET {Folder}Manifest.json", http => Send(http, AssetLibrary.Manifest, ".json"));
        routes.Raw(
            $"GET {Folder}{{**name}}",
            async http =>
            {
                var asset =
                    AssetLibrary.Find(http.Request.RouteValues["name"] as string ?? "")
                    ?? throw Refusal.NotFound("Asset not found.");
                // Without an If-Match header the asset is sent; with one, a tag must match, or the
                // answer is 412 before the bytes are awaited.
                var wanted = http.Request.Headers.IfMatch;
                if (wanted.Count > 0 && !wanted.Contains(asset.EntityTag))
                {
                    http.Response.StatusCode = StatusCodes.Status412PreconditionFailed;
                    return;
                }

                // An aborted request ends only this wait, not the task that yields the bytes.
                var bytes = await asset.Bytes.WaitAsync(http.RequestAborted);
                http.Response.Headers.ETag = asset.EntityTag;
                await Send(http, bytes, Path.GetExtension(asset.Name));
            }
        );
    }

    static async Task Send(HttpContext http, byte[] bytes, string extension)
    {
        http.Response.ContentType = extension switch
        {
            ".json" => "application/json",
            ".png" => "image/png",
            _ => "application/octet-stream",
        };
        http.Response.ContentLength = bytes.Length;
        for (var sent = 0; sent < bytes.Length; sent += ChunkSize)
        {
            // The last chunk is shorter: 70,000 bytes go out as 32,768, 32,768 and 4,464.
            var chunk = bytes.AsMemory(sent, Math.Min(ChunkSize, bytes.Length - sent));
            await http.Response.Body.WriteAsync(chunk, http.RequestAborted);
        }
    }
}
