namespace Games.Quillmoor.Engine.Reactive;

/// <summary>A value that gives itself to each new subscriber and then publishes its changes.</summary>
public interface IReadOnlyReactiveProperty<out T> : IObservable<T>
{
    T Value { get; }
}

/// <summary>A settable value that replays on subscription and, unlike a behaviour subject, drops an equal value.</summary>
public sealed class ReactiveProperty<T>(T initial = default!) : IReadOnlyReactiveProperty<T>, IDisposable
{
    readonly BehaviorSubject<T> subject = new(initial);
    T current = initial;

    public T Value
    {
        get => current;
        set
        {
            if (!EqualityComparer<T>.Default.Equals(current, value))
                SetAndNotify(value);
        }
    }

    /// <summary>Publishes even an equal value, for an object that was changed in place.</summary>
    public void SetAndNotify(T value)
    {
        current = value;
        subject.OnNext(value);
    }

    public IDisposable Subscribe(IObserver<T> observer) => subject.Subscribe(observer);

    /// <summary>Completes the subscribers. The value stays readable.</summary>
    public void Dispose() => subject.OnCompleted();

    public override string? ToString() => current?.ToString();
}
