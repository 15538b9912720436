/*
 * Builds one table of keys and texts from texts.json, the rulebook and four walks over the
 * catalogue: cards, places, shop and progress. The key methods add a suffix to an id and the walks
 * use the same methods, so a text is found by whoever builds its key the same way. Some names
 * stand under the bare id instead, such as those of clans, shelves and offers. Keys must be unique
 * across all the sources, or the table fails to build.
 */
namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>The English table. Content files hold their own words, and this gives each of them its key.</summary>
public static class Texts
{
    /// <summary>
    /// The inner ToDictionary turns tuples into the key-value pairs that the outer Concat can join
    /// to the file's entries. Both calls throw on a repeated key, so a later source cannot override
    /// an earlier one.
    /// </summary>
    public static IReadOnlyDictionary<string, string> English { get; } =
        ContentFile
            .Read<Dictionary<string, string>>("texts.json")
            .Concat(Rulebook.Texts())
            .Concat(CardTexts().Concat(PlaceTexts()).Concat(ShopTexts()).Concat(ProgressTexts()).ToDictionary())
            .ToDictionary();

    public static string NameKey(string id) => $"{id}_name";

    public static string DescriptionKey(string id) => $"{id}_description";

    public static string HeadingKey(string id) => $"{id}_heading";

    public static string StoryKey(string id) => $"{id}_story";

    /// <summary>The key of what the chronicle tells before a level, from 1. Past the last, that is its ending.</summary>
    public static string ChronicleKey(int level) => StoryKey($"{Catalogue.Chronicle.Id}_{level}");

    public static string QuoteKey(string id) => $"{id}_quote";

    public static string HelpKey(string id) => $"{id}_help";

    public static string BannerKey(string id) => $"{id}_banner";

    static IEnumerable<(string Key, string Text)> CardTexts()
    {
        foreach (var card in Catalogue.Characters.Values)
        {
            yield return (card.NameKey, card.Name);
            foreach (var (variantId, story) in card.Lore)
            {
                // Lore belongs to a variant, so its keys start from card and variant together and
                // not from the card's id alone.
                var id = new CardVariant(card.Id, variantId).ToString();
                yield return (QuoteKey(id), story.Quote);
                yield return (StoryKey(id), story.Tale);
            }
        }

        foreach (var upgrade in Catalogue.CardLevels.ChronicleUpgrades)
        {
            yield return (upgrade.Id, upgrade.Name);
            yield return (DescriptionKey(upgrade.Id), upgrade.Description);
        }

        // Editions, clans and the upgrades above use bare ids as keys, so none of them may share
        // one.
        foreach (var edition in Catalogue.CardLevels.Editions)
            yield return (edition.Id, edition.Name);
        foreach (var clan in Catalogue.Clans.Values)
            yield return (clan.Id, clan.Name);
        foreach (var deck in Rulebook.StarterDecks)
            yield return (Decks.KeyOf(deck), deck.Name);
    }

    static IEnumerable<(string Key, string Text)> PlaceTexts()
    {
        foreach (var location in Catalogue.Locations)
        {
            yield return (NameKey(location.Id), location.Name);
            yield return (HeadingKey(location.Id), location.Heading);
            yield return (StoryKey(location.Id), location.Story);
        }

        yield return (DescriptionKey(Catalogue.Chronicle.Id), Catalogue.Chronicle.Description);
        // The index counts from 0 and the keys from 1: ten levels take the numbers 1 to 10, and
        // the ending below takes 11.
        foreach (var (index, level) in Catalogue.Chronicle.Levels.Index())
            yield return (ChronicleKey(index + 1), Told(level.Story, level));
        // Fixtures plays every number past the last level by the last level's rule, so the ending
        // shows that rule.
        yield return (
            ChronicleKey(Catalogue.Chronicle.Levels.Length + 1),
            Told(Catalogue.Chronicle.Ending, Catalogue.Chronicle.Levels[^1])
        );

        // The player chooses a deck for the level by its rule.
        static string Told(string story, ChronicleLevel level) =>
            $"{story}\n<b>{Rulebook.Locations[level.Rule].Text}</b>";
    }

    static IEnumerable<(string Key, string Text)> ShopTexts()
    {
        foreach (var shelf in Catalogue.Shop.Shelves)
        {
            yield return (shelf.Id, shelf.Name);
            yield return (DescriptionKey(shelf.Id), shelf.Description);
            if (shelf.Help is { } help)
                yield return (HelpKey(shelf.Id), help);
        }

        // Each collectible gets an offer besides those on the shelves. If both had the same id,
        // the key would repeat and the table would not build.
        foreach (
            var offer in Catalogue
                .Shop.Shelves.SelectMany(shelf => shelf.Offers)
                .Concat(Catalogue.Collectibles.Select(Catalogue.Shop.OfferOf))
        )
        {
            yield return (offer.Id, offer.Name);
            yield return (DescriptionKey(offer.Id), offer.Description);
            if (offer.Banner is { } banner)
                yield return (BannerKey(offer.Id), banner);
        }

        // Numbers start at 0, so a QuickUpgradeIds of 3 gives ids ending in 0, 1 and 2, all with
        // the same two texts.
        foreach (var id in Enumerable.Range(0, Shop.QuickUpgradeIds).Select(number => Shop.QuickUpgradePrefix + number))
        {
            yield return (id, "Quick Upgrade");
            yield return (DescriptionKey(id), "Raises this card by one level.");
        }
    }

    static IEnumerable<(string Key, string Text)> ProgressTexts() =>
        [
            .. Catalogue.Season.Themes.Select(theme => (theme.Id, theme.Name)),
            .. Catalogue.Cosmetics.Values.Select(cosmetic => (cosmetic.Id, cosmetic.Name)),
            (NameKey(Catalogue.Ladder.Id), Catalogue.Ladder.Name),
            .. Catalogue.Ladder.Tiers.Select(tier => (tier.Id, tier.Name)),
            .. Catalogue.ChallengeEvents.Select(list => (list.TabName, list.Name)),
            .. Catalogue.Challenges.Values.Select(task => (task.Id, task.Text)),
            .. Catalogue.News.Select(article => (article.Id, article.Title)),
            .. Catalogue.News.Select(article => (DescriptionKey(article.Id), article.Text)),
        ];
}
