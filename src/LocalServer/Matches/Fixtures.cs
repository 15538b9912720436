using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches;

/// <summary>Draws up the terms of each kind of match. Against the computer, the player is always team 0.</summary>
public static class Fixtures
{
    /// <summary>Below this rank the computer plays the very deck that a player begins with.</summary>
    const int RankForOtherDecks = 3;

    /// <summary>Below this rank the computer plays one of the starter decks.</summary>
    const int RankForClanDecks = 5;
    const int RivalsToChooseFrom = 8;

    /// <summary>How careless the computer is with a newcomer. From rank 18 on, it plays at its best while they win.</summary>
    const int CarelessnessAtFirst = 52;
    const int CareLearntPerRank = 3;

    /// <summary>One match in so many is played at the featured place.</summary>
    const int MatchesPerFeature = 3;

    /// <summary>Of the others, one in so many is played at a place that a player's task names.</summary>
    const int MatchesPerTask = 2;

    /// <summary>Past the chronicle's last level, its opponent gains an influence each time that so many have been won.</summary>
    const int ExtraLevelsPerInfluence = 5;
    const int MaxScriptedCards = 40;
    const int MaxScriptedRounds = 20;

    public static MatchTerms Duel(Entrant first, Entrant second, bool isRanked, DateTimeOffset now)
    {
        var dice = new Dice(Random.Shared.Next());

        // Whoever meets a deck again would otherwise know its cards by their places in it.
        first = first with
        {
            Deck = dice.Shuffled(first.Deck),
        };
        second = second with { Deck = dice.Shuffled(second.Deck) };
        var setup = new MatchSetup(
            dice.Roll(int.MaxValue),
            AnyLocation(ref dice, now, first, second),
            [DeckOf(first), DeckOf(second)]
        )
        {
            Stakes = isRanked,
        };
        return new(setup, [Contestant.Of(first), Contestant.Of(second)]) { IsRanked = isRanked };
    }

    /// <summary>A match against the computer. One from a seed is the same on any day.</summary>
    public static MatchTerms Training(Entrant player, DateTimeOffset now, int? seed = null, string? locationId = null)
    {
        var dice = new Dice(seed ?? Random.Shared.Next());
        locationId = string.IsNullOrEmpty(locationId)
            ? AnyLocation(ref dice, seed is null ? now : null, player)
            : Known(locationId);
        var setup = new MatchSetup(
            dice.Roll(int.MaxValue),
            locationId,
            [DeckOf(player), ComputerDeck(player.Rank, ref dice)]
        )
        {
            Stakes = true,
        };
        var rivals = seed is null ? Ranked.RivalsAt(now) : Catalogue.Ladder.Rivals;
        return new(setup, [Contestant.Of(player), AnyRival(rivals, player.Rank, player.Form, ref dice)])
        {
            IsRanked = true,
        };
    }

    /// <summary>The player's chronicle upgrades count, and each level says who is met and by which rule.</summary>
    public static MatchTerms Chronicle(Entrant player, int number, int? seed = null)
    {
        var dice = new Dice(seed ?? Random.Shared.Next());
        var levels = Catalogue.Chronicle.Levels;
        var level = levels[Math.Min(number, levels.Length) - 1];
        var hardening = level.Influence + Math.Max(0, number - levels.Length) / ExtraLevelsPerInfluence;
        DeckCard[] upgraded =
        [
            .. player
                .Deck.Select(entry => (entry.Card.CardId, Bonus: entry.Card.ChronicleBonus()))
                .Select(card => new DeckCard(card.CardId, card.Bonus.Blood, card.Bonus.Influence)),
        ];
        var theirs = level.Deck is { } deckId
            ? Lent(Rulebook.StarterDecks.Single(deck => deck.Id == deckId).Cards)
            : ClanDeck(ref dice);
        DeckCard[] hardened = [.. theirs.Select(card => card with { ExtraInfluence = hardening })];
        var setup = new MatchSetup(dice.Roll(int.MaxValue), Catalogue.Chronicle.LocationId, [upgraded, hardened])
        {
            RuleId = level.Rule,
            LocationAbility = Rulebook.Locations[level.Rule],
        };
        var cosmetics = new Dictionary<string, string> { ["avatar"] = level.Avatar, ["card_back"] = level.CardBack };
        var rival = new Contestant(Contestant.ComputerId, level.Opponent, player.Rank, cosmetics)
        {
            Computer = new(dice.Roll(int.MaxValue), level.Carelessness),
        };
        return new(setup, [Contestant.Of(player), rival]) { IsChronicle = true };
    }

