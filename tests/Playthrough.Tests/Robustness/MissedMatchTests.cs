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
        game.Get<INavigationService>().OpenMatchmaking(search);
        game.Advance(2);
    }

    public void Dispose()
    {
        friend.Dispose();
        game.Dispose();
    }

    [Fact]
    public void AnEmptyStageSaysThatWaitingWins()
    {
        friend.Search(search);
        game.UntilRoute(Routes.Match);
        game.UntilShown("Your rival is late", seconds: 5);
        game.Advance(0.5);
        game.Screenshot("missed/rival-late");

        game.Until(() => game.Match.IsOver, seconds: 60);
        game.Match.Settle();
        game.Screenshot("missed/rival-missing");
        Assert.False(game.Shows("Your rival is late"));
        game.Match.Leave();
        game.ContinueToHub();
    }

    [Fact]
    public void APlayerOnAnotherScreenHearsOfTheMatchAtOnceAndGoesThere()
    {
        game.ExpectError("");
        game.Line!.State = LineState.Silent;
        friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Click("OK");
        game.Click("Cards");
        game.UntilRoute(Routes.CardCollection);

        game.Line.State = LineState.Working;
        game.UntilShown("Your match is waiting");
        game.Screenshot("missed/told-elsewhere");
        game.Click("OK");
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APlayerWhoWasOfflineWhenARivalWasFoundIsLedToTheMatchOrToldThatItIsLost(bool inTime)
    {
        game.ExpectError("");
        game.Line!.State = LineState.Silent;
        friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Screenshot("missed/offline");
        if (!inTime)
            game.Advance(45);

        game.Line.State = LineState.Working;
        if (inTime)
        {
            game.UntilRoute(Routes.Match, seconds: 20);
            game.Match.UntilAsked();
            game.Screenshot("missed/led-to-match");
            Assert.False(game.CanClick("OK"));
            return;
        }

        game.UntilRoute(Routes.PostMatch, seconds: 20);
        game.Advance(2);
        game.Screenshot("missed/told");
        Assert.True(game.Shows("while you were away"));
        Assert.False(game.Shows("No connection"));
        game.ContinueToHub();
        game.Advance(3);
        Assert.Equal(Routes.Frontend, game.Route);
    }
}
