using System.Net;
using Nakama;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>The game-server client's own HTTP transport, with its requests run like any other of the game's.</summary>
/// <param name="replaceToken">Gives the session token to go on with in place of one that the server has refused.</param>
sealed class NakamaHttpAdapter(Func<string, Task<string>> replaceToken) : IHttpAdapter
{
    const string Authorisation = "Authorization";
    const string Bearer = "Bearer";

    static readonly HttpRequestAdapter Adapter = new(
        new HttpClient(new DatedAnswers(KeptConnections.Instance))
        {
            MaxResponseContentBufferSize = WebRequests.LargestBody,
        }
    );

    // The library would go by another clock than the game's, which is the one that decides.
    const int NoLimit = 24 * 60 * 60;

    // What the server itself says is final, and only a gateway's word for it is worth another try.
    public TransientExceptionDelegate TransientExceptionDelegate =>
        failure => failure is ApiResponseException && failure.HasLostAnswer();

    // Never handed to the adapter, which would write out every token it sends.
    public ILogger? Logger { get; set; }

    /// <remarks>The server does nothing for a session that it refuses, so the request can be sent again with another.</remarks>
    public async Task<string> SendAsync(
        string method,
        Uri uri,
        IDictionary<string, string> headers,
        byte[] body,
        int timeoutSec = 3,
        CancellationToken? userCancelToken = null
    )
    {
        var token = userCancelToken ?? default;
        try
        {
            return await Send();
        }
        catch (ApiResponseException refusal)
            when (refusal.StatusCode == (int)HttpStatusCode.Unauthorized
                && headers[Authorisation].Split(' ') is [Bearer, var refused]
            )
        {
            headers[Authorisation] = $"{Bearer} {await replaceToken(refused)}";
            return await Send();
        }

        async Task<string> Send()
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(timeoutSec), Time.WallClock);
            using var either = CancellationTokenSource.CreateLinkedTokenSource(patience.Token, token);
            try
            {
                return await Task.Run(
                        () => Adapter.SendAsync(method, uri, headers, body, NoLimit, either.Token),
                        CancellationToken.None
                    )
                    .Tracked();
            }
            catch (Exception e)
                when (e is OperationCanceledException or TimeoutException && !token.IsCancellationRequested)
            {
                throw new NoAnswer(e);
            }
            catch (Exception e) when (MayChangeSomething(method, uri) && e.HasLostAnswer())
            {
                // Sent again, what was done once would be done twice.
                throw new NoAnswer(e);
            }
        }
    }

    static bool MayChangeSomething(string method, Uri uri) =>
        method is "PUT" or "DELETE"
        || uri.AbsolutePath.Contains("/rpc/", StringComparison.Ordinal)
        || uri.AbsolutePath.Contains("link/", StringComparison.Ordinal);
}
