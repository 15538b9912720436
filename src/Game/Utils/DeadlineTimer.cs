using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Asks the server for news just after one of its deadlines has passed, until it answers.</summary>
public sealed class DeadlineTimer(Func<Task> onDue) : IDisposable
{
    static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);
    static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(30);
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    readonly SerialDisposable timer = new();
    DateTime lastAsked;

    /// <summary>Replaces the pending deadline, which is in UTC; null only cancels it.</summary>
    public void Set(DateTime? deadline)
    {
        timer.Disposable = null;
        if (deadline is not { } time)
            return;

        // A server that is late with what comes next gives a past deadline in every answer.
        var (due, now) = (time + Grace, Time.UtcNow);
        if (due <= now && (now - lastAsked).Duration() < RetryDelay)
            due = lastAsked + RetryDelay;

        // True time goes on while the device sleeps; game time does not.
        timer.Disposable = Streams
            .EveryFrame()
            .Where(_ => Time.UtcNow >= due)
            .Take(1)
            .Subscribe(_ => Ask(time).Forget());
    }

    /// <summary>Waits for the first of these. What ended long ago may stay among them, and brings nothing new.</summary>
    public void SetFirst(IEnumerable<DateTime?> deadlines) =>
        Set(deadlines.Where(deadline => deadline > Time.UtcNow - Patience).Min());

    public void Dispose() => timer.Dispose();

    async Task Ask(DateTime deadline)
    {
        lastAsked = Time.UtcNow;
        try
        {
            await onDue();
        }
        catch (Exception failure) when (failure.IsOffline())
        {
            GameLogger.Debug($"{failure.Message}: will be tried again");
            Set(deadline);
        }
    }
}
