using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>What the player owns of the catalogue.</summary>
public interface ICardCollectionService : ICardFilterer, ICardXpService
{
    /// <summary>Every catalogue card, localised: an entry for each owned copy, or one unowned entry.</summary>
    IObservable<List<CardCollectionCardData>> CollectionData { get; }

    IObservable<QuickUpgradesData> QuickUpgrades { get; }

    /// <summary>The ids of the cards of which the player owns a copy.</summary>
    IObservable<List<string>> OwnedCards { get; }

    /// <summary>Whether the collection shows chronicle upgrades instead of ranked stats.</summary>
    IObservable<bool> ChronicleUpgradeView { get; }

    IObservable<bool> PlayLoadingTweens { get; }
    IObservable<Dictionary<string, CardLoreData>> CardLore { get; }
    IObservable<bool> ShowCardLore { get; }

    IObservable<CardCollectionCardData?> GetCardObservable(string? cardId, string? instanceId);

    /// <summary>The card with its first owned copy, if any; throws <see cref="CardNotFound"/>.</summary>
    CardCollectionCardData GetCardFromCardId(string id);

    CardCollectionCardData? GetCardFromCardInstanceId(string? id);

    /// <summary>The copy that was last split off the card, or the card itself while it is not finished.</summary>
    CardCollectionCardData GetNewestEdition(CardCollectionCardData card);

    Dictionary<string, CardIDData> GetOwnedCards();

    /// <summary>Whether the player has "card" or "card:variant". The server turns another one into experience.</summary>
    bool Owns(string card);

    CardInstanceView? GetCardInstance(string? instanceId);

    IObservable<CardInstanceView?> GetCardInstanceObservable(string? instanceId);

    QuickUpgradeView? GetQuickUpgrade(string? instanceId);

    Task SetCardInstancesViewed(IEnumerable<string> instanceIds);

    /// <summary>Reloads the inventory; a failure is logged and keeps the one held.</summary>
    Task UpdateCardInventory();

    /// <summary>Reads <see cref="CardLore"/> from the server.</summary>
    Task GetLoreContent();

    /// <summary>Reads <see cref="QuickUpgrades"/> from the server.</summary>
    Task GetQuickUpgrades();

    Task ClaimLore(LoreContentModel loreContentModel, CardCollectionCardData card);

    /// <summary>Chooses the card that the developer panel acts on.</summary>
    void SelectCard(CardCollectionCardData? card);

    /// <summary>Adds or replaces instances, by instance id, without asking the server.</summary>
    void UpdateCardInstancesLocal(IReadOnlyDictionary<string, CardInstanceView>? added);

    /// <summary>Plays an upgrade that the server has made, and dispatches its response exactly once.</summary>
    /// <param name="card">As it was before, since the inventory may hold the new level already.</param>
    Task PlayUpgradeCardAnim(
        ServerResponse? serverResponse,
        UpgradeCardResponse? response,
        Metric metric,
        CardCollectionCardData? card,
        OnUpgradeCompleted? upgradeAnimation
    );

    string GetGameModeString();

    /// <summary>The game mode that the collection is not showing.</summary>
    string GetConversionGameModeString();

    IObservable<string> GetGameModeStringObservable();

    /// <summary>The view outlasts a detour from the collection, such as to the shop, and ends in the city or the chronicle.</summary>
    void SetChronicleUpgradeView(bool on);

    /// <summary>Adds the card rewards ahead of the server's confirmation.</summary>
    void ProcessDummyAward(IReadOnlyList<SingleRewardData> rewards);

    void SetPlayLoadingTweens(bool play);

    bool IsCardVisible(CardData card);
}
