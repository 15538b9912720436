namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

sealed partial class Referee
{
    /// <summary>Lets a card's abilities with a trigger act. A card that is still face down has none.</summary>
    void Fire(Card card, Trigger trigger, Card? revealed = null)
    {
        for (var index = 0; index < card.Rules.Abilities.Count; index++)
        {
            var ability = card.Rules.Abilities[index];
            if (ability.Trigger == trigger && IsReady(card, ability))
                Act(
                    new(
                        card,
                        ability,
                        index,
                        Choose(ability, state.Candidates(card, card.Slot, ability.Targets, revealed))
                    )
                );
        }
    }

    void FireLocation(Card card, Trigger trigger)
    {
        if (state.Setup.LocationAbility is not { } ability || ability.Trigger != trigger || !IsReady(card, ability))
            return;

        var deed = new Deed(
            card,
            ability,
            Index: null,
            Choose(ability, state.Candidates(card, card.Slot, ability.Targets))
        );
        if (WayToDo(deed) is not { } perform)
            return;

        state.LocationActs++;
        perform(deed);
    }

    void ActOnReveal(Card card, int index)
    {
        var ability = card.Rules.Abilities[index];
        if (!IsReady(card, ability))
            return;

        var candidates = state.Candidates(card, card.Slot, ability.Targets);
        if (ability.Targets.Choose is Choice.PickedCard or Choice.PickedSlot && candidates.Count > 1 && !IsImagining)
            Ask(
                new PickPrompt(
                    state.NextId(),
                    card.Ref,
                    index,
                    RefsOf(candidates),
                    BySlot: ability.Targets.Choose == Choice.PickedSlot
                )
            );
        else
            Act(new(card, ability, index, Choose(ability, candidates)));
    }

    void ActOnPick(PickPrompt prompt, Answer answer)
    {
        var source = state[prompt.Source];
        var picked = answer is SlotPick slots
            ? prompt.Options.First(card => state[card].Slot == slots.Slots[0])
            : ((CardPick)answer).Cards[0];
        Act(new(source, source.Rules.Abilities[prompt.Ability], prompt.Ability, [state[picked]]));
        Resolve();
    }

    bool IsReady(Card card, Ability ability) =>
        card.Revealed
        && ability.Trigger switch
        {
            Trigger.OnDeath => card.HasFallen,
            // A promise outlasts its giver, whom the next card may replace.
            Trigger.ForNextReveal => true,
            _ => card.Zone == Zone.Active,
        }
        && ability.WorksAt(card.Slot)
        && (!ability.Attacking || state.IsAttacking(card));

    /// <summary>Narrows the candidates. Where nobody is asked to pick, the strongest stands in for the pick.</summary>
    List<Card> Choose(Ability ability, List<Card> candidates)
    {
        if (candidates.Count <= 1)
            return candidates;

        return ability.Targets.Choose switch
        {
            Choice.All => candidates,
            Choice.Random => [state.Dice.Pick(candidates)],
            Choice.Strongest or Choice.PickedCard or Choice.PickedSlot => [candidates.MaxBy(StrengthOf)!],
        };
    }

    // A fallen card returns without what it had gained or lost in play.
    static int StrengthOf(Card card) => card.HasFallen ? card.BaseInfluence : card.Influence;

    void Act(Deed deed)
    {
        var (card, index) = (deed.Source, deed.Index!.Value);
        var tally = card.Tallies[index];
        if (WayToDo(deed) is { } perform)
        {
            card.Tallies = card.Tallies.SetItem(index, tally with { Successes = tally.Successes + 1 });
            if (card.Zone == Zone.Active)
                Show();
            perform(deed);
        }
        else if (deed.Ability.Trigger == Trigger.OnReveal)
        {
            // Only a reveal shows its miss: an ability that acts every round would show one every round.
            card.Tallies = card.Tallies.SetItem(index, tally with { Failures = tally.Failures + 1 });
            Show();
        }
    }

    void RefreshAuras()
    {
        var cards = state.OnBoard();
        foreach (var card in cards)
            (card.Aura, card.Guarded, card.Masked, card.AtStandOff) = (0, false, false, false);

        // Guards go first, because they keep other auras off.
        Radiate(cards, guards: true);
        Radiate(cards, guards: false);
    }

    void Radiate(List<Card> cards, bool guards)
    {
        foreach (var source in cards)
        {
            for (var index = 0; index < source.Rules.Abilities.Count; index++)
                Radiate(source, source.Rules.Abilities[index], guards);
            if (state.Setup.LocationAbility is { } local)
                Radiate(source, local, guards);
        }
    }

    void Radiate(Card source, Ability ability, bool guards)
    {
        if ((ability.Effect == Effect.Guard) != guards || !state.IsInForce(source, ability))
            return;

        foreach (var target in state.Candidates(source, source.Slot, ability.Targets))
        {
            switch (ability.Effect)
            {
                case Effect.Guard:
                    target.Guarded = true;
                    break;
                case Effect.Mask:
                    target.Masked = !target.HasFought;
                    break;
                case Effect.Standoff:
                    // Only from the next round on, so that the padlocks that a player plans by hold until its end.
                    if (Math.Max(source.EnteredRound, target.EnteredRound) < state.Round)
                        source.AtStandOff = target.AtStandOff = true;
                    break;
                case Effect.Influence:
                    if (ability.Amount > 0 || !target.Guarded)
                        target.Aura += ability.Amount;
                    break;
                case Effect.Score or Effect.Hasten or Effect.Tire when ability == state.Setup.LocationAbility:
                    // The round asks the location for these when it comes to them.
                    break;
                default:
                    throw new InvalidOperationException($"{ability.Effect} on {source.Rules.Id} has no lasting form");
            }
        }
    }

    /// <summary>An ability about to act. One that the location gave has no index on its card.</summary>
    sealed record Deed(Card Source, Ability Ability, int? Index, List<Card> Targets);
}
