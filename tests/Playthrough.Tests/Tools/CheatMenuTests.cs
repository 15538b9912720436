/*
 * Opens the cheat menu's panels and the overlays and scene they lead to, in the hub and in a
 * match. The overlay tests queue a real download through the service and watch the controller's
 * container appear or stay hidden. Panels are reached through OpenPanel, which needs the game
 * started with Debug on.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class CheatMenuTests
{
    [Fact]
    public void EveryPanelDrawsInTheHubAndInAMatch()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        DrawAll();
        game.StartMatch("early_conflict");
        DrawAll();

        void DrawAll()
        {
            foreach (var cheat in CheatCollection.Groups.SelectMany(group => group.Cheats))
            {
                // Disposal runs in reverse order, so the panel stops drawing before the action it
                // renders is disposed of.
                using var action = cheat.CreateAction(game.Services)!;
                using var panel = Gui.Show(action.Render);
                game.Step(2);
            }
        }
    }

    [Fact]
    public void TheOverlaysShowLiveFiguresUntilTheyAreSwitchedOff()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel("Overlay");
        game.Click("Show Asset Download Overlay");
        game.Click("Performance Overlay");
        game.Click("Close");
        game.UntilSays("60 fps");

        var downloads = game.View<AssetDownloadOverlayController>();
        game.Get<IAssetDownloadService>().QueueDownload("card_texture/Card_00048/Variant_None/foreground.png");
        game.UntilShown("card_texture");
        game.Screenshot("overlays");
        game.Get<IAssetDownloadService>().StopOptionalUpdatesDownload();
        // With no download left the container is merely hidden; the controller lives on until the
        // same button is clicked again.
        game.Until(() => !downloads.container!.ActiveSelf);

        game.OpenPanel("Overlay");
        game.Click("Show Asset Download Overlay");
        game.Until(() => downloads.IsDestroyed);
    }

    [Fact]
    public void TheDownloadOverlayKeepsOutOfATutorialMatch()
    {
        using var game = new TestGame(new() { Tutorial = true });
        game.SignIn();
        game.Click("Skip");
        game.UntilRoute(Routes.Match);
        AssetDownloadOverlay.Show = true;
        game.Step(2);
        var overlay = game.View<AssetDownloadOverlayController>();
        var (isDownloading, wasShown) = (false, false);
        // Both watchers are set before the download is queued and gather with |=, so even a single
        // frame of display counts.
        using var watch = AssetDownloadService.OngoingRequests.Subscribe(requests => isDownloading |= requests.Any());
        game.Stepped += _ => wasShown |= overlay.container!.ActiveSelf;

        game.Get<IAssetDownloadService>().QueueDownload("card_texture/Card_00048/Variant_None/foreground.png");
        game.Advance(1);

        // The first value proves that a download did run; without it, a hidden overlay would prove
        // nothing.
        Assert.Equal((true, false), (isDownloading, wasShown));
    }

    [Fact]
    public void TheLineEffectSceneDrawsALineAndLeadsBack()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel("Navigation");
        game.Click("Line Effect Test");
        game.Click("Close");

        game.Click("Steal");
        // Stops partway, while the line still exists to be found.
        game.Advance(0.4);
        game.Screenshot("line-effects");
        Assert.NotEmpty(game.Application.Scenes.FindAll<LineEffectViewModel>());

        game.Click("Back");
        game.UntilRoute(Routes.Frontend);
    }
}
