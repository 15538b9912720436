namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The catalogue holds no card of the id asked for.</summary>
public sealed class CardNotFound(string cardId, Exception? inner = null)
    : ClientException("card_not_found", $"Card {cardId} was not found", inner);
