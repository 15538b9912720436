/*
 * Fetches the manifest and single files over HTTP and stores the files in the modifiable cache.
 * DownloadUpdatedFile lets one caller at a time fetch a given name, Download checks tag and size
 * before it writes and registers the file, and DoRequest turns bad answers and network errors into
 * AssetDownloadException. The flags on that exception tell the callers whether to retry or to read
 * a new manifest. The service's lifetime token ends the waits and requests.
 */
using System.Collections.Immutable;
using System.Net;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.LiveAssets;

public sealed partial class AssetDownloadService
{
    /// <summary>A request in flight. <paramref name="File"/> is empty for the manifest.</summary>
    public sealed record OngoingRequest(string Url, string File, bool Required)
    {
        /// <summary>How much of the answer has arrived, from 0 to 1.</summary>
        public float Progress { get; internal set; }
    }

    /// <summary>
    /// Static, so the requests of all instances share one list. A new immutable list goes out when
    /// a request starts or ends, whereas progress changes inside the record and publishes nothing.
    /// </summary>
    static readonly BehaviorSubject<ImmutableList<OngoingRequest>> Ongoing = new([]);

    /// <summary>
    /// Names claimed by DownloadUpdatedFile until its finally block. The background run also reads
    /// this set, to wait for a file that an earlier run is still fetching.
    /// </summary>
    readonly HashSet<string> underWay = [];

    /// <summary>The requests in flight, for the developers' overlay.</summary>
    public static IObservable<IReadOnlyList<OngoingRequest>> OngoingRequests => Ongoing;

    // Waits, for as long as it takes, until the save data names a cluster that is configured.
    Task<string> GetUpdatesUrl(string filename) =>
        ClusterUtils
            .GetCluster(configService, localGameDataService)
            .Select(cluster => cluster?.UpdatesUrl)
            .WhereNotNull()
            .Select(address =>
                $"{address}/LiveAssets/{string.Join('/', filename.Split('/').Select(Uri.EscapeDataString))}"
            )
            .FirstValue(lifetime.Token);

    async Task<Dictionary<string, AssetEntry>> DoAssetListRequest()
    {
        // Sent without a tag, so the server may answer with whichever manifest it holds.
        var response = await DoRequest(
            new OngoingRequest(await GetUpdatesUrl(AssetFileNames.Manifest), "", Required: true),
            etag: null
        );
        return jsonService.Deserialise<AssetList>(response.Body)?.Files
            ?? throw new InvalidDataException("AssetDownloadService: The manifest lists no files");
    }

    async Task DownloadUpdatedFile(DownloadAsset asset, bool required)
    {
        // What somebody else is fetching is fetched again only if it does not come.
        while (!underWay.Add(asset.Filename))
            await Wait.NextFrame(lifetime.Token);
        // Entered only once the name has been claimed, so the finally block cannot release another
        // caller's claim.
        try
        {
            // Looked up after the wait: if the other caller's fetch succeeded, the tag matches and
            // nothing is sent, and if it failed, this caller tries for itself.
            if (!ModifiableCache.FileExists(asset.Filename, asset.ETag, out var etagMatches) || !etagMatches)
                await Download(asset, required);
        }
        finally
        {
            underWay.Remove(asset.Filename);
        }
    }

    async Task Download(DownloadAsset asset, bool required)
    {
        var name = asset.Filename;
        GameLogger.Info($"AssetDownloadService: Downloading '{name}' asset...");
        var response = await DoRequest(new OngoingRequest(await GetUpdatesUrl(name), name, required), asset.ETag);
        var etag = response.Headers.GetValueOrDefault("ETag");

        // Meanwhile, a newer manifest may list another version.
        CheckTag(listedFiles.GetValueOrDefault(name), etag);
        // A size of 0 or less skips this check. With 2048 listed, an answer of 2000 bytes is
        // thrown away before it reaches the cache, and an optional file is then offered again
        // later.
        if (asset.Size > 0 && response.Body.Length != asset.Size)
            throw new AssetDownloadException(
                $"'{name}' arrived damaged, with {response.Body.Length} of {asset.Size} bytes"
            )
            {
                IsTemporary = true,
            };

        // Written before it is registered: if the write throws, the name is not registered and an
        // optional file stays on the list of those still to fetch.
        await ModifiableCache.WriteFile(name, response.Body);
        if (!ModifiableCache.RegisterFileDownloaded(name, etag))
            GameLogger.Warning($"AssetDownloadService: Asset '{name}' already downloaded!");
        GameLogger.Info($"AssetDownloadService: Asset '{name}' downloaded");
        cachedDownloadableFiles.Remove(name);
        missedFiles.Remove(name);
        // Raised last, so that listeners who look the file up find it written and registered.
        PathChanged?.Invoke(ImageVariants.BaseName(name));
    }

    static void CheckTag(DownloadAsset asset, string? received)
    {
        // Without a listed tag any answer passes. That includes a name that the latest manifest no
        // longer lists, as its default entry has no tag.
        if (string.IsNullOrEmpty(asset.ETag) || received == asset.ETag)
            return;

        throw string.IsNullOrEmpty(received)
            ? new AssetDownloadException(
                $"No '{asset.Filename}' etag received for some reason! Marking download as failed..."
            )
            : new AssetDownloadException(
                $"Unexpected '{asset.Filename}' etag! Expected '{asset.ETag}' but got '{received}'!"
            )
            {
                IsManifestOutdated = true,
            };
    }

    async Task<HttpResponse> DoRequest(OngoingRequest ongoing, string? etag)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, ongoing.Url);
        if (!string.IsNullOrEmpty(etag))
        {
            // Makes the server refuse with 412 if it holds another version, which becomes
            // IsManifestOutdated. Adding without validation also takes a tag that lacks the
            // standard quotes.
            request.Headers.TryAddWithoutValidation("If-Match", etag);

            // A host that compresses a file gives it another tag.
            request.Headers.AcceptEncoding.Add(new("identity"));
        }

        // Removal goes by reference, because two records with equal contents count as equal and
        // the wrong one could be taken off.
        Ongoing.OnNext(Ongoing.Value.Add(ongoing));

        // Taken off the list on disposal too, as the end of the application drops whatever is still awaited.
        using var listing = Disposable.Create(() =>
            Ongoing.OnNext(Ongoing.Value.Remove(ongoing, ReferenceEqualityComparer.Instance))
        );
        using var unlisting = lifetime.Token.Register(listing.Dispose);
        try
        {
            var response = await WebRequests.Send(request, progress => ongoing.Progress = progress, lifetime.Token);
            lifetime.Token.ThrowIfCancellationRequested();
            var status = (HttpStatusCode)response.ResponseCode;
            // Anything but 200 is a failure, other success codes included. For example, 503 is
            // marked temporary and 404 is not.
            return status == HttpStatusCode.OK
                ? response
                : throw AssetDownloadException.From(status, ongoing.Url, etag);
        }
        catch (Exception e) when (e is HttpRequestException or WebException)
        {
            // Status 0 stands for no answer and counts as temporary. The exception thrown above
            // for a bad status does not match this filter and passes through unchanged.
            throw AssetDownloadException.From(default, ongoing.Url, etag, e);
        }
    }
}
