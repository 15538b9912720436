/*
 * Edits decks and remembers how to take the edits back. Adding, removing and renaming work on a
 * clone of the deck's entry, which Commit publishes after pushing the reverse action. Undo and
 * UndoAll pop actions and let Reverse apply them to fresh clones. One history serves all decks, so
 * each action names its deck. UpdateDeck and ConvertDeck clear the history instead of adding to
 * it, as older actions might not fit the new contents.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Reactive;

namespace QuillmoorGames.Velk.Game.Decks;

public sealed partial class DeckService
{
    readonly ObservableStack<BaseDeckEditAction> deckEditHistory = new();

    public IObservable<bool> HasDeckEditHistory => deckEditHistory.HasItems;

    public void AddCardToDeck(string deckId, CardCollectionCardData card) => AddCardToDeck(deckId, new DeckCard(card));

    public void AddCardToDeck(string deckId, DeckCard card)
    {
        var entry = RequireDeck(deckId).Clone();
        // A full deck is left as it is, without an error: at a limit of 30, the 30th card goes in
        // and the 31st does not. If the mode has no known rules, the comparison with null is false
        // and nothing limits the deck.
        if (entry.Deck.Cards.Count >= GetRules(entry.Deck.GameMode)?.CardsPerDeck)
            return;

        entry.AddCard(card);
        Commit(entry, new AddToDeckAction(deckId, card));
        ftueService.ReportCondition(Consts.FtuePassConditionTypes.CardAddedToDeck, "card_id", card.Id);
    }

    public void RemoveCardFromDeck(string deckId, CardCollectionCardData card) =>
        RemoveCardFromDeck(deckId, new DeckCard(card));

    public void RemoveCardFromDeck(string deckId, DeckCard card)
    {
        var entry = RequireDeck(deckId).Clone();

        // The slot that goes may hold another copy than the one named, and it is that copy which undo puts back.
        if (entry.Deck.Cards.Find(card.Equals) is not { } slot)
            return;

        // Find and RemoveCard both take the first slot with this card id, so the slot removed is
        // the one recorded for undo.
        entry.RemoveCard(slot);
        Commit(entry, new RemoveFromDeckAction(deckId, slot));
        ftueService.ReportCondition(Consts.FtuePassConditionTypes.CardRemovedFromDeck, "card_id", card.Id);
    }

    public void ChangeDeckName(string deckId, string? name)
    {
        var entry = RequireDeck(deckId).Clone();
        // Must be created before the rename, because it captures the old name.
        var action = new RenameDeckAction(deckId, entry.Deck.Name);
        entry.ChangeName(name);
        Commit(entry, action);
    }

    /// <summary>
    /// Takes over only the deck from the source; the entry keeps its own id, version and creation
    /// time. The deck object is shared with the source, not cloned.
    /// </summary>
    public void UpdateDeck(string deckId, DeckInfo source)
    {
        var entry = deckList.Value[deckId];
        entry.Deck = source.Deck;
        deckEditHistory.Clear();
        PublishEdits(entry);
    }

    public void ConvertDeck(string deckId, string gameMode)
    {
        var entry = RequireDeck(deckId);
        entry.Deck.GameMode = gameMode;
        deckEditHistory.Clear();
        PublishEdits(entry);
    }

    /// <summary>
    /// PopLiveActions is lazy, so Take(1) stops it after one usable action and the rest stay in the
    /// history.
    /// </summary>
    public void Undo() => Reverse(PopLiveActions().Take(1));

    public void UndoAll() => Reverse(PopLiveActions());

    DeckInfo RequireDeck(string deckId) =>
        Find(deckList.Value, deckId) ?? throw new ClientException("unknown_deck", "");

    void Commit(DeckInfo entry, BaseDeckEditAction action)
    {
        deckEditHistory.Push(action);
        PublishEdits(entry);
    }

    /// <summary>Pops actions as they are asked for, dropping those whose deck has left the list.</summary>
    IEnumerable<BaseDeckEditAction> PopLiveActions()
    {
        while (deckEditHistory.Count > 0)
        {
            var action = deckEditHistory.Pop();
            // An action whose deck is gone is thrown away without counting as a step, so one Undo
            // still reverses something if any usable action is left.
            if (deckList.Value.ContainsKey(action.DeckId))
                yield return action;
        }
    }

    void Reverse(IEnumerable<BaseDeckEditAction> actions)
    {
        // Each deck is cloned once and its actions pile up on that clone, because deckList doesn't
        // show them until the end. Two actions on deck A and one on deck B make two clones and a
        // single publication.
        Dictionary<string, DeckInfo> pending = [];
        foreach (var action in actions)
        {
            if (!pending.TryGetValue(action.DeckId, out var entry))
                pending[action.DeckId] = entry = deckList.Value[action.DeckId].Clone();
            action.Undo(entry);
        }

        if (pending.Count > 0)
            PublishEdits(pending.Values);
    }

    /// <summary>
    /// Each action holds just enough to reverse one edit. Actions must be undone newest first, as
    /// the stack yields them: after renames from X to Y to Z, the last one undone has to restore X.
    /// </summary>
    abstract record BaseDeckEditAction(string DeckId)
    {
        public abstract void Undo(DeckInfo entry);
    }

    sealed record AddToDeckAction(string DeckId, DeckCard Card) : BaseDeckEditAction(DeckId)
    {
        public override void Undo(DeckInfo entry) => entry.RemoveCard(Card);
    }

    sealed record RemoveFromDeckAction(string DeckId, DeckCard Card) : BaseDeckEditAction(DeckId)
    {
        public override void Undo(DeckInfo entry) => entry.AddCard(Card);
    }

    /// <summary>
    /// The old name may be null, in which case undo leaves the deck unnamed again.
    /// </summary>
    sealed record RenameDeckAction(string DeckId, string? OldDeckName) : BaseDeckEditAction(DeckId)
    {
        public override void Undo(DeckInfo entry) => entry.ChangeName(OldDeckName);
    }
}
