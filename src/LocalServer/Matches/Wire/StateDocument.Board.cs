/*
 * Builds the parts of the state document that describe the slots, what blocks support, the
 * conflicts and the location's own trait. Board works out each team's supported slots once and
 * passes them through SlotOf to SupportAt, which lists where a slot's support comes from. The
 * other methods turn one block, stand-off or conflict into the shape that the client reads. All of
 * them read the shared match state, and some results are lazy queries, so the state must not
 * change until the document has been written.
 */
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

public sealed partial class StateDocument
{
    /// <summary>
    /// The steps are seen from team 0's side, because SlotOf passes team 0 to Step.
    /// </summary>
    static readonly (string Letter, int Ahead, int Right)[] Directions =
    [
        ("F", 1, 0),
        ("L", 0, -1),
        ("R", 0, 1),
        ("B", -1, 0),
    ];

    /// <summary>The client lights up the location's nameplate for an effect id that starts so.</summary>
    string LocationVfx => $"Location_{state.Setup.LocationId}";

    object Board()
    {
        // The index is the team. Supported walks over the slots on each call, so it runs here and
        // not once per slot.
        SlotSet[] supported = [state.Supported(0), state.Supported(1)];
        // StandOffOf gives null when no enemy stands ahead, and OfType drops those entries.
        // Backers stays null as long as the state has none.
        return new
        {
            Slots = Slot.All.ToDictionary(slot => slot.Id, slot => SlotOf(slot, supported)),
            SupportBlockers = state
                .Blocks.Select(BlockerOf)
                .Concat(state.OnBoard().Where(card => card.AtStandOff).Select(StandOffOf).OfType<object>()),
            Backers = state.Backers?.ToDictionary(conflict => conflict.Key.Id, conflict => RefsOf(conflict.Value)),
        };
    }

    /// <summary>
    /// Connections holds the lines of both teams, each marked with its TeamId. A step that finds no
    /// slot gives a null id, and that direction is left out of AdjacentSlots.
    /// </summary>
    object SlotOf(Slot slot, SlotSet[] supported) =>
        new
        {
            Position = new { slot.X, slot.Y },
            Connections = Team.Both.SelectMany(team =>
                slot.LeadsTo(team)
                    .Select(other => new
                    {
                        TeamId = team,
                        OtherSlot = other.Id,
                        Permanent = true,
                    })
            ),
            AdjacentSlots = Directions
                .Select(direction => (direction.Letter, slot.Step(0, direction.Ahead, direction.Right)?.Id))
                .Where(neighbour => neighbour.Id is not null)
                .ToDictionary(),
            BoardVisual = new { BoardEffects = EffectsOn(slot) },

            // A team without support here must have no entry, or the client would spread support from the slot.
            SupportState = Team
                .Both.Select(team => (team, Entries: SupportAt(slot, team, supported[team])))
                .Where(side => side.Entries.Length > 0)
                .ToDictionary(),
            Type = slot.Kind,
        };

    /// <summary>
    /// A slot on the team's own edge is supported by the edge alone, whatever cards lead to it.
    /// Elsewhere there is one entry per supporter, including those whose support is stopped, which
    /// are marked as Blocked. No supporters give an empty array, which makes SlotOf leave the team
    /// out.
    /// </summary>
    object[] SupportAt(Slot slot, int team, SlotSet supported) =>
        slot.Depth(team) == 0
            ? [new { SourceType = "board_edge" }]
            :
            [
                .. state
                    .Supporters(team, slot, supported)
                    .Select(card => new
                    {
                        Distance = slot.Depth(team),
                        SourceType = "slot",
                        Source = card.Slot!.Id,
                        Blocked = !state.GivesSupport(card),
                        IsStandOff = card.AtStandOff,
                    }),
            ];

    /// <summary>
    /// The sign of the amount decides IsPositive, but only an influence effect shows its number: an
    /// Influence of -2 gives false and -2, any other effect of -2 gives false and 0.
    /// </summary>
    object[] EffectsOn(Slot slot) =>
        state.Setup.LocationAbility is { Amount: not 0 } ability && ability.WorksAt(slot)
            ?
            [
                new
                {
                    Source = LocationVfx,
                    IsPositive = ability.Amount > 0,
                    InfluenceValue = ability.Effect == Effect.Influence ? ability.Amount : 0,
                },
            ]
            : [];

    /// <summary>
    /// The last round counts as a remaining turn: a block with LastRound 5 shows 2 in round 4 and 1
    /// in round 5. The source is named only while its card is on the board, though the block is
    /// listed either way.
    /// </summary>
    object BlockerOf(Block block) =>
        new
        {
            SourceId = $"block_{block.Id}",
            TeamIds = new[] { block.Team },
            AffectedSlots = block.Slots.Slots.Select(slot => slot.Id),
            TurnsRemaining = block.LastRound - state.Round + 1,
            SourceCharacter = state[block.Source].Zone == Zone.Active ? CharacterRef.Of(block.Source) : null,
            Vfx = block.IsFromLocation ? LocationVfx : "block",
        };

    // It binds the card and not the slot, so the client lets go of it when the player plans to replace the card. During the
    // round's conflicts, the enemy ahead may have fallen already.
    object? StandOffOf(Card card) =>
        state.Teams[card.Enemy][card.Slot!.Step(card.Team, 1, 0)!] is { } enemy
            ? new
            {
                SourceId = $"stand_off_{UidOf(card.Ref)}",
                TeamIds = new[] { card.Team },
                AffectedCards = new[] { CharacterRef.Of(card.Ref) },
                SourceCharacter = CharacterRef.Of(enemy.Ref),
                Vfx = "block",
            }
            : null;

    /// <summary>
    /// Result stays null until the defeated are known. The winning team is that of the first
    /// fighter not among them, so a conflict that defeats every fighter gives -1.
    /// </summary>
    static object ConflictOf(Conflict conflict) =>
        new
        {
            Id = $"conflict_{conflict.Id}",
            Characters = RefsOf(conflict.Fighters),
            SlotId = conflict.Slot.Id,
            Result = conflict.Defeated is { } defeated
                ? new
                {
                    WinningTeam = conflict
                        .Fighters.Except(defeated)
                        .Select(winner => winner.Team)
                        .DefaultIfEmpty(-1)
                        .First(),
                    DefeatedCharacters = RefsOf(defeated),
                }
                : null,
            BackUpCharacters = RefsOf(conflict.Backers),
        };

    /// <summary>
    /// The result has one entry, keyed by the location's id, or none when the location has no
    /// ability.
    /// </summary>
    Dictionary<string, object> LocationTraits() =>
        state.Setup.LocationAbility is { } ability
            ? new()
            {
                [state.Setup.LocationId] = new
                {
                    Trigger = TraitTemplate.TriggerOf(ability),
                    ContinuousSuccess = ability.IsContinuous,
                    SuccessCount = state.LocationActs,
                    CanTrigger = true,
                    Vfx = LocationVfx,
                },
            }
            : [];
}
