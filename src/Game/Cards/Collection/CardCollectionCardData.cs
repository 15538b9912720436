using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>One entry of the collection: a catalogue card and, when it is owned, one copy of it.</summary>
public sealed class CardCollectionCardData(
    CardData cardData,
    CardInstanceView? cardInstance = null,
    string? cardInstanceId = null
)
{
    public CardData CardData { get; } = cardData;
    public CardInstanceView? CardInstance { get; } = cardInstance;
    public string? CardInstanceId { get; } = cardInstanceId;

    public string Id => CardData.Id;

    [MemberNotNullWhen(true, nameof(CardInstance), nameof(CardInstanceId))]
    public bool Owned => CardInstance is not null;

    public CardCollectionCardData Clone() => new(CardData.Clone(), CardInstance?.Clone(), CardInstanceId);
}
