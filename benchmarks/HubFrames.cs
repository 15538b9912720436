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
        report.Frames("the hub", drawn.Watch(() => LookAround(drawn.Game)));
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
