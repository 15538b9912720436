namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Gives filtered, sorted views of the collection.</summary>
public interface ICardFilterer
{
    /// <summary>The entries that pass the filter, anew whenever the collection or the wallet changes.</summary>
    IObservable<List<CardCollectionCardData>> CreateFilteredCardList(CardFilter filter);
}
