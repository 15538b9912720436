namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>One card's experience before and after a gain.</summary>
public sealed record CardXpGain(int InitialXp, int NextXp, bool NewlyUpgradeable);

/// <summary>What a player has just been given, as the reward screens show it.</summary>
public sealed record Granted
{
    /// <summary>Copies by "card:variant".</summary>
    public Dictionary<string, int> Cards { get; init; } = [];

    /// <summary>The packs that were opened for it.</summary>
    public Dictionary<string, int> Packs { get; init; } = [];
    public Dictionary<string, int> Currencies { get; init; } = [];
    public Dictionary<string, int> SeasonPassExperience { get; init; } = [];
    public Dictionary<string, Dictionary<string, bool>> Cosmetics { get; init; } = [];

    /// <summary>Gains by card instance id.</summary>
    public Dictionary<string, CardXpGain> CardXpGainResult { get; init; } = [];
    public string? MetricId { get; init; }
    public string? TransactionId { get; init; }
    public bool WasUnclaimed { get; init; }

    /// <summary>All of it in one list, beginning with the cards.</summary>
    public IEnumerable<RewardItem> List() =>
        [
            .. Amounts(RewardType.Card, Cards),
            .. Cosmetics.SelectMany(kind =>
                kind.Value.Keys.Select(id => new RewardItem(Json.Read<RewardType>(Json.Write(kind.Key)), id, 1))
            ),
            .. Amounts(RewardType.Pack, Packs),
            .. Amounts(RewardType.Currency, Currencies),
            .. Amounts(RewardType.SeasonPassExperience, SeasonPassExperience),
            .. CardXpGainResult.Values.GroupBy(
                _ => RewardType.GenericCardExperience,
                (type, gains) => new RewardItem(type, "", gains.Sum(gain => gain.NextXp - gain.InitialXp))
            ),
        ];

    static IEnumerable<RewardItem> Amounts(RewardType type, Dictionary<string, int> amounts) =>
        amounts.Select(amount => new RewardItem(type, amount.Key, amount.Value));
}

/// <summary>How a client asked to hear of its rewards. Without <c>Notify</c> it has shown them already.</summary>
/// <param name="WasUnclaimed">The player never asked for them: they are what their tasks still owed.</param>
public sealed record Delivery(
    bool Notify = true,
    string? MetricId = null,
    string? TransactionId = null,
    bool WasUnclaimed = false
);

/// <summary>Turns bundles into holdings.</summary>
public static class Rewards
{
    const int DuplicateCardXp = 20;

    /// <summary>What a player gets in place of something that is of no use to them any more.</summary>
    const string Substitute = "substitute";

    /// <summary>Grants the bundles, and shows them to the player if their client asked for that.</summary>
    public static Granted Award(this Player player, IEnumerable<Bundle> bundles, Delivery delivery)
    {
        var granted = player.Grant(bundles);
        if (delivery.Notify)
            player.Notify(
                NotificationCode.Reward,
                "bundle_awarded",
                granted with
                {
                    Cards = RarestLast(granted.Cards),
                    MetricId = delivery.MetricId,
                    TransactionId = delivery.TransactionId,
                    WasUnclaimed = delivery.WasUnclaimed,
                }
            );
        return granted;
    }

    /// <summary>Pays the bundles that a claim newly earned. A repeated claim earns none, and only corrects what the client has shown.</summary>
    public static void PayClaim(this Player player, IReadOnlyCollection<string> bundleIds, Delivery delivery)
    {
        if (bundleIds.Count > 0)
            player.Award(bundleIds.Select(id => Catalogue.Bundles[id]), delivery);
        else
            player.Resend("wallet", "card_inventory", "cosmetic");
    }

    public static Granted Grant(this Player player, params IEnumerable<Bundle> bundles) =>
        player.OpenPacks(player.GrantClosed(bundles));

    /// <summary>Grants the bundles, but for what their packs hold.</summary>
    public static Granted GrantClosed(this Player player, IEnumerable<Bundle> bundles)
    {
        var granted = new Granted();
        foreach (var item in bundles.SelectMany(bundle => bundle.Items))
            Give(player, item, granted);
        return granted;
    }

