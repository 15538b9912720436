namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>What the game adds to Skia's own work, in the frame of a match that makes the most draw calls.</summary>
static class BusiestFrame
{
    const int FramesBetweenLooks = 10;
    const int Repeats = 25;

    /// <summary>Timing a frame is slow, so one must outdo the busiest so far by this much.</summary>
    const double Margin = 1.02;

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var match = drawn.Game.StartMatch();
        var busiest = (Calls: 0, Update: 0.0, Whole: 0.0, Replay: 0.0);
        drawn.EachFrame(Look, match.PlayToTheEnd);

        report.AtMost(
            "busiest match frame against replaying its draw calls",
            busiest.Whole / busiest.Replay,
            1.3,
            "times"
        );
        Report.Note(
            $"{busiest.Calls} calls: {busiest.Whole:F2} ms whole, of which update {busiest.Update:F2}; {busiest.Replay:F2} ms replayed"
        );

        void Look(TimeSpan update)
        {
            if (Time.Frame % FramesBetweenLooks != 0)
                return;

            using var calls = drawn.Record();
            if (calls.ApproximateOperationCount < busiest.Calls * Margin)
                return;

            var (whole, replay) = (new Samples(), new Samples());
            for (var repeat = 0; repeat < Repeats; repeat++)
            {
                whole.Add(update + Measure.Duration(drawn.DrawAfresh));
                replay.Add(Measure.Duration(() => drawn.Replay(calls)));
            }
            busiest = (calls.ApproximateOperationCount, update.TotalMilliseconds, whole.Median, replay.Median);
        }
    }
}
