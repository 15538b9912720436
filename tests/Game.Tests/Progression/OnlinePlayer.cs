/*
 * Runs the game's feature services against a server started in the same process, with stubs in
 * place of screens, navigation, analytics and the like. Construction starts the server, binds the
 * services to its port, signs in and loads the player's state. Tests then act through Do, Cheat,
 * Finish or SkipTime, which end by reloading from the server so that later reads see its state.
 * Settle sits between an action and its checks: it lets messages arrive and finishes reward
 * screens.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Tests.Network;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

/// <summary>The feature services, with no screens, signed in to a real local server.</summary>
sealed class OnlinePlayer : TestEngine
{
    /// <summary>
    /// Owns the server and its data folder, which have to outlive the services that talk to them.
    /// </summary>
    readonly Host host;

    public OnlinePlayer()
        : this(new Host()) { }

    /// <summary>
    /// Taking the host as a parameter means the server is already running when the base constructor
    /// needs its port.
    /// </summary>
    OnlinePlayer(Host host)
        : base(bindings => Install(bindings, host.Server.Port))
    {
        this.host = host;
        // The server starts with a clock of its own, so it is set to the engine's time before the
        // sign-in creates a session.
        host.Clock.Set(Clock.GetUtcNow());
        OrDispose(SignIn);
    }

    public INakamaConnection Connection => Get<INakamaConnection>();
    /// <summary>
    /// Gives the error code where the reported exception is a ClientException that has one, and
    /// otherwise the text of whatever was reported.
    /// </summary>
    public IEnumerable<string?> Errors =>
        Stub.For(Get<IErrorService>())
            .CallsTo("ReportException")
            .Select(call => (call[0] as ClientException)?.ErrorCode ?? $"{call[0]}");

    /// <summary>
    /// Settle also uses this count as its position in the recorded navigation calls, so it must
    /// grow by exactly one for each reward screen handled.
    /// </summary>
    public int RewardScreensSeen { get; private set; }

    public int Balance(string currency) => Get<IWalletService>().GetCurrencyAmount(currency);

    /// <summary>Signs in and loads everything, as a start of the game does.</summary>
    void SignIn()
    {
        Run(Connection.AuthenticateWithDevice(create: true));
        Run(Get<IAssetDownloadService>().SetGameStage(Enum.GetValues<GameStage>().Max(), showInputBlocker: false));
        Get<ICardDataService>().FetchInitialData();
        Run(Get<ICardDataService>().WaitUntilLoaded());
        Settle();
        Reload();
        Get<IUiCommandService>().AllowUICommandsProcess(UiCommandProcessReason.FrontendScreen, allow: true);
    }

    /// <summary>Calls one of the server's developer procedures, and reads everything again.</summary>
    public void Cheat(string procedure, object? payload = null)
    {
        Run(Connection.Call(procedure, payload));
        Settle();
        Reload();
    }

    /// <summary>Has the server hang up. The connection comes back by itself.</summary>
    public void LoseConnection()
    {
        // The wait is set up before the connections are closed, so that the change to disconnected
        // cannot slip by unnoticed.
        var loss = Connection.Connected.Where(connected => !connected).FirstValue();
        host.Server.Backend.Connections.CloseAll();
        Run(loss);
    }

    /// <summary>Calls a procedure as the same player, signed in a second time.</summary>
    public void OnAnotherDevice(string procedure, object payload)
    {
        var client = Connection.Client;
        var device = Get<ILocalGameDataService>().DeviceId;
        // Uses a separate session for the same device id, and create: false makes the sign-in fail
        // rather than open a new account. The call bypasses this player's connection, so its
        // services learn of the change only from the server.
        Run(
            Worker.Run(async () =>
                await client.RpcAsync(
                    await client.AuthenticateDeviceAsync(device, create: false),
                    procedure,
                    JsonConvert.SerializeObject(payload)
                )
            )
        );
    }

    /// <summary>Does something, looks at its rewards, and checks that the server agrees with what the client then holds.</summary>
    public void Do(Task action)
    {
        Run(action);
        Settle();
        // Holdings are turned into text before the reload, so the refresh cannot alter the
        // client's version of events while it is being compared.
        var believed = Holdings();
        Reload();
        Assert.Equal(Holdings(), believed);
    }

    /// <summary>Has the server record a match as if it had been played.</summary>
    public void Finish(MatchOutcome outcome)
    {
        var backend = host.Server.Backend;
        // Works on the server's own database in a transaction, without a client request. It needs
        // a signed-in session for the user id.
        backend.Database.Transact(() => backend.MatchParticipation.Settle(Connection.GetSession()!.UserId, outcome));
        Settle();
        Reload();
    }

    /// <summary>Comes back later, when the session has expired.</summary>
    public void SkipTime(TimeSpan time)
    {
        Clock.Advance(time);
        // Both clocks have to move together, or client and server would disagree about expiry and
        // the end of seasons.
        host.Clock.Set(Clock.GetUtcNow());
        Run(Connection.AuthenticateWithDevice(create: false));
        Reload();
    }

    /// <summary>Lets replies and notifications arrive, and continues from each reward screen.</summary>
    public void Settle()
    {
        // Finishing a reward sequence may cause further messages, so the exchange is repeated.
        // Each round makes a round trip over the socket and then steps the engine for the services
        // to react.
        for (var round = 0; round < 4; round++)
        {
            Run(Connection.Ping(useSocket: true));
            Step(10);
            foreach (
                var push in Stub.For(Get<INavigationService>())
                    .CallsTo("PushState")
                    .Where(push => Equals(push[0], Routes.GachaRewards))
                    .Skip(RewardScreensSeen)
            )
            {
                // The argument of Skip was evaluated when the loop began, so raising the count
                // here does not shift it. With 2 screens seen and 3 recorded, only the third is
                // handled and the count becomes 3.
                RewardScreensSeen++;
                var parameters = (Parameters)push[1]!;
                Get<IAwardedBundleService>().RewardSequenceFinished(parameters.GetParam<string>("UICommandId"));
            }
        }
    }

    protected override void Release()
    {
        // The host is disposed after the base class has released the services, even if that
        // release throws.
        using (host)
            base.Release();
    }

    /// <summary>
    /// Has to be static, because the base constructor receives it before this instance is ready.
    /// </summary>
    static void Install(Bindings bindings, int port)
    {
        bindings.BindCluster(port);
        StandIn<IErrorService>();
        StandIn<INavigationService>();
        StandIn<ISceneNavigator>();
        StandIn<IFtueService>();
        StandIn<IFlyingObjectsService>();
        StandIn<IMatchmakingService>();
        StandIn<INotificationsService>();
        StandIn<ISettingsService>();
        StandIn<IMatchService>();
        StandIn<IFirebaseService>();
        StandIn<IAnalyticService>();
        StandIn<IMetricsService>();
        bindings.Instance(new LoadingSpinnerOverlay()).As<ILoadingSpinnerOverlay>();
        bindings.Single<ServerChanges>();

        bindings.Single<JSONService>();
        bindings.Single<FullDiskNotice>();
        bindings.Single<NakamaConnection>();
        bindings.Single<MiscAccountDataService>();
        bindings.Single<ServerLocalisationService>();
        bindings.Install(new LiveAssetsInstaller(AssetLocations.Options, inputBlocker: null));
        bindings.Install(new FrontendServicesInstaller());
        FeatureRig.InstallFeatures(bindings);
        // Created eagerly because its work starts with Register, which must not wait until
        // something asks for the service.
        bindings
            .Single<ServerResponseService>()
            .OnCreated<ServerResponseService>(responses => responses.Register())
            .Eager();

        void StandIn<T>()
            where T : class => bindings.Instance(Stub.Of<T>());
    }

    void Reload()
    {
        // The second group is requested only after this one has finished.
        Run(
            Wait.All(
                Get<IDeckService>().GetDeckInformation(),
                Get<IRankedService>().UpdateRankedState(),
                Get<IBundleService>().UpdateBundles(),
                Get<INewsService>().RefreshNews(),
                Get<ICosmeticsService>().UpdateCosmetics()
            )
        );
        Run(
            Wait.All(
                Get<IShopService>().GetShopContents(),
                Get<ISeasonService>().GetCurrentSeason(),
                Get<CollectionLevelService>().UpdateCollectionLevel(),
                Get<IChallengeEventService>().UpdateUserChallengeEvents(updateChallenges: true)
            )
        );
    }

    /// <summary>
    /// Describes what the player owns as text, so that two moments can be compared with one
    /// assertion. Wallet entries, cards and equipped cosmetics are sorted, since a reload may
    /// return them in another order without any real difference.
    /// </summary>
    string[] Holdings() =>
        [
            .. Get<IWalletService>().Wallet.Current()!.Select(entry => $"{entry}").Order(),
            .. Get<ICardCollectionService>()
                .GetOwnedCards()
                .Values.SelectMany(copies => copies)
                .Select(copy => copy.Key + JsonConvert.SerializeObject(copy.Value))
                .Order(),
            JsonConvert.SerializeObject(Get<ICosmeticsService>().Cosmetics.Current()),
            JsonConvert.SerializeObject(Get<ICosmeticsService>().Equipped.OrderBy(entry => entry.Key)),
            JsonConvert.SerializeObject(Get<ISeasonService>().ActiveSeason.Current()?.SeasonProgress),
            JsonConvert.SerializeObject(Get<IRankedService>().RankedState.Current()),
            JsonConvert.SerializeObject(Get<IChallengeEventService>().Challenges.Current()),
            JsonConvert.SerializeObject(
                Get<IShopService>()
                    .ShopContent.Current()
                    ?.AllItems.Select(offer => (offer.Item.Id, offer.LimitedPurchase?.Remaining))
            ),
            $"collection level {Get<ICollectionLevelService>().CollectionLevelScore}",
        ];

    sealed class Host : IDisposable
    {
        readonly TempFolder data = new();

        /// <summary>
        /// Port 0 lets the system pick a free port, so several hosts can run side by side, and the
        /// real number is read from Server.Port. A constructor cannot await, hence the blocking
        /// Result. The folder and the clock are set by their initialisers before this body runs.
        /// </summary>
        public Host() =>
            Server = VelkServer
                .Start(
                    new ServerOptions
                    {
                        DataFolder = data.Path,
                        Port = 0,
                        Clock = Clock,
                    }
                )
                .Result;

        public ManualClock Clock { get; } = new();
        public VelkServer Server { get; }

        public void Dispose()
        {
            // The server goes first, as it works in the folder that is removed next.
            Server.Dispose();
            data.Dispose();
        }
    }
}
