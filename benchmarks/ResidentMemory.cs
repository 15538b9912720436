/*
 * Plays a run of matches in one process and notes the working set after each. It then judges the
 * peak of the whole process, and the growth between an early match and the last. Every match goes
 * through Play, whose EndFrame handler draws now and then and does the housekeeping.
 */
using QuillmoorGames.Velk.Desktop;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The memory of one process, server, sounds and software OpenGL included, over an evening of matches.</summary>
static class ResidentMemory
{
    const int EarlyMatches = 2;
    const int Matches = 20;

    /// <summary>The two matches that are compared are drawn whole. For the rest, this brings every picture to the device.</summary>
    const int FramesBetweenDraws = 20;

    public static void Run(Report report, Vector2Int window)
    {
        using var drawn = new DrawnGame(window);
        var megabytes = new List<double>();
        while (megabytes.Count < Matches)
        {
            // The count is of matches already finished, so adding 1 gives the number of the one
            // about to start. In matches 2 and 20 Watch draws every frame, and the handler that
            // Play adds still runs beside it.
            if (megabytes.Count + 1 is EarlyMatches or Matches)
                drawn.Watch(Play);
            else
                Play();
            megabytes.Add(Environment.WorkingSet / 1e6);
        }

        var peak = Process.GetCurrentProcess().PeakWorkingSet64 / 1e6;
        report.Under("resident memory, server included, at its highest", peak, 500, "MB");
        // Compares the second entry with the last: from 400 MB to 430 MB is a growth of 7.5%.
        // Starting from the second match leaves the first one's loading out of the growth.
        report.AtMost(
            $"its growth from match {EarlyMatches} to match {Matches}",
            100 * (megabytes[^1] / megabytes[EarlyMatches - 1] - 1),
            10,
            "%"
        );
        Report.Note($"after each match: {string.Join(' ', megabytes.Select(size => $"{size:F0}"))}");
        Graphics.Device!.GetResourceCacheUsage(out _, out var textures);
        Report.Note(
            $"at the end: managed heap {GC.GetGCMemoryInfo().TotalCommittedBytes / 1e6:F0} MB, device textures {textures / 1e6:F0} MB"
        );

        void Play() => drawn.EachFrame(update => EndFrame(drawn, update), () => PlayMatch(drawn.Game));
    }

    static void EndFrame(DrawnGame drawn, TimeSpan update)
    {
        ShowNowAndThen(drawn);

        // As the game's own loop does.
        Housekeeping.UseSpareTime(TimeSpan.FromSeconds(TestEngine.FrameTime) - update);
    }

    static void ShowNowAndThen(DrawnGame drawn)
    {
        if (Time.Frame % FramesBetweenDraws != 0)
            return;

        // Drawing and clearing the log share this interval.
        drawn.Draw();
        drawn.Game.ForgetLog();
    }

    static void PlayMatch(TestGame game)
    {
        var match = game.StartMatch();
        match.PlayToTheEnd();
        match.Leave();
        game.ContinueToHub();
    }
}
