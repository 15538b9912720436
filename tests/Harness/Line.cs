using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Channel = System.Threading.Channels.Channel;

namespace QuillmoorGames.Velk.Harness;

/// <summary>What becomes of the bytes that a <see cref="Line"/> is given.</summary>
public enum LineState
{
    Working,

    /// <summary>Requests reach the server, and a gateway that has lost it meanwhile answers in its place.</summary>
    BadGateway,

    /// <summary>Requests reach the server, and its answers are lost.</summary>
    LosingReplies,

    /// <summary>Everything is lost.</summary>
    Silent,
}

/// <summary>
/// The line between a client and its server, which a test spoils and mends as it likes. A connection that has lost
/// anything stays open and dumb, whatever the line does later; one that is opened afterwards is sound.
/// </summary>
public sealed class Line : IDisposable
{
    static readonly byte[] GatewaysAnswer =
    [
        .. "HTTP/1.1 502 Bad Gateway\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<h1>502 Bad Gateway</h1>"u8,
    ];

    readonly TcpListener door = new(IPAddress.Loopback, 0);
    readonly HashSet<Connection> connections = [];
    readonly Func<int> findServer;
    readonly TimeProvider clock;
    int late;

    public Line(Func<int> findServer, TimeProvider clock)
    {
        (this.findServer, this.clock) = (findServer, clock);
        door.Start();
        Port = ((IPEndPoint)door.LocalEndpoint).Port;
        _ = Task.Run(Accept);
    }

    public int Port { get; }

    public LineState State { get; set; }

    /// <summary>How long everything takes on its way, either way, by the game's clock.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>Whether somebody waits for an answer that only time can bring, or nothing at all.</summary>
    public bool KeepsSomebodyWaiting
    {
        get
        {
            lock (connections)
                return late > 0
                    || connections.Any(connection => connection is { HasLostSomething: true, IsLeft: false });
        }
    }

    /// <summary>Whether a request has reached the server over a sound connection, so that its answer needs no more game time.</summary>
    public bool IsServerAnswering
    {
        get
        {
            lock (connections)
                return connections.Any(connection => connection is { IsAsked: true, IsDumb: false });
        }
    }

    /// <summary>Carries nothing more on any open connection, without ending it, as when a train reaches the next mast.</summary>
    public void Strand()
    {
        lock (connections)
        {
            foreach (var connection in connections)
                connection.IsDumb = true;
        }
    }

    /// <summary>Ends every connection.</summary>
    public void Cut()
    {
        lock (connections)
        {
            foreach (var connection in connections)
                connection.Dispose();
        }
    }

    public void Dispose()
    {
        door.Dispose();
        Cut();
    }

    async Task Accept()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                client = await door.AcceptTcpClientAsync();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                return;
            }

            _ = Serve(client);
        }
    }

    async Task Serve(TcpClient client)
    {
        using var connection = new Connection(client);
        lock (connections)
            connections.Add(connection);
        try
        {
            await connection.Server.ConnectAsync(IPAddress.Loopback, findServer());
            var replies = Carry(connection, connection.Server, client, LineState.LosingReplies);
            await Task.WhenAny(Carry(connection, client, connection.Server, LineState.Silent), replies);

            // That its client has hung up is lost on the way, too.
            connection.IsLeft = true;
            if (connection.IsDumb)
                await replies;
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The server is down, which its client notices as the connection ends.
        }
        finally
        {
            lock (connections)
                connections.Remove(connection);
        }
    }

    /// <summary>Carries one direction until either end hangs up. From the state <paramref name="worst"/> on, it carries nothing.</summary>
    async Task Carry(Connection connection, TcpClient from, TcpClient to, LineState worst)
    {
        var underway = Channel.CreateUnbounded<(byte[] Bytes, DateTimeOffset Due)>();
        var delivery = Deliver(connection, underway.Reader, to);
        var buffer = new byte[64 * 1024];
        try
        {
            while (await from.GetStream().ReadAsync(buffer) is > 0 and var count)
            {
                if (State >= worst || connection.IsDumb)
                {
                    connection.IsDumb = connection.HasLostSomething = true;
                    continue;
                }

                var isAnswer = connection.IsAsked && from == connection.Server;
                connection.IsAsked &= !isAnswer;
                var isFromGateway = isAnswer && State == LineState.BadGateway;
                Interlocked.Increment(ref late);
                underway.Writer.TryWrite((isFromGateway ? GatewaysAnswer : buffer[..count], clock.GetUtcNow() + Delay));
                if (isFromGateway)
                    break;
            }
        }
        catch (Exception e) when (e is IOException or InvalidOperationException)
        {
            // Cut.
        }

        underway.Writer.Complete();
        await delivery;
    }

    async Task Deliver(Connection connection, ChannelReader<(byte[] Bytes, DateTimeOffset Due)> underway, TcpClient to)
    {
        await foreach (var (bytes, due) in underway.ReadAllAsync())
        {
            try
            {
                if (due - clock.GetUtcNow() is { Ticks: > 0 } rest)
                    await Task.Delay(rest, clock);

                // A request begins with its method. What is said over a socket may need no answer.
                connection.IsAsked |= to == connection.Server && char.IsAsciiLetterUpper((char)bytes[0]);
                await to.GetStream().WriteAsync(bytes);
            }
            catch (Exception e) when (e is IOException or InvalidOperationException)
            {
                // The other end has hung up.
            }
            finally
            {
                Interlocked.Decrement(ref late);
            }
        }
    }

    sealed class Connection(TcpClient client) : IDisposable
    {
        public TcpClient Server { get; } = new() { NoDelay = true };

        public bool IsAsked { get; set; }

        public bool IsDumb { get; set; }

        public bool HasLostSomething { get; set; }

        /// <summary>Its client has hung up, and waits for nothing more.</summary>
        public bool IsLeft { get; set; }

        public void Dispose()
        {
            client.Dispose();
            Server.Dispose();
        }
    }
}
