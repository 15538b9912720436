/*
 * Carries bytes between clients that dial a loopback port and the server behind it. Serve pairs an
 * accepted socket with a new one to the server and starts a Pipe each way. Pipe queues its source
 * socket, and Cut closes whatever is queued.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>The wire between a client and a loopback port, which a test can cut without a word to either.</summary>
sealed class Relay : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentQueue<Socket> ends = [];

    public Relay(int serverPort)
    {
        listener.Start();
        Task.Run(() => Serve(serverPort));
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public void Cut()
    {
        // A zero timeout closes without waiting for unsent data. The listener stays up, so a
        // client can connect again after a cut.
        while (ends.TryDequeue(out var end))
            end.Close(timeout: 0);
    }

    public void Dispose()
    {
        listener.Dispose();
        Cut();
    }

    async Task Serve(int serverPort)
    {
        while (true)
        {
            var near = await listener.AcceptSocketAsync();
            var far = new Socket(SocketType.Stream, ProtocolType.Tcp);
            await far.ConnectAsync(IPAddress.Loopback, serverPort);
            Pipe(near, far);
            Pipe(far, near);
        }
    }

    void Pipe(Socket from, Socket to)
    {
        ends.Enqueue(from);
        to.NoDelay = true;
        new NetworkStream(from)
            .CopyToAsync(new NetworkStream(to))
            .ContinueWith(copy =>
            {
                // Reading the exception marks it as observed when a cut breaks the copy.
                _ = copy.Exception;
                to.Dispose();
            });
    }
}
