/*
 * Runs the online client over a line that tests can cut, slow down, shut or make lose replies, and
 * checks what the connection makes of it. A test signs in or joins on a good line, sets the fault
 * at a chosen moment, and pumps the engine until the client has reacted. Timing is the point: a
 * fault must fall after the server has acted but before its answer arrives, so the tests wait for
 * signs of progress before breaking anything.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class BadLineTests
{
    [Fact]
    public void ASocketThatIsCutWithoutAGoodbyeComesBackToo()
    {
        using var client = new OnlineClient(overLine: true).JoinMatch();
        client.Engine.ExpectError("The socket returned an error");

        client.Engine.Line!.Cut();

        // JoinMatch accounts for the first join, so a second one shows that the client reconnected
        // and rejoined unaided.
        client.Engine.Until(() => client.Match.Joins == 2);
    }

    [Fact]
    public void AServerThatCannotBeReachedIsAFailureAndNeverPassesForACancellation()
    {
        using var client = new OnlineClient(overLine: true).SignIn();
        // The port is read while the line still exists, because the address is used after its
        // disposal.
        var (engine, address) = (client.Engine, $"http://127.0.0.1:{client.Engine.Line!.Port}");
        engine.ExpectError("The socket returned an error");
        client.Engine.Line.Dispose();
        engine.Until(() => !client.IsConnected);

        var call = client.Connection.SendRpc("ping").Tracked();
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(call.ConvertExceptions()));
        // A cancelled task would have IsFaulted false, so this tells failure from cancellation on
        // the call itself and not just in the converted exception.
        Assert.True(call.IsFaulted);
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(WebRequests.GetText(address).ConvertExceptions()));
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(client.Connection.Connect().ConvertExceptions()));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void AChangeWhoseAnswerIsLostIsMadeOnceAndReportedAsUnanswered(bool useSocket, bool isCut)
    {
        using var client = new OnlineClient(overLine: true).SignIn();
        var (engine, line, calls) = (client.Engine, client.Engine.Line!, 0);
        engine.ExpectError("The socket returned an error");
        client.OnServer(server =>
            server.Procedures.Intercept(
                "get_next_match_data",
                answer =>
                {
                    // The count is raised in the server's handler and read by the test's polling,
                    // so it is incremented atomically.
                    Interlocked.Increment(ref calls);
                    return answer();
                }
            )
        );

        // Waits for the list that follows sign-in. Losing replies any earlier could hit that
        // traffic instead of the change under test.
        engine.Until(() => client.Connection.OfflineNotificationList.Current() is not null);
        line.State = LineState.LosingReplies;
        var change = client.Connection.SendRpc("get_next_match_data", useSocket: useSocket);
        // The procedure has now run on the server, so from here only the answer can be lost.
        engine.Until(() => calls == 1);
        if (isCut)
            line.Cut();

        Assert.Throws<NoAnswer>(() => engine.Run(change));
        line.State = LineState.Working;
        // Leaves time on a working line for a repeated call to show up. A count above one would
        // mean the change had been made twice.
        engine.Advance(10);
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData(LineState.LosingReplies, false)]
    [InlineData(LineState.LosingReplies, true)]
    [InlineData(LineState.BadGateway, false)]
    public void ALostAnswerCostsNeitherTheLiveOperationsNorAFlag(LineState fault, bool isCut)
    {
        using var client = new OnlineClient(overLine: true);
        var (engine, line, connection) = (client.Engine, client.Engine.Line!, client.Connection);
        engine.ExpectError("The socket returned an error");
        client.Server.Backend.Flags["Greeting"] = "hello";
        // The player's id appears once the game server has accepted the sign-in, so the fault hits
        // the live operations request that follows. Take(1) keeps later ids from breaking the line
        // again.
        using var signedIn = connection.UserId.Where(id => id.Length > 0).Take(1).Subscribe(_ => line.State = fault);

        Lose(connection.AuthenticateWithDevice(create: true));
        Assert.NotNull(connection.GetSatoriSession());

        line.State = fault;
        var flag = connection.GetFlag("Greeting");
        Lose(flag);
        // The task is already finished here; running it again only hands over its result.
        Assert.Equal("hello", engine.Run(flag)?.Value);

        void Lose(Task request)
        {
            // During sign-in the fault is set by the subscription above, so it has to be awaited.
            // The short advance then lets the request run into it before the line is mended.
            engine.Until(() => line.State == fault);
            engine.Advance(0.2);
            line.State = LineState.Working;
            if (isCut)
                line.Cut();
            // The request has to recover by itself within five seconds of the line working again.
            engine.Run(request, seconds: 5);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatLiveOperationsAnswerTooLateDoesNotBringTheLastPlayerBack(bool isRenewal)
    {
        using var client = new OnlineClient(overLine: true);
        var (engine, line, connection) = (client.Engine, client.Engine.Line!, client.Connection);
        var late = Task.CompletedTask;
        if (isRenewal)
        {
            client.SignIn();
            // Both clocks move, so client and server agree that the live operations session needs
            // renewing, and the slow line holds that renewal up.
            client.ServerClock.Advance(TimeSpan.FromMinutes(2));
            engine.Clock.Advance(TimeSpan.FromMinutes(2));
            line.Delay = TimeSpan.FromSeconds(3);
            late = connection.GetConnectedSatoriSession();
        }
        else
        {
            // Slows the line as soon as a player id arrives, which leaves the live operations part
            // of the sign-in pending. The subscription ends with this block, so the friend's
            // sign-in below does not slow the line again.
            using var signedIn = connection.UserId.Subscribe(id => line.Delay = TimeSpan.FromSeconds(id == "" ? 0 : 3));
            late = connection.AuthenticateWithDevice(create: true);
            engine.Until(() => line.Delay > TimeSpan.Zero);
        }
        // Half a second sends the request while its three-second answer is still out. Removing the
        // delay then lets the friend's sign-in overtake it.
        engine.Advance(0.5);
        line.Delay = TimeSpan.Zero;

        engine.Run(connection.AuthenticateWithGoogle("a friend's", create: true));
        Assert.False(late.IsCompleted);
        engine.Run(late);
        // The late answer has arrived by now, and the session must still belong to the current
        // player.
        Assert.Equal(client.UserId, connection.GetSatoriSession()?.IdentityId);

        List<string> players = [];
        using var changes = connection.UserId.Subscribe(players.Add);
        engine.Run(connection.Reauthenticate());
        // Subscribing yields the current id at once; a second entry would mean that
        // reauthenticating had switched players.
        Assert.Single(players);
    }

    [Fact]
    public void APlayerWhomLiveOperationsDoNotAnswerIsNotTakenForTheLast()
    {
        using var client = new OnlineClient(overLine: true).SignIn();
        client.Engine.ExpectError("Satori error authenticating");
        // Skip(1) passes over the id of the player already signed in, so the gateway fails only
        // when the friend's id arrives.
        using var signedIn = client
            .Connection.UserId.Skip(1)
            .Subscribe(_ => client.Engine.Line!.State = LineState.BadGateway);

        client.Connection.AuthenticateWithGoogle("a friend's", create: true).WarnOnFailure().Forget();
        client.Engine.Until(() => client.Engine.HasLogged("Satori error authenticating"));

        // No session is right here: keeping the old one would act for the previous player.
        Assert.Null(client.Connection.GetSatoriSession());
    }
}
