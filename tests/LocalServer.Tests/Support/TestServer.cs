using System.Collections.Concurrent;
using Nakama;

namespace QuillmoorGames.Velk.LocalServer.Tests;

/// <summary>A real server on a free port, with a temporary data folder and a clock that a test moves. A fault in the server fails the test.</summary>
public sealed class TestServer : IAsyncDisposable
{
    readonly ConcurrentQueue<Exception> faults = [];
    readonly SkippingClock clock = new();
    readonly HttpRequestAdapter adapter;

    public TestServer(Func<ServerOptions, ServerOptions>? configure = null)
    {
        var options = new ServerOptions
        {
            DataFolder = Directory.CreateTempSubdirectory("velk-server-").FullName,
            Port = 0,
            Clock = clock,
            ReportFault = faults.Enqueue,
        };
        Options = configure?.Invoke(options) ?? options;
        Server = VelkServer.Start(Options).GetAwaiter().GetResult();
        Http = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = Server.Address };
        adapter = new(Http);
    }

    public ServerOptions Options { get; }

    public VelkServer Server { get; }

    public HttpClient Http { get; }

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

    public async ValueTask DisposeAsync()
    {
        Http.Dispose();
        await Server.DisposeAsync();
        Directory.Delete(Options.DataFolder, recursive: true);
        Assert.Empty(faults);
    }

    /// <summary>Stands still at noon on the last day but one of a month, so that no test crosses midnight by chance.</summary>
    sealed class SkippingClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2030, 3, 30, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
