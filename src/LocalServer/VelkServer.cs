using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace QuillmoorGames.Velk.LocalServer;

/// <summary>The stand-in for the game server, live operations and the asset host, on one loopback port.</summary>
/// <remarks>Nothing here runs on the caller's synchronisation context, so a frame loop may block on it.</remarks>
public sealed class VelkServer : IAsyncDisposable, IDisposable
{
    /// <summary>A server that has its port may take this long to start on a busy machine.</summary>
    static readonly TimeSpan ProbeTimeout = TimeSpan.FromSeconds(20);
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
    public static Task<VelkServer> Start(ServerOptions options) =>
        Task.Run(() => Launch(options, Listen(options.Port)));

    /// <summary>Starts on a port from <see cref="Reserve"/>, which the server then owns.</summary>
    public static Task<VelkServer> Start(ServerOptions options, Socket reserved) =>
        Task.Run(() => Launch(options, reserved));

    /// <summary>
    /// Opens a port for a server that will start later, or gives null when one already answers there. A client that
    /// connects in the meantime is kept waiting, and not refused.
    /// </summary>
    /// <exception cref="PortInUseException">Another program listens on the port.</exception>
    public static Socket? Reserve(int port)
    {
        try
        {
            return Listen(port);
        }
        catch (PortInUseException)
        {
            if (IsRunning(port).GetAwaiter().GetResult())
                return null;
            throw;
        }
    }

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

    /// <summary>Does what is slow only the first time, best while the client shows its splash and not when it is waiting.</summary>
    public Task WarmUp() =>
        Task.WhenAll(
            Task.Run(() => AssetLibrary.Manifest),
            Task.Run(() => Json.Write(Texts.English)),
            Task.Run(Backend.Players.Rehearse)
        );

    static Socket Listen(int port)
    {
        var listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
            listener.Listen();
            return listener;
        }
        catch (SocketException e)
        {
            listener.Dispose();
            if (e.SocketErrorCode == SocketError.AddressAlreadyInUse)
                throw new PortInUseException(port, e);
            throw;
        }
    }

    static async Task<VelkServer> Launch(ServerOptions options, Socket listener)
    {
        var host = Task.Run(() => BuildHost(listener));
        Backend? backend = null;
        try
        {
            backend = Open(options);
            var application = await host;
            MapRoutes(application, backend);
            await application.StartAsync();
            return new VelkServer(application, backend);
        }
        catch
        {
            await (await host).DisposeAsync();
            listener.Dispose();
            backend?.Dispose();
            throw;
        }
    }

    /// <summary>A server whose data is damaged can only tell its clients so.</summary>
    static Backend Open(ServerOptions options)
    {
        try
        {
            return new(options);
        }
        catch (DamagedDataException e)
        {
            options.ReportFault(e);
            return new(options with { DataFolder = "", MaintenanceReason = e.Message });
        }
    }

    static WebApplication BuildHost(Socket listener)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder
            .WebHost.UseKestrelCore()
            .UseSockets(transport => transport.CreateBoundListenSocket = _ => listener)
            .ConfigureKestrel(kestrel =>
            {
                kestrel.Listen(listener.LocalEndPoint!);
                kestrel.Limits.MaxRequestBodySize = Request.MaxBytes;
            });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, GuestLifetime>();

        var application = builder.Build();
        application.UseWebSockets();
        return application;
    }

    static void MapRoutes(WebApplication application, Backend backend)
    {
        var routes = new Routes(application, backend);
        StartUpEndpoints.Map(routes, backend.Options);
        AccountEndpoints.Map(routes, backend);
        StorageEndpoints.Map(routes, backend);
        GameEndpoints.Map(routes, backend);
        LiveOperationsEndpoints.Map(routes, backend);
        AssetEndpoints.Map(routes);
        SocketEndpoint.Map(routes, backend);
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
