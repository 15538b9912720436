/*
 * Builds the real feature services on stubs, so that tests can play the server and watch what the
 * client does. Install binds the stubs and features while the base constructor runs; the
 * constructor then gives the stubs their answers and resolves the response handlers. Requests pass
 * through SendRpc to Reply, which looks up the scripted procedure. Pushed updates and server
 * responses both end in Dispatch, which hands them to the handlers. Tests set the public state,
 * such as Connected, Wallet, Flags and Storage, and read the results from the calls recorded by
 * the stubs.
 */
using System.Text;
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.Game.Store;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

/// <summary>The real feature services around a scripted server, with stand-ins for the rest of the game.</summary>
public sealed class FeatureRig : TestEngine
{
    /// <summary>
    /// Replies by procedure name. A later Answer, Silence or Refuse replaces the earlier entry, and
    /// a procedure without one replies with an empty string.
    /// </summary>
    readonly Dictionary<string, Func<string>> procedures = [];
    readonly Dictionary<string, ReplaySubject<byte[]>> files = [];

    public FeatureRig()
        : base(Install)
    {
        // The answers are lambdas that read the rig's state when called, so a flag or procedure
        // changed in the middle of a test takes effect at the next call.
        Stub.For(Get<INakamaConnection>())
            .Answer("Connected", _ => Connected)
            .Answer("UserId", _ => Observable.Return("player"))
            .Answer("Notification", _ => Notifications)
            .Answer("UserMatchState", _ => Observable.Return(UserMatchStates.NotInMatch))
            .Answer("GetConnectedSession", _ => Task.FromResult(Stub.Of<ISession>()))
            .Answer("Client", _ => Storage.Client)
            .Answer(
                "GetFlag",
                call => Task.FromResult<Flag?>(new((string)call[0]!, Flags.GetValueOrDefault((string)call[0]!)))
            )
            .Answer("SendRpc", call => Reply((string)call[0]!));
        Stub.For(Get<IBaseAssetLoaderService<AssetType>>())
            .Answer("GetTextAsset", call => File(call).Select(bytes => new TextAsset(Encoding.UTF8.GetString(bytes))))
            .Answer("GetBinaryFileAsset", call => File(call).Select(bytes => new BinaryFileAsset(bytes)));
        Stub.For(Get<IAssetPrioritisationService>()).Answer("RegisterPrioritisationObservable", _ => Disposable.Empty);
        Stub.For(Get<IServerLocalisationService>())
            .Answer("OnUpdated", _ => Observable.Return(new Dictionary<string, string>()))
            .Answer("LocaliseCard", call => call[0])
            .Answer("GetString", call => call[0]);
        Stub.For(Get<IMiscAccountDataService>()).Answer("OnChanged", _ => Observable.Return<AccountData?>(null));
        Stub.For(Get<ILocalGameDataService>())
            .Answer("OnChanged", _ => Observable.Return(new LocalGameData()))
            .Answer("SeasonTransitionEnabled", _ => true);
        Stub.For(Get<IErrorService>()).Answer("ReportException", _ => Observable.Return(Unit.Default));
        // A purchase checks the price against the wallet but deducts nothing. With 100 GEMS a
        // price of 100 passes and 101 throws; a currency that is not in the wallet counts as 0.
        Stub.For(Get<IWalletService>())
            .Answer("Wallet", _ => Wallet)
            .Answer(
                "MakeDummyPurchase",
                call =>
                    (int)call[1]! <= Wallet.Value.GetValueOrDefault((string)call[0]!)
                        ? true
                        : throw new NotEnoughFunds()
            );
        Stub.For(Get<IUiCommandService>())
            .Answer("UICommandQueue", _ => Commands)
            .Answer("ImmediateUiCommandQueue", _ => ImmediateCommands)
            .Answer("OnQueueUpdated", _ => CommandsChanged)
            .Answer("ShouldProcessCommands", _ => Observable.Return(true))
            .Answer("TakeUICommand", _ => true)
            .Answer("TakeImmediateUICommand", _ => true)
            .Answer("CompleteUICommand", call => Complete(Commands, call))
            .Answer("CompleteImmediateUICommand", call => Complete(ImmediateCommands, call));
        Stub.For(Get<IFtueService>())
            .Answer("FtueProgress", _ => Observable.Return(new UserFtueProgress()))
            .Answer("GetFtueConfig", _ => new FtueConfig());
        Stub.For(Get<IServerResponseService>())
            .Answer("GetServerResponse", call => WireJson.Read<ServerResponse>((string)call[0]!))
            .Answer("ProcessServerResponse", call => Dispatch(call[0]));

        // Resolving the handlers creates the feature services behind them, so this has to wait
        // until the stubs above have their answers.
        IReadOnlyList<IServerResponseHandler> handlers = [.. Services.ResolveAll<IServerResponseHandler>()];
        Get<ServerChanges>().Features = handlers;
        foreach (var handler in handlers)
            handler.RegisterResponseService(Get<IServerResponseService>());

        // The lore has to be in storage before the card data is fetched below. The collection
        // level answer is a default that a test can replace before it connects.
        Storage.Put("player_data", "card_lore", "{}");
        Answer("get_collection_levels", "{}");
        Get<ICardDataService>().FetchInitialData();
    }

