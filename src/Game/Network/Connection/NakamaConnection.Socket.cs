/*
 * Opens, watches and closes the realtime socket to the game server. Connect makes one through
 * OpenSocket, and its events lead to OnSocketConnected and OnSocketClosed, which attach and detach
 * the handlers and set the connected property. Each change of that property restarts the
 * heartbeat, which abandons a socket that is still open but no longer answered. Drop clears the
 * current socket and leaves the state alone if another has taken its place. Once the lifetime is
 * cancelled, the socket's events are ignored.
 */
using System.Globalization;
using System.Net.WebSockets;
using Nakama;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    const int SocketTimeoutSeconds = 10;

    // The library drops a longer message without a word, and a rejoin brings a whole match's patches in one: about
    // a quarter of a megabyte. It sets all of this aside at once.
    const int MaxMessageBytes = 4 * 1024 * 1024;

    /// <summary>
    /// Set before the connection is made, so a socket found here may still be connecting; the
    /// connected property tells when it is open.
    /// </summary>
    readonly ReactiveProperty<ISocket?> socket = new(null);
    readonly ReactiveProperty<bool> connected = new(false);
    /// <summary>
    /// The wish rather than the state: Connect sets it once the socket is open, and losing the
    /// socket leaves it true.
    /// </summary>
    readonly ReactiveProperty<bool> shouldBeConnected = new(false);
    /// <summary>
    /// Assigning a new disposable disposes the old one, so at most one heartbeat watch is current.
    /// </summary>
    readonly SerialDisposable heartbeat = new();
    DateTime? lastConnectionTime;
    DateTime? lastDisconnectionTime;
    int reconnectionCount;

    public IObservable<bool> Connected => connected;

    public async Task Connect()
    {
        if (session.Value is not { } current)
        {
            GameLogger.Error("No client or session");
            throw new NotAuthenticated();
        }

        if (socket.Value is { IsConnected: true } or { IsConnecting: true })
        {
            GameLogger.Warning("Socket is already connected or connecting...");
            // If the other caller's attempt fails, the socket is null or no longer connecting, so
            // the wait ends and this caller opens its own below. With an open socket the wait ends
            // at once.
            await Wait.While(() => socket.Value is { IsConnected: false, IsConnecting: true }, lifetime.Token);
        }

        if (socket.Value is not { IsConnected: true })
            await OpenSocket(current);

        GameLogger.Info(
            $"Session of {current.Username} ({current.UserId}) expires at {current.ExpireTime}, its refresh at {current.RefreshExpireTime}"
        );
        GameLogger.Info($"Socket open to {Server}");
        shouldBeConnected.Value = true;
        CrashReportUtils.SetMetadata("nakama_user_id", current.UserId);
    }

    /// <summary>Connects, and gives false if the server refuses or nobody is signed in.</summary>
    public async Task<bool> TryConnect()
    {
        try
        {
            await Connect();
        }
        catch (NotAuthenticated)
        {
            return false;
        }
        catch (ApiResponseException e)
        {
            GameLogger.Exception(Utils.ConvertApiResponseException(e));
            return false;
        }

        if (errorService.DoesNameResolutionFailureErrorsExist())
            errorService.DismissAllNameResolutionErrors(includingCurrent: false);
        return true;
    }

    /// <summary>Closes the socket. Reconnection stays armed.</summary>
    public async Task Disconnect()
    {
        if (socket.Value is not { } open)
            return;

        await Close(open);
        // The Closed event may already have dropped this socket. A second Drop changes nothing, as
        // the handlers are gone and the socket is no longer the current one.
        Drop(open);
    }

    void WatchSocket()
    {
        heartbeat.AddTo(disposables);
        connected.ObserveOnMainThread().Subscribe(_ => ListenToHeartbeat()).AddTo(disposables);
        connected.ObserveOnMainThread().Subscribe(RecordConnection).AddTo(disposables);
        CrashReportUtils
            .TrackMetadata("time_since_connection", () => SecondsSince(lastConnectionTime))
            .AddTo(disposables);
        CrashReportUtils
            .TrackMetadata("time_since_disconnection", () => SecondsSince(lastDisconnectionTime))
            .AddTo(disposables);
    }

    void ListenToHeartbeat()
    {
        heartbeat.Disposable = null;
        if (socket.Value is not { IsConnected: true } open)
            return;

        var cancellation = new CancellationDisposable();
        heartbeat.Disposable = cancellation;
        AbandonOnceSilent(open, cancellation.Token).SuppressCancellation().Forget();
    }

    async Task AbandonOnceSilent(ISocket open, CancellationToken token)
    {
        await new Heartbeat(() => open.RpcAsync("ping").Answered()).UntilSilent(token);
        GameLogger.Warning("The socket is open, but the server has stopped answering");
        Abandon(open);
    }

    async Task OpenSocket(ISession current)
    {
        ThrowIfDisconnectionIsForced();
        lifetime.Token.ThrowIfCancellationRequested();
        var opening = CreateSocket();
        // Published before connecting, so that a second Connect can see IsConnecting and wait
        // instead of opening another.
        socket.Value = opening;
        try
        {
            // Started without the main thread's context, which the library's receive loop would otherwise keep.
            await Task.Run(() => opening.ConnectAsync(current, appearOnline: true, SocketTimeoutSeconds, "en"))
                .Answered();
        }
        catch
        {
            Drop(opening);
            throw;
        }

        // The event handlers do nothing once the lifetime is cancelled, so a socket that opened
        // meanwhile has to be closed here.
        if (lifetime.IsCancellationRequested)
            await Close(opening);
    }

    ISocket CreateSocket()
    {
        var created = Socket.From(Client, new WebSocketStdlibAdapter(maxMessageReadSize: MaxMessageBytes));
        // Each handler keeps the socket it belongs to, so a late event from an old one is not
        // taken for an event of its successor.
        created.Connected += () => OnSocketConnected(created);
        created.Closed += _ => OnSocketClosed(created);
        created.ReceivedError += error => ReportError(error).Forget();
        return created;
    }

    void OnSocketConnected(ISocket opened)
    {
        if (lifetime.IsCancellationRequested)
            return;

        GameLogger.Info("Socket connected!");
        opened.ReceivedMatchmakerMatched += OnReceivedMatchmakerMatched;
        opened.ReceivedMatchState += receivedMatchState.OnNext;
        opened.ReceivedMatchPresence += OnReceivedMatchPresence;
        opened.ReceivedStreamState += OnReceivedStreamState;
        opened.ReceivedNotification += OnReceivedNotification;
        UpdateNotificationList().Forget();
        // Set last, so that whoever reacts to it finds the handlers already attached.
        connected.Value = true;
    }

    void OnSocketClosed(ISocket closed)
    {
        if (lifetime.IsCancellationRequested)
            return;

        GameLogger.Info("Socket closed!");
        Drop(closed);
    }

    void Drop(ISocket dead)
    {
        // Removing a handler that was never added does nothing, so a socket that failed to open
        // can come here too.
        dead.ReceivedMatchmakerMatched -= OnReceivedMatchmakerMatched;
        dead.ReceivedMatchState -= receivedMatchState.OnNext;
        dead.ReceivedMatchPresence -= OnReceivedMatchPresence;
        dead.ReceivedStreamState -= OnReceivedStreamState;
        dead.ReceivedNotification -= OnReceivedNotification;

        // An old socket may report its end after its successor has opened.
        if (socket.Value != dead)
            return;

        // Cleared before connected changes, so that its observers do not find the dead socket.
        socket.Value = null;
        connected.Value = false;
    }

    /// <summary>Gives up a socket that may never hear of its own end. Reconnection follows.</summary>
    void Abandon(ISocket dead)
    {
        // Dropped first, so that the current socket is cleared without waiting for Close to
        // finish.
        Drop(dead);
        Close(dead).Forget();
    }

    static async Task Close(ISocket open)
    {
        try
        {
            await Task.Run(open.CloseAsync).Answered();
        }
        catch (Exception e) when (e is WebSocketException or InvalidOperationException or NoAnswer)
        {
            GameLogger.Debug($"The socket was gone before it could be closed: {e.Message}");
        }
    }

    async Task ReportError(Exception error)
    {
        if (lifetime.IsCancellationRequested)
            return;

        await MainThread.Switch();
        GameLogger.Exception(new SocketException(error));
    }

    ISocket RequireSocket(string code, string message)
    {
        // A socket that is still connecting is returned as well; only a missing one throws.
        if (socket.Value is { } open)
            return open;

        UpdateInternetReachability();
        throw new NoSocketException(code, message);
    }

    void RecordConnection(bool isConnected)
    {
        CrashReportUtils.SetMetadata("connected", isConnected.ToString());
        lastConnectionTime = isConnected ? Time.UtcNow : null;
        lastDisconnectionTime = isConnected ? null : Time.UtcNow;
        // The first connection counts too: it is reported as 1, and the first reconnection as 2.
        if (isConnected)
            CrashReportUtils.SetMetadata(
                "reconnection_count",
                (++reconnectionCount).ToString(CultureInfo.InvariantCulture)
            );
    }

    /// <summary>
    /// Without a time the subtraction gives null, which becomes the text "null". A time 90 seconds
    /// ago gives about "90", with a point for the decimals whatever the player's culture.
    /// </summary>
    static string SecondsSince(DateTime? time) =>
        (Time.UtcNow - time)?.TotalSeconds.ToString(CultureInfo.InvariantCulture) ?? "null";
}
