/*
 * Sets up a player with one UI camera and lets card tests ask an engine for catalogue cards, card
 * models and screenshots. Open builds the player, and the extension members then work on whichever
 * engine a test holds. FullCard looks up its data through Card.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Gyro;
using QuillmoorGames.Velk.Game.Tests.Progression;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

/// <summary>An empty screen on which to lay out cards from the real server's catalogue.</summary>
static class CardTable
{
    public static OnlinePlayer Open()
    {
        var camera = new Camera { Background = Palette.Ground, FieldOfView = 30 };
        var player = new OnlinePlayer(bindings =>
        {
            new CamerasInstaller().Install(bindings);
            // The same camera is bound here and added to the scene below, so the service and the
            // scene agree on one object.
            bindings.Instance(camera).WithId(ICameraService.DefaultUICameraId);
            bindings.Instance(Stub.Of<IGyroRotationService>());
        });
        player.Add(new SceneObject("Camera", camera));
        return player;
    }

    extension(TestEngine engine)
    {
        // Pads the number to five digits, so 8 asks for Card_00008.
        public CardData Card(int number) => engine.Get<ICardDataService>().GetCard($"Card_{number:00000}");

        public FullCardModel FullCard(
            int number,
            int level = 1,
            CardLocationType location = CardLocationType.Collection
        ) => new(engine.Card(number), false, location, VariantData.None, level);

        /// <summary>Waits for downloads and entrances, and saves a picture.</summary>
        public void Photograph(string name, float after = 2)
        {
            engine.Advance(after);
            engine.Screenshot($"cards/{name}");
        }
    }
}
