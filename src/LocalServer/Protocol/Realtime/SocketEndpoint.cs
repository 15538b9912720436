/*
 * Serves a realtime socket from sign-in to clean-up. Serve authenticates, lists a connection,
 * accepts the upgrade and then runs two loops side by side: Receive passes whole messages to
 * SocketMessages, and Transmit sends what the connection's outbox holds. Either loop's end brings
 * down the other: Receive completes the outbox, which Transmit drains, and Transmit sets a timer
 * on the token that both share. An aborted request or an overrun cancels that token at once, with
 * no draining.
 */
using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

/// <summary>Accepts realtime sockets and moves their frames.</summary>
static class SocketEndpoint
{
    const int ReadSize = 4096;

    /// <summary>How often a client is asked whether it is there.</summary>
    static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(5);

    /// <summary>
    /// How long Receive may still wait for the client's close frame after Transmit has ended.
    /// </summary>
    static readonly TimeSpan CloseTimeout = TimeSpan.FromMilliseconds(250);

    public static void Map(Routes routes, Backend backend) => routes.Raw("GET /ws", http => Serve(http, backend));

    static async Task Serve(HttpContext http, Backend backend)
    {
        var token = http.Request.Query["token"].ToString();
        // A refusal thrown before the upgrade can still go out as an ordinary HTTP answer with its
        // own status.
        var account = backend.Database.Transact(() => backend.Sessions.Authenticate(token));
        if (!http.WebSockets.IsWebSocketRequest)
            throw Refusal.Invalid("A WebSocket upgrade is required.");

        // Listed before the client hears that it is connected, so that no notification falls between the two.
        var connection = new Connection(
            new(account.Id, Guid.NewGuid().ToString(), account.Username),
            backend.Sessions.IdOf(token),
            backend.Database
        );
        backend.Connections.Add(connection);
        try
        {
            using var socket = await http.WebSockets.AcceptWebSocketAsync(
                new WebSocketAcceptContext
                {
                    KeepAliveInterval = KeepAliveInterval,
                    KeepAliveTimeout = backend.Options.ClientTimeout,
                }
            );
            using var closing = CancellationTokenSource.CreateLinkedTokenSource(
                http.RequestAborted,
                connection.Overrun
            );
            await Task.WhenAll(
                Receive(socket, connection, new(backend, connection), closing.Token),
                Transmit(socket, connection, closing)
            );
        }
        finally
        {
            // Unlisted first, so that nothing Disconnected sets off can find this socket through
            // Connections. The block also runs when the upgrade itself fails.
            backend.Connections.Remove(connection);
            backend.Database.Transact(() => backend.Matches.Disconnected(connection));
        }
    }

    static async Task Receive(WebSocket socket, Connection connection, SocketMessages messages, CancellationToken token)
    {
        var message = new ArrayBufferWriter<byte>();
        try
        {
            // A message of exactly 262144 bytes is still handled; one byte more ends the loop, and
            // with it the socket.
            while (message.WrittenCount <= Request.MaxBytes)
            {
                var frame = await socket.ReceiveAsync(message.GetMemory(ReadSize), token);
                if (frame.MessageType == WebSocketMessageType.Close)
                    return;

                message.Advance(frame.Count);
                // Going back to the condition reads the next part of an unfinished message, but
                // leaves the loop for one that is too long.
                if (!frame.EndOfMessage || message.WrittenCount > Request.MaxBytes)
                    continue;

                // Decoded only when whole, since a UTF-8 character may be split between two
                // frames.
                messages.Handle(Encoding.UTF8.GetString(message.WrittenSpan));
                message.ResetWrittenCount();
            }
        }
        catch (Exception e) when (IsHangUp(e)) { }
        finally
        {
            connection.Close();
        }
    }

    static async Task Transmit(WebSocket socket, Connection connection, CancellationTokenSource closing)
    {
        try
        {
            await foreach (var text in connection.Outgoing(closing.Token))
                await socket.SendAsync(
                    Encoding.UTF8.GetBytes(text),
                    WebSocketMessageType.Text,
                    endOfMessage: true,
                    closing.Token
                );

            // Closes only the sending side, because Receive is the one that reads the client's
            // close frame.
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, closing.Token);
        }
        catch (Exception e) when (IsHangUp(e)) { }
        finally
        {
            // Also reached after a failure, so that Receive cannot wait for ever on a client that
            // does not answer.
            closing.CancelAfter(CloseTimeout);
        }
    }

    static bool IsHangUp(Exception e) => e is WebSocketException or OperationCanceledException or IOException;
}
