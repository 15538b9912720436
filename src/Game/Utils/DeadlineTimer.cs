namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Asks the server for news just after one of its deadlines has passed.</summary>
public sealed class DeadlineTimer(Func<Task> onDue) : IDisposable
{
    static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);
    static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(30);

    readonly SerialDisposable timer = new();
    (DateTime Deadline, string? Subject)? lastDue;

    /// <summary>Replaces the pending deadline, which is in UTC; null only cancels it.</summary>
    public void Set(DateTime? deadline, string? subject = null)
    {
        timer.Disposable = null;
        if (deadline is not { } time)
            return;

        // A device clock ahead of the server's gets the same past deadline back in every answer.
        var delay = time - Time.UtcNow + Grace;
        if (lastDue == (time, subject) && delay < RetryDelay)
            delay = RetryDelay;

        timer.Disposable = Streams
            .Timer(delay)
            .Subscribe(_ =>
            {
                lastDue = (time, subject);
                onDue().Forget();
            });
    }

    public void Dispose() => timer.Dispose();
}
