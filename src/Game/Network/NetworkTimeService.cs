/*
 * Keeps the game's clock in step with a server's. Dates on HTTP answers move it only as far as
 * they require, and only while IsServerTime is false; a successful query of the configured time
 * server sets it outright and shuts them out. A new configuration clears that flag and queries at
 * once, and a timer and the end of a pause query again.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The seconds since the program started, which no clock's correction moves.</summary>
public static class TimeStatic
{
    public static float RealtimeSinceStartup => Time.RealNow;
}

/// <summary>Sets the game's clock by the configured time server or, until one answers, by the game server's answers.</summary>
public sealed class NetworkTimeService : INetworkTimeService
{
    static readonly TimeSpan RefreshInterval = TimeSpan.FromMinutes(5);
    static readonly TimeSpan FailRetryDelay = TimeSpan.FromSeconds(20);

    readonly BehaviorSubject<Unit> timeSynced = new(Unit.Default);
    readonly CompositeDisposable disposables = [];
    readonly SerialDisposable fetch = new();
    TimeServer server = new();

    public DateTime Date => Time.UtcNow;
    public bool IsServerTime { get; private set; }
    public IObservable<Unit> TimeSynced => timeSynced;

    [Inject]
    void Initialise(IConfigService configService)
    {
        fetch.AddTo(disposables);
        DatedAnswers.Dates.ObserveOnMainThread().Subscribe(Hear).AddTo(disposables);
        Streams.Interval(RefreshInterval).Subscribe(_ => Refresh()).AddTo(disposables);
        Application.Current.Paused.Where(paused => !paused).Subscribe(_ => Refresh()).AddTo(disposables);
        configService
            .GetConfig<TimeServer>("/timeServer")
            .DistinctUntilChanged()
            .Subscribe(UseServer)
            .AddTo(disposables);
    }

    public TimedInteractionState GetTimedInteractionState(DateTime? startTime, DateTime? endTime)
    {
        var now = Date;
        // A comparison with null is false, so with only an end of 12:00 the state is Ongoing at
        // 11:59 and Ended at 12:00 sharp.
        if (startTime > now)
            return TimedInteractionState.Starting;
        if (startTime is null && endTime is null)
            return TimedInteractionState.None;
        return endTime > now ? TimedInteractionState.Ongoing : TimedInteractionState.Ended;
    }

    /// <summary>Asks the time server, if there is one.</summary>
    public void Refresh()
    {
        // Replacing the former fetch cancels its token, which ends its retries even if no host is
        // configured now.
        fetch.Disposable = null;
        if (string.IsNullOrEmpty(server.Host))
            return;

        var cancellation = new CancellationDisposable();
        fetch.Disposable = cancellation;
        Fetch(server.Host, server.Port, cancellation.Token).Forget();
    }

    public void SetTime(DateTime time)
    {
        Time.UtcNow = time;
        timeSynced.OnNext(Unit.Default);
    }

    public float GetSystemUptime() => TimeStatic.RealtimeSinceStartup;

    public void Dispose() => disposables.Dispose();

    void Hear(DatedAnswer answer)
    {
        var now = Date;
        // With an answer dated 12:00:00, asked for 0.2 s ago and just received, a clock at
        // 12:00:05 goes back to 12:00:01.2, while one at 12:00:01 agrees and is left alone.
        var corrected = answer.Correct(now);
        if (!IsServerTime && corrected != now)
            SetTime(corrected);
    }

    void UseServer(TimeServer configured)
    {
        server = configured;
        IsServerTime = false;
        Refresh();
    }

    async Task Fetch(string host, int port, CancellationToken token)
    {
        while (!await TryFetch(host, port, token))
            await Wait.For(FailRetryDelay, token);
    }

    async Task<bool> TryFetch(string host, int port, CancellationToken token)
    {
        var failure = "Failed to fetch network time";
        try
        {
            GameLogger.Info("Fetching the network time...");
            // The query blocks and takes no token, so it runs on a worker, and the check below
            // drops an answer that comes after cancellation.
            var time = await Worker.Run(() => SntpClient.Query(host, port));
            await MainThread.Switch();
            token.ThrowIfCancellationRequested();

            failure = "Failed to set network time";
            IsServerTime = true;
            SetTime(time);
            return true;
        }
        catch (Exception e)
        {
            // Cancellation has to leave as an exception: returning false would log a failure and
            // send the loop round again.
            token.ThrowIfCancellationRequested();
            GameLogger.Exception(new InvalidOperationException(failure, e));
            return false;
        }
    }

    /// <summary>
    /// Being a record, it compares by value, so the same host and port arriving again do not
    /// restart the fetch.
    /// </summary>
    sealed record TimeServer
    {
        [JsonProperty("host")]
        public string? Host { get; init; }

        [JsonProperty("port")]
        public int Port { get; init; } = 123;
    }
}
