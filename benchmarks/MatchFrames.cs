namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The first match of a run, from its opening hand to its result, with nothing warmed up.</summary>
static class MatchFrames
{
    const int IdleRound = 4;

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var match = drawn.Game.StartMatch();
        report.Frames("a whole match", drawn.Watch(match.PlayToTheEnd));
        match.Leave();
        drawn.Game.ContinueToHub();

        match = drawn.Game.StartMatch();
        while (match.Round < IdleRound)
            match.TakeTurn();
        report.IdleAllocation("a match", drawn.IdleAllocation());
    }
}
