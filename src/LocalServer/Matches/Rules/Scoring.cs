namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>Points scored at once: so many for each of some slots, gathered at one.</summary>
public sealed record Scoring(CardRef Scorer, Slot Slot, IReadOnlyList<Slot> Sources, int PointsEach, bool IsFromAbility)
{
    public int Points => Sources.Count * PointsEach;
}

/// <summary>How a round is scored.</summary>
public static class RoundScore
{
    /// <summary>What a team's hold on the middle row is worth at the end of a round.</summary>
    public static IEnumerable<Scoring> Income(this MatchState state, int team)
    {
        var cards = state.Teams[team].OnBoard();
        foreach (var holder in cards)
        {
            if (holder.Slot is not { IsInMiddleRow: true } slot || state.IsContested(slot))
                continue;

            if (slot.Kind == SlotKind.Lieutenant)
                yield return new(holder.Ref, slot, [slot], state.Setup.LieutenantValue, IsFromAbility: false);
            else if (cards.Select(card => card.Slot!).Where(state.Supported(team).Contains).ToList() is [_, ..] court)
                yield return new(holder.Ref, slot, court, MatchSetup.PrinceValuePerCard, IsFromAbility: false);
        }
    }
}
