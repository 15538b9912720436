using Games.Quillmoor.Config;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The real time since start-up, copied every frame so that any thread may read it.</summary>
public static class TimeStatic
{
    public static float RealtimeSinceStartup { get; internal set; }
}

/// <summary>Counts on from the last answer of the configured time server or, with none, from the device's clock.</summary>
public sealed class NetworkTimeService : INetworkTimeService
{
    static readonly TimeSpan RefreshInterval = TimeSpan.FromMinutes(5);
    static readonly TimeSpan FailRetryDelay = TimeSpan.FromSeconds(20);

    readonly BehaviorSubject<Unit> timeSynced = new(Unit.Default);
    readonly CompositeDisposable disposables = [];
    readonly SerialDisposable fetch = new();
    TimeServer server = new();
    Reading reading = new(default, 0);

    public DateTime Date => reading.At(TimeStatic.RealtimeSinceStartup);
    public bool IsServerTime { get; private set; }
    public IObservable<Unit> TimeSynced => timeSynced;

    [Inject]
    void Initialise(IConfigService configService)
    {
        SetTime(Time.UtcNow);
        fetch.AddTo(disposables);
        Streams.EveryFrame().Subscribe(_ => CopyUptime()).AddTo(disposables);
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
        if (startTime > now)
            return TimedInteractionState.Starting;
        if (startTime is null && endTime is null)
            return TimedInteractionState.None;
        return endTime > now ? TimedInteractionState.Ongoing : TimedInteractionState.Ended;
    }

    public void Refresh()
    {
        IsServerTime = false;
        if (string.IsNullOrEmpty(server.Host))
        {
            fetch.Disposable = null;
            SetTime(Time.UtcNow);
            return;
        }

        var cancellation = new CancellationDisposable();
        var token = cancellation.Token;
        fetch.Disposable = cancellation;
        Fetch(server.Host, server.Port, token).Forget();
    }

    public void SetTime(DateTime time)
    {
        CopyUptime();
        reading = new Reading(time, TimeStatic.RealtimeSinceStartup);
        timeSynced.OnNext(Unit.Default);
    }

    public float GetSystemUptime() => TimeStatic.RealtimeSinceStartup;

    public void Dispose() => disposables.Dispose();

    static void CopyUptime() => TimeStatic.RealtimeSinceStartup = Time.RealNow;

    void UseServer(TimeServer configured)
    {
        server = configured;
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
            token.ThrowIfCancellationRequested();
            GameLogger.Exception(new InvalidOperationException(failure, e));
            return false;
        }
    }

    /// <summary>What the clock said at one moment. Replaced whole, so that another thread never sees half of it.</summary>
    sealed record Reading(DateTime Date, float Uptime)
    {
        public DateTime At(float uptime) => Date.AddSeconds(uptime - Uptime);
    }

    sealed record TimeServer
    {
        [JsonProperty("host")]
        public string? Host { get; init; }

        [JsonProperty("port")]
        public int Port { get; init; } = 123;
    }
}
