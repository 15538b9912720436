/*
 * Turns a lost connection into one cancellable reconnect attempt at a time. Initialise combines
 * the socket's state with the wish to be connected, and SetReconnecting starts an attempt when
 * both say it is lost and cancels it when they no longer do. The attempt renews the session and
 * connects in a loop, until the socket is open or ReconnectOrRestart runs out of time and restarts
 * the game. Separately, a long enough pause in the background also restarts it.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Brings back a connection that was lost, and starts the game over when that, or the player, takes too long.</summary>
sealed class Reconnection(ServerCluster cluster, RealtimeSocket socket, PlayerSession session) : IDisposable
{
    const int RetrySeconds = 3;
    static readonly TimeSpan ProbeInterval = TimeSpan.FromSeconds(5);
    static readonly TimeSpan BackgroundTimeout = TimeSpan.FromSeconds(Consts.Reconnect.BackgroundTimeoutSeconds);

    [Inject]
    IErrorService errorService = null!;

    /// <summary>
    /// Turns true once a cluster is selected while the connection is lost. No attempt starts before
    /// that.
    /// </summary>
    readonly ReactiveProperty<bool> hostIsKnown = new(false);
    readonly CompositeDisposable disposables = [];
    readonly SerialDisposable attempt = new();
    /// <summary>
    /// Starts at the present, so that a resume with no pause before it isn't measured from the year
    /// 1.
    /// </summary>
    DateTime lastBackgroundedTime = Time.UtcNow;
    /// <summary>
    /// True while a Reconnect loop runs, even a cancelled one, so that two never overlap.
    /// </summary>
    bool isAttempting;
    bool isHeld;

    /// <summary>How long <see cref="DisconnectAndHold"/> keeps the connection down.</summary>
    public int HoldSeconds { get; set; }

    /// <summary>A developer's lost connection.</summary>
    public void DisconnectAndHold()
    {
        if (HoldSeconds > 0)
        {
            // Set before the disconnect below, which may itself start the attempt that reads it.
            isHeld = true;
            Streams.Timer(TimeSpan.FromSeconds(HoldSeconds)).Subscribe(_ => isHeld = false).AddTo(disposables);
        }
        socket.Disconnect().Forget();
    }

    public void Dispose()
    {
        disposables.Dispose();
        attempt.Dispose();
    }

    [Inject]
    void Initialise()
    {
        var lost = socket.Connected.CombineLatest(
            socket.ShouldBeConnected,
            (isConnected, shouldBe) => shouldBe && !isConnected
        );

        // An echo request needs privileges on a desktop, and each attempt finds out soon enough whether the host is there.
        Streams
            .Interval(ProbeInterval)
            .CombineLatest(lost, (_, isLost) => isLost)
            .Where(isLost => isLost)
            .ObserveOnMainThread()
            .Subscribe(_ => hostIsKnown.Value = cluster.IsSelected)
            .AddTo(disposables);

        // Without DistinctUntilChanged, a repeated true would cancel the running attempt and begin
        // another.
        lost.ObserveOnMainThread()
            .CombineLatest(hostIsKnown, (isLost, isKnown) => isLost && isKnown)
            .DistinctUntilChanged()
            .Subscribe(SetReconnecting)
            .AddTo(disposables);

        Application.Current.Paused.Subscribe(CheckBackgroundedTime).AddTo(disposables);
    }

    void CheckBackgroundedTime(bool paused)
    {
        if (paused)
            lastBackgroundedTime = Time.UtcNow;
        else if (Time.UtcNow - lastBackgroundedTime >= BackgroundTimeout)
            GameUtils.RestartGame("background_timeout_reached");
    }

    void SetReconnecting(bool reconnecting)
    {
        // Clearing the slot disposes the previous cancellation, which stops the attempt that holds
        // it.
        attempt.Disposable = null;
        if (!reconnecting)
            return;

        var cancellation = new CancellationDisposable();
        attempt.Disposable = cancellation;
        ReconnectOrRestart(cancellation).Forget();
    }

    async Task ReconnectOrRestart(CancellationDisposable cancellation)
    {
        try
        {
            // The hold is added to the limit so that it doesn't use up the time for reconnecting:
            // a hold of 20 gives 20 seconds more.
            await Reconnect(cancellation.Token)
                .Timeout(TimeSpan.FromSeconds(HoldSeconds + Consts.Reconnect.TimeoutSeconds));
        }
        catch (Exception e) when (!cancellation.IsDisposed)
        {
            // Stops the retry loop, which could otherwise go on after the timeout. An attempt
            // already cancelled from outside never gets here, so it restarts nothing.
            cancellation.Dispose();
            var code = e is AccountNotFound ? "account_deleted" : "failed_reconnect";
            errorService
                .ReportException(new ClientException(code, "failed to reconnect to servers", e))
                .Take(1)
                .Subscribe(_ => GameUtils.RestartGame(code))
                .AddTo(disposables);
        }
    }

    async Task Reconnect(CancellationToken token)
    {
        // A cancelled attempt may still be finishing its last request.
        await Wait.While(() => isAttempting, token);
        // Set after the wait and outside the try: an attempt cancelled while waiting must not
        // clear the flag of the one still running.
        isAttempting = true;
        try
        {
            if (isHeld)
                await Wait.Seconds(HoldSeconds, token);

            while (!socket.Connected.Value)
            {
                await TryReconnectOnce(token);
                if (!socket.Connected.Value)
                    await Wait.RealSeconds(RetrySeconds, token);
            }
        }
        finally
        {
            isAttempting = false;
        }
    }

    async Task TryReconnectOnce(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        try
        {
            // Connect would keep a socket that still looks open, so the old one goes first.
            // Reconnection stays armed.
            await socket.Disconnect().ConvertExceptions();
            // This may fall back on signing in, which connects by itself. Connect then finds the
            // socket open and opens no second one.
            await session.Refresh();
            token.ThrowIfCancellationRequested();
            await session.Connect().ConvertExceptions();
        }
        catch (Exception e) when (e is not AccountNotFound)
        {
            // A cancelled attempt must end here, not be logged and retried. AccountNotFound skips
            // this handler, as trying again would not help.
            token.ThrowIfCancellationRequested();
            GameLogger.Warning(
                $"Failed to reconnect: {e.GetType().Name}: {e.Message}: {e.StackTrace} - will try to reconnect again..."
            );
        }
    }
}
