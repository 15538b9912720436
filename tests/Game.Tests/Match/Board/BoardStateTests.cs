using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Tests.Match.State;

namespace QuillmoorGames.Velk.Game.Tests.Match.Board;

public class BoardStateTests
{
    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(2, 1, true)]
    [InlineData(3, 1, true)]
    [InlineData(4, 0, true)]
    [InlineData(5, 0, true)]
    [InlineData(6, 1, true)]
    [InlineData(7, 0, true)]
    [InlineData(8, 1, true)]
    [InlineData(9, 0, false)]
    [InlineData(10, 1, false)]
    public void TheCardsAgreeWithEveryStateOfAMatch(int seed, int seat, bool withEffects)
    {
        using var table = new Table(seat, withEffects);
        List<string> faults = [];
        foreach (var state in ServerStateTests.Rebuild(seed))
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

        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(12)));
    }

    [Fact]
    public void AFullBoardShowsEveryCard()
    {
        var state = ServerStateTests.Rebuild(1).First(state => state.Phase == GamePhase.Turns).Clone();
        foreach (var (index, team) in state.Teams.Index())
        {
            var away = index == 0 ? "opponent_" : "player_";
            var slots = state.BoardState.Slots.Keys.Where(id => !id.StartsWith(away, StringComparison.Ordinal));
            foreach (var (slot, card) in slots.Zip(team.Deck.ToList()))
            {
                team.Deck.Remove(card);
                team.ActiveCards[slot] = card;
                team.Cards[card].Revealed = true;
            }
        }

        using var table = new Table();
        table.Show(state);
        table.Engine.Advance(1);

        table.Engine.Screenshot("board/crowded");
        Assert.Equal(18, table.Screen.boardCards!.GetCards().Count);
        Assert.Empty(table.Disagreements());
    }
}
