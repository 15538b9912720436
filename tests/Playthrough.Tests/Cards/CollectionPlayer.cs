/*
 * Gives the tests a player's words for the collection screen, as extensions of TestGame. The
 * properties look the view models up on each read, so they follow the screen as it is at that
 * moment. The actions end by letting time pass, so what is read next comes from a settled screen.
 * OpenCollection goes first when starting from the hub.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>What a player does, and sees, on the collection screen.</summary>
static class CollectionPlayer
{
    extension(TestGame game)
    {
        public CardCollectionScreenViewModel Collection => game.View<CardCollectionScreenViewModel>();

        public CardCollectionFullscreenViewModel LargeCard => game.View<CardCollectionFullscreenViewModel>();

        /// <summary>The cards that pass the filter, in order.</summary>
        public List<CardData> ListedCards =>
            [
                .. game
                    .Collection.cardList!.Model!.Models.SelectMany(row => row.Models!)
                    .Select(tile => tile.CardData.CardData),
            ];

        /// <summary>Newest first.</summary>
        public IReadOnlyList<DeckSelectionViewModel> Shelf => game.Collection.deckSelectionContainer!.ActiveViewModels;

        // Holds a view model for the empty places too, so its length is not the size of the deck.
        public IReadOnlyList<DeckCardViewModel> DeckPlaces =>
            game.Collection.deckCardsArea!.deckCards!.ActiveViewModels;

        public int DeckSize => game.DeckPlaces.Count(place => !place.Model!.IsEmpty);

        // Counts over the rows that are active now, not over the whole list as ListedCards does:
        // once the grid has scrolled, index 0 is another card. An index past the tiles shown
        // throws.
        public CardCollectionCardViewModel Tile(int index) =>
            game.Collection.cardList!.GetOrderedViewModels().SelectMany(row => row.ActiveViewModels).ElementAt(index);

        public void OpenCollection()
        {
            game.Click(Strings.TabCollection.GetText());
            game.UntilRoute(Routes.CardCollection);
            game.Advance(1);
        }

        /// <summary>Clicks, and lets the screen come to rest.</summary>
        public void Choose(Target target)
        {
            game.Click(target);
            game.Advance(1);
        }

        public void ChooseFromMenu(string entry)
        {
            game.Choose(game.Collection.deckEditBurgerButton);
            game.Choose(entry);
        }

        // The Enter key ends the typing; Fill alone leaves the field being edited.
        public void Enter(string field, string text)
        {
            game.Fill(field, text);
            game.PressKey(Key.Enter);
            game.Advance(1);
        }

        public void Escape()
        {
            game.PressKey(Key.Escape);
            game.Advance(1);
        }

        public void LookAtCollection(string picture) => game.Screenshot($"collection/{picture}");
    }
}
