/*
 * Puts a real connection and match session on a test engine and joins them to a local server, with
 * stubs for the services around them. The constructor starts the server first, because the
 * engine's bindings need its port, and prepares the stub answers before the engine exists. Tests
 * then call SignIn or JoinMatch, disturb the connection with DropSocket or change the server
 * through OnServer, and read the outcome from the properties. ForceDisconnection is static state
 * shared by all clients, so it has to be reset when a client is disposed.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.Scenes.Screens;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>The connection and the match session, with no screens, against a real local server.</summary>
sealed class OnlineClient : IDisposable
{
    readonly TempFolder serverData = new();

    /// <summary>
    /// With scriptedMatches the backend hands its matches to Match, where tests steer and count
    /// joins; without it the backend keeps its own. With overLine the client connects to the port
    /// of a Line placed before the server.
    /// </summary>
    public OnlineClient(bool scriptedMatches = true, string storedCluster = "local", bool overLine = false)
    {
        // Port 0 lets the system pick a free port, and waiting for the result makes that port
        // known to the code below. The proof check refuses the text "false" and accepts any other
        // proof as its own result, so "abc" yields "abc".
        Server = VelkServer
            .Start(
                new ServerOptions
                {
                    DataFolder = serverData.Path,
                    Port = 0,
                    Clock = ServerClock,
                    VerifyPlatformProof = (_, proof) => proof == "false" ? null : proof,
                }
            )
            .Result;
        if (scriptedMatches)
            Server.Backend.Matches = Match;

        var line = overLine ? new Line(() => Server.Port, ServerClock) : null;
        // Matchmaking and the current route both follow Searching, so one OnNext puts the two in
        // step: true means a running search and the route app:/matchmaking.
        Stub.For(Matchmaking).Answer("Matchmaking", _ => Searching);
        Stub.For(Navigation)
            .Answer(
                "GetCurrentHistoryState",
                _ => new HistoryState(new(Searching.Value ? "app:/matchmaking" : "app:/"))
            );
        Stub.For(Settings).Answer("QualityPreset", _ => new ReactiveProperty<int>());
        Stub.For(Notifications).Answer("PushNotificationTokenChanged", _ => Observable.Return("push-token"));
        Engine = new TestEngine(bindings => Install(bindings, line?.Port ?? Server.Port, storedCluster))
        {
            Line = line,
        };
        Engine.Add(Overlay);
        Connection = Engine.Get<NakamaConnection>();
        Session = Engine.Get<IMatchService>();
        // Subscribed before any sign-in, so IsConnected follows the connection from its first
        // change.
        Connection.Connected.Subscribe(connected => IsConnected = connected);
    }

    public VelkServer Server { get; }
    public ManualClock ServerClock { get; } = new();
    public ScriptedMatch Match { get; } = new();
    public TestEngine Engine { get; }
    public NakamaConnection Connection { get; }
    public IMatchService Session { get; }
    public PendingErrors Errors { get; } = new();
    public INavigationService Navigation { get; } = Stub.Of<INavigationService>();
    public IFtueService Tutorial { get; } = Stub.Of<IFtueService>();
    public IMatchmakingService Matchmaking { get; } = Stub.Of<IMatchmakingService>();
    public INotificationsService Notifications { get; } = Stub.Of<INotificationsService>();
    public ISettingsService Settings { get; } = Stub.Of<ISettingsService>();
    public BehaviorSubject<bool> Searching { get; } = new(false);
    public ConnectionStatusScreenViewModel Overlay { get; } = ConnectionScreens.Reconnecting.Build();
    public bool IsConnected { get; private set; }
    /// <summary>
    /// Needs a session, so it can be read only after SignIn or JoinMatch.
    /// </summary>
    public string UserId => Connection.GetSession()!.UserId;
    /// <summary>
    /// Lists the pushed routes in the order of the calls, which lets tests check both where the
    /// player was sent and that nothing else followed.
    /// </summary>
    public IEnumerable<string> Routes => Stub.For(Navigation).CallsTo("PushState").Select(call => (string)call[0]!);

    public OnlineClient SignIn()
    {
        Engine.Run(Connection.AuthenticateWithDevice(create: true));
        Engine.Step(3);
        return this;
    }

    /// <summary>
    /// Signs in by itself, so a test calls this or SignIn, not both. The wait for the team ensures
    /// that the session has taken in the match, not merely that the join was accepted.
    /// </summary>
    public OnlineClient JoinMatch()
    {
        Engine.Run(SignIn().Connection.JoinMatchWithId(ScriptedMatch.Id));
        Engine.Until(() => Session.GetUserTeam() == ScriptedMatch.PlayerTeam);
        return this;
    }

    /// <summary>Has the server hang up. With <paramref name="stayDown"/>, reconnecting fails until <see cref="RestoreNetwork"/>.</summary>
    public void DropSocket(bool stayDown = false)
    {
        // Set before the sockets close, so that the first attempt to reconnect already meets it.
        // The default of false also lifts a hold left by an earlier call.
        NakamaConnection.ForceDisconnection.Value = stayDown;
        // Starts listening before the hang-up, so the loss cannot be missed.
        var losses = Connection.Connected.Where(connected => !connected).FirstValue();
        Server.Backend.Connections.CloseAll();
        Engine.Run(losses);
    }

    public static void RestoreNetwork() => NakamaConnection.ForceDisconnection.Value = false;

    /// <summary>Returns once all that either side has sent so far has been handled by the other.</summary>
    public void Settle()
    {
        // The ping has to use the socket: its answer then comes behind the messages sent earlier
        // on the same connection. The steps afterwards let the engine deal with what arrived.
        Engine.Run(Connection.Ping(useSocket: true));
        Engine.Step(5);
    }

    /// <summary>
    /// Runs the changes in one database transaction.
    /// </summary>
    public void OnServer(Action<Backend> arrange) => Server.Backend.Database.Transact(() => arrange(Server.Backend));

    public void Dispose()
    {
        // The switch would outlive this client and keep the next test's client from connecting.
        RestoreNetwork();
        // The engine goes first, then the server it talks to, and last the folder that holds the
        // server's data. The usings keep that order even if an earlier step throws.
        using (serverData)
        using (Server)
            Engine.Dispose();
    }

    void Install(Bindings bindings, int port, string storedCluster)
    {
        bindings.BindCluster(port, storedCluster);
        bindings.Instance<IErrorService>(Errors);
        bindings.Instance(Navigation);
        bindings.Instance(Tutorial);
        bindings.Instance(Matchmaking);
        bindings.Instance(Notifications);
        bindings.Instance(Settings);
        bindings.Instance(Stub.Of<IFirebaseService>());
        bindings.Instance(Stub.Of<IAnalyticService>());
        bindings.Instance(Stub.Of<ILoadingSpinnerOverlay>());
        bindings.Single<ServerChanges>();
        // The overlay given to the installer is the one that tests read, so its visibility shows
        // what the connection code decided.
        bindings.Install(new NetworkInstaller(ConnectionScreens.Settings(Overlay)));
        bindings.Install(new MatchSessionInstaller(ComputerEmotes.Rules));
    }
}
