using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Holds the card catalogue, which is downloaded rather than built into the client.</summary>
public interface ICardDataService
{
    /// <summary>Whether the catalogue holds any card yet.</summary>
    bool Initialised { get; }

    IObservable<Dictionary<string, CardData>> OnCardDataUpdated { get; }
    IObservable<Dictionary<string, CardBaseData>> OnCardBasesUpdated { get; }

    /// <summary>The card of exactly this id in each published catalogue.</summary>
    IObservable<CardData?> GetCardAsync(string id);

    /// <summary>The card of an id that may carry a variant after a colon; throws <see cref="CardNotFound"/>.</summary>
    CardData GetCard(string id);

    CardData GetCard(string id, out string? variantId);

    /// <summary>As <see cref="GetCard(string)"/>, with null for a card that the catalogue lacks.</summary>
    CardData? FindCard(string id);

    bool TryGetCardBase(string id, [NotNullWhen(true)] out CardBaseData? cardBase);

    LocalisedString? GetRarityLocString(CardRarity rarity);

    Colour GetRarityColor(CardRarity rarity);

    /// <summary>Starts, or restarts, loading the card files.</summary>
    void FetchInitialData();

    /// <summary>Completes once the card file has been read, and fails when it is unreadable.</summary>
    Task WaitUntilLoaded();
}
