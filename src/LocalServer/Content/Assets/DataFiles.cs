/*
 * Shapes the catalogue into the files that every client must have before it starts. All builds
 * them in one go: JsonFile serialises the JSON ones, and CardArtFile writes the two binary ones.
 * Asset.Required takes each size and entity tag from the bytes, so changed content changes the
 * tag. AssetLibrary calls All while it initialises, so content that breaks a rule here keeps the
 * whole library from loading.
 */
using System.Text;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>The catalogue and the task definitions, as the files that the client downloads before it starts.</summary>
static class DataFiles
{
    /// <summary>
    /// The rarity's number is taken from this, so a rarity numbered 2 gives generation 3.
    /// </summary>
    const int CommonGeneration = 5;

    /// <summary>
    /// File names must differ from one another and from the pictures' names, because AssetLibrary
    /// keys them all in one dictionary. The ftue art file is written from no cards and so holds an
    /// empty map.
    /// </summary>
    public static IEnumerable<Asset> All() =>
        [
            JsonFile("card-data.json", Catalogue.Characters.Values.ToDictionary(card => card.Id, Card)),
            JsonFile(
                "card-base-data.json",
                Catalogue.CardLevels.Editions.ToDictionary(edition => edition.Id, CardBase)
            ),
            Asset.Required("card-art-config.bin", CardArtFile.Write(Catalogue.Characters.Values)),
            Asset.Required("ftue-card-art-config.bin", CardArtFile.Write([])),
            JsonFile(
                "challenge-event-data.json",
                Catalogue.ChallengeEvents.ToDictionary(
                    list => list.Id,
                    list => new { CurrencyId = AssetNames.TaskPoints, RewardMilestones = list.Milestones }
                )
            ),
            JsonFile(
                "challenge-data.json",
                Catalogue.Challenges.Values.ToDictionary(
                    task => task.Id,
                    task => new { Description = task.Id, task.Url }
                )
            ),
        ];

    /// <summary>
    /// GetBytes adds no byte order mark, so the file begins with the JSON itself.
    /// </summary>
    static Asset JsonFile(string name, object content) =>
        Asset.Required(name, Encoding.UTF8.GetBytes(Json.Write(content)));

    /// <summary>
    /// Joins three sources: the character, its rules and its clan. Names and descriptions go out as
    /// text keys, not as the texts.
    /// </summary>
    static object Card(Character card)
    {
        var rules = Rulebook.Cards[card.Id];
        // Throws if the character names a clan that the catalogue lacks.
        var clan = Catalogue.Clans[card.Clan];
        // A token still gets ChronicleUpgrades, with an empty map and an empty order, so the field
        // has the same shape for each card. Lore covers the variants that have lore, while
        // Variants lists all that the card has.
        return new
        {
            card.Id,
            Name = card.NameKey,
            Description = rules.DescriptionKey,
            card.Rarity,
            card.Clan,
            rules.Blood,
            rules.Influence,
            Traits = rules.Traits(),
            card.Token,
            Flags = Array.Empty<string>(),
            SearchTerms = new[] { clan.Name, clan.Calling, clan.Temper },
            AudioId = card.Clan,
            Variants = card.Variants().Select(variant => new { Id = variant.VariantId }),
            ChronicleUpgrades = ChronicleUpgrades(card.Token ? [] : Catalogue.CardLevels.ChronicleUpgrades),
            CharacterLore = new
            {
                PredatorType = clan.Calling,
                Generation = CommonGeneration - (int)card.Rarity,
                DateOfDeath = "Not yet",
                Lore = card.Lore.Keys.ToDictionary(
                    variant => variant,
                    variant => LoreEntries(new CardVariant(card.Id, variant).ToString())
                ),
            },
            Series = 1,
        };
    }

    /// <summary>
    /// Gives two entries in a fixed order, the quote with empty content and then the story with an
    /// empty quote.
    /// </summary>
    static object[] LoreEntries(string id) =>
        [new { Quote = Texts.QuoteKey(id), Content = "" }, new { Quote = "", Content = Texts.StoryKey(id) }];

    /// <summary>
    /// The map finds an upgrade by its id, and Order lists the same ids in their authored sequence.
    /// </summary>
    static object ChronicleUpgrades(ChronicleUpgrade[] upgrades) =>
        new
        {
            Upgrades = upgrades.ToDictionary(
                upgrade => upgrade.Id,
                upgrade => new
                {
                    Title = upgrade.Id,
                    Description = Texts.DescriptionKey(upgrade.Id),
                    upgrade.Influence,
                    upgrade.Blood,
                    upgrade.Price,
                }
            ),
            Selection = new { Type = "Linear", Order = upgrades.Select(upgrade => upgrade.Id) },
        };

    static object CardBase(Edition edition)
    {
        // The first change tints every layer and so names none; the second replaces only the
        // background layer. Rules are names here, whereas CardArtFile writes them as numbers.
        Dictionary<string, object>[] changes =
        [
            Change("ApplyToAll", ArtLayer.InMetal("", MaterialSetting.Tint("_Metal", edition.Tint))),
            Change("Replace", ArtLayer.InMetal(ArtLayer.Sky, MaterialSetting.Number("_Leaf", 1))),
        ];
        // One dictionary stands for all levels, so a change to it would show in each.
        // CardArtFile.Levels sets the count: a MaxLevel of 6 would give 7 entries, the last for a
        // split card.
        var level = new Dictionary<string, object> { ["Layers"] = changes };
        return new
        {
            edition.Id,
            edition.Rarity,
            ArtOverrideConfig = new Dictionary<string, object> { ["Levels"] = CardArtFile.Levels.Select(_ => level) },
        };

        static Dictionary<string, object> Change(string rule, ArtLayer layer) =>
            new()
            {
                ["ImageSerialization"] = layer,
                ["InsertionConfig"] = new Dictionary<string, object> { ["Type"] = rule },
            };
    }
}
