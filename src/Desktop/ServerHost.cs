using System.Data.Common;
using System.Net.Sockets;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Runs the local server inside this process. Nobody need wait for it to start, since its port is open at once.</summary>
sealed class ServerHost : IDisposable
{
    readonly Task<VelkServer> starting;

    ServerHost(Task<VelkServer> starting)
    {
        this.starting = starting;
        starting.ContinueWith(started => started.Result.WarmUp(), TaskContinuationOptions.OnlyOnRanToCompletion);
    }

    /// <summary>Begins to start the server; none when another window's already answers on the port.</summary>
    public static ServerHost? Start(string dataFolder, Options asked)
    {
        var options = new ServerOptions
        {
            DataFolder = Path.Combine(dataFolder, "server"),
            Port = asked.Port,
            Tutorial = !asked.SkipTutorial,
        };
        return Explained(() =>
            VelkServer.StartUnlessRunning(options) is { } starting ? new ServerHost(starting) : null
        );
    }

    /// <summary>Serves until the process is asked to end.</summary>
    public static void Serve(string dataFolder, Options asked)
    {
        var stopped = new TaskCompletionSource();
        using var signals = new QuitSignals(() => stopped.TrySetResult());
        using var host =
            Start(dataFolder, asked)
            ?? throw new StartupException($"a local server is already running on port {asked.Port}");
        Console.WriteLine($"Serving on {host.WaitUntilStarted().Address}. Press Ctrl+C to stop.");
        stopped.Task.Wait();
    }

    /// <exception cref="StartupException">The server could not start.</exception>
    public VelkServer WaitUntilStarted() => Explained(starting.GetAwaiter().GetResult);

    /// <summary>Calls back, on any thread, if the server cannot start.</summary>
    public void OnFailure(Action act) => starting.ContinueWith(_ => act(), TaskContinuationOptions.OnlyOnFaulted);

    public void Dispose()
    {
        Task.WaitAny(starting);
        if (starting.IsCompletedSuccessfully)
            starting.Result.Dispose();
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
