/*
 * Checks small rules around a match that need no running engine: when animations yield to the
 * clock, where a returning player resumes, how a pairing is scored and what a button shows. Each
 * test calls one rule with plain values.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public class MatchFlowRulesTests
{
    [Theory]
    [InlineData(14, true)]
    [InlineData(16, false)]
    [InlineData(null, false)]
    public void AnimationsGiveWayToADeadlineThatIsNear(int? secondsLeft, bool expected)
    {
        const long now = 1_800_000_000;
        // The sum is taken before the ?? operator, so null gives a deadline of 0, meaning none.
        // With 14 seconds left time is short, with 16 it is not.
        var team = new TeamState { Timer = new() { Deadline = now + secondsLeft ?? 0 } };
        Assert.Equal(expected, StatePacing.IsShortOfTime(team, DateTime.UnixEpoch.AddSeconds(now)));
    }

    /// <summary>
    /// A running match resumes at its last state, index 4. One that has ended resumes at the last
    /// state before the final round, index 2 here, or at 0 when there is just one round.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 1, 1, 2, 2 }, false, 4)]
    [InlineData(new[] { 0, 1, 1, 2, 2 }, true, 2)]
    [InlineData(new[] { 2, 2, 2 }, true, 0)]
    public void APlayerWhoWasCutOffResumesAtThePresentOrBeforeTheLastRound(int[] rounds, bool ended, int expected)
    {
        List<GameState> states =
        [
            .. rounds.Select((round, index) => new GameState { RoundNumber = round, UpdateIndex = index }),
        ];
        states[^1].EndState = ended ? new() : null;
        Assert.Equal(expected, StatePacing.ResumeIndex(states));
    }

    [Fact]
    public void APairingIsScoredByItsDifferences()
    {
        MatchmakingConfig config = new()
        {
            RankMultiplier = 1.5f,
            RankExponent = 2,
            MmrMultiplier = 0.1f,
            MmrExponent = 1,
            CollectionLevelCap = 20,
            CollectionLevelExp = 1,
        };
        var player = new MatchmakingFigures(Mmr: 1200, CollectionLevel: 30, Rank: 10);
        // Rank gives 1.5 * 3² = 13.5 and rating 0.1 * 100 = 10. Level 30 is capped at 20, so its
        // difference from 12 gives 8, and the sum is 31.5.
        Assert.Equal(31.5f, player.QualityScore(new(1100, 12, 7), config), 0.001f);
        Assert.Equal(0, player.QualityScore(new(1100, 12, 7), new()));
    }

    [Fact]
    public void AFigureThatTheMatchmakerLeftOutIsUnknown()
    {
        var user = Stub.Of<IMatchmakerUser>();
        Stub.For(user).Answer("NumericProperties", _ => new Dictionary<string, double> { ["mmr"] = 1000.9 });
        // The fraction of 1000.9 is dropped, and the two absent figures become -1.
        Assert.Equal(new(1000, -1, -1), MatchmakingFigures.Of(user));
    }

    [Fact]
    public void ACardThatNeedsNoExperienceHasAFullButton() =>
        Assert.Equal(1, new UpgradeCardButtonModel(new CardInstanceView("card"), wallet: null, show: true).FillAmount);
}
