using System.Diagnostics;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>One run of the real program in a window. Disposing of it kills the process.</summary>
sealed class GameWindow(string dataFolder, Relay relay, int column = 0) : IDisposable
{
    public const int Width = 540;
    public const int Height = 960;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(120);
    static readonly TimeSpan Glance = TimeSpan.FromMilliseconds(100);

    readonly Dictionary<string, float> nearest = [];

    public VelkProcess Program { get; } =
        new("--data-dir", dataFolder, "--port", $"{relay.Port}", "--size", $"{Width}x{Height}");

    public Mouse Mouse => field ??= Mouse.InWindowOf(Program, left: column * Width);

    public bool Shows(Cue cue) => Latest([cue]) is not null;

    public Task Until(string what, Func<bool> condition) => Repeat(what, () => { }, condition);

    /// <summary>Presses the furthest of the cues that is on the screen, again and again, until the outcome is there.</summary>
    public Task Follow(string what, Cue[] cues, Func<bool> until) =>
        Repeat(
            what,
            () =>
            {
                if (Latest(cues) is { } cue && !until())
                    Mouse.Click(cue.Point);
            },
            until
        );

    /// <summary>A screen that is still moving in takes no input, so an action is repeated until its outcome is there.</summary>
    public async Task Repeat(string what, Action action, Func<bool> until)
    {
        var (watch, next) = (Stopwatch.StartNew(), TimeSpan.Zero);
        for (; !until(); await Task.Delay(Glance))
        {
            if (Program.HasExited && !until())
                Assert.Fail($"The program ended before it could {what}.\n{Program.Output}");
            if (watch.Elapsed > Patience)
                Assert.Fail(
                    $"Could not {what}. See {Picture.SaveWindow(Mouse.Window)}\nLeast distances: {string.Join(' ', nearest)}\n{Program.Output}"
                );
            if (watch.Elapsed < next)
                continue;

            action();
            next = watch.Elapsed * 1.05 + TimeSpan.FromSeconds(0.6);
        }

        Assert.True(!Program.Output.Contains("[Exception]") && !Program.Output.Contains("[Error]"), Program.Output);
    }

    public void Dispose()
    {
        Program.Dispose();
        relay.Reset();
    }

    Cue? Latest(Cue[] cues)
    {
        var screen = Picture.OfWindow(Mouse.Window);
        foreach (var cue in cues)
            nearest[cue.Name] = Math.Min(
                nearest.GetValueOrDefault(cue.Name, byte.MaxValue),
                MathF.Round(screen.Distance(cue.Picture, cue.Area))
            );
        return cues.LastOrDefault(cue => cue.IsIn(screen));
    }
}
