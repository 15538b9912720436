/*
 * Builds the nameplate model of the searching player from the account and the selected deck, and
 * builds it anew when either changes.
 */
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The player's own side of a search, with the deck that will be played.</summary>
sealed class SearchingPlayer(INakamaConnection nakamaConnection, IDeckService deckService)
{
    /// <summary>
    /// Nothing is emitted until both sources have given a value. A null account still yields a
    /// nameplate, while a null deck turns the deck display off.
    /// </summary>
    public IObservable<MatchmakingNameplateModel> Nameplates(string gameMode) =>
        nakamaConnection.Account.CombineLatest(
            deckService.SelectedDeck,
            (account, deck) =>
                new MatchmakingNameplateModel(new NameplateModel(account?.User, showRank: true))
                {
                    DisplayDeck = deck is not null,
                    DeckSelectionModel = deck is null ? null : DeckBox(deck, gameMode),
                }
        );

    /// <summary>
    /// The game mode only affects Valid, so the same deck can be valid for one search and not for
    /// another.
    /// </summary>
    DeckSelectionModel DeckBox(DeckInfo deck, string gameMode) =>
        new()
        {
            DeckName = deckService.GetDeckName(deck.Id, deck.Deck),
            DeckBoxIndex = deckService.GetDeckBoxIndex(deck.Id),
            Valid = deck.IsValid(gameMode),
        };
}
