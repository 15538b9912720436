namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The hub, at rest and with the map dragged about under it.</summary>
static class HubFrames
{
    static readonly Vector2 OnTheMap = new(270, 520);
    static readonly Vector2[] Drags = [new(140, 90), new(-220, 0), new(0, -180), new(80, 90)];

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();

        // The map's countdowns change with the minute; only in the day's last hour do they show seconds.
        var now = drawn.Game.Clock.GetUtcNow();
        drawn.Game.Clock.Set(now.AddSeconds(60 - now.Second));
        report.IdleAllocation("the hub", drawn.IdleAllocation());
        report.AtMost("what the living city adds to the median frame", CostOfLife(drawn), 1, "ms");
        report.Frames("the hub", drawn.Watch(() => LookAround(drawn.Game)));
    }

    /// <summary>At the lowest quality the city stands still.</summary>
    static double CostOfLife(DrawnGame drawn)
    {
        var (still, living) = (new FrameLog(), new FrameLog());
        var quality = drawn.Game.Application.Quality;
        var best = quality.Level;
        for (var turn = 0; turn < 6; turn++)
        {
            quality.Level = turn % 2 == 0 ? 0 : best;
            drawn.Game.Advance(0.5);
            drawn.Watch(() => drawn.Game.Advance(5), turn % 2 == 0 ? still : living);
        }
        Report.Note($"still: {still.Whole}; {still.DrawingProcessorTime:F2} ms of processor time");
        Report.Note($"living: {living.Whole}; {living.DrawingProcessorTime:F2} ms of processor time");
        return living.Whole.Median - still.Whole.Median;
    }

    static void LookAround(TestGame game)
    {
        foreach (var drag in Drags)
        {
            game.DragBy(OnTheMap, drag);
            game.Advance(3);
        }
    }
}
