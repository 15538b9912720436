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

    public void Frames(string what, FrameLog frames)
    {
        var share = 100 * frames.Whole.ShareWithin(FrameBudget);
        Print($"frames of {what} within {FrameBudget} ms", share, "%", "at least 99", share >= 99);
        Note($"{frames.Whole.Count} frames: {frames.Whole}");
        Note($"of which update: {frames.Update}");
        Note($"drawing on all cores: {frames.DrawingProcessorTime:F1} ms of processor time a frame");
    }

    /// <summary>The game's timers, such as its countdowns and its ping, make a few frames a second that are not idle.</summary>
    public void IdleAllocation(string what, List<double> bytes)
    {
        AtMost($"allocation in an idle frame of {what}, median", bytes.Order().ElementAt(bytes.Count / 2), 0, "B");
        Note(
            $"{bytes.Count(size => size > 0)} of {bytes.Count} frames allocate; the mean of all is {bytes.Average():F0} B"
        );
    }

    void Print(string what, double figure, string unit, string target, bool isMet)
    {
        FellShort |= !isMet;
        Console.WriteLine($"{(isMet ? "ok" : "SHORT"), -6}{what, -62}{figure, 9:0.##} {unit, -6}{target}");
    }
}
