/*
 * Answers which slots support which others, where a team's support is blocked or in a stand-off,
 * and which cards can back up a contested slot. Support is recorded on the slot that receives it,
 * so questions about a giving slot scan the possible receivers or follow its lines. Back-up comes
 * from the board's settled backers once those exist, and until then is worked out from support and
 * from which slots both teams claim. The methods only read the state, so they can be called in any
 * order.
 */
namespace QuillmoorGames.Velk.Game.Match.State;

public static partial class GameStateUtils
{
    /// <summary>Stands for the board's edge in a list of supporting slots.</summary>
    public const string BaseSupportId = "base";

    /// <summary>
    /// Handed out by reference to every caller of SupportFor that finds nothing, so it must stay
    /// empty.
    /// </summary>
    static readonly List<SupportState> NoSupport = [];

    /// <summary>
    /// One unblocked entry is enough; a slot without entries for the team has no support.
    /// </summary>
    public static bool HasSupport(this BoardSlot slot, int team) =>
        slot.SupportFor(team).Exists(support => !support.Blocked);

    /// <summary>Where a slot's support comes from.</summary>
    public static string[] GetSupportedSlots(this BoardSlot slot, int team) =>
        [
            .. slot.SupportFor(team)
                .Where(support => !support.Blocked)
                .Select(support =>
                    support.SourceType == SupportSourceType.BoardEdge ? BaseSupportId : support.Source ?? ""
                ),
        ];

    /// <summary>The slots that the card in a slot supports: the occupied ones, or in a preview all of them.</summary>
    public static string[] GetSupportingSlots(
        string slotId,
        int team,
        GameState state,
        bool previewSupportLines,
        int? movingCard = null
    )
    {
        var own = state.Teams[team];
        // A card that is being moved counts as already gone, so the slot it is leaving supports
        // nothing.
        if (own.CardIn(slotId) is not { } card || card == movingCard)
            return [];

        var supporting = new List<string>();
        foreach (var (id, slot) in state.BoardState.Slots)
        {
            // The entry sits on the receiving slot and names its source, hence the search through
            // the whole board.
            if ((previewSupportLines || own.CardIn(id) is not null) && slot.IsSupportedBy(slotId, team))
                supporting.Add(id);
        }
        return [.. supporting];
    }

    public static string[] GetSupportableSlots(string slotId, int team, GameState state, int? movingCard = null) =>
        GetSupportingSlots(slotId, team, state, previewSupportLines: true, movingCard);

    /// <summary>The contested slots that the card in a slot can back up, unless it has a conflict of its own.</summary>
    public static string[] GetBackupableSlots(string slotId, int team, GameState state)
    {
        var own = state.Teams[team];
        if (own.CardIn(slotId) is not { } card)
            return [];

        // From the first conflict to the last, nothing that happens changes who backs up whom.
        var contested =
            state.BoardState.Backers is { } settled
                ? [.. settled.Keys.Where(slot => state.IsContested(slot) && settled[slot].Contains(new(team, card)))]
            : !state.BoardState.Slots[slotId].HasSupport(team) || state.IsContested(slotId) ? []
            : Array.FindAll(GetSupportableSlots(slotId, team, state), state.IsContested);
        // Without this rule one card may back up several conflicts at once.
        if (!state.GameTemplate.BacksUpOnce || contested.Length == 0)
            return contested;
        // A card that has spent its support backs up nothing. Otherwise it gets the contested slot
        // with the lowest X: of slots at X = 2 and X = -1, the one at -1.
        return own.Cards[card].UsedSupport ? [] : [contested.MinBy(slot => state.GetSlotPosition(slot)?.X)!];
    }

    /// <summary>Where the back-up for a contested slot comes from.</summary>
    public static string[] GetBackupSlots(string slotId, int team, GameState state) =>
        state.IsContested(slotId)
            ?
            [
                .. state.BoardState.Slots[slotId].GetSupportedSlots(team).Where(source => source == BaseSupportId),
                .. state
                    .Teams[team]
                    .ActiveCards.Keys.Where(source => GetBackupableSlots(source, team, state).Contains(slotId)),
            ]
            : [];

