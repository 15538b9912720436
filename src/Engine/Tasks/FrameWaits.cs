namespace Games.Quillmoor.Engine.Tasks;

/// <summary>Something that is asked once a frame whether it is over.</summary>
interface IFrameWaiter
{
    bool Poll();
}

/// <summary>Polls waiters in the order they came. One added during a pass is first polled in the next.</summary>
sealed class FrameWaits(FramePhase phase) : EngineSystem
{
    readonly List<IFrameWaiter> waiting = [];
    readonly List<IFrameWaiter> arrivals = [];
    readonly Lock arrivalsLock = new();

    public override FramePhase Phase => phase;

    /// <summary>May be called from any thread.</summary>
    public void Add(IFrameWaiter waiter)
    {
        lock (arrivalsLock)
            arrivals.Add(waiter);
    }

    protected internal override void Tick()
    {
        lock (arrivalsLock)
        {
            waiting.AddRange(arrivals);
            arrivals.Clear();
        }

        var kept = 0;
        for (var i = 0; i < waiting.Count; i++)
        {
            if (!IsOver(waiting[i]))
                waiting[kept++] = waiting[i];
        }

        waiting.RemoveRange(kept, waiting.Count - kept);
    }

    static bool IsOver(IFrameWaiter waiter)
    {
        try
        {
            return waiter.Poll();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
            return true;
        }
    }
}

/// <summary>A moment in game or real time. It is never reached in the frame that set it.</summary>
readonly struct Deadline
{
    // Frame times are single-precision, so sixty frames of 1/60 s may fall a hair short of a second.
    const double Tolerance = 1e-5;

    readonly FrameClock clock;
    readonly bool realTime;
    readonly int frame;
    readonly double due;

    public Deadline(FrameClock clock, double seconds, bool realTime)
    {
        this.clock = clock;
        this.realTime = realTime;
        frame = clock.Frame;
        due = (realTime ? clock.RealNow : clock.Now) + seconds - Tolerance;
    }

    public bool HasPassed => clock.Frame > frame && (realTime ? clock.RealNow : clock.Now) >= due;
}
