using System.Diagnostics;
using System.Globalization;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>The display's own pointer, moved by xdotool. Points are the game's: pixels from the window's bottom left.</summary>
sealed class Mouse(nuint window)
{
    const int DragSteps = 6;
    const string Pause = "sleep 0.08";

    /// <summary>Where the pointer waits, so that it lights nothing up.</summary>
    public static Vector2 RestingPlace => new(2, GameWindow.Height / 2);

    public nuint Window => window;

    /// <summary>Waits for the program's window, and puts it where no other covers it.</summary>
    public static Mouse InWindowOf(VelkProcess program, int left)
    {
        // The search fails if a window, of whichever program, goes while it looks through them all.
        var search = $"search --sync --onlyvisible --limit 1 --pid {program.Id}";
        var window = nuint.Parse(Enumerable.Repeat(search, 5).Select(Try).OfType<string>().First());
        Run($"windowmove {window} {left} 0");
        return new(window);
    }

    public void Click(Vector2 point) =>
        Run($"{MoveTo(point)} mousedown 1 {Pause} mouseup 1 {Pause} {MoveTo(RestingPlace)}");

    public void Fill(Vector2 field, string text)
    {
        Run($"windowfocus --sync {window}");
        Click(field);
        Run($"key ctrl+a {Pause} type --delay 40 {text}");
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        var way = Enumerable
            .Range(1, DragSteps)
            .Select(step => MoveTo(Vector2.Lerp(from, to, (float)step / DragSteps)));
        Run($"{MoveTo(from)} mousedown 1 {Pause} {string.Join(' ', way)} {Pause} mouseup 1 sleep 0.4");
    }

    static string Run(string commands)
    {
        var output = Try(commands);
        Assert.True(output is not null, $"xdotool failed: {commands}");
        return output;
    }

    static string? Try(string commands)
    {
        using var tool = Process.Start(
            new ProcessStartInfo("timeout", $"60 xdotool {commands}") { RedirectStandardOutput = true }
        )!;
        var output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return tool.ExitCode == 0 ? output : null;
    }

    string MoveTo(Vector2 point) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"mousemove --window {window} {point.X:F0} {GameWindow.Height - point.Y:F0} {Pause}"
        );
}
