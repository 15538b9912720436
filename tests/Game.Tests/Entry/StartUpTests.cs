using Games.Quillmoor.Config;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Scenes;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Tests.Entry;

public sealed class StartUpTests
{
    [Fact]
    public void TheSplashShowsTheVersionAndStaysUntilTheStartScreenTakesOver()
    {
        using var game = new UpToInit();

        game.Until(() => game.Application.Scenes.Services is not null);
        game.Run(game.Get<ILocalGameDataService>().Load().FirstValue());
        game.Get<ILocalGameDataService>().SetCluster("local");
        game.UntilShown($"local - v{Device.AppVersion}");
        game.Screenshot("splash");

        game.Until(() => game.Pushed.Count > 0);
        Assert.Equal(["/init", new Parameters { ["ShowLoadingScreen"] = false }], Assert.Single(game.Pushed));
        Assert.Equal(["Entry"], game.Application.Scenes.Loaded.Select(scene => scene.Name));
        Assert.True(game.Shows("Six clans. One seat."));

        game.Application.Scenes.Load(new SceneTemplate("Start", _ => { }));
        game.Step(2);
        Assert.False(game.Shows("Six clans. One seat."));
    }

    [Fact]
    public void TextsThatFailToLoadDoNotKeepTheSplashUp()
    {
        using var game = new UpToInit();
        game.ExpectError("no tables");
        var failure = Task.FromException<IEnumerable<StringTable>>(new IOException("no tables"));
        game.Application.Scenes.SceneLoaded.Subscribe(_ => Localiser.Current.Load(failure));

        game.Until(() => game.Pushed.Count == 1, seconds: 1.5);

        Assert.True(game.HasLogged("no tables"));
    }

