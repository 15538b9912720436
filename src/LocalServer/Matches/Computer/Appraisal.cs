/*
 * Scores a match state for one team as its side's worth less the other's, with a large bonus or
 * penalty once somebody has won, so the other team's score is the exact opposite. Tactician ranks
 * the imagined outcomes of its plans by this, and picks offered cards by the worth of a single
 * card.
 */
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Computer;

/// <summary>How good a position is, in about the worth of one influence.</summary>
static class Appraisal
{
    const double Victory = 500;
    const double Point = 2.5;
    const double PointNextRound = 2;
    const double CardOnBoard = 2;
    const double CardInHand = 1.2;
    const double LastingAbility = 1.5;
    const double WayIntoMiddleRow = 1.5;
    const double ShareOfBackUp = 0.4;
    const double ShareWhenCutOff = 0.5;

    /// <summary>
    /// An ending without a winner adds nothing, which leaves the position alone to decide.
    /// </summary>
    public static double Of(MatchState state, int team) =>
        Side(state, team)
        - Side(state, 1 - team)
        + (
            state.Ending?.Winner is { } winner
                ? winner == team
                    ? Victory
                    : -Victory
                : 0
        );

    /// <summary>A card counts for more the nearer it stands to the fighting.</summary>
    public static double Of(Card card) =>
        CardOnBoard
        + card.Influence
            * card.Slot?.Kind switch
            {
                SlotKind.Prince => 1.3,
                SlotKind.Lieutenant => 1,
                SlotKind.Officer => 0.9,
                _ => 0.5,
            }
        + (card.Rules.Abilities.Any(ability => ability.Trigger != Trigger.OnReveal) ? LastingAbility : 0);

    static double Side(MatchState state, int team)
    {
        var side = state.Teams[team];
        var supported = state.Supported(team);
        // Blood owed and discount weigh as much per unit as a card in hand.
        var worth =
            Point * side.Score
            + PointNextRound * state.Income(team).Sum(scoring => scoring.Points)
            + CardInHand * (side.Count(Zone.Hand) + side.BloodOwed + side.Discount)
            + WayIntoMiddleRow * supported.Slots.Count(slot => slot.IsInMiddleRow);

        foreach (var card in side.OnBoard())
        {
            var slot = card.Slot!;
            // Influence 4 in a Lieutenant slot, without a lasting ability, is worth 2 + 4 = 6, or
            // 3 when cut off.
            worth += Of(card) * (supported.Contains(slot) ? 1 : ShareWhenCutOff);
            // Leading to a card of one's own in the middle row adds 1.6 for influence 4, once,
            // however many such cards there are.
            if (
                supported.Contains(slot) && slot.LeadsTo(team).Any(next => next.IsInMiddleRow && side[next] is not null)
            )
                worth += ShareOfBackUp * card.Influence;
        }

        return worth;
    }
}
