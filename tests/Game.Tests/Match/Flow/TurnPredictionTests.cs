/*
 * Checks TurnPrediction, with which the client shows a planned turn before the server has
 * answered, against the server's own rules. Random or hand-written matches supply each state
 * twice: as the rules hold it, and as the client reads it after AsSentTo has passed it through
 * JSON. A test applies the planned cards to the client's copy, plays the same cards through
 * MatchRules with the rival passing, and compares the two. Since the matches are random, many
 * tests also count what they compared, so that a run that met no suitable turn fails instead of
 * passing.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.LocalServer.Tests.Matches;
using QuillmoorGames.Velk.Tests;
using MatchState = QuillmoorGames.Velk.LocalServer.Matches.Rules.MatchState;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public class TurnPredictionTests
{
    /// <summary>
    /// The base number of seeds. Tests that look for rarer situations multiply it.
    /// </summary>
    const int Matches = 25;

    /// <summary>My cards | my rival's | the card that I plan > what another then shows. Officers wear masks, which it must not see through.</summary>
    const string Influence = """
        Bellows Boy@GruntMid, Motley Fool@OfficerMid | | Assayer@GruntMid > Motley Fool 3
        Assayer@GruntMid, Notary@OfficerMid, Nailmaker@Prince | Assayer@GruntLeft, Assayer@OfficerLeft, Apothecary@LieutenantLeft | Assayer@OfficerMid > Nailmaker 2
        Assayer@GruntMid, Assayer@OfficerMid, Pigeon Post@Prince | Assayer@GruntLeft, Assayer@OfficerLeft, Apothecary@LieutenantLeft | Bellows Boy@OfficerMid > Pigeon Post 1
        Assayer@GruntMid, Assayer@OfficerMid | Assayer@GruntLeft, Notary@OfficerLeft, Nailmaker@LieutenantLeft | Apothecary@Prince > Nailmaker 4
        Assayer@GruntMid, Notary@OfficerMid, Nailmaker@Prince | Assayer@GruntMid, Apothecary@OfficerMid | Assayer@OfficerMid > Nailmaker 4
        """;

    public static TheoryData<string> InfluenceCases => [.. Influence.Split('\n')];

    [Fact]
    public void ThePredictionOffersExactlyWhatTheServerWouldAccept()
    {
        var longestPlan = 0;
        for (var seed = 0; seed < Matches; seed++)
        {
            // Odd and even seeds take different sides, so both teams are covered.
            var (dice, team) = (new Dice(seed), seed % 2);
            foreach (var (rules, state) in Turns(seed, team))
            {
                List<SingleAction> actions = [];
                // Plays random options one after another until the rules offer none; the list
                // pattern matches only while at least one is left.
                for (var plan = new TurnPlan(rules, team); plan.Options.ToList() is [_, ..] options; )
                {
                    var move = dice.Pick(options);
                    plan = plan.Then(move)!;
                    actions.Add(new(move.Card, move.Slot.Id));

                    // Starts from the server's untouched state each time and applies the whole
                    // plan so far, as Apply expects all the actions and not just the newest.
                    var shown = new TurnPrediction(team, actions).Apply(state, locked: false);
                    Assert.Equal(plan.Blood, shown.Teams[team].Blood);
                    Assert.Equal(
                        plan.Options.Select(option => (option.Card, option.Slot.Id)).Order(),
                        Offered(shown, team).Order()
                    );
                    // An offer must list the card it would replace: the one now in that slot, or
                    // none if the slot is empty. The cast to a nullable type makes an empty list
                    // give null, where a plain int would give 0, which is a valid card index.
                    Assert.All(
                        shown
                            .InputRequired!.Payloads[team]
                            .ChooseAction!.PossibleDeployment.Values.SelectMany(offers => offers),
                        offer =>
                            Assert.Equal(
                                shown.Teams[team].CardIn(offer.SlotId),
                                offer.RemovedCards.Cast<int?>().SingleOrDefault()
                            )
                    );
                }

                longestPlan = Math.Max(longestPlan, actions.Count);
            }
        }

        // Shows that some plan had at least three cards, so the effect of one placement on the
        // next offers was really tested.
        Assert.True(longestPlan >= 3);
    }

    [Fact]
    public void ThePlanShowsTheOngoingInfluenceThatItLeadsTo()
    {
        var compared = 0;
        for (var seed = 0; seed < 2 * Matches; seed++)
        {
            var (player, team) = (new RandomPlayer(seed), seed % 2);
            // The complement of the seed is never equal to it, so the rival's choices are seeded
            // differently from the player's.
            var match = RandomMatches.Play(
                WithLastingEffects(RandomMatches.Setup(seed)),
                player,
                new RandomPlayer(~seed)
            );
            // Only turns where both teams still have to answer, because the rival's pass is played
            // below as an answer of its own.
            foreach (var rules in match.Where(state => state.Prompt is TurnPrompt && Team.Both.All(state.WaitsFor)))
            {
                var turn = (Turn)player.Answer(rules, team);
                var planned = Planned(AsSentTo(team, rules), team, turn);
                // An empty turn is a pass. The last state it leads to is the one in which the
                // player's turn is then answered.
                var passed = MatchRules.Answer(rules, 1 - team, new Turn([]))[^1];
                // Goes through the states that follow the reveal and keeps the last one before a
                // conflict begins or the phase moves on, when ongoing influence has settled but no
                // fight has changed it.
                var revealed = MatchRules
                    .Answer(passed, team, turn)
                    .TakeWhile(state => state is { Phase: Phase.Turns or Phase.Resolution, Conflict: null })
                    .Last();

                // The rival's masked cards are left out, as the client's prediction cannot account
                // for what it is not shown.
                foreach (var card in revealed.OnBoard().Where(card => card.Team == team || !card.Masked))
                {
                    Assert.Equal(card.Influence, InfluenceIn(planned, card.Ref));
                    compared++;
                }
            }
        }
        Assert.True(compared > 1000);

        // Cards with any ability that is not continuous are removed from the decks, and such a
        // location ability is dropped. What remains is the ongoing influence that the plan is
        // meant to show. Cards without abilities stay, since All is true for an empty list.
        static bool Lasts(Ability ability) => ability.IsContinuous;

        static MatchSetup WithLastingEffects(MatchSetup setup) =>
            setup with
            {
                Decks =
                [
                    .. setup.Decks.Select(deck =>
                        deck.Where(card => Rulebook.Cards[card.CardId].Abilities.All(Lasts)).ToList()
                    ),
                ],
                LocationAbility = setup.LocationAbility is { } ability && Lasts(ability) ? ability : null,
            };
    }

    [Theory]
    [MemberData(nameof(InfluenceCases))]
    public void ThePlanShowsWhatItDoesToOtherCards(string line)
    {
        // The first case gives my cards, an empty string for the rival, 'Assayer@GruntMid' and
        // 'Motley Fool 3'. Trim also removes a carriage return left by splitting at line feeds.
        var parts = line.Split('|', '>').Select(part => part.Trim()).ToArray();
        var planned = parts[2].Split('@');
        // The planned card is added with nothing after its '@', so it has no place on the board
        // until TurnOf puts it in the slot named in the case.
        var table = Table.Played(
            $"{parts[0]}, {planned[0]}@",
            parts[1],
            setup => setup with { LocationAbility = Rulebook.Locations["masque_theatre"] }
        );
        var shown = Planned(AsSentTo(0, table.State), 0, table.TurnOf(0, planned[1]));

        var cards = table
            .State.OnBoard()
            .Select(card => $"{Catalogue.Characters[card.Rules.Id].Name} {InfluenceIn(shown, card.Ref)}");
        Assert.Contains(parts[3], cards);
    }

    [Fact]
    public void ThePlanFreesBothCardsOfAStandOffThatItEnds()
    {
        var ended = 0;
        for (var seed = 0; seed < 4 * Matches; seed++)
        {
            foreach (var (rules, state) in Turns(seed, team: 0))
            {
                var moves = new TurnPlan(rules, 0).Options;
                // Looks for a move onto a slot whose present card is at a stand-off. If there is
                // none, FirstOrDefault gives a default move whose Slot is null, and the turn is
                // skipped.
                if (
                    moves.FirstOrDefault(move => rules.Teams[0][move.Slot] is { AtStandOff: true }).Slot is not { } slot
                )
                    continue;

                var card = moves.First(move => move.Slot == slot).Card;
                var shown = new TurnPrediction(0, [new(card, slot.Id)]).Apply(state, locked: false);
                var passed = MatchRules.Answer(rules, 1, new Turn([]))[^1];
                // The first state after the answer, taken before later steps can change who stands
                // against whom.
                var played = MatchRules.Answer(passed, 0, new Turn([new(card, slot)]))[0];

                // Checked in one direction: a card that the rules have freed must not be shown at
                // a stand-off. The prediction showing too few stand-offs would not be caught here.
                Assert.All(
                    played.OnBoard().Where(other => !other.AtStandOff),
                    other => Assert.False(shown.SlotHasStandOff(other.Team, other.Slot!.Id))
                );
                ended++;
            }
        }

        Assert.NotEqual(0, ended);
    }

    [Fact]
    public void ALockedTurnKeepsItsCardsAsksForNothingAndLeavesTheServersStateAlone()
    {
        // Picks an offered move onto an occupied slot, so that the planned card has to replace
        // another.
        var (state, card, slot) = Turns(seed: 3, team: 0)
            .SelectMany(turn =>
                Offered(turn.State, 0)
                    .Where(move => turn.State.Teams[0].CardIn(move.Slot) is not null)
                    .Select(move => (turn.State, move.Card, move.Slot))
            )
            .First();
        // A snapshot as text, compared at the end to prove that Apply worked on a copy of the
        // teams.
        var before = JsonConvert.SerializeObject(state.Teams);

        var shown = new TurnPrediction(0, [new(card, slot)]).Apply(state, locked: true);

        Assert.Equal(card, shown.Teams[0].CardIn(slot));
        Assert.DoesNotContain(card, shown.Teams[0].Hand);
        Assert.Equal(
            TransitionReason.Replaced,
            shown.Teams[0].Cards[state.Teams[0].CardIn(slot)!.Value].TransitionState?.Reason
        );
        // Once locked, the player must not be asked again in the prediction, while the server's
        // state still holds its request.
        Assert.DoesNotContain(0, shown.InputRequired!.Payloads.Keys);
        Assert.Contains(0, state.InputRequired!.Payloads.Keys);
        Assert.Equal(before, JsonConvert.SerializeObject(state.Teams));
    }

    [Fact]
    public void WhatAHeldCardIsMarkedToReachIsWhatItReaches()
    {
        // The ids of cards whose marks were really compared. The final assertion needs at least
        // eight different ones.
        HashSet<string> tried = [];
        for (var seed = 0; seed < Matches; seed++)
        {
            var team = seed % 2;
            // The rival must not have answered yet, because Reached plays a pass on its behalf.
            foreach (var (rules, state) in Turns(seed, team).Where(turn => turn.Rules.WaitsFor(1 - team)))
            {
                var plan = new TurnPlan(rules, team);
                var asked = new TurnPrediction(team, []).Apply(state, locked: false);
                foreach (var move in plan.Options)
                {
                    var input = new InputState { CardToPlace = move.Card, PlacingSlotID = move.Slot.Id };
                    // Models the card as held over the slot and collects the marked slots. Marks
                    // on empty slots are dropped, since the rules can report only cards that were
                    // acted on.
                    var marked = new GameModel(asked, null, team, 1 - team, null, input, null, null, false, null)
                        .Slots.Values.Where(slot =>
                            slot.PreVis is { } mark && state.Teams[mark.TargetTeam].CardIn(slot.SlotID) is not null
                        )
                        .Select(slot => (slot.SlotID, slot.PreVis!.TargetTeam))
                        .ToHashSet();
                    if (
                        marked.Count > 0
                        && Reached(rules, plan.Then(move)!, new(team, move.Card)) is { Count: > 0 } reached
                    )
                    {
                        // The first argument is the larger set: each marked target must be
                        // reached, but an ability may also reach targets that were not marked.
                        Assert.Subset(reached, marked);
                        tried.Add(rules.Teams[team].Cards[move.Card].Rules.Id);
                    }
                }
            }
        }

        Assert.True(tried.Count >= 8);
    }

    /// <summary>
    /// Applied as locked, since the turns compared here are complete.
    /// </summary>
    static GameState Planned(GameState state, int team, Turn turn) =>
        new TurnPrediction(team, [.. turn.Placements.Select(move => new SingleAction(move.Card, move.Slot.Id))]).Apply(
            state,
            locked: true
        );

    static int InfluenceIn(GameState state, CardRef card) => state.Teams[card.Team].Cards[card.Index].Influence.Value;

    /// <summary>Whom the abilities of a planned card are seen to act on if the rival passes, by slot and team.</summary>
    static HashSet<(string, int)> Reached(MatchState turn, TurnPlan plan, CardRef card)
    {
        var passed = MatchRules.Answer(turn, 1 - card.Team, new Turn([]))[^1];
        // Collects targets only from activations in which the planned card is a source. A target
        // is named by the slot it is leaving if it is in transit, then by its present slot, and
        // finally by the one it had when the turn began. A card that was moved or removed thus
        // still matches the place where it was marked.
        return
        [
            .. from state in MatchRules.Answer(passed, card.Team, new Turn(plan.Placements))
            where state.Activation is { Ability: not null } act && act.From.Contains(card)
            from target in state.Activation!.To.Select(target => state[target])
            select ((target.Transit?.FromSlot ?? target.Slot ?? turn[target.Ref].Slot)!.Id, target.Team),
        ];
    }

    /// <summary>
    /// Keeps only the cards still in hand; a deployment listed for any other card is not a new move
    /// the player can make.
    /// </summary>
    static IEnumerable<(int Card, string Slot)> Offered(GameState state, int team) =>
        state
            .InputRequired!.Payloads[team]
            .ChooseAction!.PossibleDeployment.Where(card => state.Teams[team].Hand.Contains(card.Key))
            .SelectMany(card => card.Value.Select(option => (card.Key, option.SlotId)));

    /// <summary>Each turn of a random match, as the rules hold it and as the client reads it.</summary>
    static IEnumerable<(MatchState Rules, GameState State)> Turns(int seed, int team) =>
        RandomMatches
            .Play(seed)
            .Where(state => state.Prompt is TurnPrompt && state.WaitsFor(team))
            .Select(state => (state, AsSentTo(team, state)));

    /// <summary>
    /// Writes the state as the server would for this viewer and reads it back as the client does,
    /// so the comparisons also depend on both sides agreeing on the JSON.
    /// </summary>
    static GameState AsSentTo(int team, MatchState state)
    {
        var terms = new MatchTerms(
            state.Setup,
            [new("a", "Ann", 1, new Dictionary<string, string>()), new("b", "Bob", 2, new Dictionary<string, string>())]
        );
        return JsonConvert.DeserializeObject<GameState>(StateDocument.Of(terms, state, viewer: team).GetRawText())!;
    }
}
