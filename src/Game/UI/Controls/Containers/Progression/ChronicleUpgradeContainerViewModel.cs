/*
 * Turns a card's chronicle upgrades into an ordered chain of tiles for a scrolling list. The
 * model's constructor accepts only a linear chain, sorts it by the selection's order, picks the
 * tile to start at, and has Link build each tile from the definition and the card's saved state.
 * Pressing a tile calls the SelectChronicleUpgrade delegate with that upgrade's details.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>Reports a press on one of a card's chronicle upgrades.</summary>
public delegate void SelectChronicleUpgrade(
    string? cardInstanceId,
    string upgradeId,
    string? title,
    string? description,
    string? currencyId,
    int cost,
    bool cannotBuy
);

/// <summary>A card's chronicle upgrades as a chain, in which each can be bought once all before it are owned.</summary>
public sealed class ChronicleUpgradeContainerModel : BaseLargeCapacityContainerModel<ChronicleUpgradeModel>
{
    public ChronicleUpgradeContainerModel(List<ChronicleUpgradeModel>? models = null) => Models = models ?? [];

    public ChronicleUpgradeContainerModel(CardCollectionCardData card, SelectChronicleUpgrade? selectChronicleUpgrade)
    {
        // A card without upgrades leaves here, before the selection type is checked, so it cannot
        // cause the exception below.
        if (card.CardData.ChronicleUpgrades is not { Upgrades.Count: > 0 } chain)
            return;
        if (chain.Selection is not { Type: ChronicleUpgradeSelectionType.Linear, Order: var order })
            throw new NotImplementedException($"Unhandled chronicle upgrade selection type: {chain.Selection?.Type}");

        var state = card.CardInstance?.ChronicleUpgradeState;
        // Link receives the position after sorting, which decides whether a tile has a neighbour
        // before or after it. A key missing from the order has index -1 and sorts to the front.
        Models = [.. chain.Upgrades.OrderBy(upgrade => Array.IndexOf(order, upgrade.Key)).Select(Link)];
        // Starts at the first upgrade not yet owned. With four in the order and the first two
        // owned the index is 2; with all four owned, 4 is held to 3. An empty order would give -1,
        // which is raised to 0.
        StartingModelIndex = Math.Max(0, Math.Min(order.TakeWhile(Owns).Count(), order.Length - 1));

        // A card without an instance has no state, so it owns nothing and the chain starts at 0.
        bool Owns(string id) => state?.OwnedUpgrades.ContainsKey(id) ?? false;

        ChronicleUpgradeModel Link(KeyValuePair<string, ChronicleUpgradeDefinition> entry, int position)
        {
            var (id, upgrade) = entry;
            var (currency, cost) = (upgrade.Price?.Id, upgrade.Price?.Amount ?? 0);
            // At most the next upgrade in the chain can be bought, and only on an owned card. The
            // press handler passes on the opposite as cannotBuy.
            var purchasable = card.Owned && upgrade == chain.NextAfter(state);
            return new()
            {
                UpgradeIconId = id,
                Cost = cost,
                CurrencyId = currency,
                Purchasable = purchasable,
                Owned = Owns(id),
                Selected = state?.SelectedUpgrades.ContainsKey(id) ?? false,
                UpgradeBefore = position > 0,
                UpgradeAfter = position < chain.Upgrades.Count - 1,
                OnUpgradeSelected = () =>
                    selectChronicleUpgrade?.Invoke(
                        card.CardInstanceId,
                        id,
                        upgrade.Title,
                        upgrade.Description,
                        currency,
                        cost,
                        !purchasable
                    ),
            };
        }
    }
}

/// <summary>The scrolling chain of a card's chronicle upgrades.</summary>
public sealed class ChronicleUpgradeContainerViewModel
    : BaseLargeCapacityContainerViewModel<
        ChronicleUpgradeViewModel,
        ChronicleUpgradeContainerModel,
        ChronicleUpgradeModel
    >
{
    public override IReadOnlyDictionary<string, ChronicleUpgradeContainerModel> TestData =>
        new Dictionary<string, ChronicleUpgradeContainerModel> { ["Example"] = new([]) };
}
