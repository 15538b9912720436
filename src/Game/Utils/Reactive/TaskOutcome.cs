namespace QuillmoorGames.Velk.Game.Reactive;

/// <summary>Presents running work as a stream.</summary>
public static class TaskOutcome
{
    /// <summary>One value when the task ends, or its failure, on the main thread; late subscribers get the same.</summary>
    public static IObservable<Unit> ToOutcome(this Task task)
    {
        var outcome = new AsyncSubject<Unit>();
        Deliver(task, outcome).Forget();
        return outcome;
    }

    static async Task Deliver(Task task, AsyncSubject<Unit> outcome)
    {
        try
        {
            await task;
        }
        catch (Exception exception)
        {
            outcome.OnError(exception);
            return;
        }
        outcome.OnNext(Unit.Default);
        outcome.OnCompleted();
    }
}
