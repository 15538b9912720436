/*
 * Carries out an ability's effect once its targets are chosen. WayToDo answers with the method for
 * the effect, or with null if there is nothing to work on, so that Act and FireLocation can count
 * a success before they perform it. A method changes the shared state and calls Show to keep the
 * step. Activate has to come before that Show, which clears the activation once it is copied.
 * Triggers that a change sets off run after all its targets have changed.
 */
namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

sealed partial class Referee
{
    /// <summary>What does the deed, or null if it cannot be done now.</summary>
    Action<Deed>? WayToDo(Deed deed)
    {
        var (source, ability, _, targets) = deed;
        // An empty target list refuses every effect, even Draw or Blood, whose methods never look
        // at the targets.
        if (targets.Count == 0)
            return null;

        // The lasting effects in the last arm are applied by Radiate. They get here only if an
        // ability pairs one with a trigger that fires, hence the exception.
        return ability.Effect switch
        {
            Effect.Influence => Influence,
            Effect.Double => Double,
            Effect.Terrify => Terrify,
            Effect.Steal => Steal,
            Effect.Destroy => Destroy,
            Effect.Transform => Transform,
            Effect.Move => Shove,
            Effect.Recall or Effect.Beguile or Effect.Revive => SendToHand,
            Effect.Summon => EmptySlotsAround(source, ability).Count > 0 ? Summon : null,
            Effect.Conjure => Conjure,
            Effect.Draw => HasRoomInHand(source.Team) ? DrawCards : null,
            Effect.Blood => OweBlood,
            Effect.Discount => Discount,
            Effect.Score => Score,
            Effect.Block => source.Slot!.Covered(source.Team, ability.Slots).Count > 0 ? Block : null,
            Effect.Guard or Effect.Standoff or Effect.Mask or Effect.Hasten or Effect.Tire =>
                throw new InvalidOperationException($"{ability.Effect} works only for as long as it is in force"),
        };
    }

    void Influence(Deed deed) => ChangeInfluence(deed, _ => deed.Ability.Amount);

    void Double(Deed deed) => ChangeInfluence(deed, target => target.Influence);

    /// <summary>
    /// Integer division leaves the smaller half: at 5 the change is 2 - 5 = -3, which leaves 2.
    /// </summary>
    void Terrify(Deed deed) => ChangeInfluence(deed, target => target.Influence / 2 - target.Influence);

    void Steal(Deed deed) => ChangeInfluence(deed, _ => -deed.Ability.Amount, thief: deed.Source);

    void ChangeInfluence(Deed deed, Func<Card, int> changeOf, Card? thief = null)
    {
        List<Card> strengthened = [];
        foreach (var target in deed.Targets)
        {
            // A loss stops at what the target has. Stealing 4 from a card with 3 gives -3, so the
            // thief gains 3 and not 4.
            var change = Math.Max(-target.Influence, changeOf(target));
            // The sign is tested first because Shrugs counts a guard at work, which a gain must
            // not do.
            if (change < 0 && Shrugs(target))
                continue;

            target.Change(change);
            thief?.Change(-change);
            // A card that strengthens itself is left out, or its own OnStatChange ability could
            // set itself off without end. A gain from the location has no index and does count.
            if (change > 0 && (target != deed.Source || deed.Index is null))
                strengthened.Add(target);
        }

        ShowActing(deed, deed.Targets);
        foreach (var card in strengthened)
            Fire(card, Trigger.OnStatChange);
    }

    void Destroy(Deed deed)
    {
        // Shrugs runs once for each target here, so the guard is counted once. Guarded targets are
        // still shown as reached.
        var victims = deed.Targets.FindAll(target => !Shrugs(target));
        ShowActing(deed, deed.Targets);
        if (victims.Count == 0)
            return;

        foreach (var victim in victims)
            Move(victim, Zone.Dead);
        Show();
        // Mourning waits until all victims have left the board: OnDeath needs a fallen card, and
        // no victim avenges another.
        victims.ForEach(Mourn);
    }

    void Transform(Deed deed)
    {
        foreach (var target in deed.Targets.Where(target => !Shrugs(target)))
            target.Become(new(deed.Ability.Token!));
        ShowActing(deed, deed.Targets);
    }

    void Shove(Deed deed)
    {
        foreach (var target in deed.Targets)
        {
            // The free slots are looked up anew for each target and around the target, not the
            // source, so a slot taken by an earlier shove is no longer offered.
            if (EmptySlotsAround(target, deed.Ability) is [_, ..] slots)
            {
                // The old slot must be noted before MoveTo replaces it.
                target.Transit = new(Zone.Active, target.Slot);
                MoveTo(target, state.Dice.Pick(slots));
                Activate(deed, [target]);
                Show();
            }
            else
                target.FailedMoves++;
            Show();
        }
    }

