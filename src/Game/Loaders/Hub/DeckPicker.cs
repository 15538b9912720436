/*
 * Builds one model for the chosen deck and the drawer of decks, anew when the drawer opens or
 * closes, the decks change or another is selected. Presses change only isOpen or the deck service,
 * and the result comes back through the stream.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The deck that a play button will use, and the drawer in which another is chosen.</summary>
public sealed class DeckPicker(IDeckService deckService, INavigationService navigationService)
{
    readonly ReactiveProperty<bool> isOpen = new();

    /// <summary>
    /// The game mode is read from the mode object at each rebuild, so a later change to that object
    /// counts from the next rebuild on, but does not cause one.
    /// </summary>
    public IObservable<FrontendDeckSelectionModel> Models(GameModeInfo mode, bool newestFirst = false) =>
        Observable.CombineLatest(
            isOpen,
            deckService.Decks,
            deckService.SelectedDeck,
            (open, decks, selected) => CreateModel(open, mode.GameMode, decks, selected, newestFirst)
        );

    public void Toggle() => isOpen.Value = !isOpen.Value;

    FrontendDeckSelectionModel CreateModel(
        bool open,
        string gameMode,
        Dictionary<string, DeckInfo> decks,
        DeckInfo? selected,
        bool newestFirst
    )
    {
        // Oldest first. The reversal below is called on Enumerable because the list's own Reverse
        // works in place and returns nothing.
        var ordered = decks.Values.OrderBy(deck => deck.CreateTime).ToList();
        return new()
        {
            CurrentDeckModel = selected is null
                ? new() { IsEmptySlot = true, OnDeckSelected = Toggle }
                : Describe(selected, Toggle),
            DeckSelectionDrawerModel = new()
            {
                DeckSelectionContainerModel = new()
                {
                    Models = [.. (newestFirst ? Enumerable.Reverse(ordered) : ordered).Select(Choice)],
                },
                Show = open,
                Expanded = open,
                ItemCount = ordered.Count,
                OnCloseRequested = () => isOpen.Value = false,
            },
        };

        DeckSelectionModel Choice(DeckInfo deck)
        {
            // The same description serves the chosen deck, but there a press toggles the drawer,
            // while here it selects.
            var choice = Describe(deck, () => Select(deck));
            choice.Selected = deck.Id == selected?.Id;
            choice.OnDeckEditPressed = () => navigationService.Open(Routes.DeckEdit + deck.Id);
            return choice;
        }

        // Validity is judged for the given game mode, and a deck without cards has no image id.
        DeckSelectionModel Describe(DeckInfo deck, Action onPressed) =>
            new()
            {
                DeckId = deck.Id,
                DeckName = deckService.GetDeckName(deck.Id, deck.Deck),
                CardImageId = deck.Deck.Cards.FirstOrDefault()?.Id,
                Valid = deck.IsValid(gameMode),
                DeckBoxIndex = deckService.GetDeckBoxIndex(deck.Id),
                OnDeckSelected = onPressed,
            };
    }

    void Select(DeckInfo deck)
    {
        deckService.UpsertSelectedDeck(deck.Id);
        isOpen.Value = false;
    }
}