    public ReactiveProperty<bool> Connected { get; } = new();
    /// <summary>
    /// Replaced as a whole by OnNext, so a test that adds an entry has to repeat the ones it wants
    /// to keep.
    /// </summary>
    public BehaviorSubject<IReadOnlyDictionary<string, int>> Wallet { get; } =
        new(new Dictionary<string, int> { ["GEMS"] = 100 });
    public Subject<IApiNotification> Notifications { get; } = new();
    public List<IApiNotification> Commands { get; } = [];
    public List<IApiNotification> ImmediateCommands { get; } = [];
    /// <summary>
    /// Completing a command removes it from its list without raising this. A test that wants the
    /// change noticed raises it itself.
    /// </summary>
    public Subject<Unit> CommandsChanged { get; } = new();
    public Dictionary<string, string> Flags { get; } = [];
    public MemoryStorage Storage { get; } = new();

    /// <summary>
    /// An exception other than a ClientException appears as null, so it still counts in the
    /// sequence.
    /// </summary>
    public IEnumerable<string?> ReportedErrors =>
        Calls<IErrorService>("ReportException").Select(call => (call[0] as ClientException)?.ErrorCode);
    public IEnumerable<string?> PushedRoutes => Calls<INavigationService>("PushState").Select(call => (string?)call[0]);

    /// <summary>
    /// Wraps one update the way the server does: the payload is a string of JSON inside the JSON of
    /// the response.
    /// </summary>
    public static string Envelope(string eventType, string payload) =>
        JsonConvert.SerializeObject(
            new ServerResponse { Updates = [new() { EventType = eventType, Payload = payload }] }
        );

    public static IApiNotification Notification(string id, string subject, string content, int code = 1) =>
        Record<IApiNotification>(
            new
            {
                Id = id,
                Subject = subject,
                Content = content,
                Code = code,
            }
        );

    /// <summary>One of the client library's read-only records, with the members of an anonymous object.</summary>
    public static T Record<T>(object members)
        where T : class
    {
        var record = Stub.Of<T>();
        // The stub answers by property name, so the anonymous object has to spell its members as
        // the interface does.
        foreach (var member in members.GetType().GetProperties())
            Stub.For(record).Answer(member.Name, _ => member.GetValue(members));
        return record;
    }

    public IReadOnlyList<object?[]> Calls<T>(string member)
        where T : class => Stub.For(Get<T>()).CallsTo(member);

