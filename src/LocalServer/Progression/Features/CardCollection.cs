/*
 * Keeps a player's cards in Profile.Cards, keyed by instance id, so one card id can have several
 * instances with different variants or bases. Register ties requests to handlers, which find their
 * instances here, refuse what breaks a rule and then change the profile. New instances come
 * through Add, whether from the starter deck, the unlock commands or Raise, which splits off a
 * card's next edition. Upgrade checks and pays before it calls Raise, while MaxOut calls Raise
 * without paying. Raise also adds to the collection score and advances the challenges that count
 * upgrades.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player's cards: the inventory, levels, editions and chronicle upgrades.</summary>
public static class CardCollection
{
    const int CardsReadyAtStart = 3;

    public static void Register(Features features)
    {
        features.Query("get_card_inventory", View);
        features.Command<UpgradeRequest>("upgrade_card", Upgrade);
        features.Command<UpgradePurchase>("purchase_chronicle_upgrade", BuyChronicleUpgrade);
        features.Command<UpgradeSelection>("select_chronicle_upgrade", SelectChronicleUpgrades);
        features.Command<Viewing>("view_card_instances", MarkViewed);

        features.Announced<XpCheat>("increase_card_xp", GiveXp);
        features.Announced<UnlockCheat>(
            "unlock_cards",
            (player, request) => Unlock(player, request.FullCardIds.Where(id => !IsToken(id)).Select(CardVariant.Parse))
        );
        features.Announced(
            "unlock_all_cards",
            player => Unlock(player, Catalogue.Collectibles.SelectMany(card => card.Variants()))
        );
        features.Announced<MaxCheat>("debug_max_all_cards", MaxOut);
    }

    /// <summary>Gives the cards of the first starter deck, a few of them ready for an upgrade.</summary>
    public static void GiveFirstDeck(Player player)
    {
        foreach (var id in Rulebook.StarterDecks[0].Cards)
            Add(player, new(id));
        // GainXp gets exactly what the card's next step asks for. With fewer cards than
        // CardsReadyAtStart, Take simply stops early.
        foreach (var card in player.Profile.Cards.Values.Take(CardsReadyAtStart))
            card.GainXp(card.NextStep.Xp);
    }

    public static void MarkAllViewed(Player player)
    {
        foreach (var card in player.Profile.Cards.Values)
            card.IsViewed = true;
    }

    /// <summary>
    /// Groups by card id and then by instance id, so one outer entry holds all copies of a card.
    /// </summary>
    public static object View(Player player) =>
        player
            .Profile.Cards.GroupBy(entry => entry.Value.CardId)
            .ToDictionary(
                copies => copies.Key,
                copies => copies.ToDictionary(entry => entry.Key, entry => View(entry.Value))
            );

    public static OwnedCard Get(Player player, string instanceId) =>
        player.Profile.Cards.GetValueOrDefault(instanceId) ?? throw Refusal.NotFound("Card instance not found.");

    /// <summary>
    /// Null when no copy has this variant: FirstOrDefault then yields an empty pair, whose Key is
    /// null. Unlock relies on that to find what is missing.
    /// </summary>
    public static string? InstanceOf(Player player, CardVariant card) =>
        player.Profile.Cards.FirstOrDefault(entry => entry.Value.Variant == card).Key;

    /// <summary>Whether the player has the card, in whatever colours.</summary>
    public static bool Has(Player player, string cardId) => CopiesOf(player, cardId).Any();

    /// <summary>Adds a new instance at level 1, and gives its id. It has what was bought for the card in the chronicle.</summary>
    public static string Add(Player player, CardVariant card, string? baseId = null)
    {
        var instanceId = Guid.NewGuid().ToString();
        // Any copy will do for the owned upgrades, since BuyChronicleUpgrade writes a purchase to
        // all of them. The selection is taken over from the first copy. For a player's first copy
        // this is null, and both lists start empty.
        var upgrades = CopiesOf(player, card.CardId).FirstOrDefault()?.ChronicleUpgradeState;
        // The collections are built anew for this instance, because SelectChronicleUpgrades later
        // clears and refills those of a single copy.
        player.Profile.Cards[instanceId] = new(card.CardId, card.VariantId, baseId)
        {
            ChronicleUpgradeState = new(new(upgrades?.OwnedUpgrades ?? []), new(upgrades?.SelectedUpgrades ?? [])),
        };
        return instanceId;
    }

    /// <summary>
    /// Raises a card that has been paid for by one level. Past the top one, its next edition splits off, and takes the
    /// experience that is left.
    /// </summary>
    public static void Raise(Player player, OwnedCard card)
    {
        // NextStep is read for score and experience before Level goes up, so both belong to the
        // step being taken.
        player.Profile.CollectionScore += card.NextStep.Score;
        // What exceeds the cost is kept: 70 experience and a step of 50 leave 20. The floor of 0
        // matters for MaxOut, which does not check the experience first.
        card.Xp = Math.Max(0, card.Xp - card.NextStep.Xp);
        card.Level++;
        Challenges.Count(player, Stat.CardsUpgraded);

        var edition = card.IsFinished ? card.NextEdition : null;
        // The target of the assignment is evaluated first, so Add stores the new edition before
        // any value moves. Then the edition gets the remaining experience and the old card drops
        // to 0.
        if (edition is not null)
            (Get(player, Add(player, card.Variant, edition.Id)).Xp, card.Xp) = (card.Xp, 0);
        // Replaced as a whole at each call, so after MaxOut it tells of the last card raised.
        player.AdditionalData = new
        {
            NewVisual = true,
            NewSplit = edition is not null,
            NewSplitBaseId = edition?.Id,
        };
    }

    /// <summary>A request for a whole series names its tokens too, which nobody can own.</summary>
    static bool IsToken(string? fullCardId) =>
        fullCardId is not null && Catalogue.Characters.GetValueOrDefault(fullCardId.Split(':')[0]) is { Token: true };

    static object View(OwnedCard card) =>
        new
        {
            card.CardId,
            card.VariantId,
            card.BaseId,
            card.IsViewed,
            card.ChronicleUpgradeState,
            card.UpgradeView,
        };

    static void Upgrade(Player player, UpgradeRequest request)
    {
        var card = Get(player, request.CardInstanceId);
        var price = card.NextStep.Price.Amount;
        // A value left out is replaced by the current one and so matches. If a request naming
        // level 3 is sent twice, the first raises the card to 4 and the second is refused instead
        // of buying another level.
        if ((request.Level ?? card.Level, request.RequiredCurrencyCost ?? price) != (card.Level, price))
            throw Refusal.NotNow("The card has been upgraded since, or its price has changed.");
        if (!card.HasXpToUpgrade)
            throw Refusal.NotNow("The card has too little experience.");

        // Payment precedes the change, so if Pay throws, the card stays as it was.
        player.Pay(card.NextStep.Price);
        Raise(player, card);
    }

    /// <summary>
    /// Evaluated lazily over the live dictionary, so no card may be added while the result is being
    /// walked.
    /// </summary>
    static IEnumerable<OwnedCard> CopiesOf(Player player, string cardId) =>
        player.Profile.Cards.Values.Where(card => card.CardId == cardId);

    /// <summary>Buys it for the card, whichever of its editions is played.</summary>
    static void BuyChronicleUpgrade(Player player, UpgradePurchase request)
    {
        var card = Get(player, request.CardInstanceId);
        // The first upgrade in catalogue order that the card lacks. With A, B and C listed and A
        // owned, B is accepted, while A and C are refused.
        var next = Catalogue.CardLevels.ChronicleUpgrades.FirstOrDefault(upgrade =>
            !card.ChronicleUpgradeState.OwnedUpgrades.ContainsKey(upgrade.Id)
        );
        if (next?.Id != request.ChronicleUpgradeId)
            throw Refusal.NotNow("Chronicle upgrades are bought once each, in order.");

        player.Pay(next.Price);
        // Written to all copies of the card, and selected at once as well as owned.
        foreach (var (owned, selected) in CopiesOf(player, card.CardId).Select(copy => copy.ChronicleUpgradeState))
            owned[next.Id] = selected[next.Id] = true;
    }

    static void SelectChronicleUpgrades(Player player, UpgradeSelection request)
    {
        var state = Get(player, request.CardInstanceId).ChronicleUpgradeState;
        if (request.ChronicleUpgradeIds.Except(state.OwnedUpgrades.Keys).Any())
            throw Refusal.NotNow("Only owned chronicle upgrades can be selected.");

        // The request replaces the whole selection of this one copy, so an empty list deselects
        // everything. Ownership is checked before the clearing, so a refused request leaves the
        // old selection intact.
        state.SelectedUpgrades.Clear();
        foreach (var id in request.ChronicleUpgradeIds)
            state.SelectedUpgrades[id] = true;
    }

    static void MarkViewed(Player player, Viewing request)
    {
        // With |= a card once viewed stays so, and ids the player does not have are ignored.
        foreach (var (id, card) in player.Profile.Cards)
            card.IsViewed |= request.InstanceIds.Contains(id);
    }

    static void GiveXp(Player player, XpCheat request)
    {
        foreach (var card in CopiesOf(player, request.CardId))
            card.GainXp(request.Amount);
    }

    static void Unlock(Player player, IEnumerable<CardVariant> cards)
    {
        // The filter runs lazily, between the calls to Add. A variant listed twice is therefore
        // added once: by the second time, InstanceOf finds the first.
        foreach (var card in cards.Where(card => InstanceOf(player, card) is null))
            Add(player, card);
    }

    static void MaxOut(Player player, MaxCheat request)
    {
        // ToList is needed because Raise may add an edition to Profile.Cards, which would break a
        // running enumeration. It also keeps new editions out of the loop, so they stay at level
        // 1.
        foreach (var card in player.Profile.Cards.Values.Where(card => !card.IsFinished).ToList())
        {
            // Raise then takes the card one level beyond this, where its next edition splits off.
            // Without AwardEditions the card stays here, with no score added and no challenge
            // advanced.
            card.Level = Catalogue.CardLevels.MaxLevel;
            if (request.AwardEditions)
                Raise(player, card);
        }
    }

    /// <summary>The level and the price are those that the player was shown. An older client names neither.</summary>
    sealed record UpgradeRequest(string CardInstanceId, int? Level = null, int? RequiredCurrencyCost = null);

    sealed record UpgradePurchase(string CardInstanceId, string ChronicleUpgradeId);

    sealed record UpgradeSelection(string CardInstanceId, string[] ChronicleUpgradeIds);

    sealed record Viewing(string[] InstanceIds);

    sealed record XpCheat(string CardId, int Amount);

    sealed record UnlockCheat(string[] FullCardIds);

    sealed record MaxCheat(bool AwardEditions = false);
}
