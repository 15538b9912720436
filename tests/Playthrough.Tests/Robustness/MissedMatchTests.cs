/*
 * Lets a match be found for two and brings only one of them to it. The constructor opens the
 * player's search, and each test then starts the friend's search, which completes the pair.
 * Without friend.Join the rival is missing; with a silent line it is the player who is. The tests
 * then follow what the hub or the stage offers until the match is decided.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>A rival is found, and only one of the two comes.</summary>
public sealed class MissedMatchTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Line = true });
    readonly Friend friend;
    readonly MatchMakingOptions search;

    public MissedMatchTests()
    {
        friend = new(game);
        search = new(
            GameMode.Ranked,
            game.Get<IDeckService>().GetSelectedDeckId()!,
            new(),
            MatchMakingOptions.HostileTakeover
        );
        // The player has to be searching before a test silences the line, or no match would be
        // made at all.
        game.Get<INavigationService>().OpenMatchmaking(search);
        game.Advance(2);
    }

    public void Dispose()
    {
        // The friend goes first, because it was built on the game.
        friend.Dispose();
        game.Dispose();
    }

    [Fact]
    public void AnEmptyStageSaysThatWaitingWins()
    {
        // The friend searches but never joins, so the player stands on the stage alone.
        friend.Search(search);
        game.UntilRoute(Routes.Match);
        game.UntilShown("Your rival is late", seconds: 5);
        game.Advance(0.5);
        game.Screenshot("missed/rival-late");

        game.Until(() => game.Match.IsOver, seconds: 60);
        game.Match.Settle();
        game.Screenshot("missed/rival-missing");
        // Once the match is decided, the notice must be gone.
        Assert.False(game.Shows("Your rival is late"));
        game.Click("Close location");
        game.Match.Leave();
        game.ContinueToHub();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APlayerWhoWasOfflineWhenARivalWasFoundMayJoinTheMatchAndLosesNothingOtherwise(bool inTime)
    {
        game.ExpectError("");
        // Silenced before the friend searches, so that the match is made without the player
        // hearing of it.
        game.Line!.State = LineState.Silent;
        friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Screenshot("missed/offline");
        game.Click("OK");
        // Stays offline for 45 more seconds, so that the match is over before the line mends.
        if (!inTime)
            game.Advance(45);

        game.Line.State = LineState.Working;
        if (inTime)
        {
            game.Click("Rejoin");
            game.UntilRoute(Routes.Match);
            game.Match.UntilAsked();
            return;
        }

        game.Advance(20);
        game.Screenshot("missed/too-late");
        // Nothing may pull the player into the lost match, and the hub must offer a new one in
        // place of Rejoin.
        Assert.Equal(Routes.Frontend, game.Route);
        Assert.True(game.CanClick("Play"));
    }

    [Fact]
    public void TheWayIntoAMatchIsOpenOnlyUntilItEndsWithoutThePlayer()
    {
        game.ExpectError("");
        game.Line!.State = LineState.Silent;
        friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Click("OK");
        game.Line.State = LineState.Working;
        // The player does nothing here: Rejoin has to give way to Play by itself within a minute.
        game.Until(() => game.CanClick("Rejoin"));
        game.Until(() => game.CanClick("Play"), seconds: 60);
    }
}
