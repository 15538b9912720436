using System.Net;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>Plain HTTP, for everything that does not go through the game-server client.</summary>
/// <remarks>A request that fails does so with an error that <see cref="Utils.ConvertException"/> knows.</remarks>
public static class WebRequests
{
    /// <summary>Room for a body is set aside on the server's word up to this size.</summary>
    const int LargestTrustedLength = 8 << 20;

    /// <summary>Longer answers are refused. None of the game's comes near, and a faulty server's could fill the memory.</summary>
    internal const long LargestBody = 64 << 20;

    /// <summary>A body may take any time, as long as it keeps coming.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    static readonly HttpClient Client = new(KeptConnections.Instance) { MaxResponseContentBufferSize = LargestBody };

    /// <summary>The body of a successful GET, as text.</summary>
    public static async Task<string> GetText(string url, CancellationToken token = default)
    {
        using var stalled = new CancellationTokenSource(Patience, Time.WallClock);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(stalled.Token, token);
        return await Run(Client.GetStringAsync(url, either.Token), token);
    }

    /// <summary>The body of a successful GET, which fails as soon as it is longer than a limit.</summary>
    public static async Task<byte[]> GetBytes(Uri url, long limit, CancellationToken token)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        var response = await Run(Task.Run(() => Exchange(request, onProgress: null, limit, token), token), token);
        return response.ResponseCode == (int)HttpStatusCode.OK
            ? response.Body
            : throw new HttpRequestException($"The server answered {response.ResponseCode}.");
    }

    /// <summary>The whole answer to a request, whatever its status.</summary>
    /// <param name="request">What to send.</param>
    /// <param name="onProgress">Told, on a worker thread, how much of the body has arrived, from 0 to 1.</param>
    /// <param name="token">Aborts the request.</param>
    public static Task<HttpResponse> Send(
        HttpRequestMessage request,
        Action<float>? onProgress = null,
        CancellationToken token = default
    ) => Run(Task.Run(() => Exchange(request, onProgress, LargestBody, token), token), token);

    public static bool IsLoopback(string? host) =>
        string.Equals(host, "localhost", StringComparison.OrdinalIgnoreCase)
        || (IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address));

    /// <summary>Awaits a request. The HTTP stack reports a time-out as a cancellation, which nobody would hear of.</summary>
    internal static async Task<T> Run<T>(Task<T> request, CancellationToken token)
    {
        try
        {
            return await request.Tracked();
        }
        catch (OperationCanceledException e) when (!token.IsCancellationRequested)
        {
            throw new WebException("The request timed out", e, WebExceptionStatus.Timeout, null);
        }
        catch (IOException e)
        {
            throw new HttpRequestException(e.Message, e);
        }
    }

    static async Task<HttpResponse> Exchange(
        HttpRequestMessage request,
        Action<float>? onProgress,
        long limit,
        CancellationToken token
    )
    {
        using var stalled = new CancellationTokenSource(Patience, Time.WallClock);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(stalled.Token, token);
        using var response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, either.Token);
        var headers = response
            .Headers.NonValidated.Concat(response.Content.Headers.NonValidated)
            .ToDictionary(header => header.Key, header => header.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        var body = await ReadBody(
            response.Content,
            limit,
            onProgress,
            () => stalled.CancelAfter(Patience),
            either.Token
        );
        return new HttpResponse((int)response.StatusCode, headers, body);
    }

    static async Task<byte[]> ReadBody(
        HttpContent content,
        long limit,
        Action<float>? onProgress,
        Action onChunk,
        CancellationToken token
    )
    {
        await using var source = await content.ReadAsStreamAsync(token);
        using var body = new MemoryStream((int)Math.Min(content.Headers.ContentLength ?? 0, LargestTrustedLength));
        var chunk = new byte[16 * 1024];
        while (true)
        {
            onChunk();
            var count = await source.ReadAsync(chunk, token);
            if (count == 0)
                return body.Length == body.Capacity ? body.GetBuffer() : body.ToArray();

            if (Math.Max(body.Length + count, content.Headers.ContentLength ?? 0) > limit)
                throw new HttpRequestException($"The answer is longer than {limit >> 20} MB.");

            body.Write(chunk, 0, count);
            if (content.Headers.ContentLength is { } length)
                onProgress?.Invoke((float)body.Length / length);
        }
    }
}

/// <summary>A finished HTTP request. Header names are matched in any case.</summary>
public sealed record HttpResponse(int ResponseCode, IReadOnlyDictionary<string, string> Headers, byte[] Body);
