using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

public sealed partial class StateDocument
{
    /// <summary>What a card would do from each slot, since earlier placements of the same turn can open any of them.</summary>
    Dictionary<string, object> PreviewsOf(Card card)
    {
        var previews = new Dictionary<string, object>();
        foreach (var slot in Slot.All)
        {
            var marks = card
                .Rules.Abilities.Where(ability => ability.WorksAt(slot))
                .SelectMany(ability => Foresee(card, slot, ability).Select(target => MarkOf(card, ability, target)))
                .ToList();
            if (marks.Count > 0)
                previews[slot.Id] = new { TargetPositions = marks };
        }

        return previews;
    }

    static object MarkOf(Card card, Ability ability, Slot target) =>
        new
        {
            Type = ability.Effect switch
            {
                Effect.Summon => "summon",
                Effect.Block => "block",
                _ => "stat_change",
            },
            Team = ability.IsHarmful ? card.Enemy : card.Team,
            SlotId = target.Id,
            IsPositive = !ability.IsHarmful,
            IsNegative = ability.IsHarmful,
        };

    /// <summary>
    /// The slots that an ability is sure to act on, as far as its owner can tell. One that helps the allies on certain slots
    /// is foreseen on all of these, as the plan may put cards there.
    /// </summary>
    IEnumerable<Slot> Foresee(Card card, Slot from, Ability ability)
    {
        var covered = from.Covered(card.Team, ability.Slots);
        switch (ability.Effect, ability.Targets)
        {
            case (Effect.Block, _):
                return covered;
            case (Effect.Summon, _):
                var free = covered.FindAll(state.IsEmpty);
                return ability.Amount == 0 || free.Count <= ability.Amount ? free : [];
            case (_, { Who: Party.Allies, Choose: Choice.All, Where: [_, ..] reaches }):
                return from.Covered(card.Team, reaches);
            case (_, { Who: Party.Allies, Choose: Choice.All }):
                return state.Candidates(card, from, ability.Targets).Select(ally => ally.Slot!);
            case (_, { Who: Party.Enemies }):
                return Victims(card, from, ability).Select(enemy => enemy.Slot!);
            default:
                return [];
        }
    }

    IEnumerable<Card> Victims(Card card, Slot from, Ability ability)
    {
        var enemies = state.Candidates(card, from, ability.Targets);

        // A mark must not give away who is behind a mask.
        if (ability.Targets.Choose != Choice.All && enemies.Exists(enemy => enemy.Masked))
            return [];

        if (ability.Targets.Choose == Choice.Strongest)
            enemies = [.. enemies.OrderByDescending(enemy => enemy.Influence).Take(1)];
        else if (ability.Targets.Choose != Choice.All && enemies.Count > 1)
            return [];

        return ability.Effect switch
        {
            Effect.Influence or Effect.Steal or Effect.Terrify => enemies.Where(enemy =>
                !enemy.Guarded && (enemy.Influence > 0 || enemy.Masked)
            ),
            Effect.Destroy or Effect.Transform => enemies.Where(enemy => !enemy.Guarded),
            Effect.Move => enemies.Where(enemy => enemy.Slot!.Covered(enemy.Team, ability.Slots).Exists(state.IsEmpty)),
            _ => enemies,
        };
    }

    /// <summary>
    /// The ongoing effects on influence: those of the rival's cards, as far as the team knows them, and those of its own from
    /// wherever the plan may have them. The client adds up the ones that the plan leaves in force.
    /// </summary>
    IEnumerable<object> OngoingEffects(int team, IEnumerable<Card> playable)
    {
        var sources = state
            .OnBoard()
            .Select(card => (Card: card, Slot: card.Slot!))
            .Concat(playable.SelectMany(card => Slot.All.Select(slot => (Card: card, Slot: slot))));
        return from source in sources
            from ability in source.Card.Rules.Abilities.Concat(state.Setup.LocationAbility is { } local ? [local] : [])
            where ability is { IsContinuous: true, Effect: Effect.Influence or Effect.Guard }
            where ability.WorksAt(source.Slot)
            let isOwn = source.Card.Team == team
            let needsFight = ability.Trigger == Trigger.WhileInConflict
            // Whom a guard protects can be seen, whatever mask it wears.
            where
                isOwn
                    ? !needsFight || state.Teams[1 - team][source.Slot] is not null
                    : !IsHidden(source.Card) || ability.Effect == Effect.Guard
            select new
            {
                Team = ability.Targets.Who == Party.Enemies ? source.Card.Enemy : source.Card.Team,
                Slots = ReachOf(source.Card.Team, source.Slot, ability.Targets).Select(slot => slot.Id),
                Influence = ability.Effect == Effect.Influence ? ability.Amount : 0,
                IsGuard = ability.Effect == Effect.Guard,
                HeldSlot = isOwn || needsFight ? source.Slot.Id : null,
                HeldBy = isOwn ? source.Card.Ref.Index : (int?)null,
            };
    }

    /// <summary>The slots whose cards a selector takes in, if it takes all.</summary>
    static IEnumerable<Slot> ReachOf(int team, Slot from, Selector selector) =>
        selector switch
        {
            { Who: Party.Self } => [from],
            { Who: Party.Allies, Where: [] } => Slot.All.Where(slot => slot != from),
            { Where: [] } => Slot.All,
            { Where: var reaches } => from.Covered(team, reaches),
        };
}
