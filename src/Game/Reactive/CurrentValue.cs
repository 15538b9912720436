namespace QuillmoorGames.Velk.Game.Reactive;

/// <summary>Reads streams that replay their latest value.</summary>
public static class CurrentValue
{
    /// <summary>What the stream replays to a new subscriber, or the default if it replays nothing.</summary>
    public static T? Current<T>(this IObservable<T> stream)
    {
        T? current = default;
        stream.Subscribe(value => current = value).Dispose();
        return current;
    }
}
