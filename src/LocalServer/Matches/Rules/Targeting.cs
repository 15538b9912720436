namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>Finds the cards and slots that an ability acts on.</summary>
public static class Targeting
{
    /// <summary>Whether an ability works for a card that stands on a slot.</summary>
    public static bool WorksAt(this Ability ability, Slot? slot) =>
        ability.At.Count == 0 || (slot is not null && ability.At.Contains(slot.Kind));

    /// <summary>Whether an ongoing ability is in force.</summary>
    public static bool IsInForce(this MatchState state, Card source, Ability ability) =>
        source is { Revealed: true, Slot: { } slot }
        && ability.WorksAt(slot)
        && (
            ability.Trigger == Trigger.WhileInPlay
            || (ability.Trigger == Trigger.WhileInConflict && state.IsContested(slot))
        );

    /// <summary>The cards among which a selector chooses, for a card that stands on a slot.</summary>
    public static List<Card> Candidates(
        this MatchState state,
        Card source,
        Slot? from,
        Selector selector,
        Card? revealed = null
    )
    {
        var candidates = selector.Who switch
        {
            Party.Self => [source],
            Party.Revealed => revealed is null ? [] : [revealed],
            Party.Fallen => [.. state.Teams[source.Team].Cards.Where(card => card.HasFallen)],
            Party.Allies => state.Teams[source.Team].OnBoard().FindAll(IsInReach),
            Party.Enemies => state.Teams[source.Enemy].OnBoard().FindAll(IsInReach),
        };
        return selector.MaxInfluence is { } limit ? candidates.FindAll(card => card.Influence <= limit) : candidates;

        bool IsInReach(Card card) =>
            (card != source || selector.Where.Contains(Reach.Here))
            && (selector.Where.Count == 0 || (from?.Reaches(card.Slot!, source.Team, selector.Where) ?? false));
    }

    /// <summary>The slots that an ability of a team's card covers from a slot.</summary>
    public static List<Slot> Covered(this Slot from, int team, IReadOnlyList<Reach> reaches) =>
        [.. Slot.All.Where(slot => from.Reaches(slot, team, reaches))];
}
