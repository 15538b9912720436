/*
 * Checks the frontend services that queue server notifications as UI commands, keep the wallet
 * balances and hold back badges by collection level. The constructor stubs the connection with
 * sources the tests control: live delivers single notifications, backlog whole lists, hidden a
 * config switch, and badgeFlag a flag that stays unanswered until a test completes it. The
 * services under test come from FrontendServicesInstaller. Their results are read from the command
 * queues, through Queued, and from the ids passed to the client's delete calls, through Deleted.
 */
using Games.Quillmoor.Config;
using Nakama;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class FrontendServiceTests : IDisposable
{
    readonly Subject<IApiNotification> live = new();
    readonly BehaviorSubject<IReadOnlyList<IApiNotification>?> backlog = new(null);
    readonly BehaviorSubject<object?> hidden = new(false);
    /// <summary>
    /// The starting score of 2 is one below the level the badge test requires.
    /// </summary>
    readonly BehaviorSubject<PlayerCollectionLevelData> level = new(new() { Score = 2 });
    readonly TaskCompletionSource<Flag?> badgeFlag = new();
    readonly IClient client = Stub.Of<IClient>();
    readonly TestEngine engine;

    public FrontendServiceTests()
    {
        var (connection, config, levels) = (
            Stub.Of<INakamaConnection>(),
            Stub.Of<IConfigService>(),
            Stub.Of<ICollectionLevelService>()
        );
        // The same stream answers whichever config key is asked for.
        Stub.For(config).Answer(nameof(IConfigService.GetConfig), _ => hidden);
        Stub.For(levels).Answer(nameof(ICollectionLevelService.GetPlayerCollectionLevel), _ => level);
        Stub.For(connection)
            .Answer(nameof(INakamaConnection.Connected), _ => new BehaviorSubject<bool>(true))
            .Answer(nameof(INakamaConnection.Notification), _ => live)
            .Answer(nameof(INakamaConnection.OfflineNotificationList), _ => backlog)
            .Answer(nameof(INakamaConnection.GetConnectedSession), _ => Task.FromResult(Stub.Of<ISession>()))
            .Answer(nameof(INakamaConnection.GetFlag), _ => badgeFlag.Task)
            .Answer(nameof(INakamaConnection.Client), _ => client);
        engine = new(bindings =>
        {
            bindings.Instance(connection);
            bindings.Instance(config);
            bindings.Instance(levels);
            bindings.Instance(Stub.Of<ILoadingSpinnerOverlay>());
            bindings.Instance(Stub.Of<IErrorService>());
            bindings.Single<ServerChanges>();
            bindings.Install(new FrontendServicesInstaller());
        });
    }

    IUiCommandService Commands => engine.Get<IUiCommandService>();
    IEnumerable<string> Queued => Commands.UICommandQueue.Select(command => command.Id);
    /// <summary>
    /// The calls are read anew on each use and include those that failed, so a retried delete lists
    /// its id again.
    /// </summary>
    IEnumerable<string> Deleted =>
        Stub.For(client)
            .CallsTo(nameof(IClient.DeleteNotificationsAsync))
            .SelectMany(call => (IEnumerable<string>)call[1]!);

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// A positive hoursOld moves the creation time into the past, which is what the age limit and
    /// the newest-first order are tested with.
    /// </summary>
    static Command Reward(string id, double hoursOld = 0, string content = "{}", string subject = "bundle_awarded") =>
        new(id, subject, content, Time.UtcNow.AddHours(-hoursOld).ToString("O"));

    [Fact]
    public void OnlyTheFiveNewestRecentRewardsOfABacklogAreKept()
    {
        // The rewards arrive oldest first, aged 7 hours down to 1. The queue turns them round and
        // keeps five, so 6 and 7 are deleted on the server. The notification with the other code
        // is neither queued nor deleted.
        backlog.OnNext([
            .. Enumerable.Range(1, 7).Reverse().Select(age => Reward($"{age}", age)),
            Reward("other") with
            {
                Code = 2,
            },
        ]);
        // Reward 1 is already queued and is not added again. An age of exactly 24 hours still
        // counts as recent, while 24.1 does not. "day" becomes the sixth command, so the limit of
        // five applies to a backlog and not to the queue as a whole.
        backlog.OnNext([Reward("1", 1), Reward("stale", 24.1), Reward("day", 24)]);

        Assert.Equal(["1", "2", "3", "4", "5", "day"], Queued);
        Assert.Equal(["6", "7", "stale"], Deleted);
    }

    [Fact]
    public void APurchaseJumpsTheQueueFromTheSocketsThreadAndIsNotQueuedTwice()
    {
        engine.ExpectError("Dropped unreadable UI command");
        var purchase = Reward("purchase", content: """{"transaction_id":"t1"}""");
        // The transaction id is registered before the reward arrives; a reward whose content
        // carries that id then goes to the immediate queue.
        Commands.AddUiCommandBypass("t1");

        // The notifications arrive on a worker thread, and the step afterwards lets the main
        // thread take them in. The unreadable first one must not stop the two behind it.
        engine.Run(
            Worker.Run(() => Array.ForEach([Reward("bad", content: "{nope"), purchase, Reward("gift")], live.OnNext))
        );
        engine.Step();
        // The same purchase comes again with the backlog; Single below fails if it was queued a
        // second time.
        backlog.OnNext([purchase]);

        Assert.Equal(("purchase", "gift"), (Commands.ImmediateUiCommandQueue.Single().Id, Queued.Single()));
    }

    [Fact]
    public void AClaimBlocksOthersForFiveSecondsAndCompletionTakesItsSubjectWithIt()
    {
        backlog.OnNext([
            Reward("a", 1, subject: "ranked_reward"),
            Reward("b", 2),
            Reward("c", 3, subject: "ranked_reward"),
        ]);

        Assert.Equal((true, false), (Commands.TakeUICommand("b"), Commands.TakeUICommand("a")));
        // Just past the five seconds for which the claim on b shuts out the others.
        engine.Clock.Advance(TimeSpan.FromSeconds(5.1));
        Assert.True(Commands.TakeUICommand("a"));

        // Completing a with its subject also removes c, which shares that subject, and leaves b as
        // the only command. It can be claimed again, as its first claim has run out and a is done.
        engine.Run(Commands.CompleteUICommand("a", "ranked_reward"));
        Assert.Equal(["a", "c"], Deleted);
        Assert.True(Commands.TakeUICommand(Queued.Single()));
    }

    [Fact]
    public void ARewardThatWasSeenIsGoneAlthoughTheServerHearsOfItLaterAndHiddenOnesAreDropped()
    {
        live.OnNext(Reward("a"));
        // Deletes fail as long as fewer than three ids are recorded. The first failure must not
        // bring the reward back, even when the backlog repeats it, and the ten seconds further
        // down give the retries time to reach three.
        Stub.For(client)
            .Answer(
                nameof(IClient.DeleteNotificationsAsync),
                _ => Deleted.Count() < 3 ? Task.FromException(new NoAnswer()) : Task.CompletedTask
            );

        engine.Run(Commands.CompleteUICommand("a"));
        backlog.OnNext([Reward("a")]);
        Assert.Empty(Queued);
        Assert.Equal(["a"], Deleted);
        engine.Advance(10);
        Assert.Equal(["a", "a", "a"], Deleted);

        // With the switch on, a new reward is deleted on the server without being queued.
        hidden.OnNext(true);
        live.OnNext(Reward("b"));
        Assert.Empty(Queued);
        Assert.Equal("b", Deleted.Last());
    }

    [Fact]
    public void TheWalletChangesLocallyUntilTheServerReplacesItAfterAnOpenPurchase()
    {
        var wallet = engine.Get<IWalletService>();
        var threads = new HashSet<bool>();
        // The set collects whether updates arrive on the main thread. A single true at the end
        // means that none came from the worker used below.
        wallet.Wallet.Subscribe(_ => threads.Add(MainThread.IsCurrent));
        wallet.ProcessDummyAward([new("GEMS", 20, RewardType.Currency)]);

        // The 20 gems cannot pay 30, so the purchase throws and takes nothing; paying 15
        // afterwards leaves 5.
        Assert.Throws<NotEnoughFunds>(() => wallet.MakeDummyPurchase("GEMS", 30));
        Assert.True(wallet.MakeDummyPurchase("GEMS", 15));
        Assert.Equal(5, wallet.GetCurrencyAmount("GEMS"));

        var response = new ServerResponse { Updates = [new() { EventType = "wallet", Payload = """{"COINS":500}""" }] };
        // While balances are held, the server's wallet has to wait and the 5 gems stay visible. On
        // release it replaces the local wallet instead of adding to it, so the gems missing from
        // the payload drop to 0.
        using (wallet.HoldBalances())
        {
            engine.Run(Worker.Run(() => engine.Get<WalletService>().ProcessServerResponse(response)));
            engine.Step();
            Assert.Equal(5, wallet.GetCurrencyAmount("GEMS"));
        }
        Assert.Equal(
            (500, 0, true),
            (wallet.GetCurrencyAmount("COINS"), wallet.GetCurrencyAmount("GEMS"), threads.Single())
        );
    }

    [Fact]
    public void ABadgeWaitsForItsCollectionLevel()
    {
        var badges = engine.Get<ICallToActionService>();
        // Starting at -1 tells a delivered 0 apart from no value at all.
        var count = -1;
        badges.SubscribeToCta("season_rewards").Subscribe(value => count = value);

        // The count is set before the flag has arrived and must be remembered. The flag then asks
        // for level 3, so the badge reads 0 at level 2 and 4 once level 3 is reached.
        badges.SetCta("season_rewards", 4);
        badgeFlag.SetResult(new("CtaConfig", """{"season_rewards":3}"""));
        engine.Step();
        Assert.Equal(0, count);

        level.OnNext(new() { Score = 3 });
        Assert.Equal(4, count);

        badges.RemoveCta("season_rewards");
        // Another level change after the removal shows that the old count does not return.
        level.OnNext(new() { Score = 4 });
        Assert.Equal(0, count);
    }

    sealed record Command(string Id, string Subject, string Content, string CreateTime) : IApiNotification
    {
        public int Code { get; init; } = 1;
        public bool Persistent => true;
        public string SenderId => "";
    }
}
