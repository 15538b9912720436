namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

sealed partial class Referee
{
    bool CanPerform(Deed deed) =>
        deed.Targets.Count > 0
        && deed.Ability.Effect switch
        {
            Effect.Summon => EmptySlotsAround(deed.Source, deed.Ability).Count > 0,
            Effect.Block => deed.Source.Slot!.Covered(deed.Source.Team, deed.Ability.Slots).Count > 0,
            Effect.Conjure or Effect.Revive or Effect.Draw => HasRoomInHand(deed.Source.Team),
            _ => true,
        };

    void Perform(Deed deed)
    {
        Action<Deed> perform = deed.Ability.Effect switch
        {
            Effect.Influence or Effect.Double or Effect.Terrify or Effect.Steal => ChangeInfluence,
            Effect.Destroy => Destroy,
            Effect.Transform => Transform,
            Effect.Move => Shove,
            Effect.Recall or Effect.Beguile or Effect.Revive => SendToHand,
            Effect.Summon => Summon,
            Effect.Conjure => Conjure,
            Effect.Draw => DrawCards,
            Effect.Blood => OweBlood,
            Effect.Discount => Discount,
            Effect.Score => Score,
            Effect.Block => Block,
            Effect.Guard or Effect.Standoff or Effect.Mask or Effect.Hasten or Effect.Tire =>
                throw new InvalidOperationException($"{deed.Ability.Effect} works only for as long as it is in force"),
        };
        perform(deed);
    }

    void ChangeInfluence(Deed deed)
    {
        var (source, ability, index, targets) = deed;
        List<Card> strengthened = [];
        foreach (var target in targets)
        {
            var change = Math.Max(
                -target.Influence,
                ability.Effect switch
                {
                    Effect.Double => target.Influence,
                    Effect.Terrify => target.Influence / 2 - target.Influence,
                    Effect.Steal => -ability.Amount,
                    _ => ability.Amount,
                }
            );
            if (change < 0 && Shrugs(target))
                continue;

            target.Bonus += change;
            if (ability.Effect == Effect.Steal)
                source.Bonus -= change;
            if (change > 0 && (target != source || index is null))
                strengthened.Add(target);
        }

        ShowActing(deed, targets);
        foreach (var card in strengthened)
            Fire(card, Trigger.OnStatChange);
    }

    void Destroy(Deed deed)
    {
        var victims = deed.Targets.FindAll(target => !Shrugs(target));
        ShowActing(deed, deed.Targets);
        if (victims.Count == 0)
            return;

        foreach (var victim in victims)
            Move(victim, Zone.Dead);
        Show();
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
            if (EmptySlotsAround(target, deed.Ability) is [_, ..] slots)
            {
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
    }

    void Conjure(Deed deed)
    {
        Move(state.Teams[deed.Source.Team].Add(new DeckCard(deed.Ability.Token!)), Zone.Hand);
        Show();
    }

    void DrawCards(Deed deed)
    {
        Draw(state.Teams[deed.Source.Team], deed.Ability.Amount);
        Show();
    }

    void OweBlood(Deed deed)
    {
        state.Teams[deed.Source.Team].BloodOwed += deed.Ability.Amount;
        Show();
    }

    void Discount(Deed deed)
    {
        state.Teams[deed.Source.Team].Discount += deed.Ability.Amount;
        Show();
    }

    void Score(Deed deed)
    {
        var (source, ability, _, targets) = deed;
        var slots = targets.ConvertAll(target => target.Slot!);
        state.Teams[source.Team].Add(new Scoring(source.Ref, source.Slot!, slots, ability.Amount, IsFromAbility: true));
        Show();
    }

    void Block(Deed deed)
    {
        var (source, ability, index, _) = deed;
        var slots = SlotSet.Of(source.Slot!.Covered(source.Team, ability.Slots));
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
        if (deed is { Index: not null, Source.Zone: Zone.Active })
            state.Activation = new(state.NextId(), [deed.Source.Ref], RefsOf(targets), deed.Index);
    }
}
