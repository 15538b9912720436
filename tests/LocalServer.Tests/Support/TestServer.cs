using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using Nakama;

namespace QuillmoorGames.Velk.LocalServer.Tests;

/// <summary>A real server on a free port, with a temporary data folder and a clock that a test moves. A fault in the server fails the test.</summary>
public sealed class TestServer : IAsyncDisposable
{
    readonly ConcurrentQueue<Exception> faults = [];
    readonly SkippingClock clock = new();
    HttpRequestAdapter adapter;

    public TestServer(Func<ServerOptions, ServerOptions>? configure = null)
    {
        var options = new ServerOptions
        {
            DataFolder = Directory.CreateTempSubdirectory("velk-server-").FullName,
            Port = 0,
            Clock = clock,
            // Its players skip days, and never renew anything.
            SessionLifetime = TimeSpan.FromDays(100),
            ReportFault = faults.Enqueue,
        };
        Options = configure?.Invoke(options) ?? options;
        Start();
    }

    public ServerOptions Options { get; }

    public VelkServer Server { get; private set; }

    public HttpClient Http { get; private set; }

    public Client NewClient(string? serverKey = null) =>
        new("http", "127.0.0.1", Server.Port, serverKey ?? Options.ServerKey, adapter, autoRefreshSession: false)
        {
            GlobalRetryConfiguration = new(baseDelayMs: 1, maxRetries: 0),
            Timeout = 60,
        };

    /// <summary>Signs a device in, making its account if need be.</summary>
    public async Task<TestPlayer> SignIn(string? deviceId = null)
    {
        var client = NewClient();
        return new(client, await client.AuthenticateDeviceAsync(deviceId ?? Guid.NewGuid().ToString()));
    }

    public void Skip(TimeSpan time) => clock.Now += time;

    /// <summary>Stops the server and starts another on its data, which a player has to sign in to again.</summary>
    public async Task Restart(TimeSpan away = default)
    {
        Http.Dispose();
        await Server.DisposeAsync();
        Skip(away);
        Start();
    }

    public async ValueTask DisposeAsync()
    {
        Http.Dispose();
        await Server.DisposeAsync();
        Directory.Delete(Options.DataFolder, recursive: true);
        Assert.Empty(faults);
    }

    [MemberNotNull(nameof(Server), nameof(Http), nameof(adapter))]
    void Start()
    {
        Server = VelkServer.Start(Options).GetAwaiter().GetResult();
        Http = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = Server.Address };
        adapter = new(Http);
    }

    /// <summary>Stands still at noon on the last day but one of a month, so that no test crosses midnight by chance.</summary>
    sealed class SkippingClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2030, 3, 30, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
