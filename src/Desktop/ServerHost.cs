using System.Data.Common;
using System.Net.Sockets;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Runs the local server inside this process.</summary>
static class ServerHost
{
    /// <summary>Starts the server; none when another window's already answers on the port.</summary>
    public static VelkServer? Start(string dataFolder, Options asked)
    {
        try
        {
            var options = new ServerOptions
            {
                DataFolder = Path.Combine(dataFolder, "server"),
                Port = asked.Port,
                Tutorial = !asked.SkipTutorial,
            };
            return VelkServer.StartUnlessRunning(options).GetAwaiter().GetResult();
        }
        catch (Exception error)
            when (error is IOException or SocketException or DbException or UnauthorizedAccessException)
        {
            throw new StartupException($"cannot start the local server: {error.Message}");
        }
    }

    /// <summary>Serves until the process is asked to end.</summary>
    public static void Serve(string dataFolder, Options asked)
    {
        var stopped = new TaskCompletionSource();
        using var signals = new QuitSignals(() => stopped.TrySetResult());
        using var server =
            Start(dataFolder, asked)
            ?? throw new StartupException($"a local server is already running on port {asked.Port}");
        Console.WriteLine($"Serving on {server.Address}. Press Ctrl+C to stop.");
        stopped.Task.Wait();
    }
}
