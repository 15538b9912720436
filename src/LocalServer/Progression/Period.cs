namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A day or a month of the UTC calendar, which the shop, tasks and seasons follow.</summary>
public readonly record struct Period(DateTimeOffset Start, DateTimeOffset End)
{
    /// <summary>Counts days, and so picks what is on offer in a rotation.</summary>
    public int DayNumber => DateOnly.FromDateTime(Start.UtcDateTime).DayNumber;

    public static Period DayOf(DateTimeOffset time)
    {
        var start = new DateTimeOffset(time.UtcDateTime.Date, TimeSpan.Zero);
        return new(start, start.AddDays(1));
    }

    public static Period MonthOf(DateTimeOffset time)
    {
        var start = DayOf(time).Start.AddDays(1 - time.UtcDateTime.Day);
        return new(start, start.AddMonths(1));
    }

    /// <summary>A choice among the items that is the same all through this period.</summary>
    public List<T> Pick<T>(IEnumerable<T> items, int count)
    {
        var shuffled = items.ToArray();
        new Random(DayNumber).Shuffle(shuffled);
        return [.. shuffled.Take(count)];
    }
}
