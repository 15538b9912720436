/*
 * Puts matches through trouble: a result reloaded after the end, the same account playing on a
 * second device, and a server that stops in the middle. Each test brings the trouble about, acts
 * through the match driver or the screen, and then checks that the match goes on or can be left.
 * Where the server is stopped, the errors this causes are announced with ExpectError beforehand.
 */
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchMishapTests
{
    [Fact]
    public void AResultThatIsShownWithoutItsAnimationStillOpensTheWayOut()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("""{ "mulligan": false }""");
        match.Retreat();

        game.Open(
            Routes.Match,
            new() { [NavigationParams.Reconnecting] = true, [NavigationParams.ForceReload] = true }
        );

        // A different loader proves that the match screen was built anew. From here on game.Match
        // has to be used, since the earlier driver still holds the old loader.
        Assert.NotSame(match.Loader, game.Match.Loader);
        game.Match.Leave();
        game.Until(() => game.Route != Routes.Match);
    }

    [Fact]
    public void AMatchThatGoesOnOnAnotherDeviceCanBeTakenBackOrLeft()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("""{ "mulligan": false }""");
        var connection = game.Get<INakamaConnection>();

        using var otherDevice = GoOnElsewhere();
        game.Advance(0.5);
        game.Screenshot("match/elsewhere");
        game.Click(Screen.Size * new Vector2(0.5f, 0.95f));
        game.Advance(1);
        Assert.True(game.Shows("Playing elsewhere"));

        // The connection drops and returns while the notice is up, and the notice's button must
        // still take the match back afterwards.
        game.CutSocket();
        game.Until(() => connection.Connected.Current());
        game.Advance(3);
        game.Click("Play here");

        match.EndTurn();
        // Reaching round 2 shows that turns played on this device count again.
        Assert.Equal(2, match.UntilAsked().Round);

        using var anotherDevice = GoOnElsewhere();
        game.Click("To the city");
        game.UntilRoute(Routes.Frontend);

        // The second device uses this player's own session, so it joins the match as the same
        // account and not as a rival. The caller owns the returned device and disposes of it.
        Friend GoOnElsewhere()
        {
            var device = new Friend(game, connection.GetSession());
            device.Join(connection.Match.Current()!.Id);
            game.UntilShown("Playing elsewhere");
            return device;
        }
    }

    [Fact]
    public void AnUndoWithoutAConnectionStands()
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        game.ExpectError("no socket");
        game.ExpectError("Connection refused");
        var match = game.StartMatch("""{ "mulligan": false, "seed": 7 }""");
        match.Screen.Model!.CardReturnedToHand!();
        while (!match.PlayACard())
            match.EndTurn();
        var planned = match.Model.Actions!;

        game.StopServer();
        // The undo must happen offline, so the test waits until the loss of the connection has
        // been noticed.
        game.Run(game.Get<INakamaConnection>().Connected.Where(connected => !connected).FirstValue());
        match.Screen.Model!.CardReturnedToHand!();
        match.Settle();

        // An empty plan would equal itself with its last action skipped, and the next check would
        // then pass without any undo.
        Assert.NotEmpty(planned);
        // With three planned actions, the first two must remain. This relies on the undo giving
        // the model a new list, because planned would otherwise shrink along with it.
        Assert.Equal(planned.SkipLast(1), match.Model.Actions);
    }

    [Fact]
    public void ARetreatThatTheServerDoesNotHearOfHasNotHappened()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("no socket");
        game.ExpectError("Connection refused");
        var match = game.StartMatch("""{ "mulligan": false }""");

        game.StopServer();
        game.Until(() => !game.Get<INakamaConnection>().Connected.Current());
        game.Click("Retreat");
        game.Click(match.Loader.confirmSurrenderDialog!.confirmButton);
        game.UntilShown("That has not been confirmed", seconds: 1);
        game.StartServer();

        // The refused retreat must leave the match playable: once the server is back, ending round
        // 1 leads to round 2.
        match.EndTurn();
        Assert.Equal(2, match.UntilAsked().Round);
    }
}
