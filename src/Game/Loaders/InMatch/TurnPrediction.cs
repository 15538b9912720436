/*
 * Plays the planned cards on a copy of the server's state, in the order of the plan, since each
 * payment, displaced card and support line changes what the next card finds. Influence is then
 * compared with the state before the plan, and cards that the remaining blood can't buy lose their
 * options. The player's payload supplies discounts, options and ongoing effects; without it, cards
 * are still paid for and placed.
 */
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Lays a player's planned turn over the server's state, so that the screen shows it before the server has it.</summary>
public sealed class TurnPrediction(int playerIndex, IReadOnlyList<SingleAction> actions, FtueStage? ftueStage = null)
{
    /// <summary>A copy of the state with the actions played. Once they are locked, it asks nothing more of the player.</summary>
    public GameState Apply(GameState state, bool locked)
    {
        // This is set on the caller's own state, ahead of the copy. The new dictionary doesn't
        // follow later removals from Payloads.
        state.InputRequired?.InitialPayloads = new(state.InputRequired.Payloads);
        var copy = state.Clone();
        if (actions.Count > 0 && state.EndState is null)
        {
            foreach (var action in actions)
                if (action is { PlaceCardIndex: { } card, SlotId: { } slot })
                    SimulatePlaceCard(copy, card, slot);

            // Both steps need the whole plan played: influence is a difference between the two
            // states, and affordability rests on the blood and charges left after the last card.
            UpdateInfluence(copy, state);
            RemoveUnaffordableCards(copy);
            copy.CurrentActions = [.. actions];
        }

        if (locked)
            copy.InputRequired?.Payloads.Remove(playerIndex);
        return copy;
    }

    /// <summary>The blood that the actions leave for one more card. Every discount counts, however few its charges.</summary>
    public int CalculateRemainingBlood(GameState state, int ignoredCard)
    {
        // Expects a state in which the plan isn't paid for yet. With 5 blood, planned cards of 2
        // and 3 and a discount of 1 on both, 5 - (1 + 2) leaves 2, even if the discount has a
        // single charge.
        var team = state.Teams[playerIndex];
        return team.Blood
            - actions
                .Select(action => action.PlaceCardIndex)
                .OfType<int>()
                .Where(card => card != ignoredCard)
                .Sum(Cost);

        int Cost(int card) =>
            team.Cards[card].Blood.Value
            - team.CardCostReductions.Values.Where(discount =>
                    discount.Charges != 0 && discount.AffectedCharacters.Contains(new(playerIndex, card))
                )
                .Sum(discount => discount.ReductionAmount);
    }

    void SimulatePlaceCard(GameState state, int card, string slot)
    {
        state.InputRequired?.InitialPayloads = state.InputRequired.Payloads.CloneEach();
        var team = state.Teams[playerIndex];
        var choices = PayloadOf(state)?.ChooseAction;

        Pay(team, card, choices);
        // The old card has to be looked up before ActiveCards gives its slot to the new one.
        if (team.CardIn(slot) is { } displaced)
            Displace(state, displaced, slot, card);
        team.Cards[card].Revealed = true;
        team.Hand.Remove(card);
        team.ActiveCards[slot] = card;
        if (choices is null)
            return;

        // Has to precede UpdateDeployments, which drops the options for this slot. The option may
        // be one that an earlier card of the plan opened.
        var option = choices.PossibleDeployment.GetValueOrDefault(card)?.Find(option => option.SlotId == slot);
        team.DiscardPile.AddRange(option?.RemovedCards ?? []);

        var lines = SpreadSupport(state, slot);
        foreach (var (source, target) in lines)
            AddSupport(state.BoardState.Slots[target], source);
        UpdateDeployments(state, choices, slot, [.. lines.Select(line => line.Target).Distinct()]);
    }

    /// <summary>
    /// A matching discount gives up one charge per card, so a single charge helps only the first
    /// planned card that it covers. A cost of 4 with reductions of 2 and 2 and a minimum of 1 takes
    /// 1 blood, and both charges are spent.
    /// </summary>
    void Pay(TeamState team, int card, ChooseActionInputPayload? choices)
    {
        var reduction = 0;
        foreach (var key in choices?.CostReductionKeys ?? [])
        {
            if (
                team.CardCostReductions.GetValueOrDefault(key) is not { Charges: > 0 } discount
                || !discount.AffectedCharacters.Contains(new(playerIndex, card))
            )
                continue;

            reduction += discount.ReductionAmount;
            discount.Charges--;
        }

        var cost = team.Cards[card].Blood;
        team.Blood -= Math.Max(cost.Value - reduction, cost.MinimumValue);
    }

    void Displace(GameState state, int displaced, string slot, int replacement)
    {
        var team = state.Teams[playerIndex];
        team.TransitioningCards[displaced] = new() { FromLocation = CardLocation.Active, FromSlot = slot };
        team.Cards[displaced].TransitionState = new()
        {
            Location = CardLocation.Discard,
            Reason = TransitionReason.Replaced,
            Source = new(playerIndex, replacement),
        };

        // An enemy that was bound by facing the card is free again.
        var freed = state
            .BoardState.SupportBlockers.Where(blocker =>
                new CharacterRef(playerIndex, displaced).Equals(blocker.SourceCharacter)
            )
            .SelectMany(blocker => blocker.AffectedCards)
            .Select(enemy => state.Teams[enemy.Team].GetCardSlotID(enemy.Card))
            .ToHashSet();
        // The &= can end a stand-off but not start one. Sources are slot ids, which is why the
        // freed enemies were turned into their slots.
        foreach (var other in state.BoardState.Slots.Values)
            other
                .SupportState?.GetValueOrDefault(1 - playerIndex)
                ?.ForEach(support => support.IsStandOff &= !freed.Contains(support.Source));
    }

