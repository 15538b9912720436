namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>The server did not store a deck.</summary>
public sealed class SaveDeckFailed(Exception? inner = null)
    : ClientException("save_deck_failed", "the deck failed to save", inner);
