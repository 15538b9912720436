/*
 * Plays searches for a match from the hub: one left early, one refused, one shared by a lobby
 * code, and several cancelled after different delays. Each test starts its own game and waits for
 * routes or texts to see where the search has led. Search opens the search screen with given
 * options, and a Friend plays the rival where one is needed.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchmakingTests
{
    const string Ranked = "ranked";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASearchThatIsLeftKeepsNoTicket(bool byButton)
    {
        using var game = TestGame.AtHub();
        using var friend = new Friend(game);
        game.Click("Play");
        game.UntilShown("Finding a rival");
        game.Advance(1);
        game.Screenshot("match/searching");

        if (byButton)
            game.Click("Cancel");
        else
            game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        // The friend looks for the same kind of game for ten seconds. Being matched would mean
        // that the search just left still had its ticket on the server.
        friend.Search(new(Ranked, DeckOf(game), new(), MatchMakingOptions.HostileTakeover));
        game.Advance(10);
        Assert.False(friend.IsMatched);
        Assert.Equal(Routes.Frontend, game.Route);
    }

    [Fact]
    public void ARefusedGameLeadsBackToTheHub()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("");
        Search(game, new(Ranked, "no such deck", new() { AiAllowed = true }, MatchMakingOptions.HostileTakeover));
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("match/refused");
    }

    [Fact]
    public void FriendsMeetByACodeAndATurnThatRunsOutIsPlayedAsPlanned()
    {
        using var game = TestGame.AtHub();
        using var friend = new Friend(game);
        var lobby = new MatchMakingOptions(
            Ranked,
            DeckOf(game),
            MatchMakingOptions.HostileTakeover,
            isHost: true,
            null
        );
        Search(game, lobby);
        // The code is written into the options object that was passed in, and has to be on the
        // screen as well before the friend can use it.
        game.Until(() => lobby.LobbyCode is { } code && game.Shows(code));
        game.Advance(1);
        game.Screenshot("match/lobby");

        friend.Search(new(Ranked, lobby.DeckId, lobby.MatchType, isHost: false, lobby.LobbyCode));
        friend.Join();
        game.Advance(1.5);
        game.Screenshot("match/found");
        game.UntilRoute(Routes.Match);

        var match = game.Match.UntilAsked();
        match.EndTurn();
        // Ends turns until a card could be played, then leaves that turn open so that the clock
        // has to finish it.
        while (!match.PlayACard())
            match.EndTurn();
        var (round, planned) = (match.Round, match.Model.Actions![0]);
        game.Advance(42);
        game.Screenshot("match/low-time");
        game.Until(() => match.Round > round, seconds: 90);
        // The card planned before the time ran out has to be in the slot it was planned for.
        Assert.Equal(planned.PlaceCardIndex, match.Player.CardIn(planned.SlotId!));

        friend.Retreat();
        game.UntilShown("Your opponent retreated");
        match.Leave();
        game.Until(() => game.Route != Routes.Match);
    }

    [Fact]
    public void ASearchCanBeCancelledAtAnyTimeBeforeItsMatchIsFound()
    {
        using var game = TestGame.AtHub();
        // The delays crowd around one second and also cover an immediate and a late cancel. They
        // share one game, so each cancel also has to leave the hub ready for the next Play.
        foreach (var delay in (double[])[0, 0.6, 0.9, 1, 1.1, 2])
        {
            game.Click("Play");
            // The delay counts from the moment the button can be clicked, so a delay of 0 is the
            // earliest cancel a player could make.
            game.Until(() => game.CanClick("Cancel"));
            game.Advance(delay);

            game.Click("Cancel");
            game.UntilRoute(Routes.Frontend, seconds: 5);
        }

        // Five more seconds give a match from any of the six cancelled searches time to pull the
        // player away from the hub.
        game.Advance(5);
        Assert.Equal(Routes.Frontend, game.Route);
    }

    static string DeckOf(TestGame game) => game.Get<IDeckService>().GetSelectedDeckId()!;

    static void Search(TestGame game, MatchMakingOptions options)
    {
        game.Get<INavigationService>().OpenMatchmaking(options);
        game.Until(() => game.Shows("Getting ready"));
    }
}
