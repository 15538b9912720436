using System.Net.WebSockets;
using Nakama;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The realtime socket to the game server, and whatever it delivers. Each connect may open another one.</summary>
sealed class RealtimeSocket(ServerCluster cluster, ServerProbe probe, InternetAvailability internet) : IDisposable
{
    const int TimeoutSeconds = 10;

    // The library drops a longer message without a word, and a rejoin brings a whole match's patches in one: about
    // a quarter of a megabyte. It sets all of this aside at once.
    const int MaxMessageBytes = 1024 * 1024;

    readonly ReactiveProperty<bool> connected = new(false);
    readonly ReactiveProperty<bool> answered = new(true);
    readonly BehaviorSubject<IMatchState?> matchStates = new(null);
    readonly Subject<IMatchPresenceEvent> matchPresences = new();
    readonly Subject<IMatchmakerMatched> matchmakerMatches = new();
    readonly Subject<IStreamState> streamStates = new();
    readonly Subject<IApiNotification> notifications = new();
    readonly CompositeDisposable disposables = [];
    readonly CancellationDisposable lifetime = new();
    readonly SerialDisposable heartbeat = new();

    public IReadOnlyReactiveProperty<bool> Connected => connected;

    /// <summary>Whether there is a socket, and the server at its other end.</summary>
    public IObservable<bool> Alive => connected.CombineLatest(answered, (isOpen, isAnswered) => isOpen && isAnswered);
    public IObservable<IMatchState?> MatchStates => matchStates;
    public IObservable<IMatchPresenceEvent> MatchPresences => matchPresences;
    public IObservable<IMatchmakerMatched> MatchmakerMatches => matchmakerMatches;
    public IObservable<IStreamState> StreamStates => streamStates;
    public IObservable<IApiNotification> Notifications => notifications;

    /// <summary>Whether a lost connection is to be brought back.</summary>
    public ReactiveProperty<bool> ShouldBeConnected { get; } = new(false);

    public ISocket? Current { get; private set; }

    /// <summary>Cancelled when the game lets go of its connection.</summary>
    public CancellationToken Lifetime => lifetime.Token;

    /// <summary>The socket for a request, which fails with these words when there is none.</summary>
    public ISocket Require(string code, string message)
    {
        if (Current is { } open)
            return open;

        internet.Update();
        throw new NoSocketException(code, message);
    }

    public async Task Connect(IClient client, ISession session)
    {
        if (Current is { IsConnected: true } or { IsConnecting: true })
        {
            GameLogger.Warning("Socket is already connected or connecting...");
            await Wait.While(() => Current is { IsConnected: false, IsConnecting: true }, Lifetime);
        }

        if (Current is not { IsConnected: true })
            await Open(client, session);

        GameLogger.Info(
            $"Session of {session.Username} ({session.UserId}) expires at {session.ExpireTime}, its refresh at {session.RefreshExpireTime}"
        );
        GameLogger.Info($"Socket open to {cluster.Settings}");
        ShouldBeConnected.Value = true;
        CrashReportUtils.SetMetadata("nakama_user_id", session.UserId);
    }

    /// <summary>Closes the socket. Reconnection stays armed.</summary>
    public async Task Disconnect()
    {
        if (Current is not { } open)
            return;

        Drop(open);
        await Close(open);
    }

    /// <summary>Closes the socket, and leaves it so.</summary>
    public Task DisconnectForGood()
    {
        ShouldBeConnected.Value = false;
        return Disconnect();
    }

    /// <summary>Gives up a socket that may never hear of its own end. Reconnection follows.</summary>
    public void Abandon(ISocket dead)
    {
        Drop(dead);
        Close(dead).Forget();
    }

    public void Dispose()
    {
        disposables.Dispose();
        lifetime.Dispose();
        if (Current is { } open)
            Close(open).Forget();
    }

    [Inject]
    void Initialise()
    {
        heartbeat.AddTo(disposables);
        connected.ObserveOnMainThread().Subscribe(_ => ListenToHeartbeat()).AddTo(disposables);
        new ConnectionReport(connected).AddTo(disposables);
    }

    void ListenToHeartbeat()
    {
        heartbeat.Disposable = null;
        if (Current is not { IsConnected: true } open)
            return;

        answered.Value = true;
        var cancellation = new CancellationDisposable();
        heartbeat.Disposable = cancellation;
        AbandonOnceSilent(open, cancellation.Token).SuppressCancellation().Forget();
    }

    async Task AbandonOnceSilent(ISocket open, CancellationToken token)
    {
        await new Heartbeat(() => Ping(open), probe.IsAnswered, answered).UntilSilent(token);
        GameLogger.Warning("The socket is open, but the server has stopped answering");
        KeptConnections.Instance.GiveUp();
        Abandon(open);
    }

    static async Task Ping(ISocket open)
    {
        try
        {
            await open.RpcAsync("ping").Answered();
        }
        catch (WebSocketException refusal) when (open.IsConnected)
        {
            // An error is an answer too.
            GameLogger.Debug($"The server refused a heartbeat: {refusal.Message}");
        }
    }

    async Task Open(IClient client, ISession session)
    {
        FakeDisconnection.ThrowIfForced();
        Lifetime.ThrowIfCancellationRequested();
        var opening = Create(client);
        Current = opening;
        try
        {
            // Started without the main thread's context, which the library's receive loop would otherwise keep.
            await Task.Run(() => opening.ConnectAsync(session, appearOnline: true, TimeoutSeconds, "en")).Answered();
        }
        catch
        {
            Drop(opening);
            throw;
        }

        if (lifetime.IsDisposed)
            await Close(opening);
    }

    ISocket Create(IClient client)
    {
        var created = Socket.From(client, new WebSocketStdlibAdapter(maxMessageReadSize: MaxMessageBytes));
        created.Connected += () => OnConnected(created);
        created.Closed += _ => OnClosed(created);
        created.ReceivedError += error => ReportError(created, error).Forget();
        return created;
    }

    void OnConnected(ISocket opened)
    {
        if (lifetime.IsDisposed)
            return;

        GameLogger.Info("Socket connected!");
        opened.ReceivedMatchmakerMatched += matchmakerMatches.OnNext;
        opened.ReceivedMatchState += matchStates.OnNext;
        opened.ReceivedMatchPresence += matchPresences.OnNext;
        opened.ReceivedStreamState += streamStates.OnNext;
        opened.ReceivedNotification += notifications.OnNext;
        connected.Value = true;
    }

    void OnClosed(ISocket closed)
    {
        if (lifetime.IsDisposed)
            return;

        GameLogger.Info("Socket closed!");
        Drop(closed);
    }

    void Drop(ISocket dead)
    {
        dead.ReceivedMatchmakerMatched -= matchmakerMatches.OnNext;
        dead.ReceivedMatchState -= matchStates.OnNext;
        dead.ReceivedMatchPresence -= matchPresences.OnNext;
        dead.ReceivedStreamState -= streamStates.OnNext;
        dead.ReceivedNotification -= notifications.OnNext;

        // An old socket may report its end after its successor has opened.
        if (Current != dead)
            return;

        Current = null;
        connected.Value = false;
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

    async Task ReportError(ISocket failed, Exception error)
    {
        // One that has been given up may fail as it closes.
        if (lifetime.IsDisposed || Current != failed)
            return;

        await MainThread.Switch();
        GameLogger.Exception(new SocketException(error));
    }
}
