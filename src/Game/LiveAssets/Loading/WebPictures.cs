/*
 * Loads pictures by web address through one request container. Its resolver publishes the address
 * at once, and again five seconds after each failure that Fetch reports through the failed
 * subject, so a retry is simply the same path published anew.
 */
using System.Net;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Pictures from the web. All who show one share it, and it is fetched until it arrives.</summary>
public sealed class WebPictures : IDisposable
{
    const int MostBytes = 8 << 20;
    const int LongestSide = 4096;

    static readonly TimeSpan PauseBeforeRetry = TimeSpan.FromSeconds(5);

    readonly Subject<string> failed = new();
    readonly CancellationTokenSource lifetime = new();
    readonly AssetLoadRequestContainer<Sprite> requests;

    public WebPictures() =>
        requests = new(
            address => failed.Where(address.Equals).Delay(PauseBeforeRetry, Schedulers.Game).StartWith(address),
            Fetch,
            sprite =>
            {
                sprite.Texture?.Destroy();
                sprite.Destroy();
            }
        );

    public IObservable<Sprite> Get(Uri address) =>
        requests.LoadAsset(address.AbsoluteUri, defaultAsset: null, config: null, out _);

    /// <summary>
    /// Cancelling comes first, so that fetches under way are told to stop before their container
    /// goes.
    /// </summary>
    public void Dispose()
    {
        lifetime.Cancel();
        requests.Dispose();
    }

    async Task<Sprite?> Fetch(AssetLoadRequestContainer<Sprite>.LoadRequest request)
    {
        var address = request.AssetPath;
        try
        {
            var bytes = await WebRequests.GetBytes(new Uri(address), MostBytes, lifetime.Token);
            var texture = await Worker.Run(() => Texture.FromBytes(bytes, longestSide: LongestSide), lifetime.Token);
            // Bytes that give no texture end in null without a word to the failed subject, so they
            // are not fetched again. Only the web errors caught below lead to a retry.
            return texture is null ? null : new Sprite(texture);
        }
        catch (Exception exception) when (exception is HttpRequestException or WebException)
        {
            GameLogger.WarningFormat("The picture at {0} did not arrive: {1}", address, exception.Message);
            failed.OnNext(address);
            return null;
        }
    }
}
