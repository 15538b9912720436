namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>A seeded source of chance whose whole state is one number, so that a copy of a match rolls as the original would.</summary>
public struct Dice(long seed)
{
    ulong state = (ulong)seed;

    /// <summary>A number from 0 up to, but not including, the count.</summary>
    public int Roll(int count)
    {
        // SplitMix64.
        var mixed = state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return (int)((mixed ^ mixed >> 31) % (ulong)count);
    }

    public T Pick<T>(IReadOnlyList<T> items) => items[Roll(items.Count)];

    public List<T> Shuffled<T>(IEnumerable<T> items)
    {
        List<T> shuffled = [.. items];
        for (var i = shuffled.Count - 1; i > 0; i--)
        {
            var other = Roll(i + 1);
            (shuffled[i], shuffled[other]) = (shuffled[other], shuffled[i]);
        }

        return shuffled;
    }
}
