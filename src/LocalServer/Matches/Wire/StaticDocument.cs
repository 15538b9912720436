/*
 * Builds the data that a client needs once for a match: the players, the card templates, the board
 * and the rules in force. Of puts it together as an object and leaves serialization to the caller.
 * The card templates are made once, when the class is initialized, and shared by all matches,
 * while the game template is built from the terms on each call.
 */
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

/// <summary>The part of the client's game state that never changes.</summary>
public static class StaticDocument
{
    const float SecondsToSeeRaise = 2;

    /// <summary>
    /// Counts from 1 up to MaxBlood: a maximum of 6 would give 1, 2, 3, 4, 5, 6. The first value
    /// doubles as the starting blood, so the maximum must be at least 1.
    /// </summary>
    static readonly int[] BloodByRound = [.. Enumerable.Range(1, MatchSetup.MaxBlood)];

    /// <summary>Of every card there is, since any choice of them would tell what is in the rival's deck.</summary>
    static readonly Dictionary<string, object> Templates = Rulebook.Cards.Values.ToDictionary(
        card => card.Id,
        Template
    );

    public static object Of(MatchTerms terms) =>
        new
        {
            PlayerNames = ByTeam(terms, contestant => contestant.Name),
            PlayerCosmetics = ByTeam(terms, contestant => contestant.Cosmetics),
            PlayerRanks = ByTeam(terms, contestant => contestant.Rank),

            CharacterTemplates = Templates,
            GameTemplate = GameTemplate(terms),
            Location = terms.Setup.LocationId,
            terms.ResignAllowed,
        };

    static Dictionary<int, T> ByTeam<T>(MatchTerms terms, Func<Contestant, T> value) =>
        Team.Both.ToDictionary(team => team, team => value(terms.Contestants[team]));

    static object Template(CardRules card)
    {
        // Each card in the rulebook needs a character under the same id. Templates are built with
        // the class, so a missing one would fail the whole document and not just that card.
        var character = Catalogue.Characters[card.Id];
        return new
        {
            card.Id,
            Name = character.NameKey,
            Description = card.DescriptionKey,
            character.Rarity,
            character.Clan,
            card.Blood,
            card.Influence,
            Traits = card.Traits(),
            AudioId = card.Id,
        };
    }

    // A dictionary, because these names are not in snake case.
    static Dictionary<string, object> GameTemplate(MatchTerms terms)
    {
        var setup = terms.Setup;
        var modifiers = new Dictionary<string, object>();
        // The entry is keyed by the location but described by the rule's id. Without an ability
        // the dictionary is sent empty.
        if (setup.LocationAbility is not null)
            modifiers[setup.LocationId] = new { Description = Rulebook.LocationKey(setup.RuleId) };

        // Gains and caps share one array, so they are equal in every round. MaxRound is a count,
        // while the state document numbers rounds from zero: with six rounds the last regular one
        // is number 5.
        return new()
        {
            ["StartingHandSize"] = setup.StartingHandSize,
            ["MaxHandSize"] = MatchSetup.MaxHandSize,
            ["StartingBlood"] = BloodByRound[0],
            ["BloodGainValues"] = BloodByRound,
            ["BloodCapValues"] = BloodByRound,
            ["RequiredScore"] = setup.RequiredScore,

            // Points are shown in this order. The Prince's take longest to land, and the score must count upwards.
            ["BoardLayout"] = new { Slots = Slot.All.OrderBy(slot => slot.Kind == SlotKind.Prince).Select(LayoutOf) },
            ["LieutenantValue"] = setup.LieutenantValue,
            ["PrinceValuePerCard"] = MatchSetup.PrinceValuePerCard,
            ["MaxRound"] = setup.Rounds,
            ["Modifiers"] = modifiers,
            ["UsesSlotScoring"] = true,
            ["UsesScoringIndicators"] = true,
            ["Stake"] = new
            {
                Enabled = setup.Stakes,
                AfterStakeGracePeriodIntended = SecondsToSeeRaise,
                PlayersCanStake = setup.Stakes,
            },
            ["RankGainEnabled"] = terms.IsRanked,
            ["BacksUpOnce"] = setup.LocationAbility?.Effect == Effect.Tire,
        };
    }

    /// <summary>
    /// Connections are written from team 0's side only, each with AddReverse set. The other team's
    /// view of a slot is given through the id of its mirror.
    /// </summary>
    static object LayoutOf(Slot slot) =>
        new
        {
            slot.Id,
            Type = slot.Kind,
            InitialConnections = slot.LeadsTo(0)
                .Select(other => new
                {
                    OtherSlot = other.Id,
                    TeamId = 0,
                    AddReverse = true,
                }),
            PositionX = slot.X,
            PositionY = slot.Y,
            Owner = slot.Side,
            OpponentDisplayId = slot.Mirror.Id,
        };
}
