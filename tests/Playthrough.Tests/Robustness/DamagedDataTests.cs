/*
 * Spoils one file on disk, starts the game again and checks how much was lost. Both tests bring a
 * game to the hub first, so that the cache or the save is there to be overwritten with broken
 * JSON.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

public class DamagedDataTests
{
    [Fact]
    public void ASecondStartDownloadsOnlyWhatWasDamaged()
    {
        using var game = TestGame.AtHub();
        game.Until(() => game.Get<IAssetDownloadService>().OptionalUpdatesDownloaded is 0 or 1, seconds: 60);
        game.Advance(2);
        var cache = Path.Join(game.Application.Platform.DataPath, "LiveUpdates");
        // The manifest is passed over, so the damage falls on one of the files cached beside it.
        var damaged = Directory
            .GetFiles(cache, "*.json", SearchOption.AllDirectories)
            .First(file => Path.GetFileName(file) != "Manifest.json");
        File.WriteAllText(damaged, "{");

        var fetched = new HashSet<string>();
        // Subscribed before the restart to catch its first requests; a set, because one file can
        // turn up in several notifications.
        using var watching = AssetDownloadService.OngoingRequests.Subscribe(requests =>
            fetched.UnionWith(requests.Select(request => request.File).Where(file => file != ""))
        );
        game.RestartToHub();

        Assert.Equal([Path.GetRelativePath(cache, damaged).Replace('\\', '/')], fetched);
    }

    [Fact]
    public void AnUnreadableSaveIsKeptAsideAndCostsNoAccount()
    {
        using var game = TestGame.AtHub();
        game.Advance(2);
        game.ExpectError("");
        // Noted before the restart, which must bring back the same player.
        var (player, save) = (game.PlayerId, LocalGameDataService.LocalGameDataPath);
        File.WriteAllText(save, "{ \"DeviceId\": ");
        game.Restart();
        game.UntilRoute(Routes.Frontend, seconds: 60);

        Assert.Equal(player, game.PlayerId);
        Assert.Equal("{ \"DeviceId\": ", File.ReadAllText(save + ".unreadable-1"));
    }
}
