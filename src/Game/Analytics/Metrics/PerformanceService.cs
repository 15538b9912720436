/*
 * Samples frame time, memory, frame rate and socket latency, and offers them as live streams and
 * as averages. Work time is buffered on each frame; once a second Poll reduces the buffer to a
 * mean, publishes it with the memory use and feeds the averages. Ping runs on its own five-second
 * interval and only with a connection. The GetAverage methods empty what they read, so a result
 * covers the time since the previous call.
 */
using QuillmoorGames.Velk.Game.Errors;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Metrics;

/// <inheritdoc cref="IPerformanceService"/>
public sealed class PerformanceService : IPerformanceService, IDisposable
{
    const int FrameSamples = 15;

    static readonly TimeSpan PollInterval = TimeSpan.FromSeconds(1);
    static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(5);

    readonly ReactiveProperty<double> cpuTime = new();
    readonly ReactiveProperty<long> memoryUsage = new();
    readonly BehaviorSubject<bool> lastPingSuccessful = new(false);
    readonly SlidingBuffer<double> frameTimes = new(FrameSamples);
    readonly RunningMean<double> averageCpuTime = new();
    readonly RunningMean<long> averageMemoryUsage = new();
    readonly RunningMean<float> averageFps = new();
    readonly RunningMean<float> averageSocketRpcLatency = new();
    readonly CompositeDisposable disposables = [];

    int lastFrameCount = Time.Frame;
    string? lastSocketRpcPing;

    /// <summary>Without a connection there is no ping.</summary>
    public PerformanceService(INakamaConnection? connection = null)
    {
        Streams
            .EveryFrame()
            .Subscribe(_ => frameTimes.Add(Application.Current.LastFrameWork.TotalMilliseconds))
            .AddTo(disposables);
        Streams.Interval(PollInterval).Subscribe(_ => Poll()).AddTo(disposables);
        // With no connection LastPingSuccessful stays at its initial false and the average latency
        // stays 0.
        if (connection is not null)
            Streams.Interval(PingInterval).Subscribe(_ => Ping(connection).Forget()).AddTo(disposables);
    }

    public IObservable<double> CurrentCpuTime => cpuTime;
    public IObservable<long> CurrentMemoryUsage => memoryUsage;
    public IObservable<bool> LastPingSuccessful => lastPingSuccessful;

    /// <summary>
    /// Reading restarts the average, so two independent readers would split the samples between
    /// them. With no sample since the last read the result is 0; the other three averages behave
    /// alike.
    /// </summary>
    public double GetAverageCpuTime() => averageCpuTime.Take();

    public long GetAverageMemoryUsage() => averageMemoryUsage.Take();

    public float GetAverageFps() => averageFps.Take();

    public float GetAverageSocketRpcLatency() => averageSocketRpcLatency.Take();

    public void Dispose() => disposables.Dispose();

    [CheatGUI("Connection")]
    static void CheatGUI(PerformanceService service) => Gui.Label($"Ping Socket RPC: {service.lastSocketRpcPing}");

    void Poll()
    {
        cpuTime.Value = TakeMeanFrameTime();
        memoryUsage.Value = ProcessMemory.ResidentBytes;
        averageCpuTime.Add(cpuTime.Value);
        averageMemoryUsage.Add(memoryUsage.Value);
        // The frames since the last poll count as frames per second only because PollInterval is
        // one second: 1260 after 1200 gives 60. Another interval would need a division here.
        averageFps.Add(Time.Frame - lastFrameCount);
        lastFrameCount = Time.Frame;
    }

    /// <summary>
    /// Dividing inside the loop means an empty buffer gives 0 and not a division by zero. Frames of
    /// 4, 6 and 8 ms give 6.
    /// </summary>
    double TakeMeanFrameTime()
    {
        var mean = 0.0;
        foreach (var milliseconds in frameTimes)
            mean += milliseconds / frameTimes.Count;
        frameTimes.Clear();
        return mean;
    }

    /// <summary>
    /// Catches its own failures, since the caller forgets the task. A failed ping adds no sample,
    /// so it leaves the average latency as it was.
    /// </summary>
    async Task Ping(INakamaConnection connection)
    {
        try
        {
            var milliseconds = await connection.Ping(useSocket: true);
            averageSocketRpcLatency.Add(milliseconds);
            lastSocketRpcPing = $"{milliseconds}";
            lastPingSuccessful.OnNext(true);
        }
        catch (Exception exception)
        {
            // Without a socket, as before the sign-in, nothing has failed.
            if (exception is not NoSocketException)
                GameLogger.WarningFormat("Error updating socket RPC latency: {0}", exception.Message);
            lastSocketRpcPing = "error";
            lastPingSuccessful.OnNext(false);
        }
    }

    sealed class RunningMean<T>
        where T : struct, INumber<T>
    {
        T mean;
        T count;

        /// <summary>
        /// Rebuilds the sum from the mean, so no samples are stored: a mean of 10 over 2 samples
        /// plus 16 is (20 + 16) / 3 = 12. The numerator is evaluated before ++count, so it uses the
        /// old count. With long the division truncates at each step.
        /// </summary>
        public void Add(T value) => mean = (mean * count + value) / ++count;

        public T Take()
        {
            var taken = mean;
            mean = count = T.Zero;
            return taken;
        }
    }
}
