namespace Games.Quillmoor.Engine.Reactive;

/// <summary>Reactive counts of open requests.</summary>
public static class Counters
{
    /// <summary>Adds one to the count until the handle is first disposed.</summary>
    public static IDisposable Raise(this ReactiveProperty<int> counter)
    {
        counter.Value++;
        return Disposable.Create(() => counter.Value--);
    }
}
