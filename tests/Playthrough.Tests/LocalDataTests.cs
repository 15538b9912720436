/*
 * Checks how the game treats its log and its files on disk: what must stay out of the log, how a
 * full disk is announced, and how a damaged save is set aside while play goes on.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class LocalDataTests
{
    [Fact]
    public void EvenTheFullestLogHoldsNoCredential()
    {
        using var game = TestGame.AtHub(new() { ConfigOverrides = ["{logging: {level: 'Debug'}}"] });
        var connection = game.Get<INakamaConnection>();
        var session = connection.GetSession()!;

        // This line proves that the detailed log is really on; without it, the checks below could
        // pass on a log that holds almost nothing.
        Assert.True(game.HasLogged("Analytics: Process Event"));
        Assert.All(
            [connection.GetDeviceId(), session.AuthToken, session.RefreshToken],
            secret => Assert.False(game.HasLogged(secret))
        );
    }

    [Fact]
    public void AFullDiskIsToldOfOnceHoweverManyFilesItHasNoRoomFor()
    {
        const int noSpaceLeft = 28;
        using var game = TestGame.AtHub();
        var notice = game.Get<FullDiskNotice>();

        notice.ShowOnce(new IOException("another failure"));
        // The same failure comes once wrapped in an AggregateException and once bare, and a single
        // OK must clear the notice for both.
        notice.ShowOnce(new AggregateException(new IOException("no space left on device", noSpaceLeft)));
        notice.ShowOnce(new IOException("no space left on device", noSpaceLeft));

        game.UntilShown("The disk is full");
        game.Advance(0.5);
        game.Screenshot("disk-full");
        game.Click("OK");
        game.Advance(1);
        Assert.False(game.Shows("The disk is full"));
    }

    [Fact]
    public void ADamagedSaveIsReportedAndKeptAndTheGameCanGoOn()
    {
        // The game is created without going to the hub, so that the cut-off save is in place
        // before ReachHub continues the start.
        using var game = new TestGame();
        game.ExpectError("Unterminated string");
        File.WriteAllText(LocalGameDataService.LocalGameDataPath, "{\"DeviceId\": \"half");

        game.UntilShown("Something went wrong");
        game.Click("OK");
        game.ReachHub();

        Assert.Equal(
            "{\"DeviceId\": \"half",
            File.ReadAllText($"{LocalGameDataService.LocalGameDataPath}.unreadable-1")
        );
    }
}
