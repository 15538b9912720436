/*
 * Sets up a ranked match between the game and a second player, then takes one of the two away. The
 * constructor brings both into the match and sends the player's first answer, so each test begins
 * in a running match. One test lets the rival leave for good; the other ends a turn while the
 * player is offline.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>What a player is told of a match that has gone on without one of the two.</summary>
public sealed class AbsenceTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub();
    readonly Friend rival;

    public AbsenceTests()
    {
        rival = new(game);
        var search = new MatchMakingOptions(
            GameMode.Ranked,
            game.Get<IDeckService>().GetSelectedDeckId()!,
            new(),
            MatchMakingOptions.HostileTakeover
        );
        game.Get<INavigationService>().OpenMatchmaking(search);
        game.Advance(2);
        rival.Search(search);
        rival.Join();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked().EndTurn();
    }

    bool IsShort => game.Match.Screen.phaseControls!.endTurnButton!.State == EndTurnButtonState.RunningOutOfTime;

    public void Dispose()
    {
        // The switch is static, so it outlives this game. Without the reset, a test that fails
        // while offline would leave later ones without a connection.
        NakamaConnection.ForceDisconnection.Value = false;
        rival.Dispose();
        game.Dispose();
    }

    [Fact]
    public void ARivalWhoStaysAwayLosesWhenTheCountdownEnds()
    {
        rival.Leave();
        game.UntilShown("Your rival is away", seconds: 5);
        game.Advance(1);
        game.Screenshot("match/rival-away");

        // The wait is renewed for each round, so the test need not know how many rounds the
        // countdown takes.
        while (!game.Match.IsOver)
        {
            var round = game.Match.Round;
            game.Match.Until(() => game.Match.IsOver || game.Match.Round > round);
        }
        Assert.False(game.Shows("Your rival is away"));
        game.UntilShown("A player left the match");
        game.Match.Leave();
        game.UntilShown("Your rival left the match");
    }

    [Fact]
    public void ATurnThatIsEndedOfflineAndComesTooLateIsToldOf()
    {
        var match = game.Match;
        while (match.Playable is [])
            match.EndTurn();

        var round = match.Round;
        // The turn is ended with little time left, so that the fifteen seconds offline below
        // outlast it.
        game.Until(() => IsShort, seconds: 90);
        game.Advance(8);

        // The session may end meanwhile, and cannot be renewed.
        game.ExpectError(nameof(FakeDisconnection));
        NakamaConnection.ForceDisconnection.Value = true;
        game.Run(game.Get<NakamaConnection>().Disconnect());
        Assert.True(match.PlayACard());
        game.Click("End turn");
        game.UntilShown("Rival's move");
        game.Advance(15);
        NakamaConnection.ForceDisconnection.Value = false;

        game.UntilShown("Your turn came too late");
        game.Advance(0.5);
        game.Screenshot("match/too-late");
        // The assertion runs at each check, not just at the end, so the other message may not
        // appear at any of them before the next round.
        game.Until(() =>
        {
            Assert.False(game.Shows("Out of time"));
            return match.Round > round;
        });
    }
}
