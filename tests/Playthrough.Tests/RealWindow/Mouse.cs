using System.Diagnostics;
using System.Globalization;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>The display's own pointer, moved by xdotool. Points are the game's: pixels from the window's bottom left.</summary>
sealed class Mouse(string window, int windowHeight)
{
    const int DragSteps = 6;
    const string Pause = "sleep 0.08";

    public static Mouse InWindowOf(VelkProcess program, int windowHeight) =>
        new(Run($"search --sync --onlyvisible --limit 1 --pid {program.Id}").Trim(), windowHeight);

    public void Click(Vector2 point) => Run($"{MoveTo(point)} mousedown 1 {Pause} mouseup 1 {Pause}");

    public void Drag(Vector2 from, Vector2 to)
    {
        var way = Enumerable
            .Range(1, DragSteps)
            .Select(step => MoveTo(Vector2.Lerp(from, to, (float)step / DragSteps)));
        Run($"{MoveTo(from)} mousedown 1 {Pause} {string.Join(' ', way)} {Pause} mouseup 1 sleep 0.4");
    }

    static string Run(string commands)
    {
        using var tool = Process.Start(
            new ProcessStartInfo("timeout", $"60 xdotool {commands}") { RedirectStandardOutput = true }
        )!;
        var output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        Assert.True(tool.ExitCode == 0, $"xdotool failed: {commands}");
        return output;
    }

    string MoveTo(Vector2 point) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"mousemove --window {window} {point.X:F0} {windowHeight - point.Y:F0} {Pause}"
        );
}
