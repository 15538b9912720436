/*
 * Keeps the time as one tick count, from which both the timestamp and the UTC time are read. Set
 * stores a new count and then rings the alarms that have come due; Advance goes through it. An
 * alarm is listed only while it is armed, under the list's lock, which ringing takes a second time
 * on the same thread through Change.
 */
namespace QuillmoorGames.Velk.Harness;

/// <summary>A wall clock that starts at noon and then moves only when told to. Its timers go by it too.</summary>
public sealed class ManualClock : TimeProvider
{
    readonly List<Alarm> alarms = [];

    // Always the same day, as another has other places open and other things on sale.
    long ticks = new DateTime(2036, 1, 28, 12, 0, 0).Ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref ticks);

    public override DateTimeOffset GetUtcNow() => new(GetTimestamp(), TimeSpan.Zero);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        return alarm;
    }

    public void Advance(TimeSpan time) => Set(GetUtcNow() + time);

    public void Set(DateTimeOffset now)
    {
        Interlocked.Exchange(ref ticks, now.UtcTicks);
        lock (alarms)
        {
            // Runs backwards because ringing removes the alarm at i and may add it again at the
            // end, where the loop no longer comes.
            for (var i = alarms.Count - 1; i >= 0; i--)
                alarms[i].RingIfDue(now);
        }
    }

    sealed class Alarm(ManualClock clock, Action ring) : ITimer
    {
        DateTimeOffset due;
        TimeSpan interval;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock.alarms)
            {
                clock.alarms.Remove(this);
                (due, interval) = (clock.GetUtcNow() + dueTime, period);
                if (dueTime != Timeout.InfiniteTimeSpan)
                    clock.alarms.Add(this);
            }

            return true;
        }

        public void RingIfDue(DateTimeOffset now)
        {
            if (now < due)
                return;

            // Counts from the new time, so with a period of 10 s a jump of 25 s rings once, and
            // next at 35 s.
            Change(interval > TimeSpan.Zero ? interval : Timeout.InfiniteTimeSpan, interval);
            Worker.Run(ring);
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
