/*
 * Builds the parts of the state document that describe cards, their traits, their moves and the
 * abilities that pass between them. CardOf leaves out what IsHidden keeps from the viewer and
 * calls TraitOf for each ability of a card that may be seen. AbilityOf describes an activation,
 * and Channels the ongoing abilities and blocks; both name their origin through SourceOf. Card ids
 * come from UidOf, so that the same card has the same id in all of them.
 */
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

public sealed partial class StateDocument
{
    /// <summary>
    /// Used by CardOf for a card without a matching owned entry, such as a hidden or transformed
    /// one.
    /// </summary>
    static readonly CardUpgradeView LentCardLevel = new OwnedCard(CardId: "").UpgradeView;

    object CardOf(Card card)
    {
        // What is read through this is null for a hidden card: its id, cost, influence and traits.
        // What is read from the card itself, such as its zone flags and ban, is shown regardless,
        // so a new member that would give the card away must go through this variable.
        var known = IsHidden(card) ? null : card;

        // A transformed card no longer wears its owner's art.
        var owned =
            terms.Contestants[card.Team].Owned.ElementAtOrDefault(card.Ref.Index)?.Card is { } entry
            && entry.CardId == known?.Rules.Id
                ? entry
                : null;
        var isBanned = state.IsBanned(card);
        // Cards are numbered in the order in which they are added, so an index past the deck marks
        // a token: with a deck of 15, index 15 is the first. Tallies run parallel to the abilities
        // and are looked up by the same index.
        return new
        {
            Uid = UidOf(card.Ref),
            known?.Rules.Id,
            TemplateId = known?.Rules.Id,
            Blood = known is null ? null : new { Value = known.Cost, BaseValue = known.Rules.Blood },
            Influence = new
            {
                Value = known?.Influence,
                BaseValue = known?.Rules.Influence,
                Debt = known is { Debt: > 0 } ? known.Debt : (int?)null,
                Protections = ProtectionsOf(card),
            },
            Banned = isBanned ? 1 : (int?)null,
            IsDead = OnlyIf(card.Zone == Zone.Dead),
            IsDefeated = OnlyIf(card.Defeated),
            IsToken = OnlyIf(card.Ref.Index >= state.Setup.Decks[card.Team].Count),
            TraitStates = known
                ?.Rules.Abilities.Index()
                .ToDictionary(
                    ability => known.Rules.TraitId(ability.Index),
                    ability => TraitOf(known, ability.Item, known.Tallies[ability.Index])
                ),
            Revealed = OnlyIf(card.Revealed),
            TransitionState = card.Transit?.ReplacedBy is { } usurper
                ? new
                {
                    Location = card.Zone,
                    Reason = "replaced",
                    Source = CharacterRef.Of(usurper),
                }
                : null,
            VariantId = owned?.VariantId ?? CardVariant.Plain,
            owned?.BaseId,
            UpgradeState = owned?.UpgradeView ?? LentCardLevel,
            ChronicleUpgradeState = terms.IsChronicle ? owned?.ChronicleUpgradeState : null,
            UsedSupport = OnlyIf(card.Spent),
            RevealedEarly = OnlyIf(state.LocationGives(Effect.Hasten, card)),
            IsObscured = card.Masked ? new { Value = true } : null,
            Attacker = OnlyIf(state.IsAttacking(card)),
            Flags = isBanned ? new[] { "seduced" } : null,
            FailedToMoveCount = card.FailedMoves,
        };
    }

    /// <summary>A flag that is left out when it is off. A state has thirty cards, and most have every flag off.</summary>
    static bool? OnlyIf(bool flag) => flag ? true : null;

    /// <summary>
    /// Team and index stay fixed for the match, so the id survives changes of zone: card 3 of team
    /// 1 is "card_1_3" throughout.
    /// </summary>
    static string UidOf(CardRef card) => $"card_{card.Team}_{card.Index}";

    static object[]? ProtectionsOf(Card card) =>
        card.Guarded
            ?
            [
                new
                {
                    Source = new { Id = Effect.Guard },
                    VfxId = Effect.Guard,
                    ActivatedCount = card.TimesGuarded,
                },
            ]
            : null;

    /// <summary>
    /// CardOf calls this only for a card that is not hidden, so the trait may be described in full.
    /// </summary>
    object TraitOf(Card card, Ability ability, Tally tally)
    {
        var isInForce = state.IsInForce(card, ability);
        // An ability on reveal is spent once its card is revealed; one for the next reveal lasts
        // until the card is no longer primed. Ongoing abilities are never spent.
        var isSpent =
            card.Revealed
            && (ability.Trigger == Trigger.OnReveal || (ability.Trigger == Trigger.ForNextReveal && !card.Primed));
        // Being in force is tested first, then being spent or on the wrong kind of slot. A
        // revealed card's WhileInConflict ability is thus "ready" on a fitting slot without a
        // conflict, "active" once the slot is contested, and "inactive" on a slot where it does
        // not work.
        return new
        {
            Trigger = TraitTemplate.TriggerOf(ability),
            ContinuousSuccess = OnlyIf(isInForce),
            SuccessCount = tally.Successes,
            FailedCount = tally.Failures,
            CanTrigger = OnlyIf(!isSpent),
            TriggerState = isInForce ? "active"
            : isSpent || !ability.WorksAt(card.Slot) ? "inactive"
            : "ready",
            Vfx = ability.Effect,
        };
    }

