/*
 * Serves a manifest and files over HTTP and keeps a record of what was asked for. Serve takes one
 * request at a time: it records the name, lets Answer set the status, headers and body, runs
 * Tamper and only then sends. So a test's Tamper sees its own request already counted and has the
 * last word on status and headers, while a Put from inside it affects only later answers.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

/// <summary>
/// An asset host on a loopback port, whose files and faults a test chooses. Like other hosts, it changes the tag of a file that
/// it may compress.
/// </summary>
sealed class AssetHost : IDisposable
{
    readonly HttpListener listener = new();
    readonly ConcurrentQueue<string> requests = [];
    readonly OrderedDictionary<string, (byte[] Body, AssetEntry Entry)> files = [];

    public AssetHost()
    {
        // The listener's address needs a definite port, so a probe on port 0 has the system pick a
        // free one. The probe must be closed before the listener can take the port over.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Port = ((IPEndPoint)probe.LocalEndpoint).Port;
        }
        listener.Prefixes.Add($"http://127.0.0.1:{Port}/");
        listener.Start();
        Task.Run(Serve);
    }

    public int Port { get; }

    /// <summary>Whether the manifest names the files' tags.</summary>
    public bool ListsTags { get; set; } = true;

    /// <summary>Runs before each answer, and may change its status or its headers.</summary>
    public Action<string, HttpListenerResponse>? Tamper { get; set; }

    /// <summary>Changes the next file on its way.</summary>
    public Func<byte[], byte[]>? DamageNext { get; set; }

    public string[] Downloads => [.. requests.Where(name => name != AssetFileNames.Manifest)];
    public int ManifestRequests => requests.Count(name => name == AssetFileNames.Manifest);

    public void Put(string name, string text, int stage = -1, int priority = -1, int staleTime = 0) =>
        Put(name, Encoding.UTF8.GetBytes(text), stage, priority, staleTime);

    /// <summary>
    /// Gives a new tag each time, even for the same bytes, so putting a file again counts as a new
    /// version. A stage of -1 means that no stage requires it.
    /// </summary>
    public void Put(string name, byte[] body, int stage = -1, int priority = -1, int staleTime = 0) =>
        files[name] = (body, new AssetEntry($"\"{Guid.NewGuid():N}\"", stage, body.Length, staleTime, priority));

    public string? TagOf(string name) => files[name].Entry.ETag;

    public void Remove(string name) => files.Remove(name);

    public void Dispose() => listener.Close();

    async Task Serve()
    {
        while (listener.IsListening)
        {
            var exchange = await listener.GetContextAsync();
            // The raw address is still escaped: "sub%20folder/small%231.json" becomes "sub
            // folder/small#1.json". Requests must start with this prefix.
            var name = Uri.UnescapeDataString(exchange.Request.RawUrl!["/LiveAssets/".Length..]);
            requests.Enqueue(name);
            var body = Answer(name, exchange.Request, exchange.Response);
            Tamper?.Invoke(name, exchange.Response);
            exchange.Response.Close(body, willBlock: true);
        }
    }

    byte[] Answer(string name, HttpListenerRequest request, HttpListenerResponse response)
    {
        if (name == AssetFileNames.Manifest)
            return Encoding.UTF8.GetBytes(
                JsonConvert.SerializeObject(
                    new AssetList(
                        files.ToDictionary(
                            file => file.Key,
                            file => ListsTags ? file.Value.Entry : file.Value.Entry with { ETag = "" }
                        )
                    )
                )
            );

        // A missing file leaves the body null and gives 404; one whose tag is not the one asked
        // for gives 412. A request without If-Match gets the current version.
        if (
            !files.TryGetValue(name, out var found)
            || (request.Headers["If-Match"] is { } wantedTag && wantedTag != found.Entry.ETag)
        )
        {
            response.StatusCode = found.Body is null ? 404 : 412;
            return [];
        }

        var mayCompress = request.Headers["Accept-Encoding"]?.Contains("gzip", StringComparison.Ordinal) == true;
        response.Headers["ETag"] = (mayCompress ? "W/" : "") + found.Entry.ETag;
        // Used once and then cleared. Manifests and refused requests return earlier and do not use
        // it up, and the manifest still lists the undamaged length.
        var damage = DamageNext;
        DamageNext = null;
        return damage?.Invoke(found.Body) ?? found.Body;
    }
}
