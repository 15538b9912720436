/*
 * Shows the states of rebuilt matches on a BoardTable and checks that the cards on screen agree
 * with them. The theory takes the first match in which an ability is active and gathers the faults
 * of all its states before it asserts, while the other test deals a crowded board by hand.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Tests.Match.State;

namespace QuillmoorGames.Velk.Game.Tests.Match.Board;

public class BoardStateTests
{
    /// <summary>
    /// Each match is rebuilt on first use and then shared by all cases, so a test must clone a
    /// state before changing it.
    /// </summary>
    static readonly Lazy<List<GameState>>[] Matches =
    [
        .. Enumerable.Range(1, 200).Select(seed => new Lazy<List<GameState>>(() => ServerStateTests.Rebuild(seed))),
    ];

    [Theory]
    [InlineData("summon", 1, true)]
    [InlineData("move", 0, true)]
    [InlineData("transform", 0, true)]
    [InlineData("transform", 1, true)]
    [InlineData("recall", 0, true)]
    [InlineData("recall", 1, true)]
    [InlineData("move", 1, false)]
    [InlineData("transform", 0, false)]
    [InlineData("recall", 0, false)]
    [InlineData("recall", 1, false)]
    public void TheCardsAgreeWithEveryStateOfAMatch(string ability, int seat, bool withEffects)
    {
        using var table = new BoardTable(seat, withEffects);
        List<string> faults = [];
        foreach (var state in MatchWith(ability))
        {
            table.Show(state);

            // An effect may let the match go on while it is still putting its card down.
            for (var waited = 0; waited < 10 && table.Disagreements().Any(); waited++)
                table.Engine.Advance(0.1);
            faults.AddRange(
                table
                    .Disagreements()
                    .Select(fault =>
                        $"{state.UpdateIndex} {state.Phase} {state.GetCurrentActiveAbility()?.VFX}: {fault}"
                    )
            );
        }

        // Only the first 12 faults are printed, as one wrong card can recur in state after state.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(12)));
    }

    [Fact]
    public void AFullBoardShowsEveryCard()
    {
        var state = Matches[0].Value.First(state => state.Phase == GamePhase.Turns).Clone();
        foreach (var (index, team) in state.Teams.Index())
        {
            var away = index == 0 ? "opponent_" : "player_";
            var slots = state.BoardState.Slots.Keys.Where(id => !id.StartsWith(away, StringComparison.Ordinal));
            // The deck is copied since the loop removes cards from it; the pairing stops when
            // either slots or cards run out.
            foreach (var (slot, card) in slots.Zip(team.Deck.ToList()))
            {
                team.Deck.Remove(card);
                team.ActiveCards[slot] = card;
                team.Cards[card].Revealed = true;
            }
        }

        using var table = new BoardTable();
        table.Show(state);
        table.Engine.Advance(1);

        table.Engine.Screenshot("board/crowded");
        Assert.Equal(18, table.Screen.boardCards!.GetCards().Count);
        Assert.Empty(table.Disagreements());
    }

    /// <summary>
    /// Rebuilds matches in seed order only until one fits, and throws if none does.
    /// </summary>
    static List<GameState> MatchWith(string ability) =>
        Matches
            .Select(match => match.Value)
            .First(match => match.Exists(state => state.GetCurrentActiveAbility()?.VFX == ability));
}
