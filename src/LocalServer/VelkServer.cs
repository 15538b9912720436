using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace QuillmoorGames.Velk.LocalServer;

/// <summary>The stand-in for the game server, live operations and the asset host, on one loopback port.</summary>
/// <remarks>Nothing here runs on the caller's synchronisation context, so a frame loop may block on it.</remarks>
public sealed class VelkServer : IAsyncDisposable, IDisposable
{
    static readonly TimeSpan ProbeTimeout = TimeSpan.FromSeconds(2);
    static readonly TimeSpan StopTimeout = TimeSpan.FromSeconds(1);

    readonly WebApplication application;
    readonly Lazy<Task> stopped;

    VelkServer(WebApplication application, Backend backend)
    {
        this.application = application;
        Backend = backend;
        Address = new Uri(application.Urls.Single());
        stopped = new(() => Task.Run(Stop));
    }

    public Uri Address { get; }

    public int Port => Address.Port;

    /// <summary>The services behind the protocol, for tests that arrange a state.</summary>
    public Backend Backend { get; }

    /// <exception cref="PortInUseException">Another program listens on the port.</exception>
    public static Task<VelkServer> Start(ServerOptions options) => Task.Run(() => Launch(options));

    /// <summary>Starts a server, or gives null when one already answers on the port.</summary>
    public static Task<VelkServer?> StartUnlessRunning(ServerOptions options) =>
        Task.Run<VelkServer?>(async () =>
        {
            try
            {
                return await IsRunning(options.Port) ? null : await Launch(options);
            }
            catch (PortInUseException)
            {
                // Two windows that open together race for the port, and the loser uses the winner's server.
                if (await IsRunning(options.Port))
                    return null;
                throw;
            }
        });

    /// <summary>Whether a local server of this game answers on the port.</summary>
    public static Task<bool> IsRunning(int port) =>
        Task.Run(async () =>
        {
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { Timeout = ProbeTimeout };
            try
            {
                var answer = await http.GetStringAsync(
                    $"http://{IPAddress.Loopback}:{port}{StartUpEndpoints.HealthPath}"
                );
                return answer == Json.Write(StartUpEndpoints.Health);
            }
            catch (Exception e) when (e is HttpRequestException or TaskCanceledException)
            {
                return false;
            }
        });

    public ValueTask DisposeAsync() => new(stopped.Value);

    public void Dispose() => stopped.Value.GetAwaiter().GetResult();

    static async Task<VelkServer> Launch(ServerOptions options)
    {
        var backend = new Backend(options);
        var application = Build(backend);
        try
        {
            await application.StartAsync();

            // Made while the client shows its splash, rather than when it is waiting for it.
            _ = Task.Run(() => AssetLibrary.Manifest);
            return new VelkServer(application, backend);
        }
        catch (Exception e)
        {
            await application.DisposeAsync();
            backend.Dispose();
            if (e.InnerException is AddressInUseException)
                throw new PortInUseException(options.Port, e);
            throw;
        }
    }

    static WebApplication Build(Backend backend)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder
            .WebHost.UseKestrelCore()
            .ConfigureKestrel(kestrel =>
            {
                kestrel.Listen(IPAddress.Loopback, backend.Options.Port);
                kestrel.Limits.MaxRequestBodySize = Request.MaxBytes;
            });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, GuestLifetime>();

        var application = builder.Build();
        application.UseWebSockets();

        var routes = new Routes(application, backend);
        StartUpEndpoints.Map(routes, backend.Options);
        AccountEndpoints.Map(routes, backend);
        StorageEndpoints.Map(routes, backend);
        GameEndpoints.Map(routes, backend);
        LiveOperationsEndpoints.Map(routes, backend);
        AssetEndpoints.Map(routes);
        SocketEndpoint.Map(routes, backend);
        return application;
    }

    async Task Stop()
    {
        Backend.Connections.CloseAll();
        using var patience = new CancellationTokenSource(StopTimeout);
        await application.StopAsync(patience.Token);
        await application.DisposeAsync();
        Backend.Dispose();
    }

    /// <summary>Leaves Ctrl+C and process exit to the program that hosts the server.</summary>
    sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
