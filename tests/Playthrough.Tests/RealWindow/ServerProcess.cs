/*
 * Starts the server as a separate process, and can kill it and start it again over the same folder
 * and port, so that a test sees what had been stored. Players are read straight from its database,
 * not asked of the server.
 */
using System.Net;
using System.Net.Sockets;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.LocalServer.Protocol;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>The real program run with <c>--serve</c>, on a free port and an empty data folder.</summary>
sealed class ServerProcess : IDisposable
{
    readonly TempFolder folder = new();
    VelkProcess program;

    public ServerProcess() => program = Start();

    /// <summary>
    /// Chosen once, before the constructor's body calls Start, and kept across restarts, since the
    /// relay holds on to it.
    /// </summary>
    public int Port { get; } = FreePort();
    public string DataFolder => folder.Path;

    /// <summary>What the server has stored for each player, by id.</summary>
    public Dictionary<string, Profile> Players
    {
        get
        {
            using var database = new Database(Path.Combine(folder.Path, "server"));
            return database
                .Query(row => (row.GetString(0), Json.Read<Profile>(row.GetString(1))), "SELECT * FROM profiles")
                .ToDictionary();
        }
    }

    public void KillAndRestart()
    {
        // The old process must be gone first, as the new one takes over its port and folder.
        program.Dispose();
        program = Start();
    }

    public void Dispose()
    {
        program.Dispose();
        folder.Dispose();
    }

    public static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    VelkProcess Start()
    {
        var started = new VelkProcess("--serve", "--skip-tutorial", "--data-dir", folder.Path, "--port", $"{Port}");
        // Ends on an exit, the serving line or 60 seconds, whichever is first. Without that line
        // the start has failed, and the process is disposed of as the exception leaves.
        SpinWait.SpinUntil(() => started.HasExited || IsServing(), TimeSpan.FromSeconds(60));
        if (IsServing())
            return started;

        using (started)
            throw new InvalidOperationException($"The server did not start.\n{started.Output}");

        bool IsServing() => started.Output.Contains("Serving on");
    }
}