    /// <summary>The support lines that light up from a newly filled slot, onwards through the player's other cards.</summary>
    List<(string Source, string Target)> SpreadSupport(GameState state, string origin)
    {
        var slots = state.BoardState.Slots;
        List<(string Source, string Target)> lines = [];
        if (slots.GetValueOrDefault(origin)?.SupportState?.ContainsKey(playerIndex) != true)
            return lines;

        // Goes breadth-first, and the reached set keeps loops finite. If A is filled and linked to
        // B and C, and only B holds a card, linked to A and D, the unblocked lines are A-B, A-C,
        // B-A and B-D: empty C gets support but passes none on, and A isn't queued again.
        HashSet<string> reached = [origin];
        Queue<string> frontier = new([origin]);
        while (frontier.TryDequeue(out var source))
        {
            if (!state.CanSlotSupport(source, playerIndex))
                continue;

            HashSet<string> broken = [];
            // The filled slot skips this check, so no stand-off breaks its own lines.
            if (source != origin)
                state.IsSupportStandOff(playerIndex, source, out broken);

            foreach (var line in slots[source].Connections)
            {
                if (line.TeamID != playerIndex || broken.Contains(line.OtherSlot))
                    continue;

                lines.Add((source, line.OtherSlot));
                if (state.Teams[playerIndex].CardIn(line.OtherSlot) is not null && reached.Add(line.OtherSlot))
                    frontier.Enqueue(line.OtherSlot);
            }
        }

        return lines;
    }

    void AddSupport(BoardSlot slot, string source)
    {
        slot.SupportState ??= [];
        var supports = slot.SupportState[playerIndex] = slot.SupportState.GetValueOrDefault(playerIndex) ?? [];
        var support = new SupportState { Source = source, SourceType = SupportSourceType.Slot };
        if (supports.FindIndex(other => other.Source == source) is >= 0 and var known)
            supports[known] = support;
        else
            supports.Add(support);
    }

    void UpdateDeployments(GameState state, ChooseActionInputPayload choices, string filled, List<string> supported)
    {
        var (team, rival) = (state.Teams[playerIndex], state.Teams[1 - playerIndex]);
        var restricted = choices.IsPlacementRestricted([.. actions.Select(action => action.SlotId)], out var allowed);
        foreach (var (card, options) in choices.PossibleDeployment)
        {
            // A supported slot opens for a card that had no option there, unless one of the card's
            // rules names the slot as invalid.
            var opened = supported.FindAll(slot =>
                !options.Exists(option => option.SlotId == slot)
                && !team.Cards[card].DeploymentRules.Exists(rule => rule.InvalidSlots.Contains(slot))
            );
            options.RemoveAll(option => option.SlotId == filled);
            // SimulatePlaceCard discards the RemovedCards if a later planned card takes the
            // option. A slot with the player's card 3 and the rival's card 7 gives [3] and [7].
            options.AddRange(
                opened.Select(slot => new DeploymentOption(slot)
                {
                    RemovedCards = CardsIn(team, slot),
                    ConflictingCards = CardsIn(rival, slot),
                })
            );
            if (ftueStage is { ForceCardPlacement: true })
                options.RemoveAll(option =>
                    !ftueStage.ForcedPositions.Contains(option.SlotId)
                    || (restricted && !allowed.Contains(option.SlotId))
                );
        }
    }

    static List<int> CardsIn(TeamState team, string slot) => team.CardIn(slot) is { } card ? [card] : [];

    /// <summary>Takes off the ongoing influence that the plan ends, and adds what it starts.</summary>
    void UpdateInfluence(GameState state, GameState before)
    {
        var effects = PayloadOf(before)?.ChooseAction?.OngoingEffects ?? [];
        foreach (var (index, team) in state.Teams.Index())
        {
            foreach (var (slot, card) in team.ActiveCards.Where(active => active.Value >= 0))
            {
                // A card that was already in this slot gets only the difference between the two
                // sums; one that is new to it gets the full present sum.
                team.Cards[card].Influence.Change(OngoingInfluence(state, index, slot));
                if (before.Teams[index].CardIn(slot) == card)
                    team.Cards[card].Influence.Change(-OngoingInfluence(before, index, slot));
            }
        }

        // Effects of +2 and -1 sum to 1. If the plan brings a guard of 0 into force, the -1 is
        // dropped and the sum is 2, so the card gains 1. Whether an effect is in force is asked of
        // the planning player's team, even for the rival's cards.
        int OngoingInfluence(GameState state, int team, string slot)
        {
            var felt = effects.FindAll(effect =>
                effect.Team == team && effect.Slots.Contains(slot) && effect.IsInForce(state.Teams[playerIndex])
            );
            var isGuarded = felt.Exists(effect => effect.IsGuard);
            return felt.Where(effect => effect.Influence > 0 || !isGuarded).Sum(effect => effect.Influence);
        }
    }

    void RemoveUnaffordableCards(GameState state)
    {
        var team = state.Teams[playerIndex];
        if (PayloadOf(state) is not { ChooseAction.PossibleDeployment: var deployments } payload)
            return;

        // Loops over a copy of the keys because entries are removed on the way. A card whose
        // reduced cost equals the blood left stays.
        foreach (var card in deployments.Keys.ToList())
            if (team.Blood < team.Cards[card].Blood.Value - team.GetCostReductionsForCard(playerIndex, card, payload))
                deployments.Remove(card);
    }

    InputRequiredPayload? PayloadOf(GameState state) => state.InputRequired?.Payloads.GetValueOrDefault(playerIndex);
}
