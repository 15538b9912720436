namespace QuillmoorGames.Velk.Game.Metrics;

/// <summary>Samples frame time, memory, frame rate and latency. Reading an average resets it.</summary>
public interface IPerformanceService
{
    /// <summary>The main thread's time per frame, in milliseconds.</summary>
    IObservable<double> CurrentCpuTime { get; }

    /// <summary>In bytes.</summary>
    IObservable<long> CurrentMemoryUsage { get; }

    IObservable<bool> LastPingSuccessful { get; }

    double GetAverageCpuTime();
    long GetAverageMemoryUsage();
    float GetAverageFps();
    float GetAverageSocketRpcLatency();
}
