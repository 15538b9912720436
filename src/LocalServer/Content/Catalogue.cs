/*
 * Holds the content as static properties, filled from JSON files when the class is first used and
 * shared by the whole process. Initialisers run from top to bottom, and some read earlier
 * properties: Collectibles needs Characters, Bundles needs Collectibles, CollectionLevels needs
 * both Collectibles and CardLevels, and Challenges needs ChallengeEvents. Moving one above its
 * source would make it read null. If any file fails to load, the class as a whole cannot be used.
 */
using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>The authored content, read once from the files of Content/Data.</summary>
public static class Catalogue
{
    /// <summary>
    /// The file is an array and the key comes from each item, so two clans with the same id throw
    /// while loading. Characters and Cosmetics work alike.
    /// </summary>
    public static IReadOnlyDictionary<string, Clan> Clans { get; } =
        ContentFile.Read<Clan[]>("clans.json").ToDictionary(clan => clan.Id);

    /// <summary>
    /// Tokens are included; code that wants only cards a player can own takes Collectibles.
    /// </summary>
    public static IReadOnlyDictionary<string, Character> Characters { get; } =
        ContentFile.Read<Character[]>("characters.json").ToDictionary(card => card.Id);

    /// <summary>
    /// Each of these also gets a bundle under its own id, so an authored bundle must not use a
    /// card's id, or building Bundles throws.
    /// </summary>
    public static IReadOnlyList<Character> Collectibles { get; } = [.. Characters.Values.Where(card => !card.Token)];

    /// <summary>
    /// The steps' scores set how far CollectionLevels runs: with 50 collectibles and steps that
    /// score 1, 2 and 3, it goes through 50 * 6 = 300.
    /// </summary>
    public static CardLevels CardLevels { get; } = ContentFile.Read<CardLevels>("card-levels.json");

    /// <summary>The rarity that each table of cards draws from, by table id.</summary>
    public static IReadOnlyDictionary<string, Rarity> CardTables { get; } =
        Enum.GetValues<Rarity>().ToDictionary(rarity => $"{rarity}_CARD".ToUpperInvariant());

    /// <summary>The authored bundles, and one for each card under the card's id.</summary>
    public static IReadOnlyDictionary<string, Bundle> Bundles { get; } =
        ContentFile
            .Read<Dictionary<string, Bundle>>("bundles.json")
            .Concat(Collectibles.ToDictionary(card => card.Id, card => new Bundle([new(RewardType.Card, card.Id, 1)])))
            .ToDictionary();

    /// <summary>
    /// Here the ids are the keys of the file's own object, not a field of each pack.
    /// </summary>
    public static IReadOnlyDictionary<string, Pack> Packs { get; } =
        ContentFile.Read<Dictionary<string, Pack>>("packs.json");

    public static IReadOnlyDictionary<string, Cosmetic> Cosmetics { get; } =
        ContentFile.Read<Cosmetic[]>("cosmetics.json").ToDictionary(cosmetic => cosmetic.Id);

    public static ShopStock Shop { get; } = ContentFile.Read<ShopStock>("shop.json");

    /// <summary>They last until every card has been upgraded as far as it goes.</summary>
    public static IReadOnlyList<Milestone> CollectionLevels { get; } =
    [
        .. ContentFile
            .Read<CollectionTrack>("collection-levels.json")
            .Through(Collectibles.Count * CardLevels.Steps.Sum(step => step.Score)),
    ];

    public static IReadOnlyList<Location> Locations { get; } = ContentFile.Read<Location[]>("locations.json");

    public static Ladder Ladder { get; } = ContentFile.Read<Ladder>("ladder.json");

    public static Season Season { get; } = ContentFile.Read<Season>("season.json");

    public static IReadOnlyList<ChallengeEvent> ChallengeEvents { get; } =
        ContentFile.Read<ChallengeEvent[]>("tasks.json");

    /// <summary>
    /// Gathers the pools of all events under one key space, so a task's id must be unique across
    /// events and not just within its own.
    /// </summary>
    public static IReadOnlyDictionary<string, Challenge> Challenges { get; } =
        ChallengeEvents.SelectMany(list => list.Pool).ToDictionary(task => task.Id);

    public static Chronicle Chronicle { get; } = ContentFile.Read<Chronicle>("chronicle.json");

    public static IReadOnlyList<Article> News { get; } = ContentFile.Read<Article[]>("news.json");

    public static IReadOnlyList<SocialLink> Socials { get; } = ContentFile.Read<SocialLink[]>("socials.json");

    public static TutorialScript Tutorial { get; } = ContentFile.Read<TutorialScript>("tutorial.json");

    /// <summary>The switches that an operator has over the client's interface.</summary>
    public static IReadOnlyDictionary<string, bool> RemoteConfig { get; } =
        ContentFile.Read<Dictionary<string, bool>>("remote-config.json");

    /// <summary>
    /// Values stay as JsonElement because a flag may be any kind of JSON. Backend turns each into
    /// text and lets the server's options override it.
    /// </summary>
    public static IReadOnlyDictionary<string, JsonElement> Flags { get; } =
        ContentFile.Read<Dictionary<string, JsonElement>>("flags.json");
}
