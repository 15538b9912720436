namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>One card of a deck that is fit to play.</summary>
public sealed record DeckEntry(string InstanceId, OwnedCard Card);

/// <summary>Deck rules and starter decks. Players write their decks themselves, so a deck is checked when it is played.</summary>
public static class Decks
{
    public const int Size = 15;

    const string Collection = "player_decks";
    const string Mode = "ranked";
    const float SecondsBeforeTraining = 4;

    public static void Register(Features features) =>
        features.Backend.Storage.Publish(
            "game_rules_hostile_takeover",
            Mode,
            () =>
                new Dictionary<string, object>
                {
                    ["name"] = Mode,
                    ["cardsPerDeck"] = Size,
                    ["cardCopiesPerDeck"] = 1,
                    ["aiAllowed"] = true,
                    ["aiTimer"] = SecondsBeforeTraining,
                    ["allowUnownedCards"] = false,
                }
        );

    /// <summary>A starter deck's storage key. The client looks up its name by it, and its cover because it begins with "deck".</summary>
    public static string KeyOf(StarterDeck deck) => $"deck_{deck.Id}";

    /// <summary>
    /// Stores the starter decks. One whose cards the player lacks is a recipe: the client fills its slots as they are won.
    /// </summary>
    public static void GiveStarterDecks(Player player)
    {
        foreach (var deck in Rulebook.StarterDecks)
        {
            Slot?[] slots =
            [
                .. deck.Cards.Select(id => new Slot(id, CardCollection.InstanceOf(player, new(id)), CardVariant.Plain)),
            ];
            player.Backend.Storage.Write(
                player.Id,
                new(Collection, KeyOf(deck), Json.Write(new StoredDeck(slots, Mode)))
            );
        }
    }

    /// <summary>The cards of a stored deck, or of the selected one when no id is given.</summary>
    public static List<DeckEntry> Validated(Player player, string? deckId) =>
        Fit(player, deckId) ?? throw Refusal.Invalid("failed to validate selected user deck");

    /// <summary>As <see cref="Validated"/>, but null for a deck that cannot be played.</summary>
    public static List<DeckEntry>? Fit(Player player, string? deckId)
    {
        var slots =
            Read<StoredDeck>(player, Collection, string.IsNullOrEmpty(deckId) ? SelectedId(player) : deckId)?.Cards
            ?? [];
        var entries = slots
            .Select(slot => Resolve(player, slot))
            .OfType<DeckEntry>()
            .DistinctBy(entry => entry.Card.CardId)
            .ToList();
        return slots.Length == Size && entries.Count == Size ? entries : null;
    }

    static string SelectedId(Player player) =>
        Read<Selection>(player, "selected_deck", "last_selected_deck")?.LastSelectedDeck
        ?? KeyOf(Rulebook.StarterDecks[0]);

    /// <summary>
    /// The copy that the slot names. Where the player has no such copy, it is another of the card, if possible of its variant:
    /// the client shows the same one in a recipe whose cards were won since it was stored.
    /// </summary>
    static DeckEntry? Resolve(Player player, Slot? slot) =>
        player
            .Profile.Cards.Where(copy => copy.Value.CardId == slot?.Id)
            .OrderByDescending(copy => copy.Key == slot?.InstanceId)
            .ThenByDescending(copy => copy.Value.VariantId == slot?.VariantId)
            .Select(copy => new DeckEntry(copy.Key, copy.Value))
            .FirstOrDefault();

    static T? Read<T>(Player player, string collection, string key)
        where T : class =>
        player.Backend.Storage.Read(player.Id, new(collection, key, player.Id)) is { } stored
            ? Json.ReadRequest<T>(stored.Value)
            : null;

    sealed record StoredDeck(Slot?[]? Cards = null, string? GameMode = null);

    sealed record Slot(string Id, string? InstanceId = null, string? VariantId = null);

    sealed record Selection(string? LastSelectedDeck = null);
}
