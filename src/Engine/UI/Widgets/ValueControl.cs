namespace Games.Quillmoor.Engine.UI;

/// <summary>A control that holds a value. Setting the value from code raises its change too, unless done without notifying.</summary>
public abstract class ValueControl<T>(T initial) : Selectable
{
    readonly Subject<T> changed = new();

    /// <summary>Each new value.</summary>
    public IObservable<T> Changed => changed;

    /// <summary>The present value, and then each new one.</summary>
    public IObservable<T> Values => Observable.Defer(() => changed.StartWith(Current));

    protected internal T Current { get; private set; } = initial;

    public void SetWithoutNotify(T value) => Set(value, notify: false);

    protected virtual void Set(T value, bool notify = true)
    {
        value = Constrain(value);
        if (EqualityComparer<T>.Default.Equals(Current, value))
            return;

        Current = value;
        ShowValue();
        if (notify)
            changed.OnNext(value);
    }

    protected virtual T Constrain(T value) => value;

    protected abstract void ShowValue();

    protected override void OnEnabled() => ShowValue();
}
