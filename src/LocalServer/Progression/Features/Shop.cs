/*
 * Shows each player the shop and carries out purchases. RollForward renews the daily picks in
 * ShopState when the day changes. OffersOn then turns each shelf's stock into offers, and both
 * View and Buy use it, so what is shown and what can be bought come from the same place. Quick
 * upgrades are offers made on the fly whose Bundle holds a card instance id instead of a catalogue
 * bundle, and they therefore take separate branches throughout.
 */
using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>What a player has bought, and the cards picked for them today.</summary>
public sealed class ShopState
{
    /// <summary>
    /// The start of the day for which the picks below were made. Quick upgrade ids are derived from
    /// it.
    /// </summary>
    public DateTimeOffset Day { get; set; }
    /// <summary>
    /// Holds the ids of all offers bought today, whatever their limit; IsSoldOut decides which set
    /// matters.
    /// </summary>
    public HashSet<string> BoughtToday { get; init; } = [];
    public HashSet<string> BoughtEver { get; init; } = [];
    /// <summary>
    /// Card instance ids. Their order matters, since the position is part of the offer's id.
    /// </summary>
    public List<string> QuickUpgrades { get; set; } = [];
    public List<string> CardsOnOffer { get; set; } = [];

    /// <summary>What today's quick upgrades added to the collection's score, by offer.</summary>
    public Dictionary<string, int> UpgradeGains { get; init; } = [];

    /// <summary>When each recent transaction was made, by its id, so that one sent again is not charged again.</summary>
    public Dictionary<string, DateTimeOffset> Transactions { get; init; } = [];
    /// <summary>
    /// Lifts the score requirement of offers, not their purchase limits.
    /// </summary>
    public bool EverythingAvailable { get; set; }
}

/// <summary>The shop: its authored shelves, the day's cards and quick upgrades, and purchases.</summary>
public static class Shop
{
    public const string QuickUpgradePrefix = "quick_upgrades_";
    public const int DailyPicks = 3;

    /// <summary>An offer that was left open overnight must not buy another of today's, so ids come round in a week only.</summary>
    public const int QuickUpgradeIds = 7 * DailyPicks;

    const int CoinsPerMissingXp = 4;

    /// <summary>A client repeats a transaction for as long as it runs without an answer.</summary>
    static readonly TimeSpan TransactionLifetime = TimeSpan.FromDays(7);

    public static void Register(Features features)
    {
        features.Object(Features.PlayerData, "quick_upgrades", QuickUpgradesView);

        features.Command("fetch_shop_items", player => player.Resend("shop_content", "quick_upgrades"));
        features.Command<Purchase>("buy_shop_items", Buy);

        features.Command("debug_set_shop_item_availability", Restock);
        // Gives the authored offers' bundles without payment and without marking them as bought.
        features.Announced(
            "unlock_all_bundles",
            player =>
                player.Award(
                    Catalogue
                        .Shop.Shelves.SelectMany(shelf => shelf.Offers)
                        .Select(offer => Catalogue.Bundles[offer.Bundle]),
                    new()
                )
        );
    }

    public static void RollForward(Player player)
    {
        var (state, today) = (player.Profile.Shop, Period.DayOf(player.Now));
        // Any other day renews the stock, including an earlier one after the clock was put back.
        if (state.Day == today.Start)
            return;

        state.Day = today.Start;
        state.BoughtToday.Clear();
        state.UpgradeGains.Clear();
        state.QuickUpgrades = today.Pick(
            player.Profile.Cards.Where(card => !card.Value.UpgradeView.IsMax).Select(card => card.Key),
            DailyPicks
        );
        state.CardsOnOffer = today.Pick(
            Catalogue.Collectibles.Select(card => card.Id).Where(id => !CardCollection.Has(player, id)),
            DailyPicks
        );
    }

    /// <summary>
    /// Offers not on sale are left out before positions are given, so the positions have no gaps.
    /// Sold-out offers stay listed, with their stock at 0.
    /// </summary>
    public static object View(Player player) =>
        new
        {
            Categories = Catalogue.Shop.Shelves.Select(
                (shelf, order) =>
                    new
                    {
                        shelf.Id,
                        DescriptionId = Texts.DescriptionKey(shelf.Id),
                        order,
                        ItemStyle = shelf.Style,
                        shelf.HasQuickCategory,
                        HelpPopup = shelf.Help is null
                            ? null
                            : new { Title = shelf.Id, Description = Texts.HelpKey(shelf.Id) },
                        Items = OffersOn(shelf, player)
                            .Where(offer => IsOnSale(player, offer))
                            .Select((offer, position) => View(player, shelf, offer, position)),
                    }
            ),
        };