    /// <summary>Adds what is in the packs.</summary>
    public static Granted OpenPacks(this Player player, Granted granted)
    {
        foreach (var (id, count) in granted.Packs)
        foreach (var drawn in Packs.Open(player, id, count))
            Give(player, drawn, granted);
        return granted;
    }

    /// <summary>How each kind of reward is given, and told.</summary>
    static void Give(Player player, RewardItem item, Granted granted)
    {
        var (id, count) = (item.Id, item.Count);
        Action give = item.Type switch
        {
            RewardType.Currency => () =>
            {
                player.Earn(id, count);
                Tally(granted.Currencies, id, count);
            },
            RewardType.Card => () => GiveCard(player, CardVariant.Parse(id), granted),
            RewardType.CardTable => () => GiveCard(player, new(Packs.DrawCard(player, id).Id), granted),
            RewardType.Pack => () => Tally(granted.Packs, id, count),
            RewardType.GenericCardExperience => () =>
                GiveXp(
                    player,
                    player.Profile.Cards.Where(card => !card.Value.IsFinished).Shuffle().FirstOrDefault().Key,
                    count,
                    granted
                ),
            RewardType.SpecificCardExperience => () =>
                GiveXp(player, CardThatGrows(player, card => card.CardId == id), count, granted),
            RewardType.SeasonPassExperience => () =>
            {
                if (Seasons.IsAtLastLevel(player))
                    return;

                Seasons.GainXp(player, count);
                Tally(granted.SeasonPassExperience, id, count);
            },
            RewardType.ChallengeEventPoints => () => player.Profile.ChallengeEvents[id].Points += count,
            RewardType.Avatar or RewardType.Title or RewardType.CardBack => () =>
                GiveCosmetic(player, Catalogue.Cosmetics[id], granted),
        };
        give();
    }

    /// <summary>A card that the player owns already is experience for it, and is told as nothing else.</summary>
    static void GiveCard(Player player, CardVariant card, Granted granted)
    {
        if (CardThatGrows(player, owned => owned.Variant == card) is { } owned)
        {
            GiveXp(player, owned, DuplicateCardXp, granted);
            return;
        }

        CardCollection.Add(player, card);
        Tally(granted.Cards, card.ToString(), 1);
    }

    /// <summary>Experience is of no use to a finished copy: it goes to a newer edition, or else to another card.</summary>
    static string? CardThatGrows(Player player, Func<OwnedCard, bool> isWanted) =>
        player.Profile.Cards.Values.Any(isWanted)
            ? player
                .Profile.Cards.Shuffle()
                .OrderBy(card => card.Value.IsFinished)
                .ThenByDescending(card => isWanted(card.Value))
                .First()
                .Key
            : null;

    static void GiveXp(Player player, string? instanceId, int amount, Granted granted)
    {
        if (instanceId is null || player.Profile.Cards[instanceId].IsFinished)
        {
            GiveSubstitute(player, granted);
            return;
        }

        var gain = player.Profile.Cards[instanceId].GainXp(amount);
        granted.CardXpGainResult[instanceId] = granted.CardXpGainResult.TryGetValue(instanceId, out var earlier)
            ? new(earlier.InitialXp, gain.NextXp, earlier.NewlyUpgradeable || gain.NewlyUpgradeable)
            : gain;
    }

    static void GiveCosmetic(Player player, Cosmetic cosmetic, Granted granted)
    {
        if (!player.Profile.Cosmetics.Add(cosmetic.Id))
        {
            GiveSubstitute(player, granted);
            return;
        }

        granted.Cosmetics.TryAdd(cosmetic.Kind, []);
        granted.Cosmetics[cosmetic.Kind][cosmetic.Id] = true;
    }

    /// <summary>Cards are revealed in the order in which they are told.</summary>
    static Dictionary<string, int> RarestLast(Dictionary<string, int> cards) =>
        cards.OrderBy(card => Catalogue.Characters[CardVariant.Parse(card.Key).CardId].Rarity).ToDictionary();

    static void GiveSubstitute(Player player, Granted granted)
    {
        foreach (var item in Catalogue.Bundles[Substitute].Items)
            Give(player, item, granted);
    }

    static void Tally(Dictionary<string, int> totals, string id, int count) =>
        totals[id] = totals.GetValueOrDefault(id) + count;
}
