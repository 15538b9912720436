namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>The switch of the overlay that shows what the game costs to run.</summary>
public static class PerformanceOverlay
{
    public const string SceneName = "PerformanceOverlay";

    [CheatGUI("Overlay")]
    static void RenderGUI() =>
        OverlayScene.Show(SceneName, Gui.Toggle(OverlayScene.IsShown(SceneName), "Performance Overlay"));
}

/// <summary>Writes the frame rate, the time that a frame's update takes and the memory in use, twice a second.</summary>
public sealed class PerformanceReadout : Component
{
    const float Period = 0.5f;
    const int BytesPerMegabyte = 1_000_000;

    public Label? text;

    int frames;
    float seconds;
    double totalWork;
    double worstWork;

    protected override void OnUpdate()
    {
        var work = Application.Current.LastFrameWork.TotalMilliseconds;
        frames++;
        seconds += Time.UnscaledDelta;
        totalWork += work;
        worstWork = Math.Max(worstWork, work);
        if (seconds < Period)
            return;

        text?.Text = $"""
            {frames / seconds:F0} fps
            update {totalWork / frames:F1} ms, worst {worstWork:F1} ms
            memory {Environment.WorkingSet / BytesPerMegabyte} MB, heap {GC.GetTotalMemory(false) / BytesPerMegabyte} MB
            """;
        (frames, seconds, totalWork, worstWork) = (0, 0, 0, 0);
    }
}
