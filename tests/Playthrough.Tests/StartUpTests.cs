namespace QuillmoorGames.Velk.Playthrough.Tests;

public class StartUpTests
{
    [Fact]
    public void ANewPlayerReachesTheHub()
    {
        using var game = TestGame.AtHub();
        game.Advance(1);
        game.Screenshot("hub/hub");
    }
}