    /// <summary>
    /// The card must have a Transit. The start is taken from it but the end from where the card is
    /// now, so a replaced card goes from Active and its slot to Discard and no slot.
    /// </summary>
    static object TransitionOf(Card card) =>
        new
        {
            FromLocation = card.Transit!.From,
            FromSlot = card.Transit.FromSlot?.Id,
            ToLocation = card.Zone,
            ToSlot = card.Slot?.Id,
        };

    object AbilityOf(Activation activation)
    {
        // The first card in From is the source, so an activation needs at least one.
        var source = state[activation.From[0]];
        // Null means that the card backs up a fight. It then counts as a positive action and has
        // no Vfx.
        var ability = activation.Ability is { } index ? source.Rules.Abilities[index] : null;
        return new
        {
            AbilityId = $"ability_{activation.Id}",
            AbilitySource = SourceOf(source, activation.Ability),
            StartPositions = RefsOf(activation.From),
            EndPositions = RefsOf(activation.To),
            IsPositiveAction = ability is not { IsHarmful: true },
            IsStealAction = ability is { Effect: Effect.Steal },
            Vfx = ability?.Effect,
            AffectedStat = "influence",
            Multiplier = ability is { Effect: Effect.Double } ? new { Multiplier = 2 } : null,
        };
    }

    /// <summary>
    /// The trait would tell which card this is, so it is withheld for a hidden one. A null ability
    /// gives the type "back_up", also for the blocks that Channels passes.
    /// </summary>
    object SourceOf(Card card, int? ability) =>
        new
        {
            SourceId = UidOf(card.Ref),
            TraitId = ability is null || IsHidden(card) ? null : card.Rules.TraitId(ability.Value),
            Character = CharacterRef.Of(card.Ref),
            Type = ability is null ? "back_up" : SourceTypeOf(card.Rules.Abilities[ability.Value].Effect),
        };

    // Whatever is to be seen flying from the card to its targets is a "change_stats", even if it changes none. The client
    // plays nothing for the types that it does not know: there the cards themselves show what happens.
    static string SourceTypeOf(Effect effect) =>
        effect switch
        {
            Effect.Double => "change_stats_multiplication",
            Effect.Terrify => "terror",
            Effect.Destroy => "kill_card",
            Effect.Beguile => "seduce_and_move",
            Effect.Transform => "transform_card",
            Effect.Summon => "summon_token",
            Effect.Move => "move_card",
            Effect.Recall => "return_to_hand",
            Effect.Influence
            or Effect.Steal
            or Effect.Guard
            or Effect.Revive
            or Effect.Conjure
            or Effect.Block
            or Effect.Draw
            or Effect.Blood
            or Effect.Discount
            or Effect.Score
            or Effect.Standoff
            or Effect.Mask
            or Effect.Hasten
            or Effect.Tire => "change_stats",
        };

    /// <summary>The ongoing abilities that reach from one card to others.</summary>
    Dictionary<string, object> Channels()
    {
        var channels = new Dictionary<string, object>();
        foreach (var source in state.Teams.SelectMany(team => team.OnBoard()))
        {
            foreach (
                var (index, ability) in source
                    .Rules.Abilities.Index()
                    .Where(ability => state.IsInForce(source, ability.Item))
            )
            {
                // An ability that reaches only its own card leaves no ends, and Add then draws
                // nothing. The others need targets that stand on a slot, as Allies and Enemies do.
                var ends = state
                    .Candidates(source, source.Slot, ability.Targets)
                    .Where(target => target != source)
                    .Select(target => target.Slot!)
                    .ToList();
                // The affected team follows from the ability's harm, not from where its targets
                // stand.
                Add(source, index, ends, ability.Effect, ability.IsHarmful ? source.Enemy : source.Team);
            }
        }

        // Blocks are kept in the state and not found through IsInForce. Only slots where the
        // blocked team has a card become ends, and a source that has left the board draws no
        // channel.
        foreach (var block in state.Blocks.Where(block => !block.IsFromLocation))
        {
            var bound = block.Slots.Slots.Where(slot => state.Teams[block.Team][slot] is not null);
            if (state[block.Source] is { Zone: Zone.Active } source)
                Add(source, ability: null, [.. bound], Effect.Block, block.Team);
        }

        return channels;

        void Add(Card source, int? ability, List<Slot> ends, Effect effect, int affected)
        {
            if (ends.Count == 0)
                return;

            // The client draws a channel once, so one that runs between other slots needs another id.
            var id = $"{UidOf(source.Ref)}_{ability}_{source.Slot!.Index}_{SlotSet.Of(ends).Bits}";
            // The id ends in the bits of the end slots, so a changed set of targets makes a new
            // channel. Two blocks of one source with equal ends share an id, and the indexer keeps
            // the later where Dictionary.Add would throw.
            channels[id] = new
            {
                AbilityId = id,
                AbilitySource = SourceOf(source, ability),
                StartPositions = new[] { source.Slot.Id },
                EndPositions = ends.Select(slot => slot.Id),
                Vfx = effect,
                AffectedTeamId = affected,
            };
        }
    }
}
