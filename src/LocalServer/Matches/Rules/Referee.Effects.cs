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
            _ => ServeTeam,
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

    /// <summary>The effects that change no card on the board.</summary>
    void ServeTeam(Deed deed)
    {
        var (source, ability, index, targets) = deed;
        var team = state.Teams[source.Team];
        switch (ability.Effect)
        {
            case Effect.Conjure:
                Move(team.Add(new DeckCard(ability.Token!)), Zone.Hand);
                break;
            case Effect.Draw:
                Draw(team, ability.Amount);
                break;
            case Effect.Blood:
                team.BloodOwed += ability.Amount;
                break;
            case Effect.Discount:
                team.Discount += ability.Amount;
                break;
            case Effect.Score:
                team.Add(
                    new Scoring(
                        source.Ref,
                        source.Slot!,
                        targets.ConvertAll(target => target.Slot!),
                        ability.Amount,
                        IsFromAbility: true
                    )
                );
                break;
            case Effect.Block:
                var slots = SlotSet.Of(source.Slot!.Covered(source.Team, ability.Slots));
                state.Blocks = state.Blocks.Add(
                    new(
                        state.NextId(),
                        source.Enemy,
                        slots,
                        state.Round + ability.Amount - 1,
                        source.Ref,
                        IsFromLocation: index is null
                    )
                );
                break;
        }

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

    void Activate(Deed deed, List<Card> targets)
    {
        if (deed is { Index: not null, Source.Zone: Zone.Active })
            state.Activation = new(state.NextId(), [deed.Source.Ref], RefsOf(targets), deed.Index);
    }
}
