/*
 * Fills an effect's reference table from the parameters of its play, using the lookups and entry
 * methods of this class. AddToExposedPropertyTable is the way in: it copies scene nodes under
 * their own keys, then adds the general transforms, one subject, the named start and end cards,
 * and the hovered targets. Several of these steps write the same names, so their order decides
 * which value is written last. The locators must already be among the parameters, or references
 * and ids lead to no card or slot.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public static partial class MatchVfxExtensions
{
    /// <summary>Names every card, slot and place that the parameters speak of.</summary>
    public static void AddToExposedPropertyTable(this Parameters parameters, IReferenceTable table)
    {
        foreach (var (key, value) in parameters)
        {
            // Flags, ids and lists are not scene nodes, so they are passed over here; the steps
            // below read those they need by key.
            if (value is ISceneNode)
                table.SetReference(key, value);
        }

        if (parameters.GetParam<IBoardCardLocator>(VFXParameters.BoardCardLocator) is { } board)
            table.Set(Property.RevealTransform, 0, board.GetRevealTransform());

        foreach (var (i, visuals) in parameters.ListOf<Transform>(VFXParameters.VisualsTransform).Index())
        {
            // Each transform is both start and end at its index, so an effect that reads either
            // side finds it.
            table.Set(Property.StartVisualsTransform, i, visuals);
            table.Set(Property.EndVisualsTransform, i, visuals);
        }

        // Comes before the named cards and the hover, which write the same start and end names
        // from index 0 and so have the later word.
        AddSubject(parameters, table);
        if (parameters.GetParam<bool>(VFXParameters.UseStartEndCards))
        {
            AddNamed(
                parameters,
                table,
                EffectRole.Start,
                VFXParameters.StartCard,
                VFXParameters.StartCardRef,
                VFXParameters.StartSlotId
            );
            AddNamed(
                parameters,
                table,
                EffectRole.End,
                VFXParameters.EndCard,
                VFXParameters.EndCardRef,
                VFXParameters.EndSlotId
            );
        }

        if (parameters.TryGetParam(VFXParameters.HoveringState, out HoveringState hover))
            AddHover(parameters, table, hover);
    }

    /// <summary>Adds what the effect is about. Only the first kind of subject that is present counts.</summary>
    static void AddSubject(Parameters parameters, IReferenceTable table)
    {
        // Read ahead of the choice because a score increment uses it too: when both are present
        // the increment is the subject, and the ability only supplies the contributing characters.
        var ability = parameters.GetParam<ActiveAbility>(VFXParameters.ActiveAbility);
        if (parameters.GetParam<ScoreIncrement>(VFXParameters.ScoreIncrement) is { } increment)
            ProcessScoreIncrement(parameters, table, increment, ability?.Multiplier?.ContributingCharacters ?? []);
        else if (ability is not null)
            AddAbility(parameters, table, ability);
        else if (parameters.GetParam<ChannellingAbility>(VFXParameters.ChannellingAbility) is { } channel)
            table.ProcessStartEnd(
                parameters.DistinctSlots(channel.StartPositions),
                parameters.DistinctSlots(channel.EndPositions),
                channel.AbilitySource?.Character?.Team ?? AnyTeam,
                channel.AffectedTeamId
            );
        else if (parameters.TryGetParamList<BaseCardViewModel>(VFXParameters.LosingCards, out var losers))
            table.ProcessStartEnd([parameters.GetParam<BaseCardViewModel>(VFXParameters.WinningCard)], losers);
        else if (parameters.GetParam<Transform>(VFXParameters.Transform) is { } node)
            AddNode(table, node);
        else
        {
            // The last resort, in which each slot is its own start and end. An id without a slot
            // throws here, while the other subjects skip a missing slot; an absent list adds
            // nothing.
            foreach (var (i, id) in parameters.ListOf<string>(VFXParameters.SlotId).Index())
                table.AddSingleSlot(parameters.GetSlot(id) ?? throw new MissingParameters(VFXParameters.SlotId), i);
        }
    }

    static void AddNode(IReferenceTable table, Transform node)
    {
        // A node with both components counts as a card, and one with neither adds nothing.
        if (node.GetComponent<BaseCardViewModel>() is { } card)
            table.AddSingleCard(card);
        else if (node.GetComponent<CardSlotViewModel>() is { } slot)
            table.AddSingleSlot(slot);
    }

    static void AddAbility(Parameters parameters, IReferenceTable table, ActiveAbility ability)
    {
        // A contributor without a view leaves a null that still counts, so the contributing slots
        // are used only when the ability names no contributing characters.
        var cards = (ability.Multiplier?.ContributingCharacters ?? [])
            .Select(card => parameters.GetCardAnywhere(card))
            .Distinct()
            .ToList();
        var slots = cards.Count > 0 ? [] : parameters.DistinctSlots(ability.Multiplier?.ContributingSlots ?? []);
        foreach (var (i, card) in cards.Index())
            table.AddCard(card, EffectRole.Multiplier, i);
        foreach (var (i, slot) in slots.Index())
            table.AddSlot(slot, EffectRole.Multiplier, hasCardAlready: false, i);

        // Gives each multiplier a start and an end at its own index. With 3 multiplier cards, 1
        // start and 1 end, the same pair is written at indexes 0, 1 and 2. One of the two counts
        // is zero, so the sum is the count of the kind in use.
        table.ProcessStartEnd(
            [.. ability.StartPositions.Select(parameters.GetAbilityCard).Distinct()],
            [.. ability.EndPositions.Select(parameters.GetAbilityCard).Distinct()],
            minLength: cards.Count + slots.Count
        );
    }

    static void ProcessScoreIncrement(
        Parameters parameters,
        IReferenceTable table,
        ScoreIncrement increment,
        List<CharacterRef> contributors
    )
    {
        // Each source yields one start and one end at its index. The start is the contributor with
        // that index, or else the source's first slot, or else the discard pile of the scoring
        // side.
        foreach (var (i, source) in increment.Sources.Index())
        {
            if (contributors.ElementAtOrDefault(i) is { } contributor)
                table.AddCard(parameters.GetCardAnywhere(contributor), EffectRole.Start, i);
            else if (source.SourceSlots is [{ Length: > 0 } first, ..])
                AddScorer(null, parameters.GetSlot(first), EffectRole.Start, i);
            else
                table.Set(Property.StartTransform, i, parameters.GetDiscard(increment.IsPlayer));

            // For source slots A, B, C without a contributor, the start is at A and the end at C.
            // A named character is preferred for the end, and the slot serves only when that
            // character has no card on the board.
            AddScorer(increment.Character, parameters.GetSlot(source.SourceSlots.LastOrDefault()), EffectRole.End, i);
        }

        void AddScorer(CharacterRef? named, CardSlotViewModel? slot, EffectRole role, int index)
        {
            // The cast turns a card found in a hand into null, so the slot takes its place.
            // Without a name, the card is the one the scoring side has in the slot.
            var card = named is null
                ? slot?.GetCardInSlot(increment.IsPlayer)
                : parameters.GetCardAnywhere(named) as BoardCardViewModel;
            if (card.Exists())
                table.AddCard(card, role, index);
            else
                table.AddSlot(slot, role, hasCardAlready: false, index);
        }
    }

    static void AddNamed(
        Parameters parameters,
        IReferenceTable table,
        EffectRole role,
        string cardKey,
        string referenceKey,
        string slotKey
    )
    {
        // Views that are given directly win; references are looked up only when there is no list
        // of views.
        if (!parameters.TryGetParamList<BaseCardViewModel?>(cardKey, out var cards))
            cards = [.. parameters.ListOf<CharacterRef>(referenceKey).Select(card => parameters.GetCardAnywhere(card))];

        foreach (var (i, card) in cards.Index())
            table.AddCard(card, role, i);
        // Slots follow the cards because the card at the same index decides what a slot adds. With
        // one card and slots A and B, A adds only its slot names, while B also adds its place and
        // any card lying there.
        foreach (var (i, id) in parameters.ListOf<string>(slotKey).Index())
            table.AddSlot(parameters.GetSlot(id), role, hasCardAlready: cards.ElementAtOrDefault(i).Exists(), i);
    }

    static void AddHover(Parameters parameters, IReferenceTable table, HoveringState hover)
    {
        // Both slot flags write ends from index 0, so when both are set the placement slots are
        // written second, under the same names.
        if (parameters.GetParam<bool>(VFXParameters.UseHoveringStateSlots))
            AddSlots(hover.Slots ?? [], withoutCards: false);
        if (parameters.GetParam<bool>(VFXParameters.UseHoveringStatePlacementSlots))
            AddSlots(hover.ValidSlots ?? [], withoutCards: true);
        if (!parameters.GetParam<bool>(VFXParameters.UseHoveringStateCards))
            return;

        // Hovered characters also start at index 0 and come last, after the slots.
        foreach (var (i, reference) in (hover.Characters ?? []).Index())
        {
            var card = parameters.GetCardAnywhere(reference);
            // A card on the board brings its slot as well, and true is passed because the card
            // itself is added next. A card in a hand has no slot to add.
            if (card is BoardCardViewModel onBoard)
                table.AddSlot(parameters.GetSlot(onBoard.Model?.SlotID), EffectRole.End, hasCardAlready: true, i);
            table.AddCard(card, EffectRole.End, i);
        }

        void AddSlots(IEnumerable<string> ids, bool withoutCards)
        {
            foreach (var (i, id) in ids.Index())
            {
                // For placement slots the flag is true, which keeps Place, Card and Visuals out
                // and names only the slot and its transform.
                table.AddSlot(parameters.GetSlot(id), EffectRole.End, withoutCards, i);
                // The state's own slot is repeated as the start at each index, so that each end
                // has a partner.
                table.AddSlot(parameters.GetSlot(hover.SlotID), EffectRole.Start, hasCardAlready: true, i);
            }
        }
    }
}
