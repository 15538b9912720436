/*
 * Keeps durations as milliseconds in the order they were added, and sorts them afresh for each
 * percentile.
 */
namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>A series of durations, read in milliseconds.</summary>
sealed class Samples
{
    readonly List<double> values = [];

    public int Count => values.Count;
    public double Median => Percentile(50);
    public double Longest => values.Max();

    public void Add(TimeSpan duration) => values.Add(duration.TotalMilliseconds);

    /// <summary>
    /// Takes the nearest rank without interpolating: of 20 values, the 95th percentile is the 19th
    /// smallest and the 99th is the 20th. With no values it throws.
    /// </summary>
    public double Percentile(int percent) => values.Order().ElementAt((int)Math.Ceiling(Count * percent / 100.0) - 1);

    public double ShareWithin(double limit) => (double)values.Count(value => value <= limit) / Count;

    public override string ToString() =>
        $"shortest {values.Min():F2}, median {Median:F2} ms, 95% {Percentile(95):F2}, 99% {Percentile(99):F2}, longest {Longest:F2}";
}
