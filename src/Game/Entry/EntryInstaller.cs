/*
 * Builds the application's bindings in one pass of Install: configuration first, then scene data
 * and navigation, then each feature's installer, and last the service that passes server responses
 * on. That service is made by a factory, which sorts the response handlers by ResponseOrder and
 * registers it. Once the container exists, Initialise connects the configuration document to its
 * providers. The document is the shared piece: it is created here, bound for others and filled
 * from shipped values, launch overrides and providers in turn.
 */
using Games.Quillmoor.Config;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Config;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Errors;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>
/// The composition root: binds every service that lives as long as the application, by calling each feature's installer.
/// Features that are part of the entry scene, such as the navigator and the sounds, are installers in that scene themselves.
/// </summary>
public sealed class EntryInstaller : Component, IInstaller
{
    /// <summary>The order in which services see a server response: each may rely on the state of those before it.</summary>
    static readonly Type[] ResponseOrder =
    [
        typeof(IWalletService),
        typeof(ICardCollectionService),
        typeof(IDeckService),
        typeof(IChallengeEventService),
        typeof(IFtueService),
        typeof(IRankedService),
        typeof(IShopService),
        typeof(ISeasonService),
        typeof(ICollectionLevelService),
        typeof(ICosmeticsService),
        typeof(IChronicleService),
    ];

    /// <summary>
    /// Install reads these fields as it runs, so they must be set before it; assigning one later
    /// does not reach an installer that was already made.
    /// </summary>
    public required LaunchOptions launchOptions;
    public required Camera defaultUICamera;
    public required SceneObject audioSource;
    public required CheatMenu cheatMenu;

    public required ErrorOptions errorOptions;
    public required FilteredErrorService.FilteredErrorSettings filteredErrorServiceSettings;
    public required GenericErrorHandler errorHandler;

    public required NetworkConnectionService.Settings networkConnectionSettings;
    public required AIEmoteConfigs aiEmoteConfigs;
    public required AssetLoaderOptions assetLoaderOptions;
    public required SceneObject assetDownloadInputBlocker;
    public required ShopService.Settings shopSettings;
    public required MapService.Settings mapSettings;

    /// <summary>Designer data that services and views ask for by type.</summary>
    public IEnumerable<object> injectedDataAssets = [];

    /// <summary>
    /// Each read builds a new set of installers from the fields as they are then, and Install reads
    /// it once. The cluster is chosen during that read, which comes after the launch overrides have
    /// gone into the document. A new feature takes effect only when its installer is listed here.
    /// </summary>
    IEnumerable<IInstaller> Features =>
        [
            new DataInstaller(launchOptions.ChooseCluster()),
            new SettingsInstaller(),
            new PlatformInstaller(),
            new AnalyticsInstaller(),
            new ErrorsInstaller(errorOptions, filteredErrorServiceSettings, errorHandler),
            new NetworkInstaller(networkConnectionSettings),
            new MatchSessionInstaller(aiEmoteConfigs),
            new LiveAssetsInstaller(assetLoaderOptions, assetDownloadInputBlocker),
            new CamerasInstaller(),
            new UIInstaller(),
            new FrontendServicesInstaller(),
            new CardsInstaller(),
            new DecksInstaller(),
            new ChallengesInstaller(),
            new FtueInstaller(),
            new MatchmakingInstaller(),
            new RankedInstaller(),
            new BundlesInstaller(),
            new ShopInstaller(shopSettings, audioSource),
            new SeasonsInstaller(),
            new CollectionLevelInstaller(),
            new CosmeticsInstaller(),
            new ChroniclesInstaller(),
            new LocationsInstaller(),
            new MapInstaller(mapSettings),
            new RewardsInstaller(),
            new NewsInstaller(),
            new SocialsInstaller(),
            new RateGameInstaller(),
            new LeaderboardInstaller(),
            new DebugInstaller(cheatMenu),
        ];

    public void Install(Bindings bindings)
    {
        // Has to stay ahead of the features, whose installers may already depend on the
        // configuration and the logging set up in it.
        InstallConfiguration(bindings);
        InstallSceneData(bindings);
        bindings.Single<NavigationService>().Eager();

        foreach (var feature in Features)
            bindings.Install(feature);

        bindings.Single<PicturesFirst>().Eager();
        bindings.Single<ServerChanges>();
        // Eager because the service does its work by being registered, and should not wait until
        // something asks for it.
        bindings.Factory(CreateServerResponseService).Eager();
    }

    static ServerResponseService CreateServerResponseService(Container container)
    {
        // Collects the handlers of all features, whatever order they were bound in. Two with the
        // same place keep the order in which the container returned them, since OrderBy is stable.
        var handlers = container.ResolveAll<IServerResponseHandler>().OrderBy(PlaceInResponseOrder).ToList();
        var service = new ServerResponseService(
            container.Resolve<INakamaConnection>(),
            handlers,
            container.Resolve<ServerChanges>()
        );
        // Comes last, so the service already has its sorted handlers when it is registered.
        service.Register();
        return service;
    }

    /// <summary>
    /// The place is the index of the first contract the handler implements: an
    /// ICardCollectionService gets 1 and an IDeckService 2, and one that implements both gets 1. A
    /// handler matching no contract throws, which stops the service from being made, so a new
    /// handler's contract must be added to ResponseOrder.
    /// </summary>
    static int PlaceInResponseOrder(IServerResponseHandler handler) =>
        ResponseOrder.FirstIndexOf(contract => contract.IsInstanceOfType(handler)) is >= 0 and var place
            ? place
            : throw new InvalidOperationException($"{handler.GetType().Name} has no place in {nameof(ResponseOrder)}.");

    /// <summary>
    /// The providers come out of the container, so this cannot be done during Install. Until it
    /// runs, the document has only the shipped values and the launch overrides.
    /// </summary>
    [Inject]
    void Initialise(ConfigDocument configuration, IReadOnlyList<IConfigProvider> providers) =>
        configuration.Follow(providers);

    // Read before any service is made, so that they start on the right cluster and their failures are logged.
    void InstallConfiguration(Bindings bindings)
    {
        var document = new ConfigDocument(ShippedConfig.Read(PersistentStore.InternalStreamingAssets)).AddTo(this);
        var configService = new ConfigService(document);
        // Tied to the application's lifetime, whereas the document above is tied to this
        // component.
        LoggingConfiguration.Follow(configService).AddTo(Application.Current.Lifetime);
        document.SetOverrides(launchOptions.ToOverrides());

        bindings.Instance(document).As<ConfigDocument>();
        bindings.Instance(configService);
        bindings.Single<RemoteDataConfigService>();
        bindings.Single<RemoteSatoriConfigService>();
    }

    void InstallSceneData(Bindings bindings)
    {
        // Camera and SceneObject are general types, so these two are bound with an id that tells
        // them from others of their type.
        bindings.Instance(defaultUICamera).As<Camera>().WithId(ICameraService.DefaultUICameraId);
        bindings.Instance(audioSource).As<SceneObject>().WithId("AudioSource");
        // The list holds plain objects, so each is bound under its runtime type. A consumer has to
        // ask for that exact class, not for a base class or an interface of it.
        foreach (var asset in injectedDataAssets)
            bindings.Instance(asset).As(asset.GetType());
    }
}
