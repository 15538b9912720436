namespace Games.Quillmoor.Engine.Reactive;

/// <summary>Streams driven by the frame loop. Their timers run in game time.</summary>
public static class Streams
{
    /// <summary>Publishes once. A delay of zero or less fires on the next frame.</summary>
    public static IObservable<long> Timer(TimeSpan delay) => Observable.Timer(delay, Schedulers.Game);

    public static IObservable<long> Interval(TimeSpan period) =>
        Observable.Create<long>(observer =>
        {
            var clock = Application.Current.Clock;
            var next = new Deadline(clock, period.TotalSeconds, realTime: false);
            return new Ticker(
                observer,
                () =>
                {
                    if (!next.HasPassed)
                        return false;

                    next = new Deadline(clock, period.TotalSeconds, realTime: false);
                    return true;
                }
            ).Start();
        });

    public static IObservable<long> EveryFrame() =>
        Observable.Create<long>(observer => new Ticker(observer, static () => true).Start());

    /// <summary>Publishes the value at once, and again in each frame that finds it changed.</summary>
    public static IObservable<T> Watch<T>(Func<T> read) =>
        Observable
            .Defer(() => Observable.Return(read()).Concat(EveryFrame().Select(_ => read())))
            .DistinctUntilChanged();

    sealed class Ticker(IObserver<long> observer, Func<bool> isDue) : IFrameWaiter, IDisposable
    {
        long ticks;
        volatile bool stopped;

        public Ticker Start()
        {
            Application.Current.Waits.Add(this);
            return this;
        }

        public bool Poll()
        {
            if (!stopped && isDue())
                observer.OnNext(ticks++);
            return stopped;
        }

        public void Dispose() => stopped = true;
    }
}
