namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>What the cards and locations do in a match.</summary>
public static class Rulebook
{
    public static IReadOnlyDictionary<string, CardRules> Cards { get; } =
        ContentFile.Read<CardRules[]>("cards.json").ToDictionary(card => card.Id);

    /// <summary>The ability that each location gives to every card, by location id, and those that it may give in the chronicle.</summary>
    public static IReadOnlyDictionary<string, Ability> Locations { get; } =
        ContentFile.Read<Dictionary<string, Ability>>("location-rules.json");

    /// <summary>A new player owns the first, and has the others as recipes.</summary>
    public static IReadOnlyList<StarterDeck> StarterDecks { get; } =
        ContentFile.Read<StarterDeck[]>("starter-decks.json");

    /// <summary>The scripts of the tutorial's matches, by tutorial match id.</summary>
    public static IReadOnlyDictionary<string, MatchScript> TutorialMatches { get; } =
        ContentFile.Read<Dictionary<string, MatchScript>>("tutorial-matches.json");

    /// <summary>The scripts that the developer panel offers, by name.</summary>
    public static IReadOnlyDictionary<string, MatchScript> MockMatches { get; } =
        ContentFile.Read<Dictionary<string, MatchScript>>("mock-matches.json");

    /// <summary>The English for every key that the rules send to the client.</summary>
    public static IEnumerable<KeyValuePair<string, string>> Texts() =>
        Cards
            .Values.SelectMany(card => card.Texts())
            .Concat(Locations.Select(location => KeyValuePair.Create(LocationKey(location.Key), location.Value.Text)));

    /// <summary>The text key of a location's ability.</summary>
    public static string LocationKey(string locationId) => $"{locationId}_modifier";
}

/// <summary>A deck that is ready to play, for those who own its cards.</summary>
public sealed record StarterDeck(string Id, string Name, IReadOnlyList<string> Cards);