    /// <summary>A training match without rank, changed as a script says. Refuses a script that cannot be played.</summary>
    public static MatchTerms Scripted(Entrant player, MatchScript script, DateTimeOffset now)
    {
        Validate(script);
        var training = Training(player with { Form = 0 }, now, script.Seed, script.Location);
        var (usual, person, rival) = (training.Setup, training.Contestants[0], training.Contestants[1]);
        var setup = usual with
        {
            Decks = [Lent(script.PlayerDeck) ?? usual.Decks[0], Lent(script.OpponentDeck) ?? usual.Decks[1]],
            LocationAbility = script.LocationAbility ? usual.LocationAbility : null,
            Shuffle = script.Shuffle,
            Mulligan = script.Mulligan,
            Stakes = script.Stakes,
            StartingHandSize = script.StartingHandSize ?? usual.StartingHandSize,
            Rounds = script.Rounds ?? usual.Rounds,
            RequiredScore = script.RequiredScore ?? usual.RequiredScore,
        };
        Contestant[] contestants =
        [
            script.PlayerDeck is null ? person : person with { Owned = OwnedCopies(player, script.PlayerDeck) },
            rival with
            {
                Name = script.OpponentName ?? rival.Name,
                Cosmetics = script.OpponentCosmetics ?? rival.Cosmetics,
            },
        ];
        return new(setup, contestants) { Script = script };
    }

    /// <summary>The cards of two clans, less one to make a deck.</summary>
    public static DeckCard[] ClanDeck(ref Dice dice)
    {
        var clans = dice.Shuffled(Catalogue.Clans.Keys).Take(2).ToList();
        return
        [
            .. dice.Shuffled(Catalogue.Collectibles.Where(card => clans.Contains(card.Clan)))
                .Take(Decks.Size)
                .Select(card => new DeckCard(card.Id)),
        ];
    }

    /// <summary>No card of the first rivals is new, as each new one is presented in the middle of the match.</summary>
    static DeckCard[] ComputerDeck(int rank, ref Dice dice) =>
        rank < RankForOtherDecks ? Lent(Rulebook.StarterDecks[0].Cards)
        : rank < RankForClanDecks ? Lent(dice.Pick(Rulebook.StarterDecks).Cards)
        : ClanDeck(ref dice);

    static Contestant AnyRival(IEnumerable<Rival> rivals, int rank, int form, ref Dice dice)
    {
        var rival = dice.Pick([.. rivals.OrderBy(rival => Math.Abs(rival.Rank - rank)).Take(RivalsToChooseFrom)]);
        return new(Contestant.ComputerId, rival.Name, rival.Rank, rival.Cosmetics)
        {
            Computer = new(
                dice.Roll(int.MaxValue),
                Carelessness: Math.Clamp(
                    Math.Max(0, CarelessnessAtFirst - CareLearntPerRank * rank) - form,
                    0,
                    Tactician.MostCareless
                )
            ),
        };
    }

    /// <summary>A lent deck earns experience only if the player's own deck holds all of it.</summary>
    static List<DeckEntry> OwnedCopies(Entrant player, IReadOnlyList<string> cardIds)
    {
        List<DeckEntry> copies =
        [
            .. cardIds.Distinct().SelectMany(id => player.Deck.Where(entry => entry.Card.CardId == id).Take(1)),
        ];
        return copies.Count == cardIds.Count ? copies : [];
    }

    static DeckCard[] DeckOf(Entrant entrant) => [.. entrant.Deck.Select(entry => new DeckCard(entry.Card.CardId))];

    [return: NotNullIfNotNull(nameof(cardIds))]
    static DeckCard[]? Lent(IReadOnlyList<string>? cardIds) => cardIds?.Select(id => new DeckCard(id)).ToArray();

    static string AnyLocation(ref Dice dice, DateTimeOffset? now, params IEnumerable<Entrant> players)
    {
        var usual = Catalogue.Locations.Where(location => location.Opens == Opening.Always);
        if (now is { } today)
        {
            if (dice.Roll(MatchesPerFeature) == 0)
                return Location.Featured(today).Id;

            var sought = players.SelectMany(player => player.SoughtLocations).Distinct().ToList();
            if (sought.Count > 0 && dice.Roll(MatchesPerTask) == 0)
                return dice.Pick(sought);

            usual = usual.ExceptBy(players.Select(player => player.LastLocation), location => location.Id);
        }
        return dice.Pick([.. usual]).Id;
    }

    static string Known(string locationId) =>
        Catalogue.Locations.Any(location => location.Id == locationId)
            ? locationId
            : throw Refusal.NotFound("Location not found.");

    static void Validate(MatchScript script)
    {
        if (!IsPlayable(script.PlayerDeck) || !IsPlayable(script.OpponentDeck))
            throw Refusal.Invalid($"A deck holds at most {MaxScriptedCards} cards, all from the catalogue.");
        if (
            script.StartingHandSize is < 0 or > MatchSetup.MaxHandSize
            || script.Rounds is < 1 or > MaxScriptedRounds
            || script.RequiredScore < 1
        )
            throw Refusal.Invalid("The hand size, the number of rounds or the required score is out of range.");
        if (script.Lessons.Contains(null) || script.OpponentTurns.Any(turn => turn?.Contains(null) ?? true))
            throw Refusal.Invalid("A lesson, a turn or a move is empty.");

        static bool IsPlayable(IReadOnlyList<string?>? deck) =>
            deck is null || (deck.Count <= MaxScriptedCards && deck.All(id => Rulebook.Cards.ContainsKey(id ?? "")));
    }
}