    void SendToHand(Deed deed)
    {
        if (deed.Ability.Effect == Effect.Beguile)
        {
            // The ban is shown as a step of its own while the cards are still where they were.
            foreach (var target in deed.Targets)
                target.BannedUntil = state.Round + 1;
            Show();
        }

        // Only a card that leaves the board has a place for the ability to be seen reaching.
        var onBoard = deed.Targets.FindAll(target => target.Zone == Zone.Active);
        deed.Targets.ForEach(MoveToHand);
        ShowActing(deed, onBoard);
    }

    void Summon(Deed deed)
    {
        var (source, ability, _, _) = deed;
        var slots = EmptySlotsAround(source, ability);
        // An Amount of 0 fills every free slot. With 2, three free slots yield two at random, and
        // a single one yields just that.
        if (ability.Amount > 0)
            slots = [.. state.Dice.Shuffled(slots).Take(ability.Amount)];

        var tokens = slots.ConvertAll(slot =>
        {
            var token = state.Teams[source.Team].Add(new DeckCard(ability.Token!));
            MoveTo(token, slot);
            token.Revealed = true;
            return token;
        });
        ShowActing(deed, tokens);
        // Waits until all tokens lie on the board, so that what the first sets off can already
        // find the others. Their own OnReveal abilities only join the agenda.
        tokens.ForEach(OnRevealed);
    }

    void Conjure(Deed deed)
    {
        // Needs no check for room in WayToDo, because MoveToHand puts the card on the deck when
        // the hand is full.
        MoveToHand(state.Teams[deed.Source.Team].Add(new DeckCard(deed.Ability.Token!)));
        Show();
    }

    void DrawCards(Deed deed)
    {
        Draw(state.Teams[deed.Source.Team], deed.Ability.Amount);
        Show();
    }

    void OweBlood(Deed deed)
    {
        // Debts add up until BeginRound pays them on top of the round's blood.
        state.Teams[deed.Source.Team].BloodOwed += deed.Ability.Amount;
        Show();
    }

    void Discount(Deed deed)
    {
        // Place spends the whole discount on the team's next card: 3 off a card that costs 2 makes
        // it free, and the last 1 is lost.
        state.Teams[deed.Source.Team].Discount += deed.Ability.Amount;
        Show();
    }

    void Score(Deed deed)
    {
        var (source, ability, _, targets) = deed;
        var slots = targets.ConvertAll(target => target.Slot!);
        // Points are the number of target slots times Amount, so three targets at 2 score 6,
        // gathered at the source's slot.
        state.Teams[source.Team].Add(new Scoring(source.Ref, source.Slot!, slots, ability.Amount, IsFromAbility: true));
        Show();
    }

    void Block(Deed deed)
    {
        var (source, ability, index, _) = deed;
        var slots = SlotSet.Of(source.Slot!.Covered(source.Team, ability.Slots));
        // The current round counts as the first: Amount 2 in round 4 lasts through round 5, and
        // BeginRound drops the block on entering round 6.
        var lastRound = state.Round + ability.Amount - 1;
        state.Blocks = state.Blocks.Add(
            new(state.NextId(), source.Enemy, slots, lastRound, source.Ref, IsFromLocation: index is null)
        );
        Show();
    }

    /// <summary>Whether a guard keeps harm from a card, which counts as the guard at work.</summary>
    static bool Shrugs(Card card)
    {
        if (card.Guarded)
            card.TimesGuarded++;
        return card.Guarded;
    }

    List<Slot> EmptySlotsAround(Card card, Ability ability) =>
        card.Slot!.Covered(card.Team, ability.Slots).FindAll(state.IsEmpty);

    void ShowActing(Deed deed, List<Card> targets)
    {
        // An ability that stays within its own card has no way to travel.
        if (targets.Exists(target => target != deed.Source))
            Activate(deed, targets);
        Show();
    }

    /// <summary>Has the client show the ability at work. If cards move meanwhile, it carries only the first target.</summary>
    void Activate(Deed deed, List<Card> targets)
    {
        // A location's deed has no index and a source off the board has no place to start from, so
        // neither is shown.
        if (deed is { Index: not null, Source.Zone: Zone.Active })
            state.Activation = new(state.NextId(), [deed.Source.Ref], RefsOf(targets), deed.Index);
    }
}
