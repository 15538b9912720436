/*
 * Turns a deck into the list of places that its container shows: one for each card id, sorted by
 * Blood and then by id, followed by the empty ones. Each card's model carries callbacks bound to
 * its own deck slot, so a press or a hold hands that slot back to the caller.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;

namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A deck's cards by cost, followed by its free places.</summary>
public sealed class DeckCardContainerModel : BaseContainerModel<DeckCardModel>
{
    public DeckCardContainerModel(List<DeckCardModel>? models = null) => Models = models;

    /// <summary>Copies of one card share a place, and a card that the collection does not hold has none.</summary>
    public DeckCardContainerModel(
        Deck deck,
        ICardCollectionService cardCollectionService,
        Action<DeckCard> onPressed,
        Action<DeckCard, SceneObject> onHold,
        bool canDrag,
        int cardsPerDeck
    )
    {
        // Describe gives null for a card that the collection lacks, and OfType drops it.
        // DistinctBy keeps the first slot of each id, so that slot is the one the callbacks pass
        // on.
        var cards = deck.Cards.Select(Describe).OfType<DeckCardModel>().DistinctBy(card => card.CardId);
        // Free places are counted from the deck's cards, not from the tiles: 18 cards of 20 leave
        // 2, even if two copies share a tile.
        Models =
        [
            .. cards.OrderBy(card => card.Blood).ThenBy(card => card.CardId, StringComparer.Ordinal),
            .. Enumerable.Repeat(new DeckCardModel { IsEmpty = true }, Math.Max(cardsPerDeck - deck.Cards.Count, 0)),
        ];

        DeckCardModel? Describe(DeckCard slot) =>
            slot.GetFromCardCollectionService(cardCollectionService) is { } card
                ? new(slot, card)
                {
                    CanDrag = canDrag,
                    OnClick = () => onPressed(slot),
                    OnHold = place => onHold(slot, place),
                }
                : null;
    }
}

/// <summary>The places of the edited deck.</summary>
public sealed class DeckCardContainerViewModel
    : BaseContainerViewModel<DeckCardViewModel, DeckCardContainerModel, DeckCardModel>
{
    public override IReadOnlyDictionary<string, DeckCardContainerModel> TestData =>
        new Dictionary<string, DeckCardContainerModel>
        {
            ["Example"] = new([.. Enumerable.Repeat(DeckCardViewModel.StaticTestData["Example"], 20)]),
        };
}
