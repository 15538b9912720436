namespace Games.Quillmoor.Engine.Reactive;

/// <summary>Operators that know about frames and the main thread.</summary>
public static class StreamExtensions
{
    /// <summary>Delivers through the main thread's queue, so always later, and in order.</summary>
    public static IObservable<T> ObserveOnMainThread<T>(this IObservable<T> source) =>
        source.Forward(static deliver => MainThread.Post(deliver));

    public static IObservable<T> ObserveAtEndOfFrame<T>(this IObservable<T> source) =>
        source.Forward(static deliver => Application.Running?.EndOfFrameWaits.Add(new Delivery(deliver)));

    public static IObservable<T> DelayFrames<T>(this IObservable<T> source, int frames) =>
        source.Forward(deliver => FrameScheduler.AfterFrames(frames, deliver));

    /// <summary>Publishes the latest value once the source has been quiet for that much game time.</summary>
    public static IObservable<T> Debounce<T>(this IObservable<T> source, TimeSpan quiet) =>
        source.Throttle(quiet, Schedulers.Game);

    /// <summary>Publishes the latest value once the source has been quiet for that many frames.</summary>
    public static IObservable<T> DebounceFrames<T>(this IObservable<T> source, int frames) =>
        source.Throttle(_ =>
            Observable.Create<Unit>(quiet => FrameScheduler.AfterFrames(frames, () => quiet.OnNext(Unit.Default)))
        );

    /// <summary>Lets a value through, then drops those that follow within the window.</summary>
    public static IObservable<T> ThrottleFirst<T>(this IObservable<T> source, TimeSpan window) =>
        Observable.Defer(() =>
        {
            var opensAt = DateTimeOffset.MinValue;
            return source.Where(_ => Schedulers.Game.Now >= opensAt).Do(_ => opensAt = Schedulers.Game.Now + window);
        });

    /// <summary>Pairs each value after the first with the one before it.</summary>
    public static IObservable<(T Previous, T Current)> Pairwise<T>(this IObservable<T> source) =>
        source.Scan((Previous: default(T)!, Current: default(T)!), (pair, next) => (pair.Current, next)).Skip(1);

    public static IObservable<Unit> AsUnit<T>(this IObservable<T> source) => source.Select(static _ => Unit.Default);

    public static IObservable<T> WhereNotNull<T>(this IObservable<T?> source)
        where T : class => source.Where(static value => value is not null)!;

    /// <summary>What the stream replays to a new subscriber, or the default if it replays nothing.</summary>
    public static T? Current<T>(this IObservable<T> source)
    {
        T? current = default;
        source.Subscribe(value => current = value).Dispose();
        return current;
    }

    /// <summary>The first value, as a task that resumes inside the publisher's call. It fails if the stream ends empty.</summary>
    public static Task<T> FirstValue<T>(this IObservable<T> source, CancellationToken token = default)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled<T>(token);

        var first = new TaskCompletionSource<T>();
        var hooks = new CompositeDisposable();
        source
            .FirstAsync()
            .Subscribe(value => Release().TrySetResult(value), error => Release().TrySetException(error))
            .AddTo(hooks);
        token.Register(() => Release().TrySetCanceled(token)).AddTo(hooks);
        return first.Task;

        TaskCompletionSource<T> Release()
        {
            hooks.Dispose();
            return first;
        }
    }

    public static T AddTo<T>(this T disposable, ICollection<IDisposable> owner)
        where T : IDisposable
    {
        owner.Add(disposable);
        return disposable;
    }

    /// <summary>Disposes it when the component or object is destroyed.</summary>
    public static T AddTo<T>(this T disposable, ISceneNode owner)
        where T : IDisposable => disposable.AddTo(owner.Lifetime);

    static IObservable<T> Forward<T>(this IObservable<T> source, Action<Action> later) =>
        Observable.Create<T>(observer =>
            source.Subscribe(
                value => later(() => observer.OnNext(value)),
                error => later(() => observer.OnError(error)),
                () => later(observer.OnCompleted)
            )
        );

    sealed class Delivery(Action deliver) : IFrameWaiter
    {
        public bool Poll()
        {
            deliver();
            return true;
        }
    }
}