    [Fact]
    public void TheHostCanMoveTheLocalClusterAndChooseAnother()
    {
        using var game = UpToInit.Started(
            new()
            {
                LocalPort = 4321,
                Cluster = "far",
                ConfigOverrides = ["{clusters: {far: {host: 'localhost', port: 2}}}"],
            }
        );

        game.Run(game.Get<ILocalGameDataService>().Load().FirstValue());

        var local = ClustersConfiguration.FromConfigService(game.Get<IConfigService>()).Current()!.Clusters!["local"];
        Assert.Equal((4321, 4321, "http://127.0.0.1:4321"), (local.Port, local.SatoriPort, local.UpdatesUrl));
        Assert.Equal(
            "http://localhost:2",
            ClusterUtils.GetClusterHttpAddress(game.Get<IConfigService>(), game.Get<ILocalGameDataService>()).Current()
        );

        game.Get<ILocalGameDataService>().SetCluster("local");
        game.Run(game.Get<ILocalGameDataService>().Save().FirstValue());
        game.Restart();
        game.Until(() => game.Application.Scenes.Services is not null);
        game.Run(game.Get<ILocalGameDataService>().Load().FirstValue());
        Assert.Equal("local", game.Get<ILocalGameDataService>().GetCluster().Current());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheKeyAndTheCornerToggleTheCheatMenuOnlyWhileDebugging(bool debug)
    {
        using var game = UpToInit.Started(new() { Debug = debug });

        game.PressKey(Key.F12);
        game.PressKey(Key.F12);
        game.Advance(0.4);
        Assert.Equal(debug, game.Shows("Close"));

        game.MovePointer(Screen.Size * new Vector2(0.005f, 0.82f));
        game.Press();
        game.Advance(1.8);
        Assert.Equal(debug, game.Shows("Close"));
        game.Advance(3);
        Assert.False(game.Shows("Close"));
    }

    [Fact]
    public void TheRestartCheatRebuildsTheGameAndKeepsTheLastChange()
    {
        using var game = UpToInit.Started(new() { Debug = true });
        game.ExpectError("Restarting game for cheat_action");
        var before = game.Get<ILocalGameDataService>();
        game.Run(before.Load().FirstValue());
        game.PressKey(Key.F12);
        game.UntilShown("Close");
        game.Screenshot("cheat-menu");

        game.OpenCheats("Game");
        game.Screenshot("cheat-menu-game");
        before.DeviceId = "mine";
        game.Click("Restart Game");
        game.Until(() => game.Pushed.Count == 2);

        var after = game.Get<ILocalGameDataService>();
        game.Run(after.Load().FirstValue());
        Assert.NotSame(before, after);
        Assert.Equal("mine", after.DeviceId);
    }

    [Fact]
    public void EveryCheatPanelCanBeDrawn()
    {
        using var game = UpToInit.Started(new() { Debug = true });
        var actions = CheatCollection
            .Groups.SelectMany(group => group.Cheats)
            .Select(cheat => cheat.CreateAction(game.Services))
            .ToList();

        using var panels = Gui.Show(() => actions.ForEach(action => action?.Render()));
        game.Step(3);

        Assert.Contains(
            "Custom Cluster Settings",
            Sight.ActiveObjects().Select(node => node.GetComponent<Label>()?.Text)
        );
    }

    [Fact]
    public void AnErrorCanBeCopiedAndDismissedAndARetryThatFailsIsShownAgain()
    {
        using var game = UpToInit.Started();
        game.ExpectError("mystery");
        var failure = new ClientException("odd_code", "mystery");
        game.Get<IErrorService>()
            .ReportException(failure)
            .Subscribe(_ => game.Get<IErrorService>().ReportException(new ClientException(ErrorCodes.NetworkError)));
        game.Advance(0.5);
        game.Screenshot("error-unknown");
        Assert.True(game.Shows("odd_code"));

        game.Click("Copy ID");
        game.Click("OK");
        game.UntilShown("Connection failed");
        game.Click("OK");
        game.Advance(0.5);

        Assert.Equal(failure.ErrorInstance, game.Platform.Clipboard);
        Assert.False(game.Shows("OK"));
    }

    [Theory]
    [InlineData("matchmaking_disconnect_no_internet", true)]
    [InlineData("not_enough_funds", false)]
    public void AFailureHasACodeToQuoteUnlessNothingIsAtFault(string code, bool hasCode)
    {
        using var game = UpToInit.Started();

        game.Get<IErrorService>().ReportException(new ClientException(code));
        game.Advance(0.5);
        game.Screenshot($"error-{code}");

        Assert.Equal((hasCode, hasCode), (game.Shows(code), game.CanClick("Copy ID")));
    }

    [Theory]
    [InlineData(ErrorCodes.MaintenanceMode, "Back at dawn", "Back at dawn")]
    [InlineData(ErrorCodes.MaintenanceMode, "", "being worked on")]
    [InlineData(ErrorCodes.ClientVersionError, "too old", "out of date")]
    public void MaintenanceAndAnOldVersionCannotBeDismissed(string code, string reason, string shown)
    {
        using var game = UpToInit.Started();

        game.Get<IErrorService>().ReportException(new ClientException(code, reason));
        game.Advance(0.5);
        game.Screenshot($"error-{code}");

        Assert.Contains(Sight.VisibleTexts(), text => text.Contains(shown));
        Assert.False(game.CanClick("OK"));
        var isOutdated = code == ErrorCodes.ClientVersionError;
        Assert.Equal((isOutdated, !isOutdated), (game.CanClick("Update"), game.CanClick("Copy ID")));
    }

    /// <summary>The real start-up scenes, with navigation cut off so that no screen loads and no server is needed.</summary>
    sealed class UpToInit : TestEngine
    {
        const int ClosedPort = 1;

        readonly INavigationService navigation;

        public UpToInit(LaunchOptions? options = null)
            : this(
                StartUp.Entry((options ?? new()) with { LocalPort = options?.LocalPort ?? ClosedPort }),
                Stub.Of<INavigationService>()
            ) { }

        UpToInit(SceneTemplate entry, INavigationService navigation)
            : base(
                [
                    StartUp.Boot(),
                    entry with
                    {
                        Compose = entry.Compose + (scene => scene.Add(new SceneObject("Cut", new Cut(navigation)))),
                    },
                ],
                dataPath: null
            )
        {
            this.navigation = navigation;
            ExpectError(nameof(ServerConnectionFailed));
            ExpectError(nameof(NotAuthenticated));
            OrDispose(() => Application.Scenes.Load("Boot"));
        }

        public IReadOnlyList<object?[]> Pushed => Stub.For(navigation).CallsTo(nameof(navigation.PushState));

        public static UpToInit Started(LaunchOptions? options = null)
        {
            var game = new UpToInit(options);
            game.OrDispose(() => game.Until(() => game.Pushed.Count > 0, seconds: 2));
            return game;
        }

        public void OpenCheats(string group) =>
            Click(
                Sight
                    .VisibleLabels()
                    .Single(label => label.Text == group)
                    .Transform.Parent!.GetComponentInChildren<Button>()
            );
    }

    sealed class Cut(INavigationService navigation) : Component, IInstaller
    {
        public void Install(Bindings bindings) => bindings.Instance(navigation);
    }
}
