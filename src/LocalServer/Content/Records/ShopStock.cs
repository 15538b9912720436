namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>The shop's shelves, and what a card of each rarity costs in tokens.</summary>
public sealed record ShopStock(Dictionary<Rarity, int> CardPrices, Shelf[] Shelves)
{
    public Offer OfferOf(Character card) =>
        new($"offer_{card.Id}", Bundle: card.Id, new("TOKENS", CardPrices[card.Rarity]), card.Clan, Limit.Daily)
        {
            Name = card.Name,
            Description = card.Lore[CardVariant.Plain].Quote,
        };
}

/// <summary>Where a shelf's offers come from.</summary>
public enum ShelfStock
{
    Authored,
    QuickUpgrades,
    DailyCards,
}

/// <summary>A category of the shop.</summary>
public sealed record Shelf(
    string Id,
    string Name,
    string Description,
    string Style,
    ShelfStock Stock = ShelfStock.Authored,
    string? Help = null,
    bool HasQuickCategory = true
)
{
    public IReadOnlyList<Offer> Offers { get; init; } = [];
}

/// <summary>How often an offer can be bought.</summary>
public enum Limit
{
    None,
    Daily,
    Once,

    /// <summary>A season pass, whose offer id is also its key in the wallet.</summary>
    Season,
}

/// <summary>A bundle for sale, shown against the backdrop of a clan.</summary>
public sealed record Offer(string Id, string Bundle, Price Price, string Backdrop, Limit Limit = Limit.None)
{
    public string Name { get; init; } = "";
    public string Description { get; init; } = "";
    public string? Banner { get; init; }
    public string? Sound { get; init; }

    /// <summary>The collection score from which the offer is on sale.</summary>
    public int RequiredScore { get; init; }
    public int Height { get; init; }
}
