using QuillmoorGames.Velk.Desktop;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>What a run of drawn frames took, with the housekeeping that the program does at the end of each.</summary>
sealed class FrameLog
{
    static readonly TimeSpan Frame = TimeSpan.FromSeconds(TestEngine.FrameTime);

    TimeSpan processorTime;

    public Samples Whole { get; } = new();
    public Samples Update { get; } = new();

    /// <summary>Milliseconds a frame. Unlike the durations, it hardly depends on what else the machine is doing.</summary>
    public double DrawingProcessorTime => processorTime.TotalMilliseconds / Whole.Count;

    public void Add(TimeSpan update, Action draw)
    {
        var before = Environment.CpuUsage.TotalTime;
        var drawing = Measure.Duration(draw);
        drawing += Measure.Duration(() => Housekeeping.UseSpareTime(Frame - update - drawing));
        processorTime += Environment.CpuUsage.TotalTime - before;
        Whole.Add(update + drawing);
        Update.Add(update);
    }
}
