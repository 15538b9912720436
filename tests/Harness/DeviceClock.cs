/*
 * Adds Ahead to the wall-clock time alone; timestamps and timers come unchanged from the wrapped
 * provider, so a wrong date does not alter how long anything takes. A negative Ahead sets the
 * clock back.
 */
namespace QuillmoorGames.Velk.Harness;

/// <summary>A device's clock, which goes right but may be set wrong.</summary>
public sealed class DeviceClock(TimeProvider right) : TimeProvider
{
    public TimeSpan Ahead { get; set; }

    public override long TimestampFrequency => right.TimestampFrequency;

    public override long GetTimestamp() => right.GetTimestamp();

    public override DateTimeOffset GetUtcNow() => right.GetUtcNow() + Ahead;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        right.CreateTimer(callback, state, dueTime, period);
}
