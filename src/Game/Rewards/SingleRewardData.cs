/*
 * Holds one granted reward in the form in which it is displayed. Separate constructors serve
 * cards, cosmetics and rewards known by id and amount; each settles the name, and for cards the
 * rarity, before it builds the description, which reads them. The description is built once and is
 * not updated by the properties that can be set later.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>One granted reward, as the reward sequence shows it.</summary>
public sealed class SingleRewardData
{
    public SingleRewardData(CardData card, CardInstanceView? instance, int amount, ICardDataService cardDataService)
    {
        (Id, Name, Amount, RewardType) = (card.Id, card.Name ?? "", amount, RewardType.Card);
        (CardData, CardInstance, Rarity) = (card, instance, card.Rarity);
        // Rarity must be assigned by now, since the label takes its text and colour from it; an
        // Invalid rarity gives no label.
        Description = GenerateDescription(RarityLabel(cardDataService));
    }

    public SingleRewardData(string id, int amount, RewardType rewardType, string? name = null)
    {
        (Id, Name, Amount, RewardType) = (id, name ?? id, amount, rewardType);
        Description = GenerateDescription(label: null);
    }

    /// <summary>
    /// Amount stays 0 for a cosmetic, so its description carries no count.
    /// </summary>
    public SingleRewardData(
        CosmeticType type,
        string id,
        ICosmeticsService cosmeticsService,
        IServerLocalisationService localisation
    )
    {
        (Id, CosmeticType, RewardType) = (id, type, RewardType.Cosmetic);
        // The id stands in as the name when the lookup yields no text.
        Name = localisation.GetString(cosmeticsService.GetCosmetic(type, id)?.Name) ?? id;
        Description = GenerateDescription(
            type == CosmeticType.Invalid ? null : $"({cosmeticsService.GetCosmeticTypeLocString(type)?.GetText()})"
        );
    }

    public string Id { get; }
    public string Name { get; }
    public RewardType RewardType { get; }
    public int Amount { get; }

    /// <summary>Rich text: the rarity or kind, the name and the amount.</summary>
    public string Description { get; }

    public CardData? CardData { get; }
    public CardInstanceView? CardInstance { get; }
    public CardRarity Rarity { get; }
    public CosmeticType CosmeticType { get; }

    public string? ImageId { get; set; }
    public string? OverrideClan { get; set; }
    public CardRarity OverrideCardRarity { get; set; }

    /// <summary>
    /// Lets the compiler treat CardData as not null once this has been checked.
    /// </summary>
    [MemberNotNullWhen(true, nameof(CardData))]
    public bool CanView => CardData is not null;

    string? RarityLabel(ICardDataService cards) =>
        Rarity == CardRarity.Invalid
            ? null
            : $"<color=#{cards.GetRarityColor(Rarity).ToHex()}>({cards.GetRarityLocString(Rarity)?.GetText()})</color>";

    string GenerateDescription(string? label)
    {
        // Missing parts are dropped before joining, so no stray spaces remain: a rare card "Ember"
        // with amount 3 reads "(Rare) Ember x3", and with no label and amount 0 just "Ember",
        // markup aside.
        string?[] parts = [label, $"<style=\"Name In Paragraph\">{Name}</style>", Amount > 0 ? $"x{Amount}" : null];
        return string.Join(' ', parts.OfType<string>());
    }
}