    /// <summary>The payloads sent to a procedure so far.</summary>
    public List<string> Sent(string procedure) =>
        [
            .. Calls<INakamaConnection>("SendRpc")
                .Where(call => Equals(call[0], procedure))
                .Select(call => (string?)call[1] ?? ""),
        ];

    /// <summary>
    /// Takes the newest value set for the id. It throws if the badge was never set, so a missing
    /// badge is not mistaken for zero.
    /// </summary>
    public object? Badge(string id) => Calls<ICallToActionService>("SetCta").Last(call => Equals(call[0], id))[1];

    public object? TutorialParameter(string key) =>
        Calls<IFtueService>("SetParameter").Last(call => Equals(call[0], key))[1];

    public void Answer(string procedure, string reply) => Answer(procedure, () => reply);

    /// <summary>
    /// The function runs at the moment of the reply, so it can push updates first and so let them
    /// overtake the answer.
    /// </summary>
    public void Answer(string procedure, Func<string> reply) => procedures[procedure] = reply;

    /// <summary>Lets a procedure do its work and lose the answer.</summary>
    public void Silence(string procedure) => procedures[procedure] = () => throw new NoAnswer();

    /// <summary>
    /// The code "refused" is what tests look for in ReportedErrors.
    /// </summary>
    public void Refuse(string procedure) => procedures[procedure] = () => throw new ClientException("refused");

    public void Update(string eventType, string payload) => Dispatch(Envelope(eventType, payload));

