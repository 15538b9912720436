/*
 * Models one deck slot: a card id, with an optional owned copy, variant and upgrade state, under
 * fixed JSON names. Equality and hashing look at the id alone, so list searches and removals match
 * whichever copy a slot holds. GetFromCardCollectionService leads from the slot back to the
 * player's card.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>One slot of a deck. Slots are equal when they hold the same card, whichever copy.</summary>
public sealed class DeckCard : IEquatable<DeckCard>
{
    /// <summary>
    /// Newtonsoft.Json creates slots through this constructor, then fills in the properties.
    /// </summary>
    public DeckCard() { }

    public DeckCard(string id, string? instanceId = null) => (Id, InstanceId) = (id, instanceId);

    public DeckCard(CardCollectionCardData card)
        : this(card.Id, card.CardInstanceId) => VariantId = card.CardInstance.GetVariantId();

    [JsonProperty("id", NullValueHandling = NullValueHandling.Ignore)]
    public string Id { get; set; } = "";

    /// <summary>The owned copy that the slot uses; empty until one is bound.</summary>
    [JsonProperty("instance_id")]
    public string? InstanceId { get; set; }

    [JsonProperty("variant_id")]
    public string? VariantId { get; set; }

    [JsonProperty("chronicle_upgrade_state")]
    public ChronicleUpgradeState? ChronicleUpgradeState { get; set; }

    /// <summary>
    /// A bound copy decides alone. Otherwise the key is the id, joined with the variant if there is
    /// one: id "A" and variant "foil" ask for "A:foil".
    /// </summary>
    public CardCollectionCardData? GetFromCardCollectionService(ICardCollectionService collection) =>
        string.IsNullOrEmpty(InstanceId)
            ? collection.GetCardFromCardId(string.IsNullOrEmpty(VariantId) ? Id : $"{Id}:{VariantId}")
            : collection.GetCardFromCardInstanceId(InstanceId);

    /// <summary>
    /// The upgrade state is cloned too, so that editing the copy leaves this slot alone.
    /// </summary>
    public DeckCard Clone() =>
        new(Id, InstanceId) { VariantId = VariantId, ChronicleUpgradeState = ChronicleUpgradeState?.Clone() };

    public bool Equals(DeckCard? other) => Id == other?.Id;

    public bool Equals(CardCollectionCardData? card) => Id == card?.Id;

    public override bool Equals(object? obj) => Equals(obj as DeckCard);

    /// <summary>
    /// The hash follows a settable id, so don't change the id while the slot is in a hash set or is
    /// a dictionary key.
    /// </summary>
    public override int GetHashCode() => Id.GetHashCode();
}
