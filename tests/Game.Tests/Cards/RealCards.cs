using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

/// <summary>Cards from the real server's catalogue, and pictures of them.</summary>
static class RealCards
{
    extension(TestEngine engine)
    {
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
