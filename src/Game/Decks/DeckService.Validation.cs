/*
 * Decides for each game mode whether a deck may be played, and ties deck slots to card copies that
 * the player owns. CheckDeckValidity binds copies only when the deck has the size some mode asks
 * for, then takes the first broken rule per mode from FindIssue. Binding changes the slots
 * themselves, so a check that binds anything also schedules a save. An inventory change rebinds
 * the listed decks and publishes those that changed.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Decks;

public sealed partial class DeckService
{
    bool saveScheduled;

    public Dictionary<string, DeckException?> CheckDeckValidity(Deck deck)
    {
        var owned = collection.GetOwnedCards();
        var isComplete = gameModeList.Value.Exists(mode => mode.Rules.CardsPerDeck == deck.Cards.Count);
        if (isComplete && BindOwnedCopies(deck, owned))
            StoreAllSoon().Forget();

        return gameModeList.Value.ToDictionary(mode => mode.Id, mode => FindIssue(deck.Cards, mode.Rules, owned));
    }

    /// <summary>
    /// Gives each slot without an owned copy one that no other slot uses, if possible of its variant, and says whether any
    /// got one. A card that was just given to the player has an id of the client's own until the server answers.
    /// </summary>
    static bool BindOwnedCopies(Deck deck, Dictionary<string, CardIDData> owned)
    {
        var used = deck.Cards.Select(slot => slot.InstanceId).ToHashSet();
        var changed = false;
        foreach (var slot in deck.Cards)
        {
            if (owned.GetValueOrDefault(slot.Id) is not { } copies || copies.ContainsKey(slot.InstanceId ?? ""))
                continue;

            var alikeFirst = copies.OrderByDescending(copy => copy.Value.GetVariantId() == slot.VariantId);
            // Add both filters and reserves, so no copy is handed out twice in a pass. With owned
            // copies x1 and x2 and slots holding x1, null and null, the second slot gets x2 and
            // the third stays null.
            if (alikeFirst.Select(copy => copy.Key).FirstOrDefault(used.Add) is { } instanceId)
            {
                slot.InstanceId = instanceId;
                changed = true;
            }
        }

        return changed;
    }

    /// <summary>
    /// Gives one card id per slot without a copy of its own: for an owned card in slots with
    /// instance ids a, a and null, the second and third are reported.
    /// </summary>
    static string[] FindUnowned(List<DeckCard> slots, Dictionary<string, CardIDData> owned)
    {
        HashSet<string> used = [];
        return
        [
            .. slots
                .Where(slot =>
                    string.IsNullOrEmpty(slot.InstanceId) || !used.Add(slot.InstanceId) || !owned.ContainsKey(slot.Id)
                )
                .Select(slot => slot.Id),
        ];
    }

    /// <summary>
    /// The first failed check wins, so their order ranks the errors. A deck of 28 where 30 are
    /// required gives TooFewCards(2), whatever else is wrong with it.
    /// </summary>
    DeckException? FindIssue(List<DeckCard> slots, GameModeRules rules, Dictionary<string, CardIDData> owned)
    {
        if (slots.Count != rules.CardsPerDeck)
            return slots.Count > rules.CardsPerDeck
                ? new TooManyCards()
                : new TooFewCards(rules.CardsPerDeck - slots.Count);

        if (!rules.AllowUnownedCards && FindUnowned(slots, owned) is [_, ..] unowned)
            return new UnownedCards(unowned);

        if (CardsWhere((card, _) => card is null or { Token: true }) is [_, ..] tokens)
            return new IncludesTokens(tokens);

        // Copies are counted by card id, so variants of a card share one limit.
        if (CardsWhere((_, copies) => copies > rules.CardCopiesPerDeck) is [_, ..] duplicates)
            return new TooManyDuplicates(duplicates);

        return CardsWhere((card, _) => card is { Hidden: true } && !accountData.ShowHiddenCards) is [_, ..] hidden
            ? new UnownedCards(hidden)
            : null;

        string[] CardsWhere(Func<CardData?, int, bool> offends) =>
            [
                .. slots
                    .CountBy(slot => slot.Id)
                    .Where(copies => offends(cardDataService.FindCard(copies.Key), copies.Value))
                    .Select(copies => copies.Key),
            ];
    }

    DeckInfo Validated(DeckInfo entry)
    {
        entry.Issues = CheckDeckValidity(entry.Deck);
        return entry;
    }

    void RefreshDeckWithNewlyOwnedCards(Dictionary<string, CardIDData> owned)
    {
        // The filter binds as it runs, so its result must be kept in a list: a second pass would
        // find the copies already bound and publish nothing.
        var changed = deckList.Value.Values.Where(entry => BindOwnedCopies(entry.Deck, owned)).ToList();
        if (changed.Count > 0)
            Publish(changed);
    }

    // A deck is validated before it enters the list, and a load validates many: one save, a frame later, takes them all.
    async Task StoreAllSoon()
    {
        if (saveScheduled)
            return;

        // Lowered again before StoreAll starts, so copies bound during that save can schedule
        // another.
        saveScheduled = true;
        await Wait.NextFrame();
        saveScheduled = false;
        await StoreAll();
    }
}
