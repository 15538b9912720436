/*
 * Holds the open dialog and the drawer as observable values, from which the loader builds its
 * models, while notices are shown directly and never pass through a model.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Frontend;
using DeckActionState = QuillmoorGames.Velk.Game.Loaders.CardCollectionLocationLoader.DeckActionState;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What lies open over the collection: a dialog or panel, the drawer of decks and, for a moment, a notice.</summary>
sealed class CollectionDialogs(
    BaseTween? noDeckCodePopup,
    BaseTween? deckFullPopup,
    BaseTween? deckEmptyPopup,
    BaseTween? deckCodeCopiedPopup
)
{
    readonly Notices notices = new();

    /// <summary>
    /// Holds one value, so opening a dialog replaces the one that was open.
    /// </summary>
    public ReactiveProperty<DeckActionState> DeckActionState { get; } = new();
    public ReactiveProperty<bool> ShowDecksDrawer { get; } = new();

    /// <summary>
    /// Returns an action for a button; the state changes only when that action is invoked.
    /// </summary>
    public Action Opening(DeckActionState state) => () => DeckActionState.Value = state;

    public void Close()
    {
        // The default is None. A notice that is playing is not stopped here.
        DeckActionState.Value = default;
        ShowDecksDrawer.Value = false;
    }

    public void DisplayNoDeckCodePopup() => notices.Show(noDeckCodePopup);

    public void DisplayDeckFullPopup() => notices.Show(deckFullPopup);

    public void DisplayDeckEmptyPopup() => notices.Show(deckEmptyPopup);

    public void DisplayDeckCodeCopiedPopup() => notices.Show(deckCodeCopiedPopup);
}
