namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>Support runs from a team's own grunt row along an unbroken chain of its own cards.</summary>
public static class Support
{
    /// <summary>The slots that a team supports, which are the ones that it may play on.</summary>
    public static SlotSet Supported(this MatchState state, int team)
    {
        var supported = new SlotSet();
        foreach (var slot in Slot.FromEdgeOf(team))
        {
            if (slot.Depth(team) == 0)
                supported = supported.With(slot);
            if (supported.Contains(slot) && state.Teams[team][slot] is { } card && state.GivesSupport(card))
                supported = supported.With(SlotSet.Of(slot.LeadsTo(team)));
        }

        return supported;
    }

    public static bool IsBlocked(this MatchState state, int team, Slot slot) =>
        !state.Blocks.IsEmpty && state.Blocks.Exists(block => block.Team == team && block.Slots.Contains(slot));

    /// <summary>Whether nothing keeps a card on the board from opening slots and backing up fights.</summary>
    public static bool GivesSupport(this MatchState state, Card card) =>
        !card.AtStandOff && !state.IsBlocked(card.Team, card.Slot!);

    /// <summary>A team's supported cards whose lines lead to a slot, whether or not anything stops their support.</summary>
    public static IEnumerable<Card> Supporters(this MatchState state, int team, Slot slot, SlotSet supported) =>
        state
            .Teams[team]
            .OnBoard()
            .Where(card => supported.Contains(card.Slot!) && card.Slot!.LeadsTo(team).Contains(slot));

    /// <summary>The cards that add their influence to a team's side of a conflict: its supporters that are free to.</summary>
    public static List<Card> Backers(this MatchState state, int team, Slot slot) =>
        [
            .. state
                .Supporters(team, slot, state.Supported(team))
                .Where(card => state.GivesSupport(card) && !state.IsContested(card.Slot!)),
        ];
}
