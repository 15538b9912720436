using System.Data.Common;
using System.Net.Sockets;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Runs the local server inside this process. Nobody need wait for it to start, since its port is open at once.</summary>
sealed class ServerHost(ServerOptions options, Socket port, DataFolder folder) : IDisposable
{
    Task<VelkServer>? starting;

    /// <summary>Takes the port and the server's data; none when another window's server already answers on the port.</summary>
    public static ServerHost? Reserve(Options asked)
    {
        if (Explained(() => VelkServer.Reserve(asked.Port)) is not { } port)
            return null;

        var folder = DataFolder.Open(Path.Combine(asked.DataDirectory, "server"));
        var options = new ServerOptions
        {
            DataFolder = folder.FullPath,
            Port = asked.Port,
            ClientTimeout = TimeSpan.FromSeconds(15),
            // A game that signs in anew passes for another device, and would hear of its own changes before their answers.
            RefreshLifetime = TimeSpan.FromDays(30),
            // A window asks for its own player only.
            Tutorial = !(asked.ServeOnly && asked.SkipTutorial),
        };
        return new(options, port, folder);
    }

    /// <summary>Serves until the process is asked to end.</summary>
    public static void Serve(Options asked)
    {
        var stopped = new TaskCompletionSource();
        using var signals = new QuitSignals(() => stopped.TrySetResult());
        using var host =
            Reserve(asked) ?? throw new StartupException($"a local server is already running on port {asked.Port}");
        host.Start().Forget();
        Console.WriteLine($"Serving on {host.WaitUntilStarted()!.Address}. Press Ctrl+C to stop.");
        stopped.Task.Wait();
    }

    /// <summary>Starts the server and warms it up. A failure to start is only signalled, on any thread.</summary>
    public async Task Start(Action? onFailure = null)
    {
        starting = VelkServer.Start(options, port);
        await ((Task)starting).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (starting.IsCompletedSuccessfully)
            await starting.Result.WarmUp().ConfigureAwait(false);
        else
            onFailure?.Invoke();
    }

    /// <summary>None if it was never asked to start.</summary>
    /// <exception cref="StartupException">The server could not start.</exception>
    public VelkServer? WaitUntilStarted() => Explained(() => starting?.GetAwaiter().GetResult());

    public void Dispose()
    {
        if (starting is { IsCompletedSuccessfully: true })
            starting.Result.Dispose();
        port.Dispose();
        folder.Dispose();
    }

    static T Explained<T>(Func<T> step)
    {
        try
        {
            return step();
        }
        catch (Exception error)
            when (error is IOException or SocketException or DbException or UnauthorizedAccessException)
        {
            throw new StartupException($"cannot start the local server: {error.Message}");
        }
    }
}
