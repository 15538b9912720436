using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Harness;

/// <summary>How a <see cref="TestGame"/> differs from a new player's first start.</summary>
public sealed record GameSetup
{
    public bool Debug { get; init; }
    public bool Tutorial { get; init; }

    /// <summary>Makes matches against the computer repeatable.</summary>
    public int? Seed { get; init; } = 1;

    /// <summary>A developer's scene to open in place of the game.</summary>
    public string? Scene { get; init; }

    /// <summary>Live-operations flags that replace the server's own.</summary>
    public IReadOnlyDictionary<string, string> Flags { get; init; } = new Dictionary<string, string>();

    /// <summary>JSON documents merged over the shipped configuration.</summary>
    public IReadOnlyList<string> ConfigOverrides { get; init; } = [];

    /// <summary>Binds, on every start, what another platform's build would add to the entry scene.</summary>
    public Action<Bindings>? Services { get; init; }

    /// <summary>Puts a <see cref="TestEngine.Line"/> between the game and its server, for the test to spoil.</summary>
    public bool Line { get; init; }

    /// <summary>Changes the options of the server's first start.</summary>
    public Func<ServerOptions, ServerOptions>? Server { get; init; }
}

/// <summary>The whole game, headless, with its real scenes and a real local server of its own that keeps the game's time.</summary>
public sealed partial class TestGame : TestEngine
{
    const double SettleSeconds = 0.5;
    const string NewPlayer = "New player";

    readonly TempFolder serverFolder = new();
    ServerOptions serverOptions;
    VelkServer? server;

    /// <summary>Boots the game on an empty data folder. No frame has run yet.</summary>
    public TestGame(GameSetup? setup = null)
        : base([], dataPath: null)
    {
        setup ??= new();
        serverOptions = new()
        {
            DataFolder = serverFolder.Path,
            Port = 0,
            Clock = Clock,
            Tutorial = setup.Tutorial,
            TrainingSeed = setup.Seed,
            Flags = setup.Flags,
            ReportFault = EngineLog.Exception,
        };
        OrDispose(() =>
        {
            StartServer(setup.Server);
            Line = setup.Line ? new(() => serverOptions.Port, Clock) : null;

            // Pictures are fetched at any time, and fail with the line. So does what is on its way when the test ends.
            if (Line is not null)
            {
                ExpectError(nameof(AssetDownloadException));
                ExpectError("given up before it brought an answer");
            }
            var shipped = SceneCatalogue.With(
                new()
                {
                    LocalPort = Line?.Port ?? Server.Port,
                    Debug = setup.Debug,
                    Scene = setup.Scene,
                    ConfigOverrides = setup.ConfigOverrides,
                }
            );
            Scenes = [.. shipped.Select(scene => scene.SharesServices ? Extend(scene, setup.Services) : scene)];
            Restart();
        });
    }

    public VelkServer Server => server ?? throw new InvalidOperationException("The server is stopped.");

    public string ServerDataPath => serverFolder.Path;

    /// <summary>The path of the current route; empty until the first is pushed.</summary>
    public string Route =>
        Application
            .Scenes.Services?.Resolve<INavigationService>()
            .GetHistory(out var index)
            .ElementAtOrDefault(index)
            ?.AbsolutePath
        ?? "";

    /// <summary>A new player who has just arrived in the hub.</summary>
    public static TestGame AtHub(GameSetup? setup = null)
    {
        var game = new TestGame(setup);
        game.OrDispose(game.ReachHub);
        return game;
    }

    /// <summary>
    /// Allows for what is logged once the player's account is deleted: what was on its way is refused, a renewal finds nobody,
    /// and until the game starts over, nobody is signed in.
    /// </summary>
    public void ExpectDeletion()
    {
        ExpectError("Restarting game for account_deleted");
        ExpectError("Auth token invalid");
        ExpectError("User account not found");
        ExpectError(nameof(NotAuthenticated));
    }

    /// <summary>Waits until the route's screen has loaded and moved in.</summary>
    public void UntilRoute(string path, double seconds = 30)
    {
        Until(() => Route == path && !Get<ISceneNavigator>().IsBusy, seconds, $"the route {path}");
        Advance(SettleSeconds);
    }

    /// <summary>Goes straight to a route, for tests that are not about the way there.</summary>
    public void Open(string path, Parameters? parameters = null)
    {
        Get<INavigationService>().PushState(path, parameters);
        Step(2);
        UntilRoute(path);
    }

    /// <summary>Quits, starts again on the same data, and waits for the hub.</summary>
    public void RestartToHub()
    {
        Restart();
        ReachHub();
    }

    /// <summary>Drops the socket from the server's side, as a failing network would, and returns once the game knows.</summary>
    public void CutSocket() => Lose(() => Server.Backend.Database.Transact(Server.Backend.Connections.CloseAll));

    /// <summary>Ends every connection of the <see cref="TestEngine.Line"/>, and returns once the game knows.</summary>
    public void CutLine() => Lose(Line!.Cut);

    /// <summary>Sees the loss even if the game has its next connection within the same frame.</summary>
    void Lose(Action cut)
    {
        var loss = Get<INakamaConnection>().Connected.Where(connected => !connected).FirstValue();
        cut();
        Run(loss);
    }

    /// <summary>Answers a procedure in the server's place, on its thread. The argument gives the server's own answer.</summary>
    public void Intercept(string procedure, Func<Func<object?>, object?> answer) =>
        Server.Backend.Database.Transact(() => Server.Backend.Procedures.Intercept(procedure, answer));

    public void StopServer()
    {
        server?.Dispose();
        server = null;
    }

    /// <summary>Stops the server, and has the next one start without the running matches, as one with other rules does.</summary>
    public void StopServerAndMatches()
    {
        Server.Backend.Database.Execute("DELETE FROM matches");
        StopServer();
    }

    /// <summary>Starts the server, on the same port and data if it has run before.</summary>
    public void StartServer(Func<ServerOptions, ServerOptions>? change = null)
    {
        server = VelkServer.Start(change?.Invoke(serverOptions) ?? serverOptions).GetAwaiter().GetResult();
        serverOptions = serverOptions with { Port = server.Port };
    }

    protected override string Describe() =>
        $"\nRoute: {Route}\nOn screen: {string.Join(" | ", Sight.VisibleTexts())}\nSee {Screenshot("stuck")}{base.Describe()}";

    protected override void Release()
    {
        base.Release();
        StopServer();
        serverFolder.Dispose();
    }

    static SceneTemplate Extend(SceneTemplate template, Action<Bindings>? install) =>
        template with
        {
            Compose = scene =>
            {
                template.Compose(scene);
                install?.Invoke(scene.Bindings);
            },
        };

    /// <summary>Goes through the start screen, as a new player if it asks.</summary>
    public void ReachHub()
    {
        SignIn();
        UntilRoute(Routes.Frontend, seconds: 60);
    }

    /// <summary>Presses the start screen's button if the device has no account.</summary>
    public void SignIn()
    {
        Until(
            () => Route is not ("" or Routes.Init) || CanClick(NewPlayer),
            seconds: 60,
            "the end of the start-up checks"
        );
        if (Route == Routes.Init)
            Click(NewPlayer);
    }
}
