using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the player is doing with the collection.</summary>
public enum CardCollectionMode
{
    Collection,
    Deck,
    FullscreenCard,
}

/// <summary>One tile of the collection.</summary>
public sealed class CardCollectionCardModel(
    CardCollectionCardData card,
    IReadOnlyDictionary<string, int>? wallet = null
)
{
    public CardCollectionCardData CardData { get; } = card;
    public string CardId => CardData.Id;
    public string? CardInstanceId => CardData.CardInstanceId;
    public bool Unowned => !CardData.Owned;
    public bool IsNew { get; } = card.CardInstance is { IsViewed: false };
    public bool IsUpgradeable { get; } = card.IsMarkedUpgradeable(wallet);
    public CardCollectionMode Mode { get; init; }
    public bool InDeck { get; init; }
    public bool CanDrag { get; init; }

    /// <summary>Made when it is first shown, which most tiles of a large collection never are.</summary>
    public CardBaseControllerModel CardBaseControllerModel
    {
        get => field ??= new(CardData);
        init;
    }

    public Action<CardCollectionCardViewModel>? OnFullscreenPressed { get; init; }

    /// <summary>Adds the card to the edited deck, or takes it out if the deck has it.</summary>
    public Action<SceneObject>? OnAddToDeckPressed { get; init; }
}
