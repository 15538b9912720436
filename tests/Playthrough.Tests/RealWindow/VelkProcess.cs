using System.Collections.Concurrent;
using System.Diagnostics;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>The real program, started as a player would start it.</summary>
sealed class VelkProcess : IDisposable
{
    static readonly TimeSpan ExitLimit = TimeSpan.FromSeconds(30);

    readonly Process process;
    readonly ConcurrentQueue<string> lines = new();

    public VelkProcess(params IEnumerable<string> arguments)
    {
        // The program is built beside the tests, in the same configuration.
        var configuration = new DirectoryInfo(AppContext.BaseDirectory).Name;
        var program = Artifacts.PathOf("bin", "Desktop", configuration, "velk.dll");
        process = Process.Start(
            new ProcessStartInfo("dotnet", [program, .. arguments])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment =
                {
                    ["SDL_AUDIO_DRIVER"] = "dummy",

                    // With these, the files that the process writes are all the game's own.
                    ["MESA_SHADER_CACHE_DISABLE"] = "true",
                    ["DOTNET_MultiCoreJitNoProfileGather"] = "1",
                },
            }
        )!;
        process.OutputDataReceived += Keep;
        process.ErrorDataReceived += Keep;
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    public int Id => process.Id;
    public bool HasExited => process.HasExited;
    public string Output => string.Join('\n', lines);

    public int WaitForExit()
    {
        Assert.True(process.WaitForExit(ExitLimit), $"The program did not end.\n{Output}");

        // Only the wait without a limit also waits for the last of the output.
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>Has the system kill the process in the middle of the next file that it writes, after so many bytes.</summary>
    public void DieWhileWriting(int bytes)
    {
        using var tool = Process.Start("prlimit", $"--pid {Id} --core=0 --fsize={bytes}");
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    void Keep(object sender, DataReceivedEventArgs line)
    {
        if (line.Data is not null)
            lines.Enqueue(line.Data);
    }
}
