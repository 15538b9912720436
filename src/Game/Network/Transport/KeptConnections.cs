using System.Net;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>The HTTP connections that are kept open for later requests, until they are found to have died without a word.</summary>
sealed class KeptConnections : HttpMessageHandler
{
    Pool pool = new();

    KeptConnections() { }

    public static KeptConnections Instance { get; } = new();

    /// <summary>Ends the requests that still wait for an answer, and has the next ones open new connections.</summary>
    public void GiveUp() => Interlocked.Exchange(ref pool, new()).Dispose();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var used = pool;
        using var either = CancellationTokenSource.CreateLinkedTokenSource(used.Lifetime, token);
        try
        {
            // Like the rest of the HTTP stack, it must not need the main thread, which may be waiting for it.
            var connections = request.Headers.AcceptEncoding.Count > 0 ? used.Plain : used.Compressing;
            return await connections.SendAsync(request, either.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException e) when (!token.IsCancellationRequested)
        {
            throw new HttpRequestException("The connection was given up before it brought an answer", e);
        }
    }

    sealed class Pool : IDisposable
    {
        readonly CancellationDisposable lifetime = new();

        /// <summary>Asks for compressed answers, and unpacks them.</summary>
        public HttpMessageInvoker Compressing { get; } = Open(DecompressionMethods.All);

        /// <summary>For requests that say themselves in which encodings they take the answer.</summary>
        public HttpMessageInvoker Plain { get; } = Open(DecompressionMethods.None);

        public CancellationToken Lifetime => lifetime.Token;

        public void Dispose()
        {
            lifetime.Dispose();
            Compressing.Dispose();
            Plain.Dispose();
        }

        static HttpMessageInvoker Open(DecompressionMethods decompression) =>
            new(new SocketsHttpHandler { AutomaticDecompression = decompression, Proxy = SystemProxy.Instance });
    }
}
