/*
 * Reports and claims the lore of the card variants a player owns. View and Claim both rely on
 * StoryStatus, which derives the state from the profile, so what is shown and what is accepted
 * follow one rule. Only the claim itself is stored, as the variant's text in LoreClaimed.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Each card's two lore entries: its saying comes with it, and its story is claimed after its first upgrade.</summary>
public static class Lore
{
    const int StoryLevel = 2;

    enum Status
    {
        Locked,
        Claimable,
        Claimed,
    }

    public static void Register(Features features)
    {
        features.Object(Features.PlayerData, "card_lore", View);
        features.Command<ClaimRequest>("claim_card_lore", Claim);
    }

    /// <summary>
    /// Several copies of a variant are reduced to one first, because a repeated VariantId would
    /// make the inner ToDictionary throw.
    /// </summary>
    public static object View(Player player) =>
        player
            .Profile.Cards.Values.Select(card => card.Variant)
            .Distinct()
            .GroupBy(card => card.CardId)
            .ToDictionary(
                variants => variants.Key,
                variants =>
                    variants.ToDictionary(
                        card => card.VariantId,
                        card => new[] { Status.Claimed, StoryStatus(player, card) }
                    )
            );

    /// <summary>
    /// The claim is checked first, so a claimed story stays claimed whatever copies are owned now.
    /// Otherwise one copy at StoryLevel is enough.
    /// </summary>
    static Status StoryStatus(Player player, CardVariant card) =>
        player.Profile.LoreClaimed.Contains(card.ToString()) ? Status.Claimed
        : player.Profile.Cards.Values.Any(owned => owned.Variant == card && owned.Level >= StoryLevel)
            ? Status.Claimable
        : Status.Locked;

    /// <summary>
    /// The request names a card instance, but the claim counts for its variant, and so for every
    /// copy. Claiming again is not refused.
    /// </summary>
    static void Claim(Player player, ClaimRequest request)
    {
        var card = CardCollection.Get(player, request.CardInstanceId).Variant;
        if (StoryStatus(player, card) == Status.Locked)
            throw Refusal.NotNow("The story is still locked.");

        player.Profile.LoreClaimed.Add(card.ToString());
    }

    sealed record ClaimRequest(string CardInstanceId);
}
