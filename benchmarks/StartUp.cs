/*
 * Times the real program from process start to a usable hub. Enrol prepares a data folder from a
 * test game, and Start launches the program on it with a startup hook that prints a line once the
 * hub is usable. Every start uses the same folder, so each must have exited before the next
 * begins.
 */
using System.Net;
using System.Net.Sockets;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The real program, from the start of its process until a returning player can use the hub.</summary>
static class StartUp
{
    const int Starts = 3;

    public static void Run(Report report)
    {
        using var data = new TempFolder();
        Enrol(data);
        // An untimed start, so that the measured ones find the files already read once and the
        // folder already used by the program.
        Start(data);

        var starts = new Samples();
        for (var start = 0; start < Starts; start++)
            starts.Add(Start(data));
        report.Under("process start to a usable hub, splash included, median", starts.Median / 1000, 2.5, "s");
    }

    /// <summary>Leaves the data of a player who has the tutorial behind them.</summary>
    static void Enrol(TempFolder data)
    {
        using var game = TestGame.AtHub();
        // The application and the server are both shut down before copying, so that neither is
        // still writing to the files.
        game.Application.Dispose();
        game.StopServer();
        Copy(game.Platform.DataPath, data.Path);
        Copy(game.ServerDataPath, data["server"]);
    }

    static TimeSpan Start(TempFolder data)
    {
        // The program is built beside the benchmarks, in the same configuration.
        var program = Artifacts.PathOf("bin", "Desktop", new DirectoryInfo(AppContext.BaseDirectory).Name, "velk.dll");
        var size = $"{DrawnGame.Tall.X}x{DrawnGame.Tall.Y}";
        // The runtime runs the hook before the program's own entry point. Its output is redirected
        // because the hook's line is the signal that stops the clock.
        var command = new ProcessStartInfo(
            "dotnet",
            [program, "--data-dir", data.Path, "--skip-tutorial", "--size", size, "--port", $"{FreePort()}"]
        )
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location },
        };
        foreach (var (name, value) in DrawnGame.Variables)
            command.Environment[name] = value;

        var watch = Stopwatch.StartNew();
        using var process = Process.Start(command)!;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line != StartupHook.HubIsUsable)
                continue;

            // Read before waiting for the exit, so that the time taken to quit is not counted.
            // Draining the output first keeps the program from blocking on a full pipe.
            var elapsed = watch.Elapsed;
            process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            return elapsed;
        }
        throw new InvalidOperationException("The program did not reach the hub.");
    }

    /// <summary>
    /// Port 0 lets the system choose. The listener closes on return, which frees the port for the
    /// program to take.
    /// </summary>
    static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    static void Copy(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Throws if the target exists, so the destination must not yet hold these files.
            File.Copy(file, copy);
            File.SetLastWriteTimeUtc(copy, File.GetLastWriteTimeUtc(file));
        }
    }
}
