using System.Diagnostics;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>One run of the real program in a window. Disposing of it kills the process.</summary>
sealed class GameWindow(string dataFolder, int port) : IDisposable
{
    const int Width = 540;
    const int Height = 960;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    readonly VelkProcess program = new("--data-dir", dataFolder, "--port", $"{port}", "--size", $"{Width}x{Height}");

    public Mouse Mouse => field ??= Mouse.InWindowOf(program, Height);

    /// <summary>The screen cannot be read from here, so an action is repeated until the server has seen its outcome.</summary>
    public async Task Repeat(string what, Action action, Func<bool> until)
    {
        for (var watch = Stopwatch.StartNew(); !until(); await Task.Delay(Pause))
        {
            Assert.False(program.HasExited || watch.Elapsed > Patience, $"Could not {what}.\n{program.Output}");
            action();
        }

        Assert.DoesNotContain("[Exception]", program.Output);
        Assert.DoesNotContain("[Error]", program.Output);
    }

    public void Dispose() => program.Dispose();
}
