namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>What an action costs.</summary>
static class Measure
{
    public static TimeSpan Duration(Action action)
    {
        var started = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(started);
    }

    /// <summary>The bytes that this thread allocates, on average over so many runs.</summary>
    public static double Bytes(int runs, Action action)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var run = 0; run < runs; run++)
            action();
        return (double)(GC.GetAllocatedBytesForCurrentThread() - before) / runs;
    }
}
