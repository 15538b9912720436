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
                Effect.Destroy or Effect.Beguile or Effect.Recall or Effect.Move => "removal",
                _ => "stat_change",
            },
            Team = ability.IsHarmful ? card.Enemy : card.Team,
            SlotId = target.Id,
            IsPositive = !ability.IsHarmful,
            IsNegative = ability.IsHarmful,
        };

    /// <summary>
    /// The slots that an ability is sure to act on, as far as its owner can tell. The client knows which cards the plan puts
    /// there: it leaves out the slots that miss an ally, and those that have no room left for a summons.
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
            case (_, { Who: Party.Allies, Choose: Choice.All, Where: var reaches }):
                return reaches.Count == 0 ? Slot.All.Where(slot => slot != from) : from.Covered(card.Team, reaches);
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
}
