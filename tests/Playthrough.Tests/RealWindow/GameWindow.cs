using System.Diagnostics;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>One run of the real program in a window. Disposing of it kills the process.</summary>
sealed class GameWindow(string dataFolder, int port) : IDisposable
{
    const int Width = 540;
    const int Height = 960;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(120);
    static readonly TimeSpan Glance = TimeSpan.FromMilliseconds(100);

    readonly VelkProcess program = new("--data-dir", dataFolder, "--port", $"{port}", "--size", $"{Width}x{Height}");

    public Mouse Mouse => field ??= Mouse.InWindowOf(program, Height);

    /// <summary>The screen cannot be read from here, so an action is repeated, ever less often, until the server has seen its outcome.</summary>
    public async Task Repeat(string what, Action action, Func<bool> until)
    {
        var (watch, next) = (Stopwatch.StartNew(), TimeSpan.Zero);
        for (; !until(); await Task.Delay(Glance))
        {
            Assert.False(program.HasExited || watch.Elapsed > Patience, $"Could not {what}.\n{program.Output}");
            if (watch.Elapsed < next)
                continue;

            action();
            next = watch.Elapsed * 1.2 + TimeSpan.FromSeconds(1);
        }

        Assert.DoesNotContain("[Exception]", program.Output);
        Assert.DoesNotContain("[Error]", program.Output);
    }

    public void Dispose() => program.Dispose();
}
