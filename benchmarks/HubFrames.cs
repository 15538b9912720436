namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The hub, at rest and with the map dragged about under it.</summary>
static class HubFrames
{
    const int NotchesToZoomIn = 20;

    /// <summary>While the zoomed city is dragged, the whole of a wide window is drawn again.</summary>
    const double ShareWhileDragged = 95;

    static readonly Vector2[] Drags = [new(140, 90), new(-220, 0), new(0, -180), new(80, 90)];

    static Vector2 OnTheMap => Screen.Size * new Vector2(0.5f, 0.54f);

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

    public static void RunWide(Report report)
    {
        using var drawn = new DrawnGame(DrawnGame.Wide);
        report.Frames("the hub in a wide window", drawn.Watch(() => LookAround(drawn.Game)));
        drawn.Game.Wheel(OnTheMap, NotchesToZoomIn);
        drawn.Watch(() => drawn.Game.Advance(2));
        report.Frames("the zoomed city as it is dragged", drawn.Watch(() => Drag(drawn.Game)), ShareWhileDragged);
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

    /// <summary>The pointer never rests.</summary>
    static void Drag(TestGame game)
    {
        for (var time = 0; time < 5; time++)
        {
            foreach (var drag in Drags)
                game.DragBy(OnTheMap, 2 * drag);
        }
    }
}
