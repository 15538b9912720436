using System.Net;
using Nakama;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>The game-server client's own HTTP transport, with its requests run like any other of the game's.</summary>
sealed class NakamaHttpAdapter : IHttpAdapter
{
    static readonly HttpRequestAdapter Adapter = new(
        new HttpClient(
            new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.All, Proxy = SystemProxy.Instance }
        )
    );

    public TransientExceptionDelegate TransientExceptionDelegate => Adapter.TransientExceptionDelegate;

    // Never handed to the adapter, which would write out every token it sends.
    public ILogger? Logger { get; set; }

    public Task<string> SendAsync(
        string method,
        Uri uri,
        IDictionary<string, string> headers,
        byte[] body,
        int timeoutSec = 3,
        CancellationToken? userCancelToken = null
    ) =>
        WebRequests.Run(
            Task.Run(() => Adapter.SendAsync(method, uri, headers, body, timeoutSec, userCancelToken)),
            userCancelToken ?? default
        );
}
