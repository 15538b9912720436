/*
 * Calls the server's remote procedures over HTTP or the socket and measures the round trip.
 * SendRpc picks the transport, and callers get the reply's payload as text. HTTP calls are kept to
 * the main thread, so a call from another thread is moved to the socket and then needs one to be
 * open.
 */
using System.Diagnostics;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    // A developer's delay, in seconds, for the next reply only.
    static int debugNextResponseDelay;

    public async Task<string> SendRpc(string id, string? payload = null, bool useSocket = false)
    {
        if (!useSocket && !MainThread.IsCurrent)
        {
            GameLogger.Warning(
                $"While sending rpc {id} useSocket was forced to true because SendRpc was not called on the main thread!"
            );
            useSocket = true;
        }

        var reply = await (useSocket ? CallOverSocket(id, payload) : CallOverHttp(id, payload));
        // Exchange reads the delay and clears it in one step, so two replies arriving together
        // cannot both be held back. Zero or a negative value means no wait.
        if (Interlocked.Exchange(ref debugNextResponseDelay, 0) is > 0 and var delay)
            await Wait.Seconds(delay);
        // A missing reply or payload becomes an empty string, so callers do not get null.
        return reply?.Payload ?? "";
    }

    public Task SendAnalyticEvent(string eventName, IReadOnlyDictionary<string, object?> payload) =>
        SendRpc("send_analytic_event", JsonConvert.SerializeObject(new AnalyticEvent(eventName, payload)));

    public async Task<long> Ping(bool useSocket)
    {
        // Needed for the HTTP ping too, which therefore also fails without a socket.
        var open = RequireSocket("failed_ping", "failed to ping no socket");
        // Started after the socket check, so the time covers the request and its reply.
        var stopwatch = Stopwatch.StartNew();
        var reply = useSocket ? open.RpcAsync("ping").Answered() : Client.RpcAsync(Session, "ping");
        await reply;
        return stopwatch.ElapsedMilliseconds;
    }

    async Task<IApiRpc?> CallOverHttp(string id, string? payload)
    {
        GameLogger.Info($"Sending client RPC {id}...\nPayload:\n{payload}");
        var current = await GetConnectedSession();
        // A null payload goes out as an empty string here, while the socket variant passes the
        // null on.
        return await Client.RpcAsync(current, id, payload ?? "");
    }

    async Task<IApiRpc?> CallOverSocket(string id, string? payload)
    {
        GameLogger.Info($"Sending socket RPC {id}...\nPayload:\n{payload}");
        return await RequireSocket("failed_rpc_send", $"failed to send rpc {id} data no socket")
            .RpcAsync(id, payload)
            .Answered();
    }

    /// <summary>
    /// The attributes set the JSON names, giving {"event_name":"x","payload":{}} for an event x
    /// without data. The property target is needed because a positional record's attributes
    /// otherwise land on the constructor parameter.
    /// </summary>
    readonly record struct AnalyticEvent(
        [property: JsonProperty("event_name")] string EventName,
        [property: JsonProperty("payload")] IReadOnlyDictionary<string, object?> Payload
    );
}
