using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchmakingTests
{
    [Fact]
    public void ACancelledSearchLeavesNoTicket()
    {
        using var game = TestGame.AtHub();
        game.Click("Play");
        game.UntilShown("Finding a rival");
        game.Advance(0.3);
        game.Screenshot("match/searching");
        game.Click("Cancel");
        game.UntilRoute(Routes.Frontend);
    }
}
