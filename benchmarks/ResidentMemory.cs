namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The memory of one process, server and software OpenGL included, over an evening of matches.</summary>
static class ResidentMemory
{
    const int EarlyMatches = 2;
    const int Matches = 20;

    /// <summary>Enough for every picture to reach the device, in a fraction of the time.</summary>
    const int FramesBetweenDraws = 30;

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var megabytes = new List<double>();
        while (megabytes.Count < Matches)
        {
            drawn.EachFrame(_ => DrawNowAndThen(drawn), () => PlayMatch(drawn.Game));
            megabytes.Add(Environment.WorkingSet / 1e6);
        }

        report.Under("resident memory, server included, at its highest after a match", megabytes.Max(), 500, "MB");
        report.AtMost(
            $"its growth from match {EarlyMatches} to match {Matches}",
            100 * (megabytes[^1] / megabytes[EarlyMatches - 1] - 1),
            10,
            "%"
        );
        Report.Note(string.Join(' ', megabytes.Select(size => $"{size:F0}")));
        Report.Note(
            $"the highest at any moment, matches included: {Process.GetCurrentProcess().PeakWorkingSet64 / 1e6:F0} MB"
        );
        Graphics.Device!.GetResourceCacheUsage(out _, out var textures);
        Report.Note(
            $"at the end: managed heap {GC.GetGCMemoryInfo().TotalCommittedBytes / 1e6:F0} MB, device textures {textures / 1e6:F0} MB"
        );
    }

    static void DrawNowAndThen(DrawnGame drawn)
    {
        if (Time.Frame % FramesBetweenDraws == 0)
            drawn.Draw();
    }

    static void PlayMatch(TestGame game)
    {
        var match = game.StartMatch();
        match.PlayToTheEnd();
        match.Leave();
        game.ContinueToHub();
    }
}