    public static object QuickUpgradesView(Player player) =>
        new
        {
            CurrentUpgrades = player.Profile.Shop.QuickUpgrades.Select(id => new
            {
                CardInstanceId = id,
                CollectionLevelGain = player.Profile.Shop.UpgradeGains.GetValueOrDefault(
                    QuickUpgrade(player, id).Id,
                    player.Profile.Cards[id].NextStep.Score
                ),
            }),
        };

    static IEnumerable<Offer> OffersOn(Shelf shelf, Player player) =>
        shelf.Stock switch
        {
            ShelfStock.QuickUpgrades => player
                .Profile.Shop.QuickUpgrades.Where(id => !player.Profile.Cards[id].IsFinished)
                .Select(id => QuickUpgrade(player, id)),
            ShelfStock.DailyCards => player.Profile.Shop.CardsOnOffer.Select(id =>
                Catalogue.Shop.OfferOf(Catalogue.Characters[id])
            ),
            _ => shelf.Offers,
        };

    static Offer QuickUpgrade(Player player, string instanceId)
    {
        var (card, state) = (player.Profile.Cards[instanceId], player.Profile.Shop);
        // Uses the stored day, so an id stays the same until the picks change. Day number 10 and
        // position 1 give 31 % 21 = 10; the next day gives 13, and a week later 10 again.
        var number = Period.DayOf(state.Day).DayNumber * DailyPicks + state.QuickUpgrades.IndexOf(instanceId);
        // The missing experience is sold along with the step: a price of 100 with 30 of 50
        // experience costs 100 + 20 * 4 = 180. Surplus experience does not lower the price.
        var price = card.NextStep.Price with
        {
            Amount = card.NextStep.Price.Amount + Math.Max(0, card.NextStep.Xp - card.Xp) * CoinsPerMissingXp,
        };
        return new(
            $"{QuickUpgradePrefix}{number % QuickUpgradeIds}",
            Bundle: instanceId,
            price,
            Catalogue.Characters[card.CardId].Clan,
            Limit.Daily
        )
        {
            Sound = "upgrade",
        };
    }

    /// <summary>
    /// The prefix alone marks a quick upgrade, so no authored offer's id may begin with it.
    /// </summary>
    static bool IsQuickUpgrade(Offer offer) => offer.Id.StartsWith(QuickUpgradePrefix, StringComparison.Ordinal);

    static bool IsOnSale(Player player, Offer offer) =>
        player.Profile.Shop.EverythingAvailable || player.Profile.CollectionScore >= offer.RequiredScore;

    /// <summary>
    /// A season offer counts as bought while the wallet holds its id, and the end of a season
    /// removes the pass from there. An offer without a limit can still run out, when its pack has
    /// nothing left to give.
    /// </summary>
    static bool IsSoldOut(Player player, Offer offer) =>
        offer.Limit switch
        {
            Limit.Daily => player.Profile.Shop.BoughtToday.Contains(offer.Id) || IsOwnedCard(player, offer),
            Limit.Once => player.Profile.Shop.BoughtEver.Contains(offer.Id),
            Limit.Season => player.Profile.Wallet.ContainsKey(offer.Id),
            _ => PackIn(offer) is { } pack && Packs.IsSpent(player, pack),
        };

    /// <summary>A card on offer may since have come from a pack or a reward.</summary>
    static bool IsOwnedCard(Player player, Offer offer) =>
        player.Profile.Shop.CardsOnOffer.Contains(offer.Bundle) && CardCollection.Has(player, offer.Bundle);

    static object View(Player player, Shelf shelf, Offer offer, int order) =>
        new
        {
            Item = new
            {
                offer.Id,
                ImageId = IsQuickUpgrade(offer) ? offer.Bundle : AssetNames.ShopImage(offer.Backdrop),
                DescriptionId = Texts.DescriptionKey(offer.Id),
                Contents = new[] { offer.Bundle },
                Showcase = offer.Limit == Limit.Season ? Seasons.CardsOfPass(player) : null,
                EndTime = offer.Limit == Limit.Season ? Period.MonthOf(player.Now).End : (DateTimeOffset?)null,
                offer.Price,
                IsActive = true,
                order,
                BackgroundLayers = new[] { ArtLayer.ShopBackground(AssetNames.ShopImage(offer.Backdrop)) },
                Banner = offer.Banner is null
                    ? null
                    : new { LocString = Texts.BannerKey(offer.Id), LocParams = Array.Empty<string>() },
                ItemPositions = ShopDisplay.Positions(shelf, offer),
                offer.Height,
                Audio = offer.Sound,
            },
            LimitedPurchase = StockOf(player, offer),
            GachaOdds = PackIn(offer) is { } pack ? new { Rolls = Packs.RollsFor(player, pack) } : null,
        };

