using Games.Quillmoor.UIFramework;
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
    readonly LatestRun notice = new();

    public ReactiveProperty<DeckActionState> DeckActionState { get; } = new();
    public ReactiveProperty<bool> ShowDecksDrawer { get; } = new();

    public Action Opening(DeckActionState state) => () => DeckActionState.Value = state;

    public void Close()
    {
        DeckActionState.Value = default;
        ShowDecksDrawer.Value = false;
    }

    public void DisplayNoDeckCodePopup() => DisplayPopup(noDeckCodePopup);

    public void DisplayDeckFullPopup() => DisplayPopup(deckFullPopup);

    public void DisplayDeckEmptyPopup() => DisplayPopup(deckEmptyPopup);

    public void DisplayDeckCodeCopiedPopup() => DisplayPopup(deckCodeCopiedPopup);

    /// <summary>A notice takes the place of the one before it.</summary>
    void DisplayPopup(BaseTween? popup)
    {
        if (popup is not null)
            Show(notice.Begin()).Forget();

        async Task Show(CancellationToken token)
        {
            popup.SetActive(true);
            await popup.Play(true).WaitAsync(token).SuppressCancellation();
            popup.OrNull()?.SetActive(false);
        }
    }
}
