/*
 * Judges figures against limits and prints one line for each. Under, AtMost, Frames and
 * IdleAllocation all end in Print, which also records a miss in FellShort, and the caller reads
 * that once its benchmark is done. Notes are indented beneath the figures and never affect the
 * outcome.
 */
namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>Prints each figure beside its target, and remembers whether any fell short.</summary>
sealed class Report
{
    const double FrameBudget = 16.7;

    public bool FellShort { get; private set; }

    public static void Note(string text) => Console.WriteLine($"{"", 8}{text}");

    public void Under(string what, double figure, double limit, string unit) =>
        Print(what, figure, unit, $"under {limit}", figure < limit);

    public void AtMost(string what, double figure, double limit, string unit) =>
        Print(what, figure, unit, $"at most {limit}", figure <= limit);

    public void Frames(string what, FrameLog frames, double atLeast = 99)
    {
        // Counts whole frames, update and drawing together: 990 of 1,000 within the budget give
        // 99, which just meets the default target.
        var share = 100 * frames.Whole.ShareWithin(FrameBudget);
        Print($"frames of {what} within {FrameBudget} ms", share, "%", $"at least {atLeast}", share >= atLeast);
        Note($"{frames.Whole.Count} frames: {frames.Whole}");
        Note($"of which update: {frames.Update}");
        Note($"drawing on all cores: {frames.DrawingProcessorTime:F1} ms of processor time a frame");
    }

    /// <summary>Every frame is judged, timers and animations included, but for those in which the server is spoken to.</summary>
    public void IdleAllocation(string what, List<IdleFrameCost> frames)
    {
        var (idle, talking) = (frames.FindAll(frame => !frame.HasTraffic), frames.FindAll(frame => frame.HasTraffic));
        // Judges the worst frame, not the average, so one allocating frame is enough to fall
        // short. Max throws on an empty list, so at least one frame must be free of traffic.
        AtMost($"allocation in an idle frame of {what}, at its highest", idle.Max(frame => frame.Bytes), 0, "B");
        Note($"{idle.Count(frame => frame.Bytes > 0)} of {idle.Count} idle frames allocate");
        Note(
            $"{talking.Count} more carry a request, such as the ping, or its answer: {talking.Sum(frame => frame.Bytes):N0} B in all"
        );
    }

    void Print(string what, double figure, string unit, string target, bool isMet)
    {
        // Once set, it stays set: a later figure that meets its target cannot clear an earlier
        // miss.
        FellShort |= !isMet;
        Console.WriteLine($"{(isMet ? "ok" : "SHORT"), -6}{what, -62}{figure, 9:0.##} {unit, -6}{target}");
    }
}
