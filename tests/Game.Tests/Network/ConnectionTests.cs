/*
 * Exercises the connection against a local server: sign-in, remote calls, session renewal,
 * storage, notifications, credentials and matchmaking. OnlineClient owns both sides; Engine.Run
 * pumps the engine until a task is done, and OnServer acts on the server behind the client's back.
 * PassTime ages sessions by moving the server's clock, with or without the client's. xUnit creates
 * a new instance of the class for each case, so no player or session carries over. A test has to
 * call SignIn before anything that needs a session.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class ConnectionTests : IDisposable
{
    /// <summary>
    /// The stored cluster name is one the game does not know, so every test also starts by falling
    /// back to the default; the sign-up test checks the log line for it.
    /// </summary>
    readonly OnlineClient client = new(storedCluster: "retired");

    TestEngine Engine => client.Engine;
    NakamaConnection Connection => client.Connection;

    public void Dispose() => client.Dispose();

    [Fact]
    public void ANewPlayerPassesTheVersionCheckIsUnknownAndThenSignsUp()
    {
        // With create false a missing device id is an error, and none is made up in passing.
        Assert.Throws<NoLoginDetailsException>(() => Connection.GetDeviceId(create: false));
        Engine.Run(Connection.CheckClientVersion());
        // The version check works without a player and must not leave a session behind.
        Assert.Null(Connection.GetSession());
        // The server does not know this device yet, and create false must say so instead of
        // registering it.
        Assert.Throws<AccountNotFound>(() =>
            Engine.Run(Connection.AuthenticateWithDevice(create: false).ConvertExceptions())
        );

        client.SignIn();

        Assert.True(client.IsConnected);
        Assert.Equal(client.UserId, Connection.GetSatoriSession()!.IdentityId);
        Assert.True(Engine.HasLogged("Cluster not found! Setting default: 'local'"));
        // The session token is a credential and must not end up in the log.
        Assert.False(Engine.HasLogged(Connection.GetSession()!.AuthToken));
        Assert.Single(Stub.For(client.Settings).CallsTo("UpdateSettingsConfig"));
    }

    [Fact]
    public void NothingPassesForAConnectionBeforeSignIn()
    {
        Engine.ExpectError("No client or session");

        Assert.Throws<NotAuthenticated>(() => Engine.Run(Connection.Connect()));
        // TryConnect answers false in the very state where Connect throws.
        Assert.False(Engine.Run(Connection.TryConnect()));
        Assert.Throws<NotAuthenticated>(() => Engine.Run(Connection.SendRpc("ping")));
        // Ping fails for want of a socket even when told not to use one, and the error code names
        // the operation that failed.
        Assert.Equal(
            "failed_ping",
            Assert.Throws<NoSocketException>(() => Engine.Run(Connection.Ping(useSocket: false))).ErrorCode
        );
        Assert.Equal(
            "failed_rpc_send",
            Assert.Throws<NoSocketException>(() => Engine.Run(Connection.SendRpc("ping", useSocket: true))).ErrorCode
        );
    }

    [Fact]
    public void ProceduresGoOverEitherChannelAndOverTheSocketFromAnotherThread()
    {
        client.SignIn();
        var overHttp = Engine.Run(Connection.SendRpc("get_locations"));

        Assert.StartsWith("[{", overHttp);
        Assert.Equal(overHttp, Engine.Run(Connection.SendRpc("get_locations", useSocket: true)));
        // Called from a worker thread without asking for the socket, the call is switched to it,
        // as the log line confirms, and gives the same answer.
        Assert.Equal(overHttp, Engine.Run(Worker.Run(() => Connection.SendRpc("get_locations"))));
        Assert.True(Engine.HasLogged("useSocket was forced to true"));
        Engine.Run(Connection.SendAnalyticEvent("opened", new Dictionary<string, object?> { ["count"] = 1 }));
        // The same unknown procedure surfaces as NotFound over HTTP but as RpcNotFound over the
        // socket, so callers have to expect both.
        Assert.Throws<NotFound>(() => Engine.Run(Connection.SendRpc("nonesuch").ConvertExceptions()));
        Assert.Throws<RpcNotFound>(() =>
            Engine.Run(Connection.SendRpc("nonesuch", useSocket: true).ConvertExceptions())
        );
    }

    /// <summary>
    /// Two minutes and ninety fall on either side of the sixty that the last assertion uses. With a
    /// late clock the client still believes in its session and learns otherwise only from the
    /// server.
    /// </summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(90, false)]
    [InlineData(90, true)]
    public void WhatTheServerNoLongerTakesIsRenewedOnceForAllCallsWhateverTheClockSays(int minutes, bool isClockLate)
    {
        // Subscribed before sign-in, so that the empty id of nobody is recorded as well.
        List<string> players = [];
        using var changes = Connection.UserId.Subscribe(players.Add);
        client.SignIn();
        PassTime(minutes, isClockLate);

        // Five calls meet the stale session together and have to share one renewal instead of
        // starting five.
        Engine.Run(Task.WhenAll(Enumerable.Range(0, 5).Select(_ => Connection.SendRpc("get_locations"))));

        // A renewal must not announce the player again: one change, from nobody to the player, is
        // all that listeners see.
        Assert.Equal(["", client.UserId], players);
        // After 90 minutes live operations have signed in again, which gives two log entries;
        // after 2 minutes the entry from sign-in is the only one.
        Assert.Equal(
            minutes > 60 ? 2 : 1,
            Engine.Log.Count(entry => entry.ToString().Contains("Satori authenticated"))
        );
    }

    [Fact]
    public void ARenewalNeitherDoesAsTheNextPlayerWhatTheLastAskedForNorLeadsBackToThem()
    {
        // Kept from the first player, to be used after somebody else has signed in.
        var last = client.SignIn().Connection.GetSession()!;
        Engine.Run(Connection.AuthenticateWithGoogle("a friend's", create: true));
        List<string> players = [];
        using var changes = Connection.UserId.Subscribe(players.Add);
        PassTime(minutes: 90, isClockLate: true);

        // A call bound to the former player's session is refused. Renewing it with the current
        // credentials would carry out one player's request as another.
        Assert.Throws<NotAuthenticated>(() => Engine.Run(Connection.Client.RpcAsync(last, "get_locations")));
        Engine.Run(Connection.SendRpc("get_locations"));
        // The list holds only the id replayed on subscribing, so the renewal announced no other
        // player, and that id is not the former one.
        Assert.NotEqual(last.UserId, Assert.Single(players));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(90)]
    public void FlagsAndLiveEventsAreReadAndOutliveTheirSession(int minutes)
    {
        // The flag holds JSON text, so the quotes belong to the value and come back with it.
        client.Server.Backend.Flags["Greeting"] = "\"hello\"";
        client.SignIn();
        Engine.ExpectError("'Nonesuch' is not defined");

        // An undefined flag yields the default that the caller passes, or null if there is none;
        // neither throws.
        Assert.Equal("{}", Engine.Run(Connection.GetFlag("Nonesuch", "{}"))?.Value);
        Assert.Null(Engine.Run(Connection.GetFlag("Nonesuch")));
        Assert.NotEmpty(Engine.Run(Connection.GetLiveEvents()));

        PassTime(minutes);
        var readers = Enumerable.Range(0, 3).Select(_ => Connection.GetConnectedSatoriSession());
        // Three readers ask at the same time for a session that has aged, and must all receive the
        // same one.
        Assert.Single(Engine.Run(Task.WhenAll(readers)).Distinct());
        Assert.Equal("\"hello\"", Engine.Run(Connection.GetFlag("Greeting"))?.Value);
    }

    [Fact]
    public void StorageIsReadByKeyAndByPageAndAMissingObjectIsNoFailure()
    {
        client.SignIn();
        WriteStorageObject[] notes =
        [
            .. Enumerable
                .Range(0, 5)
                .Select(i => new WriteStorageObject
                {
                    Collection = "notes",
                    Key = $"n{i}",
                    Value = $"{{\"Number\":{i}}}",
                    PermissionRead = 1,
                    PermissionWrite = 1,
                }),
        ];
        Engine.Run(Connection.Client.WriteStorageObjectsAsync(Connection.GetSession(), [.. notes]));

        var (note, version) = Engine.Run(Connection.GetStorageObjectVersion<Note>("notes", "n3", isUser: true));
        Assert.Equal(3, note?.Number);
        Assert.NotEmpty(version!);
        // The notes belong to the player, so looking among the server's own objects finds nothing,
        // and that is a pair of nulls instead of an exception.
        Assert.Equal((null, null), Engine.Run(Connection.GetStorageObjectVersion<Note>("notes", "n3", isUser: false)));
        // The 2 is the page size: a single page holds two of the five notes, while listAll follows
        // the pages 2, 2 and 1 to the end.
        Assert.Equal(
            2,
            Engine.Run(Connection.ListStorageObjects<Note>("notes", 2, listAll: false, isUser: true)).Count
        );
        Assert.Equal(5, Engine.Run(Connection.ListStorageObjects<Note>("notes", 2, listAll: true, isUser: true)).Count);
        // A bare string is refused as a target type, although the object exists.
        Assert.Throws<NotSupportedException>(() =>
            Engine.Run(Connection.GetStorageObject<string>("notes", "n3", isUser: true))
        );
    }

    [Fact]
    public void WhatAStrangerHasMadePublicIsNotTakenForTheServers()
    {
        const string GameModes = "game_rules_hostile_takeover";
        client.SignIn();
        client.OnServer(server =>
            server.Storage.Write(
                server.Accounts.Create().Id,
                new(GameModes, "ranked", """{"Number":"many"}""", PermissionRead: StorageObject.Everyone)
            )
        );

        Assert.Equal(
            ["ranked"],
            Engine.Run(Connection.ListStorageObjects<Note>(GameModes, 100, listAll: true, isUser: false)).Keys
        );
    }

    [Fact]
    public void NotificationsArriveLiveAndAreListedInFullOnEveryConnect()
    {
        var live = 0;
        IReadOnlyList<IApiNotification>? stored = null;
        Connection.Notification.Subscribe(_ => live++);
        Connection.OfflineNotificationList.Subscribe(list => stored = list);
        client.SignIn();
        // The pattern matches an empty list but not null, so this waits for the first listing to
        // arrive and not merely for sign-in.
        Engine.Until(() => stored is []);

        for (var i = 0; i < 250; i++)
            client.OnServer(server =>
                server.Notifications.Send(client.UserId, NotificationCode.Reward, $"gift {i}", new { })
            );
        // All gifts must have come in live before the socket drops, or the count would mix both
        // ways of delivery.
        Engine.Until(() => live == 250);
        client.DropSocket();
        Engine.Until(() => stored!.Count > 0);

        // The list after reconnecting has to be complete and in sending order, however many pages
        // it takes.
        Assert.Equal(
            Enumerable.Range(0, 250).Select(i => $"gift {i}"),
            stored!.Select(notification => notification.Subject)
        );
    }

    [Fact]
    public void AMatchResultThatCannotBeReadDoesNotHideTheNext()
    {
        var results = client.SignIn().Engine.Get<IPostMatchService>();
        // Allows for the error logged about the first result, whose stake is text where a number
        // belongs.
        Engine.ExpectError("end_match_stake");
        client.OnServer(server =>
            server.Notifications.Send(client.UserId, NotificationCode.PostMatch, "", new { EndMatchStake = "many" })
        );
        client.OnServer(server =>
            server.Notifications.Send(client.UserId, NotificationCode.PostMatch, "", new { EndMatchStake = 4 })
        );
        client.Settle();

        Assert.True(results.CheckForPostMatches(out var result));
        // A stake of 4 can only come from the second notification, so the unreadable one did not
        // stop the reading.
        Assert.Equal(4, result.EndMatchStake);

        Engine.Run(results.ClearPostMatches(result.MatchId));
        Assert.False(results.CheckForPostMatches(out _));
        // Clearing also removes the notifications from the server, the unreadable one included;
        // otherwise they would be listed again on the next connect.
        client.OnServer(server => Assert.Empty(server.Notifications.List(client.UserId, 0, 10).Page));
    }

    [Fact]
    public void EachResultIsKeptUntilItHasBeenSeen()
    {
        var results = client.SignIn().Engine.Get<IPostMatchService>();
        foreach (var match in new[] { "abandoned", "played" })
        {
            client.OnServer(server =>
                server.Notifications.Send(client.UserId, NotificationCode.PostMatch, "", new { MatchId = match })
            );
        }
        client.Settle();

        Assert.Equal("played", results.ResultOf("played")?.MatchId);
        // Asking for a match without a result gives null, so callers can ask before it has
        // finished.
        Assert.Null(results.ResultOf("not finished"));

        Engine.Run(results.ClearPostMatches("played"));
        Assert.Null(results.ResultOf("played"));
        // Clearing goes by match id: the other result stays both in the client and on the server.
        Assert.Equal("abandoned", results.ResultOf("abandoned")?.MatchId);
        client.OnServer(server => Assert.Single(server.Notifications.List(client.UserId, 0, 10).Page));
    }

    /// <summary>
    /// Tags and outer spaces go, then the name is cut to 25 UTF-16 units. Thirty characters become
    /// the letters a to y. In the last case 24 letters and an emoji of two units make 26, and
    /// cutting at 25 would split the emoji, so it is dropped whole.
    /// </summary>
    [Theory]
    [InlineData("  <b>Ada</b> ", "Ada")]
    [InlineData("abcdefghijklmnopqrstuvwxyz1234", "abcdefghijklmnopqrstuvwxy")]
    [InlineData("abcdefghijklmnopqrstuvwx😀", "abcdefghijklmnopqrstuvwx")]
    public void ANameIsCleanedAndCutBetweenCharacters(string typed, string shown)
    {
        Engine.Run(client.SignIn().Connection.SetAccountName(typed));

        Assert.Equal(shown, Engine.Run(Connection.Account.FirstValue())?.User.DisplayName);
        // Read back through the public profile as well, to show that the server holds the cleaned
        // name and not only the client.
        Assert.Equal(shown, Engine.Run(Connection.GetUserFromId(client.UserId))?.DisplayName);
    }

    [Fact]
    public void ARefusedPlatformCredentialChangesNoSessionAndIsNotUsedAgain()
    {
        var player = client.SignIn().UserId;
        // Held as functions so that each attempt starts only after the one before it has failed.
        Func<Task>[] attempts =
        [
            () => Connection.AuthenticateWithGoogle("false", create: true),
            () => Connection.AuthenticateWithSteam("false", create: true),
            () => Connection.AuthenticateWithApple("false", create: true),
            () => Connection.LinkWithGoogle("false"),
            () => Connection.LinkWithSteam("false"),
            () => Connection.LinkWithApple("false"),
        ];
        Assert.All(attempts, attempt => Assert.Throws<Nakama.ApiResponseException>(() => Engine.Run(attempt())));

        // Signs in again from what the client remembers. Had a refused credential been stored,
        // this would fail or lead to another player.
        Engine.Run(Connection.Reauthenticate());

        Assert.Equal(player, client.UserId);
    }

    [Fact]
    public void TheLastCredentialCannotBeUnlinked()
    {
        // Loads the account, whose only credential is this device, before trying to remove it.
        Engine.Run(client.SignIn().Connection.UpdateAccount());

        Assert.Throws<CannotUnlinkLastIdentifier>(() => Engine.Run(Connection.UnlinkDevice().ConvertExceptions()));
    }

    [Fact]
    public void ThisDeviceCanBeUnlinkedHoweverOldTheSessionIs()
    {
        client.SignIn();
        // A second credential is linked through the raw client, so that the device is no longer
        // the last one; UpdateAccount then lets the connection know of it.
        Engine.Run(Connection.Client.LinkGoogleAsync(Connection.GetSession(), "mine"));
        Engine.Run(Connection.UpdateAccount());
        PassTime(minutes: 90);

        Engine.Run(Connection.UnlinkDevice());

        // The server has forgotten the device, which shows that the unlinking took effect in spite
        // of the aged session.
        Assert.Throws<AccountNotFound>(() =>
            Engine.Run(Connection.AuthenticateWithDevice(create: false).ConvertExceptions())
        );
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    public void DeletingTheAccountRestartsTheGameOnceTheOnlyNoticeIsDismissed(int minutes)
    {
        Engine.ExpectError("Restarting game for account_deleted");
        client.SignIn();
        PassTime(minutes);
        // Not awaited, because the deletion leads to a notice that the test itself has to dismiss.
        Connection.DeleteAccount().Forget();
        Engine.Until(() => client.Errors.Code == "account_deleted");
        // Ten seconds without a restart show that the game waits for the player and not for a
        // timer.
        Engine.Advance(10);
        Assert.False(Engine.HasLogged("Restarting game"));

        client.Errors.DismissError();

        // Nothing lies beneath the dismissed notice, so the deletion raised just one.
        Assert.Null(client.Errors.Top);
        Engine.Until(() => Engine.HasLogged("Restarting game"));
    }

    [Fact]
    public void ANewSearchReplacesTheOldTicketAndAForgottenOneIsNoFailure()
    {
        var options = new MatchMakingOptions(
            "ranked",
            "deck",
            MatchMakingOptions.HostileTakeover,
            isHost: true,
            "ABCD"
        );
        client.SignIn().Searching.OnNext(true);
        Engine.Run(Connection.FindMatch(options));
        // The same search again must withdraw the earlier ticket, or the player would be queued
        // twice.
        Engine.Run(Connection.FindMatch(options));
        Assert.Single(client.Match.Tickets);
        Assert.Equal(UserMatchStates.FindingMatch, Connection.GetUserMatchState());

        // It is called off while its ticket is on the way.
        var search = new CancellationTokenSource();
        var called = Task.CompletedTask;
        // Starting and cancelling inside one server action leaves the server no chance to answer
        // in between. The task is kept so that it can be run to its end afterwards.
        client.OnServer(_ =>
        {
            called = Connection.FindMatch(options, search.Token);
            search.Cancel();
        });
        // Runs without throwing, so calling off a search counts as a normal end, and no ticket may
        // be left behind.
        Engine.Run(called);
        Assert.Empty(client.Match.Tickets);
        Assert.NotEqual(UserMatchStates.FindingMatch, Connection.GetUserMatchState());

        Engine.Run(Connection.FindMatch(options));
        // The server loses the ticket while the client still holds it. Cancelling must then log
        // this, clear the state and not fail.
        client.Match.Tickets.Clear();
        Engine.Run(Connection.CancelMatchmaking());

        Assert.True(Engine.HasLogged("Removing invalid matchmaking ticket"));
        Assert.Equal(UserMatchStates.NotInMatch, Connection.GetUserMatchState());

        // It has found somebody, but no match.
        Engine.Run(Connection.FindMatch(options));
        client.OnServer(server =>
        {
            var player = Assert.Single(server.Connections.Of(client.UserId));
            // Opponents without a match id leave the player between searching and playing;
            // cancelling has to lead out of that state too.
            player.SendMatched(client.Match.Tickets[0], matchId: null, [new(player.Presence)]);
        });
        client.Settle();
        Engine.Run(Connection.CancelMatchmaking());
        Assert.Equal(UserMatchStates.NotInMatch, Connection.GetUserMatchState());
    }

    /// <summary>
    /// Moves the server's clock in any case. With isClockLate the client's clock stays behind, so
    /// only the server knows that sessions have aged.
    /// </summary>
    void PassTime(int minutes, bool isClockLate = false)
    {
        client.ServerClock.Advance(TimeSpan.FromMinutes(minutes));
        if (!isClockLate)
            Engine.Clock.Advance(TimeSpan.FromMinutes(minutes));
    }

    /// <summary>
    /// Number is an int, so stored text such as "many" cannot be read into it.
    /// </summary>
    sealed record Note(int Number);
}