    /// <summary>
    /// Null means unlimited. A spent pack without a limit gives 0 remaining and no refresh time,
    /// while a daily offer comes back at the day's end.
    /// </summary>
    static object? StockOf(Player player, Offer offer)
    {
        var isSoldOut = IsSoldOut(player, offer);
        return offer.Limit == Limit.None && !isSoldOut
            ? null
            : new
            {
                Remaining = isSoldOut ? 0 : 1,
                RefreshTime = offer.Limit == Limit.Daily ? Period.DayOf(player.Now).End : (DateTimeOffset?)null,
            };
    }

    /// <summary>
    /// A quick upgrade's Bundle is not a key of the catalogue, so it must be ruled out before the
    /// lookup.
    /// </summary>
    static string? PackIn(Offer offer) =>
        IsQuickUpgrade(offer)
            ? null
            : Catalogue.Bundles[offer.Bundle].Items.FirstOrDefault(item => item.Type == RewardType.Pack)?.Id;

    static void Buy(Player player, Purchase purchase)
    {
        var state = player.Profile.Shop;
        player.Resend("wallet", "shop_content");
        // A repeated transaction ends here without an error or a second charge, and the client is
        // still sent its wallet and shop.
        if (!IsNew(player, purchase.TransactionId ?? purchase.MetricId))
            return;

        var offer = Catalogue
            .Shop.Shelves.SelectMany(shelf => OffersOn(shelf, player))
            .FirstOrDefault(offer => offer.Id == purchase.Id);
        // A missing EndTime compares as false and so passes. An offer that has left the shelves
        // since the client loaded them is not found, and is refused in the same way.
        if (offer is null || IsSoldOut(player, offer) || purchase.EndTime <= player.Now)
            throw Refusal.NotNow("Failed to purchase item sale has ended");
        if (!IsOnSale(player, offer))
            throw Refusal.NotNow("Failed to purchase item is not on sale");
        // The client may state the price it showed; if it differs from the present one, the
        // purchase is refused rather than charged differently.
        if ((purchase.Price ?? offer.Price.Amount) != offer.Price.Amount)
            throw Refusal.NotNow("The item's price has changed.");

        // Payment and records come only after all the checks above, so a refused purchase leaves
        // no mark in the bought sets.
        player.Pay(offer.Price);
        state.BoughtToday.Add(offer.Id);
        state.BoughtEver.Add(offer.Id);
        Challenges.Count(player, Stat.Purchases);

        if (IsQuickUpgrade(offer))
        {
            var card = player.Profile.Cards[offer.Bundle];
            // Must be read before the card is raised, so that it is the gain of the step being
            // bought.
            state.UpgradeGains[offer.Id] = card.NextStep.Score;
            CardCollection.Raise(player, card);
        }

        // A quick upgrade has already been delivered by Raise, so it awards no bundles, but the
        // call still passes on the notify flag and the ids.
        player.Award(
            IsQuickUpgrade(offer) ? [] : [Catalogue.Bundles[offer.Bundle]],
            new(purchase.Notify, purchase.MetricId, purchase.TransactionId)
        );
    }

    static bool IsNew(Player player, string? transactionId)
    {
        var transactions = player.Profile.Shop.Transactions;
        // Old entries are removed while looping, which a .NET Dictionary permits for Remove but
        // not for adding.
        foreach (var (id, time) in transactions)
            if (time < player.Now - TransactionLifetime)
                transactions.Remove(id);

        // A purchase without an id cannot be recognised again and counts as new.
        return string.IsNullOrEmpty(transactionId) || transactions.TryAdd(transactionId, player.Now);
    }

    /// <summary>
    /// The day's picks and the wallet stay as they are, so a held season pass or an owned card is
    /// still sold out.
    /// </summary>
    static void Restock(Player player)
    {
        player.Profile.Shop.EverythingAvailable = true;
        player.Profile.Shop.BoughtToday.Clear();
        player.Profile.Shop.BoughtEver.Clear();
    }

    /// <summary>
    /// The attributes fix the JSON names exactly as written, whatever naming policy the serializer
    /// uses.
    /// </summary>
    sealed record Purchase(
        [property: JsonPropertyName("Id")] string Id,
        [property: JsonPropertyName("Notify")] bool Notify = false,
        [property: JsonPropertyName("MetricId")] string? MetricId = null,
        [property: JsonPropertyName("TransactionId")] string? TransactionId = null,
        [property: JsonPropertyName("Price")] int? Price = null,
        [property: JsonPropertyName("EndTime")] DateTimeOffset? EndTime = null
    );
}
