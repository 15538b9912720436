using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>
/// One entry of the collection: a catalogue card and, when it is owned, one copy of it. It costs, is worth and can be
/// upgraded as in the view that the collection shows.
/// </summary>
public sealed class CardCollectionCardData(
    CardData cardData,
    CardInstanceView? cardInstance = null,
    string? cardInstanceId = null,
    bool isChronicleView = false
)
{
    readonly (int Blood, int Influence) stats = cardData.GetChronicleStats(
        isChronicleView ? cardInstance?.ChronicleUpgradeState : null
    );

    public CardData CardData { get; } = cardData;
    public CardInstanceView? CardInstance { get; } = cardInstance;
    public string? CardInstanceId { get; } = cardInstanceId;

    public string Id => CardData.Id;
    public int Blood => stats.Blood;
    public int Influence => stats.Influence;

    [MemberNotNullWhen(true, nameof(CardInstance), nameof(CardInstanceId))]
    public bool Owned => CardInstance is not null;

    /// <summary>Whether the wallet pays for its next level or, in the chronicle's view, for its next upgrade there.</summary>
    public bool IsUpgradeable(IReadOnlyDictionary<string, int>? wallet) =>
        isChronicleView ? CanBuyChronicleUpgrade(wallet) : (CardInstance?.UpgradeView).IsUpgradeable(wallet);

    /// <summary>The same for the mark on its tile, which a level that has been earned gets whatever it costs.</summary>
    public bool IsMarkedUpgradeable(IReadOnlyDictionary<string, int>? wallet) =>
        isChronicleView ? CanBuyChronicleUpgrade(wallet) : (CardInstance?.UpgradeView).IsUpgradeableXp();

    public CardCollectionCardData Clone() =>
        new(CardData.Clone(), CardInstance?.Clone(), CardInstanceId, isChronicleView);

    bool CanBuyChronicleUpgrade(IReadOnlyDictionary<string, int>? wallet) =>
        Owned
        && CardData.ChronicleUpgrades?.NextAfter(CardInstance.ChronicleUpgradeState)?.Price is { } price
        && wallet?.GetValueOrDefault(price.Id) >= price.Amount;
}
