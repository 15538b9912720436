/*
 * Plays seeded matches on the local server's rules, sends their states through the patch log and
 * the client's delta store, and checks that the client can rely on what comes out. Rebuild
 * produces the states of one match and compares each with its full document. The test then walks
 * through neighbouring pairs: CheckState tests one state, CheckStep the change between two, and
 * Events names what the display model shows. Those names are struck from Wanted until nothing is
 * left or the match limit is reached.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.Tests;
using CharacterRef = QuillmoorGames.Velk.Game.Match.State.CharacterRef;

namespace QuillmoorGames.Velk.Game.Tests.Match.State;

/// <summary>Reads generated matches of the local server as the match screen does, and checks what that screen relies on.</summary>
public sealed class ServerStateTests
{
    /// <summary>
    /// Caps the search for missing events only; a larger VELK_MATCHES still runs in full.
    /// </summary>
    const int MostMatches = 200;

    /// <summary>VELK_MATCHES asks for a longer run.</summary>
    static readonly int FewestMatches = int.TryParse(Environment.GetEnvironmentVariable("VELK_MATCHES"), out var count)
        ? count
        : 6;

    /// <summary>What the screen can show, and the cards must therefore cause.</summary>
    static readonly string[] Wanted =
    [
        "PickCards",
        "PickSlots",
        "blocker",
        "channel",
        "seduced",
        "protected",
        "failed move",
        "failed trait",
        "token",
        "steal",
        "back_up",
        "change_stats",
        "change_stats_multiplication",
        "terror",
        "kill_card",
        "seduce_and_move",
        "transform_card",
        "move_card",
        "return_to_hand",
    ];

    [Fact]
    public void PatchesRebuildEveryStateAndEachOneCanBeShown()
    {
        using var engine = new TestEngine();
        var unseen = Wanted.ToHashSet();
        // Plays at least FewestMatches, then goes on while a wanted event is missing. With the
        // default, seeds 0 to 5 are played in any case and further ones, up to 199, only when
        // needed.
        for (var seed = 0; seed < FewestMatches || (unseen.Count > 0 && seed < MostMatches); seed++)
        {
            var states = Rebuild(seed);
            Assert.False(states[0].SetupFinished);
            Assert.NotNull(states[^1].EndState);
            // An ability may be the active one in a single state of the match; states without one
            // are left out by OfType.
            Assert.Distinct(states.Select(state => state.GetCurrentActiveAbility()?.Id).OfType<string>());

            // Pairs each state with its successor, so the first state serves only as the earlier
            // half.
            foreach (var (last, state) in states.Zip(states.Skip(1)))
            {
                CheckState(state);
                CheckStep(last, state);
                // The model gets a copy because the same state is needed again as the earlier half
                // of the next pair. The viewer is seed % 2, the side whose documents Rebuild made.
                unseen.ExceptWith(
                    Events(new(state.Clone(), last, seed % 2, 1 - seed % 2, "match", new(), null, null, false, null))
                );
            }
        }

        Assert.Empty(unseen);
    }

    /// <summary>
    /// Plays the match for a seed and returns its states as the client rebuilds them from patches,
    /// after comparing each with the server's full document. Even seeds pit a Tactician against a
    /// RandomPlayer, odd ones two Tacticians, the second seeded with the complement: seed 1 gives 1
    /// and -2.
    /// </summary>
    internal static List<GameState> Rebuild(int seed)
    {
        var played = RandomMatches.Play(
            Discounted(RandomMatches.Setup(seed)),
            new Tactician(seed),
            seed % 2 == 0 ? new RandomPlayer(seed) : new Tactician(~seed)
        );
        var terms = new MatchTerms(
            played[0].Setup,
            [new("a", "Ann", 1, new Dictionary<string, string>()), new("b", "Bob", 2, new Dictionary<string, string>())]
        );
        // The documents are made for one viewer, which alternates with the seed so that both sides
        // get covered.
        var documents = played.ConvertAll(state => StateDocument.Of(terms, state, viewer: seed % 2));
        // The log starts from the static document and is given the states in order; MessageFrom(0)
        // then yields the patches for the whole match.
        var log = new PatchLog(StaticDocument.Of(terms));
        documents.ForEach(log.Append);

        var store = new DeltaStore<GameState>();
        List<GameState> states = [];
        // Subscribes before the first patch is applied, so no state is missed; the filter keeps
        // out states with a negative index.
        using var subscription = store.Where(state => state.UpdateIndex >= 0).Subscribe(states.Add);
        foreach (var batch in JsonConvert.DeserializeObject<StatePatchMessage>(log.MessageFrom(0))!.Patches!)
            store.ApplyDelta(batch!.UpdateIndex, batch.Patch);

        // Zip would silently stop at the shorter list, so the counts are compared first.
        Assert.Equal(documents.Count, states.Count);
        foreach (var (document, state) in documents.Zip(states))
        {
            // The full document is compared without update index and static state, so both are
            // reset, on a copy to keep the returned states intact.
            var patched = state.Clone();
            (patched.UpdateIndex, patched.StaticGameState) = (0, null);
            var whole = JsonConvert.DeserializeObject<GameState>(document.GetRawText())!;
            Assert.True(
                JToken.DeepEquals(JToken.FromObject(whole), JToken.FromObject(patched)),
                $"Seed {seed}, state {state.UpdateIndex}"
            );
        }

        return states;
    }

    /// <summary>Gets the dear cards onto the board in fewer matches.</summary>
    static MatchSetup Discounted(MatchSetup setup) =>
        setup with
        {
            Decks = [.. setup.Decks.Select(deck => deck.Select(card => card with { ExtraBlood = -2 }).ToList())],
        };

    static void CheckState(GameState state)
    {
        // The server's board must match the client's test layout slot by slot. Both are sorted, so
        // only content matters, not order.
        Assert.Equal(
            BoardTemplate.TestData.Slots.Select(Describe).Order(),
            state.GameTemplate.BoardLayout.Slots.Select(Describe).Order()
        );
        Assert.Distinct(state.Teams.SelectMany(team => team.Cards).Select(card => card.Uid));
        Assert.True(state.GetCurrentActiveAbility()?.IsValid ?? true);
        foreach (var team in state.Teams)
        {
            // Cards on their way to the board are counted as placed, since they would otherwise be
            // missing from the tally below.
            var arriving = team
                .TransitioningCards.Where(move => move.Value.ToLocation == CardLocation.Active)
                .Select(move => move.Key);
            int[] placed =
            [
                .. team.Deck,
                .. team.Hand,
                .. team.DiscardPile,
                .. team.DeadPile,
                .. team.ActiveCardList,
                .. arriving,
            ];
            // Each card index must occur in exactly one place. A team of three has to give 0, 1, 2
            // once sorted; a lost card leaves a gap and a doubled one repeats its number.
            Assert.Equal(Enumerable.Range(0, team.Cards.Count), placed.Order());
            Assert.Equal(team.TotalScore, team.ScoreIncrements.Sum(increment => increment.Amount));
            Assert.DoesNotContain(team.ScoreIncrements, increment => increment.Sources[0].SourceSlots.Count == 0);
            // Cards with an empty template id are exempt; any other id must be found in the static
            // templates.
            Assert.DoesNotContain(
                team.Cards,
                card =>
                    card.TemplateId != "" && !state.StaticGameState!.CharacterTemplates!.ContainsKey(card.TemplateId)
            );
            Assert.DoesNotContain(
                team.Cards.SelectMany(card => card.TraitStates.Values),
                trait => GameStateUtils.ParseCardTrigger(trait.Trigger.Keys.First()) == CardTrigger.Invalid
            );
        }

        foreach (var conflict in state.ConflictStates.Where(conflict => conflict.Result is null))
        {
            // Collects the supporters that the client's own lookup finds for both teams. The base
            // is skipped because it stands for no card, and each remaining slot must hold one.
            var marked =
                from team in state.Teams.Index()
                from slot in GameStateUtils.GetBackupSlots(conflict.SlotId!, team.Index, state)
                where slot != GameStateUtils.BaseSupportId
                select new CharacterRef(team.Index, team.Item.CardIn(slot)!.Value);
            // The server's list must equal the client's once cards that have already used their
            // support are taken out.
            Assert.Equal(
                conflict
                    .BackUpCharacters.Where(card => !state.Teams[card.Team].Cards[card.Card].UsedSupport)
                    .ToHashSet(),
                marked.ToHashSet()
            );
        }

        // The rest applies only while players choose actions, so checks meant for every state
        // belong above this return.
        if (state.InputRequired is not { Type: InputRequiredTypes.ChooseAction } input)
            return;

        foreach (var (index, payload) in input.Payloads)
        {
            var team = state.Teams[index];
            Assert.DoesNotContain(team.ActiveCardList, card => !team.Cards[card].Revealed);
            foreach (var (card, options) in payload.ChooseAction!.PossibleDeployment)
            {
                // A card may be offered only if the team can pay for it after reductions: a cost
                // of 5 reduced by 2 needs at least 3 blood.
                Assert.True(
                    team.Cards[card].Blood.Value - team.GetCostReductionsForCard(index, card, payload) <= team.Blood
                );
                // The options must be exactly the slots where the team has support, and in the
                // same order, as sequences are compared.
                Assert.Equal(
                    state.BoardState.Slots.Where(slot => slot.Value.HasSupport(index)).Select(slot => slot.Key),
                    options.Select(option => option.SlotId)
                );
            }
        }

        static string Describe(BoardTemplateSlot slot) =>
            $"{slot.ID} {slot.Type} {slot.PositionX} {slot.PositionY} {string.Join(' ', slot.InitialConnections.Select(line => line.OtherSlot).Order())}";
    }

    /// <summary>
    /// Checks what must hold between two neighbouring states: cards keep their identity, and
    /// reveals, decided conflicts and the end of the match come at a proper moment.
    /// </summary>
    static void CheckStep(GameState last, GameState state)
    {
        foreach (var (index, before) in last.Teams.Index())
        {
            // Zip stops at the shorter list, so cards added in the later state are not compared
            // here.
            foreach (var (card, (was, now)) in before.Cards.Zip(state.Teams[index].Cards).Index())
            {
                Assert.Equal(was.Uid, now.Uid);
                // A card that has just been revealed must be on the board and in the position it
                // already had, so a reveal and a move never share a step.
                if (now.Revealed && !was.Revealed)
                    Assert.Equal(
                        Assert.NotNull(state.GetActiveCardPosition(new(index, card))),
                        last.GetActiveCardPosition(new(index, card))
                    );
            }
        }

        // Applies to the first state in which the conflict is decided: its fighters must still be
        // on the board then.
        if (state.ConflictStates is [{ Result: not null } decided] && last.ConflictStates is not [{ Result: not null }])
            Assert.All(
                decided.Characters,
                fighter => Assert.Equal(CardLocation.Active, state.GetCardLocation(fighter))
            );
        // The final state asks for no input, and no conflict may be open in the state before it.
        if (state.EndState is not null)
            Assert.True(state.InputRequired is null && last.ConflictStates is []);
    }

    /// <summary>
    /// Names what the model shows in this state. Input types count only during Resolution, and an
    /// ability counts under its source type. Names outside Wanted may come out too and do no harm,
    /// since the caller only removes matches.
    /// </summary>
    static IEnumerable<string> Events(GameModel game)
    {
        var cards = game.Teams.SelectMany(team => team.Cards).ToList();
        var ability = game.State.GetCurrentActiveAbility();
        (bool Happens, string? Name)[] events =
        [
            (game.State.Phase == GamePhase.Resolution, game.State.InputRequired?.Type.ToString()),
            (true, ability?.AbilitySource!.Type),
            (ability is { IsStealAction: true }, "steal"),
            (game.State.BoardState.SupportBlockers.Count > 0, "blocker"),
            (game.State.ChannellingAbilities.Values.Any(channel => channel.IsValid), "channel"),
            (cards.Exists(card => card.IsSeduced), "seduced"),
            (cards.Exists(card => card.State.IsToken), "token"),
            (cards.Exists(card => card.State.FailedToMoveCount > 0), "failed move"),
            (cards.Exists(card => card.State.TraitStates.Values.Any(trait => trait.FailedCount > 0)), "failed trait"),
            (cards.Exists(card => card.State.Influence.Protections is [{ ActivatedCount: > 0 }]), "protected"),
        ];
        // OfType drops the null names that arise when there is no input or no active ability.
        return events.Where(entry => entry.Happens).Select(entry => entry.Name).OfType<string>();
    }
}
