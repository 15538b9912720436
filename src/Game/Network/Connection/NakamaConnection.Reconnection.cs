/*
 * Restores a lost connection, and restarts the game if that takes too long. WatchForLostConnection
 * reports a loss when the connection should be up but is not, and SetReconnecting starts an
 * attempt or cancels the running one. ReconnectOrRestart puts a time limit on Reconnect, which
 * repeats TryReconnectOnce until connected is true. attemptingReconnect keeps two attempts from
 * overlapping.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    const int ReconnectRetrySeconds = 3;
    static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(5);

    /// <summary>
    /// No ping is sent: this turns true at an interval tick that finds the connection lost and a
    /// cluster selected.
    /// </summary>
    readonly ReactiveProperty<bool> lastPingSuccessful = new(false);
    /// <summary>
    /// Assigning a new value disposes the old one, which is how a running attempt gets cancelled.
    /// </summary>
    readonly SerialDisposable reconnection = new();
    bool attemptingReconnect;
    bool blockReconnection;
    int blockReconnectionSeconds;

    void WatchForLostConnection()
    {
        var lost = connected.CombineLatest(shouldBeConnected, (isConnected, shouldBe) => shouldBe && !isConnected);

        // An echo request needs privileges on a desktop, and each attempt finds out soon enough whether the host is there.
        Streams
            .Interval(PingInterval)
            .CombineLatest(lost, (_, isLost) => isLost)
            .Where(isLost => isLost)
            .ObserveOnMainThread()
            .Subscribe(_ => lastPingSuccessful.Value = serverSettings is not null)
            .AddTo(disposables);

        // If no tick has set lastPingSuccessful yet, reconnecting waits for the next one, up to
        // about five seconds; if it is already true, a loss starts an attempt at once.
        lost.ObserveOnMainThread()
            .CombineLatest(lastPingSuccessful, (isLost, hostIsKnown) => isLost && hostIsKnown)
            .DistinctUntilChanged()
            .Subscribe(SetReconnecting)
            .AddTo(disposables);
    }

    void SetReconnecting(bool reconnecting)
    {
        // Cancels the previous attempt, both when the connection is back and before a new attempt
        // begins.
        reconnection.Disposable = null;
        if (!reconnecting)
            return;

        var cancellation = new CancellationDisposable();
        reconnection.Disposable = cancellation;
        ReconnectOrRestart(cancellation).Forget();
    }

    async Task ReconnectOrRestart(CancellationDisposable cancellation)
    {
        try
        {
            // The blocked seconds are added to the limit because Reconnect may spend them waiting
            // before its first try.
            await Reconnect(cancellation.Token)
                .Timeout(TimeSpan.FromSeconds(blockReconnectionSeconds + Consts.Reconnect.TimeoutSeconds));
        }
        catch (Exception e) when (!cancellation.IsDisposed)
        {
            // The timeout only stops the waiting, so the loop has to be cancelled as well, or it
            // would go on reconnecting behind the report. An attempt cancelled from outside skips
            // this block and is not reported.
            cancellation.Dispose();
            Report(
                new ClientException("failed_reconnect", "failed to reconnect to servers", e),
                () => GameUtils.RestartGame("failed_reconnect")
            );
        }
    }

    async Task Reconnect(CancellationToken token)
    {
        // A cancelled attempt may still be finishing its last request.
        await Wait.While(() => attemptingReconnect, token);
        attemptingReconnect = true;
        try
        {
            if (blockReconnection)
                await Wait.Seconds(blockReconnectionSeconds, token);

            while (!connected.Value)
            {
                await TryReconnectOnce(token);
                if (!connected.Value)
                    await Wait.RealSeconds(ReconnectRetrySeconds, token);
            }
        }
        finally
        {
            // Must be reset on every way out, cancellation included, or the next attempt would
            // wait forever above.
            attemptingReconnect = false;
        }
    }

    async Task TryReconnectOnce(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        try
        {
            // The old socket goes first, so the new connection does not run beside it.
            await Disconnect().ConvertExceptions();
            // Without a session there is nothing to refresh, so the player is signed in anew.
            await (session.Value is null ? Reauthenticate() : RefreshSession()).ConvertExceptions();
            // Checked again because signing in takes time, and a cancelled attempt should not open
            // a connection.
            token.ThrowIfCancellationRequested();
            await Connect().ConvertExceptions();
        }
        catch (InvalidRefreshToken e)
        {
            // Routine after a long pause: sign in again, which also connects, without telling the player.
            if (!await TryReauthenticate())
                GameLogger.Exception(e);
        }
        catch (Exception e)
        {
            // Cancellation has to leave the method; other failures are logged and swallowed, so
            // that the loop in Reconnect tries again after three seconds.
            token.ThrowIfCancellationRequested();
            GameLogger.Warning(
                $"Failed to reconnect: {e.GetType().Name}: {e.Message}: {e.StackTrace} - will try to reconnect again..."
            );
        }
    }
}