    public void Deliver(string fileName, string text) => Deliver(fileName, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Works before or after the file is asked for, since the subject replays its latest content to
    /// late subscribers.
    /// </summary>
    public void Deliver(string fileName, byte[] bytes) => File([new AssetPath(fileName)]).OnNext(bytes);

    /// <summary>
    /// A reply takes at least a frame, so the steps give the requests started by connecting time to
    /// finish.
    /// </summary>
    public void Connect()
    {
        Connected.Value = true;
        Step(5);
    }

    /// <summary>
    /// The JSON maps bundle ids to their contents. Storing it is not enough; the service has to be
    /// told to read it again.
    /// </summary>
    public void LoadBundles(string json)
    {
        Storage.Put("static_data", "bundle_visuals", json);
        Run(Get<IBundleService>().UpdateBundles());
    }

    /// <summary>Fills the inventory with level-1 copies, each written "card/instance".</summary>
    public void Own(params string[] copies) => Update("card_inventory", InventoryOf(copies));

    /// <summary>
    /// "A/1", "A/2" and "B/3" become {"A":{"1":..,"2":..},"B":{"3":..}}. Writing the same copy
    /// twice throws, because instance ids are dictionary keys, and so does a copy without a slash.
    /// </summary>
    public static string InventoryOf(params string[] copies) =>
        JsonConvert.SerializeObject(
            copies
                .Select(copy => copy.Split('/'))
                .GroupBy(ids => ids[0])
                .ToDictionary(
                    card => card.Key,
                    card => card.ToDictionary(ids => ids[1], ids => new CardInstanceView(ids[0]))
                )
        );

    public static void InstallFeatures(Bindings bindings)
    {
        bindings.Instance(
            new CardRarityToLocalizedStringMapping
            {
                [CardRarity.Legendary] = new(LocalisedString.DefaultTable, "Legendary", "Legendary"),
            }
        );
        bindings.Instance(new CardRarityToColourMapping { FallbackData = Colour.Red });
        bindings.Instance(new CosmeticTypeToLocalizedStringMapping());

        var (screens, store) = (Stub.Of<INavigationBarService>(), Stub.Of<IStoreService>());
        // Answered before the features are installed, unlike the stubs of Install, which the
        // constructor scripts later.
        Stub.For(screens).Answer(nameof(screens.CurrentUrl), _ => Observable.Return<Uri?>(new("velk://game/frontend")));
        Stub.For(store).Answer(nameof(store.GetMarketplaceUrl), _ => "https://store.example");
        bindings.Instance(screens);
        bindings.Instance(store);

        IInstaller[] features =
        [
            new CardsInstaller(),
            new DecksInstaller(),
            new RankedInstaller(),
            new ShopInstaller(new(), new SceneObject("Sounds")),
            new SeasonsInstaller(),
            new CollectionLevelInstaller(),
            new CosmeticsInstaller(),
            new ChroniclesInstaller(),
            new BundlesInstaller(),
            new RewardsInstaller(),
            new LocationsInstaller(),
            new RateGameInstaller(),
            new LeaderboardInstaller(),
            new NewsInstaller(),
            new SocialsInstaller(),
        ];
        foreach (var feature in features)
            bindings.Install(feature);

        // Not eagerly, as its installer would: the stand-ins have no answers yet.
        bindings.Single<ChallengeEventService>();
    }

    /// <summary>
    /// Static because it is passed to the base constructor, before the rig can be used. The stubs
    /// are bound as instances, so Get returns the same ones afterwards for scripting.
    /// </summary>
    static void Install(Bindings bindings)
    {
        StandIn<INakamaConnection>();
        StandIn<IServerResponseService>();
        StandIn<IBaseAssetLoaderService<AssetType>>();
        StandIn<IAssetPrioritisationService>();
        StandIn<IServerLocalisationService>();
        StandIn<IMiscAccountDataService>();
        StandIn<ILocalGameDataService>();
        StandIn<IErrorService>();
        StandIn<IWalletService>();
        StandIn<IUiCommandService>();
        StandIn<ICallToActionService>();
        StandIn<IFlyingObjectsService>();
        StandIn<INavigationService>();
        StandIn<ISceneNavigator>();
        StandIn<INotificationsService>();
        StandIn<IFtueService>();
        StandIn<IMetricsService>();
        StandIn<IAnalyticService>();
        StandIn<ISceneSelector>();
        StandIn<IAssetDownloadService>();
        bindings.Instance(new LoadingSpinnerOverlay()).As<ILoadingSpinnerOverlay>();
        bindings.Single<ServerChanges>();

        bindings.Single<JSONService>();
        bindings.Instance(
            new AssetLoaderOptions
            {
                TextureConfigs = [new() { Type = AssetType.CardThumbnail, LocationFormat = "{0}" }],
            }
        );
        InstallFeatures(bindings);

        void StandIn<T>()
            where T : class => bindings.Instance(Stub.Of<T>());
    }

    /// <summary>
    /// Removes the commands whose id matches the first argument. An unknown id removes none and
    /// still completes.
    /// </summary>
    static Task Complete(List<IApiNotification> queue, object?[] call) =>
        Task.FromResult(queue.RemoveAll(command => Equals(command.Id, call[0])));

    ReplaySubject<byte[]> File(object?[] call)
    {
        var name = ((AssetPath)call[0]!).AssetID!;
        // Created by whoever mentions the name first, reader or test, and shared from then on. A
        // buffer of one keeps the latest content.
        return files.GetValueOrDefault(name) ?? (files[name] = new(1));
    }

    async Task<string> Reply(string procedure)
    {
        // Waiting a frame makes the reply asynchronous, as over a real connection. The procedure
        // is looked up afterwards, and what it throws reaches the caller through the task.
        await Wait.NextFrame();
        return procedures.GetValueOrDefault(procedure)?.Invoke() ?? "";
    }

    object? Dispatch(object? envelope)
    {
        // Accepts a response object or its JSON, so that Update and the stubbed
        // ProcessServerResponse share one path. An envelope that yields no response is ignored.
        if ((envelope as ServerResponse ?? WireJson.Read<ServerResponse>(envelope as string)) is { } response)
        {
            // The response goes to the handlers without a look at its event types; picking out the
            // updates they know is left to them.
            foreach (var handler in Services.ResolveAll<IServerResponseHandler>())
                handler.ProcessServerResponse(response);
        }

        // Stub answers have to return something, and callers expect no result here.
        return null;
    }
}
