/*
 * Follows a client through lost connections: signing in again, rejoining a match, giving up and
 * returning to the frontend, and playing a match out from its replay. Most tests bring the client
 * to a standing with SignIn or JoinMatch, set how the scripted match will answer, drop the socket,
 * and let engine time run until an error, route or state shows the outcome. What the server should
 * answer has to be set before the network returns, since the client reconnects on its own. Errors
 * stay up until the test dismisses them, which is what lets the flow behind them continue.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer.Protocol;
using static QuillmoorGames.Velk.Game.Tests.Network.ScriptedMatch;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class ReconnectionTests : IDisposable
{
    readonly OnlineClient client = new();

    TestEngine Engine => client.Engine;

    public void Dispose() => client.Dispose();

    [Fact]
    public void ADroppedSocketComesBackEveryTimeAndRejoinsWithItsStatesIntact()
    {
        client.JoinMatch().Match.SendPatches(Patch(0), Patch(1));
        client.Settle();
        Engine.Run(client.Session.SetDeltaStoreActive(true));

        for (var drops = 1; drops <= 5; drops++)
        {
            client.DropSocket();
            // The first join counts as one, so after the third drop, for example, the total must
            // be four.
            Engine.Until(() => client.Match.Joins == drops + 1);
            client.Settle();
        }

        Assert.Equal(1, client.Session.GetCurrentGameState()?.UpdateIndex);
        // The client already holds patches 0 and 1, so sending them again must do no harm and
        // patch 2 must bring the index to 2.
        client.Match.SendPatches(Patch(0), Patch(1), Patch(2));
        Engine.Until(() => client.Session.GetCurrentGameState()?.UpdateIndex == 2);
        Assert.False(client.Overlay.SceneObject.ActiveSelf);
        Assert.Null(client.Errors.Top);
    }

    [Fact]
    public void ARefusedRefreshTokenIsMendedBySigningInAgain()
    {
        var userId = client.SignIn().UserId;
        // Logging out makes the stored refresh token useless, while the device stays linked.
        // Reconnecting therefore has to sign in with the device and reach the same user.
        Engine.Run(client.Connection.LogOut());

        client.DropSocket();
        Engine.Until(() => client.IsConnected);

        Assert.Equal(userId, client.UserId);
    }

    [Fact]
    public void WithNoCredentialLeftToSignInWithTheAttemptStillTimesOut()
    {
        Engine.ExpectError("Restarting game for failed_reconnect");
        // Unlinking the device before the log-out takes away both ways back in. The order matters
        // because unlinking needs a session that is still valid.
        Engine.Run(client.SignIn().Connection.UnlinkDevice());
        Engine.Run(client.Connection.LogOut());

        client.DropSocket();
        // No error may show for the first 295 seconds. The restart comes only after the player has
        // dismissed the error.
        Engine.Advance(295);
        Assert.Null(client.Errors.Top);
        Engine.Until(() => client.Errors.Code == "failed_reconnect");
        client.Errors.DismissError();

        Engine.Until(() => Engine.HasLogged("Restarting game"));
    }

    [Fact]
    public void APlayerWhoseAccountIsGoneIsToldAndStartsOver()
    {
        Engine.ExpectError("account_deleted");
        Engine.ExpectError("failed to reconnect to servers");
        client.JoinMatch();
        client.OnServer(server => server.Accounts.Delete(server.Accounts.Find(client.UserId)!));

        client.DropSocket();
        Engine.Until(() => client.Errors.Code == "account_deleted");
        client.Errors.DismissError();

        Engine.Until(() => Engine.HasLogged("Restarting game"));
    }

    [Fact]
    public void APlayerWhoseAccountCouldNotBeDeletedIsStillReconnected()
    {
        Engine.Run(client.SignIn().Connection.LogOut());
        // The forced disconnection makes the deletion fail. That failure must not leave the client
        // believing that its account is gone.
        NakamaConnection.ForceDisconnection.Value = true;
        var failure = Assert.Throws<ClientException>(() => Engine.Run(client.Connection.DeleteAccount()));
        Assert.Equal("delete_account_failed", failure.ErrorCode);

        // The default argument also switches the forced disconnection off again, so the client is
        // free to reconnect.
        client.DropSocket();

        Engine.Until(() => client.IsConnected);
    }

    [Fact]
    public void TheOverlayCoversAMatchAfterTenSecondsAndLiftsOnTheRejoin()
    {
        client.JoinMatch().DropSocket(stayDown: true);
        Engine.Advance(9);
        Assert.False(client.Overlay.SceneObject.ActiveSelf);
        Engine.Advance(2);
        Assert.True(client.Overlay.SceneObject.ActiveSelf);

        OnlineClient.RestoreNetwork();
        Engine.Until(() => !client.Overlay.SceneObject.ActiveSelf);
        // The loss had lasted 11 seconds, so 20 more pass the 25 at which a player in a match is
        // sent to the frontend. No route and a second join show that the rejoin called that limit
        // off.
        Engine.Advance(20);

        Assert.Equal(2, client.Match.Joins);
        Assert.Empty(client.Routes);
    }

    /// <summary>
    /// A player in a match is given 25 seconds and one who is searching 10. Each row checks one
    /// second before its limit and one second after, so 24 and 26, or 9 and 11.
    /// </summary>
    [Theory]
    [InlineData(false, 25, UserMatchStates.DisconnectedFromMatch)]
    [InlineData(true, 10, UserMatchStates.NotInMatch)]
    public void ALossThatLastsLeadsBackToTheFrontend(bool searching, int seconds, UserMatchStates standing)
    {
        (searching ? client.SignIn() : client.JoinMatch()).Searching.OnNext(searching);
        client.DropSocket(stayDown: true);
        Engine.Advance(seconds - 1);
        Assert.Empty(client.Routes);

        Engine.Advance(2);

        Assert.Equal(["/frontend"], client.Routes);
        Assert.Equal("no_connection", client.Errors.Code);
        Assert.Equal(standing, client.Connection.GetUserMatchState());
        Assert.Null(client.Connection.Match.Current());
    }

    [Fact]
    public void APlayerWhoStopsWaitingLeavesWithoutAnError()
    {
        client.JoinMatch().DropSocket(stayDown: true);
        Engine.Advance(11);
        Engine.Screenshot("reconnecting");

        Engine.Click("Stop waiting");
        // At 31 seconds the 25-second limit has passed as well. It must add neither an error nor a
        // second route once the player has left.
        Engine.Advance(20);

        Assert.Equal(["/frontend"], client.Routes);
        Assert.Null(client.Errors.Top);
    }

    [Fact]
    public void APlayerWhoStopsWaitingIsNotLetIntoTheMatchBehindTheirBack()
    {
        client.JoinMatch().DropSocket(stayDown: true);
        Engine.Advance(11);
        // The refusal "already joined" is one the client retries, so the button is pressed while a
        // rejoin is still being attempted.
        client.Match.JoinRefusal = "already joined";
        client.Match.Ongoing = () => new(Id, "{}", []);
        OnlineClient.RestoreNetwork();
        Engine.Until(() => client.Match.Joins == 2);

        Engine.Click("Stop waiting");
        // From here a join would succeed, so an attempt still running would raise the count to
        // three and put the player back in the match.
        client.Match.JoinRefusal = null;
        Engine.Advance(10);

        Assert.Equal(2, client.Match.Joins);
        Assert.Equal(UserMatchStates.DisconnectedFromMatch, client.Connection.GetUserMatchState());
    }

    [Fact]
    public void ASearchStartsAgainAfterAShortLoss()
    {
        client.SignIn().Searching.OnNext(true);

        client.DropSocket();

        Engine.Until(() => Stub.For(client.Matchmaking).CallsTo("RestartMatchmakingFlow").Count == 1);
    }

    /// <summary>
    /// "already joined" is tried three times after the first join, which makes four. "Match not
    /// found" is final, so a single attempt makes two.
    /// </summary>
    [Theory]
    [InlineData("already joined", "max_attempts_failed", 4, UserMatchStates.DisconnectedFromMatch)]
    [InlineData("Match not found", "match_ended", 2, UserMatchStates.NotInMatch)]
    public void AMatchThatCannotBeRejoinedIsLeftOnceTheErrorIsDismissed(
        string refusal,
        string code,
        int joins,
        UserMatchStates standing
    )
    {
        Engine.ExpectError("max attempts exceeded");
        client.JoinMatch().Match.JoinRefusal = refusal;

        client.DropSocket();
        Engine.Until(() => client.Errors.Code == code);
        Assert.Equal(joins, client.Match.Joins);
        // The player counts as being in the match while the error is up; the new standing and the
        // route follow the dismissal.
        Assert.Equal(UserMatchStates.InMatch, client.Connection.GetUserMatchState());

        client.Errors.DismissError();
        Assert.Equal(standing, client.Connection.GetUserMatchState());
        Assert.Equal(["/frontend"], client.Routes);
    }

    [Fact]
    public void AServerThatWillNotSayOrLetThePlayerInIsNotTakenForOneWithoutTheirMatch()
    {
        client.SignIn();
        // Three failures are told apart from having no match: the server refuses to say, it names
        // a match but refuses the join, and it cannot be reached at all. The first two count as
        // refused, the last as unanswered.
        client.Match.Ongoing = () => throw new Refusal(GrpcCode.PermissionDenied, "no");
        Assert.Equal(RejoinOutcome.Refused, Engine.Run(client.Connection.TryRejoinMatches()));

        client.Match.Ongoing = () => new(Id, "{}", []);
        client.Match.JoinRefusal = "no";
        Assert.Equal(RejoinOutcome.Refused, Engine.Run(client.Connection.TryRejoinMatches()));

        client.DropSocket(stayDown: true);
        Assert.Equal(RejoinOutcome.Unanswered, Engine.Run(client.Connection.TryRejoinMatches()));
    }

    [Theory]
    [InlineData(true, true, UserMatchStates.DisconnectedFromMatch)]
    [InlineData(true, false, UserMatchStates.NotInMatch)]
    [InlineData(false, true, UserMatchStates.DisconnectedFromMatch)]
    public void WhoeverIsInNoMatchLearnsWhetherOneGoesOnAsSoonAsTheServerSaysSo(
        bool wasInMatch,
        bool goesOn,
        UserMatchStates standing
    )
    {
        (wasInMatch ? client.JoinMatch() : client.SignIn()).DropSocket(stayDown: true);
        // Past the 25-second limit, so whoever was in the match has been sent out of it and has an
        // error up.
        Engine.Advance(26);
        var before = client.Connection.GetUserMatchState();
        var isBusy = true;
        // The lambda reads isBusy at each call, so clearing the flag later changes the answer
        // without setting a new handler.
        client.Match.Ongoing = () =>
            isBusy ? throw new Refusal(GrpcCode.ResourceExhausted, "busy")
            : goesOn ? new(Id, "{}", [])
            : null;

        OnlineClient.RestoreNetwork();
        Engine.Until(() => client.IsConnected);
        Engine.Advance(5);
        // A busy server has said nothing about the match, so the standing must not change yet.
        Assert.Equal(before, client.Connection.GetUserMatchState());
        Assert.Equal(wasInMatch, client.Errors.Top is not null);

        isBusy = false;
        Engine.Until(() => client.Connection.GetUserMatchState() == standing);
        // Learning that the match goes on must not join it: the count stays at what it was before
        // the loss.
        Assert.Equal(wasInMatch ? 1 : 0, client.Match.Joins);
        Assert.DoesNotContain("/match", client.Routes);
    }

    [Fact]
    public void AMatchThatBeginsTooLateForItsPlayerTakesThemOutOfNoOther()
    {
        client.JoinMatch();
        // The token is cancelled before the join starts, so the join is given up. Cleaning up
        // after it must leave the current match alone.
        var left = new CancellationToken(canceled: true);
        Assert.ThrowsAny<OperationCanceledException>(() =>
            Engine.Run(client.Connection.JoinMatchWithId("late.nakama", left))
        );
        Assert.Equal(
            (Id, UserMatchStates.InMatch),
            (client.Connection.Match.Current()?.Id, client.Connection.GetUserMatchState())
        );
    }

    [Fact]
    public void AReplayThatCannotBeReadDoesNotLeaveTheMatchCovered()
    {
        Engine.ExpectError("");
        // The stored text is valid JSON but a list, not the object with a match id and patches
        // that a replay consists of, so reading it fails.
        client.OnServer(server => server.Storage.SavePublic("replay_data", Id, "[]"));
        client.JoinMatch().DropSocket(stayDown: true);
        Engine.Advance(11);
        Assert.True(client.Overlay.SceneObject.ActiveSelf);

        // A match that is not found sends the client to the replay. When that fails too, the error
        // must appear and the overlay must still lift.
        client.Match.JoinRefusal = "Match not found";
        OnlineClient.RestoreNetwork();
        Engine.Until(() => client.Errors.Code == "match_ended");
        Engine.Until(() => !client.Overlay.SceneObject.ActiveSelf);
    }

    [Fact]
    public void ASocketWhoseHeartbeatIsRefusedIsAlive()
    {
        client.SignIn();
        // A refusal is still an answer, so it must not count as silence from the server.
        client.OnServer(server => server.Procedures.Intercept("ping", _ => throw Refusal.Invalid("no")));
        Engine.Advance(15);
        Assert.False(Engine.HasLogged("the server has stopped answering"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AVanishedTutorialMatchIsStartedAfreshUnlessItWasWon(bool wasWon)
    {
        var isDue = true;
        // The stub fills the argument with the match name and returns true while the match is due.
        // Once isDue is false it returns false and leaves the argument untouched.
        Stub.For(client.Tutorial)
            .Answer("HasFtueMatch", args => isDue && (args[0] = "first_match") is not null)
            .Answer("PlayFtueMatchFromStepId", _ => Task.FromResult<OpponentInfo?>(null));
        client.JoinMatch().Match.JoinRefusal = "Match not found";

        client.DropSocket();
        Engine.Until(() => client.Errors.Code == "ftue_match_ended");
        // Changed between the error and its dismissal: the match has to be due for
        // ftue_match_ended to be reported, and the choice between a fresh match and the frontend
        // falls afterwards.
        isDue = !wasWon;
        client.Errors.DismissError();

        Engine.Until(() => client.Routes.Any());
        Assert.Equal([wasWon ? "/frontend" : "/match"], client.Routes);
        Assert.Equal(
            wasWon ? [] : ["first_match"],
            Stub.For(client.Tutorial).CallsTo("PlayFtueMatchFromStepId").Select(call => call[0])
        );
    }

    [Fact]
    public void AMatchThatEndedMeanwhilePlaysOutFromItsReplayAndTheNextMatchIsLive()
    {
        // Two patches with indexes 0 and 1, so a replay that has played out ends at update index
        // 1.
        var replay = JsonConvert.SerializeObject(
            new { match_id = Id, state_patch_message = new { patches = new[] { Patch(0), Patch(1) } } }
        );
        client.OnServer(server => server.Storage.SavePublic("replay_data", Id, replay));
        client.JoinMatch().Match.JoinRefusal = "Match not found";

        client.DropSocket();
        Engine.Until(() => client.Session.GetCurrentGameState()?.UpdateIndex == 1);
        Assert.True(client.Session.IsReplay);

        client.Match.JoinRefusal = null;
        // Joining a live match has to end the replay mode that the lost one left behind.
        Engine.Run(client.Connection.JoinMatchWithId("next.nakama"));
        Assert.False(client.Session.IsReplay);
    }

    [Theory]
    [InlineData(299, false)]
    [InlineData(300, true)]
    public void FiveMinutesInTheBackgroundRestartTheGame(int seconds, bool restarts)
    {
        // Declared for both rows, although at 299 seconds nothing is logged. The limit is
        // inclusive, so exactly 300 seconds restarts the game.
        Engine.ExpectError("background_timeout_reached");
        Engine.Application.IsPaused = true;
        // Moves the clock without running the engine, as for a paused game. The time away is
        // judged on resuming, which is why no step follows.
        Engine.Clock.Advance(TimeSpan.FromSeconds(seconds));

        Engine.Application.IsPaused = false;

        Assert.Equal(restarts, Engine.HasLogged("background_timeout_reached"));
    }
}
