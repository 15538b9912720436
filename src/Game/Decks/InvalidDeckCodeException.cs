namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>A deck code is damaged, or names a card that the catalogue lacks.</summary>
public sealed class InvalidDeckCodeException(Exception? inner = null)
    : ClientException("invalid_deck_code", "the deck code was invalid", inner);
