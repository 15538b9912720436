using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>The engines in which templates are built and pictured on their own.</summary>
static class Studio
{
    /// <summary>The real game with a player signed in and the cards loaded, stopped before it shows its first screen.</summary>
    public static TestEngine OpenWithServices()
    {
        var game = new TestGame();
        try
        {
            game.Until(() => game.Application.Scenes.Services is not null);
            game.Application.Scenes.FindAll<Bootstrap>().Single().SceneObject.Destroy();
            game.Run(game.Get<ILocalGameDataService>().Load().FirstValue());
            game.Run(game.Get<INakamaConnection>().AuthenticateWithDevice(create: true));
            game.Run(
                game.Get<IAssetDownloadService>()
                    .SetGameStage(Enum.GetValues<GameStage>().Max(), showInputBlocker: false)
            );
            game.Get<ICardDataService>().FetchInitialData();
            game.Run(game.Get<ICardDataService>().WaitUntilLoaded());

            // The art file arrives on its own.
            game.Until(() =>
                game.Get<ICardDataService>().GetCard("Card_00001").Variants![0].CardArtConfig.Levels is { Length: > 0 }
            );
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    /// <summary>Only a camera for the canvases: enough for parts that need no services.</summary>
    public static TestEngine Open()
    {
        var camera = new Camera { Background = Palette.Ground };
        var engine = new TestEngine(bindings =>
        {
            new CamerasInstaller().Install(bindings);
            bindings.Instance(camera).WithId(ICameraService.DefaultUICameraId);
            bindings.Instance<ISettingsService>(new SettingsService());
        });
        engine.Add(new SceneObject("Camera", camera, new PhysicsRaycaster()));
        return engine;
    }
}