    /// <summary>
    /// The flag is read from the far end of each line, on the entry that names this slot as its
    /// source.
    /// </summary>
    public static bool SlotHasStandOff(this GameState state, int team, string slotId) =>
        state
            .LinesFrom(slotId, team)
            .Any(other =>
                state.BoardState.Slots[other].SupportFor(team).Find(support => support.Source == slotId)
                    is { IsStandOff: true }
            );

    /// <summary>Whether the other team holds a stand-off on a slot, and which of the slot's lines are broken.</summary>
    public static bool IsSupportStandOff(
        this GameState state,
        int team,
        string sourceSlotId,
        out HashSet<string> brokenConnections
    )
    {
        var slots = state.BoardState.Slots;
        var standOff = slots[sourceSlotId].StandoffState?.GetValueOrDefault(1 - team);
        // If the other team has a stand-off entry here, it alone decides which lines are broken.
        // Without one, a line is broken when its far end has an entry for this team.
        brokenConnections =
        [
            .. state
                .LinesFrom(sourceSlotId, team)
                .Where(other => standOff?.ContainsKey(other) ?? slots[other].StandoffState?.ContainsKey(team) ?? false),
        ];
        // Can be false while brokenConnections has members, namely those found from the far ends.
        return standOff is not null;
    }

    public static bool AffectsSlot(this SupportBlocker blocker, GameState state, string slotId, int team)
    {
        // Without a team list the blocker applies to both teams; an empty list matches neither.
        if (blocker.TeamIds?.Contains(team) == false)
            return false;

        // A blocker that names a card applies to whichever slot the card is in.
        return blocker.AffectedSlots.Contains(slotId)
            || (state.Teams[team].CardIn(slotId) is { } card && blocker.AffectedCards.Contains(new(team, card)));
    }

    /// <summary>
    /// Evaluated lazily, so each enumeration checks the blockers again.
    /// </summary>
    public static IEnumerable<SupportBlocker> GetSupportBlockers(this GameState state, string slotId, int team) =>
        state.BoardState.SupportBlockers.Where(blocker => blocker.AffectsSlot(state, slotId, team));

    /// <summary>
    /// Looks at blockers only, not at whether the slot holds a card.
    /// </summary>
    public static bool CanSlotSupport(this GameState state, string slotId, int team) =>
        !state.GetSupportBlockers(slotId, team).Any();

    /// <summary>The slots from which one of the team's lines leads to a slot.</summary>
    public static List<string> GetIncomingSlotIDs(this GameState state, string slotId, int team) =>
        [.. state.BoardState.Slots.Keys.Where(id => state.LinesFrom(id, team).Contains(slotId))];

    static List<SupportState> SupportFor(this BoardSlot slot, int team) =>
        slot.SupportState?.GetValueOrDefault(team) ?? NoSupport;

    static bool IsSupportedBy(this BoardSlot slot, string source, int team)
    {
        foreach (var support in slot.SupportFor(team))
        {
            if (!support.Blocked && support.Source == source)
                return true;
        }
        return false;
    }

    static IEnumerable<string> LinesFrom(this GameState state, string slotId, int team) =>
        state.BoardState.Slots[slotId].Connections.Where(line => line.TeamID == team).Select(line => line.OtherSlot);

    static bool IsContested(this GameState state, string slotId) =>
        state.Teams[0].Claims(slotId) && state.Teams[1].Claims(slotId);

    /// <summary>
    /// A card on its way in counts too, so a slot held by team 0 is contested as soon as a card of
    /// team 1 is moving into it.
    /// </summary>
    static bool Claims(this TeamState team, string slotId) =>
        (team.CardIn(slotId) ?? team.CardMovingInto(slotId)) is not null;
}
