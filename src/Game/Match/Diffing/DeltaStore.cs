using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Reactive;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>Keeps a JSON document up to date from batches of deltas, and publishes it as a new record after each.</summary>
public sealed class DeltaStore<T> : IObservable<T>
    where T : IDeltaState
{
    ReliableSubject<T> subject = new();
    JObject currentValue = [];
    int maxDeltaIndex = -1;
    int updateCounter = -1;

    public DeltaStore() => subject.OnNext(GetCurrentState());

    public IDisposable Subscribe(IObserver<T> observer) => subject.Subscribe(observer);

    public T GetCurrentState() => ToState(currentValue, maxDeltaIndex);

    /// <summary>
    /// Applies a batch, all of it or none, and keeps its values, so that it can't be applied again. A negative index means
    /// the next; one already passed is ignored.
    /// </summary>
    public void ApplyDelta(int updateIndex, IReadOnlyList<Delta>? deltas)
    {
        if (updateIndex < 0)
            updateIndex = maxDeltaIndex + 1;
        if (deltas is null || updateIndex <= maxDeltaIndex)
            return;

        GameLogger.Info($"Processing delta update <color=teal>{updateCounter}</color> - <b>start</b>");
        var state = Apply(deltas, updateIndex);
        maxDeltaIndex = updateIndex;
        updateCounter++;
        subject.OnNext(state);
        GameLogger.Info($"<color=teal>{updateCounter}</color> Processing delta update <b>END</b>");
    }

    /// <summary>Completes the subscribers and starts again from an empty document.</summary>
    public void Cleanup()
    {
        subject.OnCompleted();
        subject.Dispose();
        (subject, currentValue, maxDeltaIndex, updateCounter) = (new(), [], -1, -1);
        subject.OnNext(GetCurrentState());
    }

    T Apply(IReadOnlyList<Delta> deltas, int updateIndex)
    {
        var batch = new DeltaApplication(currentValue);
        try
        {
            foreach (var delta in deltas)
                batch.Apply(delta);
            return ToState(currentValue, updateIndex);
        }
        catch
        {
            batch.Undo();
            throw;
        }
    }

    static T ToState(JObject document, int updateIndex)
    {
        var state = document.ToObject<T>()!;
        state.UpdateIndex = updateIndex;
        return state;
    }
}
