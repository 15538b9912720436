/*
 * Sends a named procedure to the game server over HTTP or the realtime socket and returns the
 * reply's payload. Call picks the road, waits out a developer's delay if one is set, and turns a
 * missing payload into an empty string. HTTP calls go through the session, which is renewed first
 * if it has expired, while socket calls need an open socket and fail at once without one.
 */
using System.Diagnostics;
using Nakama;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Calls the game server's procedures, by whichever road the caller's thread allows.</summary>
sealed class ServerProcedures(PlayerSession session, RealtimeSocket socket)
{
    /// <summary>
    /// A plain field, because Interlocked needs a reference to it and replies may arrive on several
    /// threads.
    /// </summary>
    int nextResponseDelay;

    /// <summary>A developer's delay, in seconds, for the next reply only.</summary>
    public int NextResponseDelay
    {
        get => nextResponseDelay;
        set => nextResponseDelay = value;
    }

    public async Task<string> Call(string id, string? payload, bool useSocket)
    {
        if (!useSocket && !MainThread.IsCurrent)
        {
            GameLogger.Warning(
                $"While sending rpc {id} useSocket was forced to true because SendRpc was not called on the main thread!"
            );
            useSocket = true;
        }

        var reply = await (useSocket ? CallOverSocket(id, payload) : CallOverHttp(id, payload));
        // Reads and clears the delay in one step: of two replies arriving together with 5 set, one
        // waits 5 seconds and the other gets 0. A call that fails leaves it for the next reply.
        if (Interlocked.Exchange(ref nextResponseDelay, 0) is > 0 and var delay)
            await Wait.Seconds(delay);
        return reply?.Payload ?? "";
    }

    /// <summary>The round trip to the server, in milliseconds.</summary>
    public async Task<long> Ping(bool useSocket)
    {
        // Needed even for a ping over HTTP, which therefore also fails when no socket is there.
        var open = socket.Require("failed_ping", "failed to ping no socket");
        var stopwatch = Stopwatch.StartNew();
        await (useSocket ? open.RpcAsync("ping").Answered() : session.Client.RpcAsync(session.Required, "ping"));
        return stopwatch.ElapsedMilliseconds;
    }

    async Task<IApiRpc?> CallOverHttp(string id, string? payload)
    {
        GameLogger.Info($"Sending client RPC {id}...\nPayload:\n{payload}");
        var current = await session.GetConnected();
        return await session.Client.RpcAsync(current, id, payload ?? "");
    }

    async Task<IApiRpc?> CallOverSocket(string id, string? payload)
    {
        GameLogger.Info($"Sending socket RPC {id}...\nPayload:\n{payload}");
        return await socket
            .Require("failed_rpc_send", $"failed to send rpc {id} data no socket")
            .RpcAsync(id, payload)
            .Answered();
    }
}
