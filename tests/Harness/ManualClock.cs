namespace QuillmoorGames.Velk.Harness;

/// <summary>A wall clock that starts at the real time and then moves only when told to.</summary>
public sealed class ManualClock : TimeProvider
{
    long ticks = DateTimeOffset.UtcNow.UtcTicks;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref ticks), TimeSpan.Zero);

    public void Advance(TimeSpan time) => Interlocked.Add(ref ticks, time.Ticks);

    public void Set(DateTimeOffset now) => Interlocked.Exchange(ref ticks, now.UtcTicks);
}
