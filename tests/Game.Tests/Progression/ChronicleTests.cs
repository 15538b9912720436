/*
 * Checks the chronicle rules for lives, reward claims and story text on hand-built ChronicleData,
 * without a server. The expected values sit in the InlineData rows, with times given as seconds
 * from the chronicle's start.
 */
using QuillmoorGames.Velk.Game.Chronicles;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class ChronicleTests
{
    /// <summary>
    /// Two strikes leave 1 of 3 lives. The rows fit a cutoff counted back from the end: 1000 - 750
    /// = 250 seconds after the start. Serial refreshes at a rate of 100 return one life at 100 and
    /// another at 200, and at a rate of 200 the one at 400 comes too late. Parallel returns both
    /// lives at 100. A rate of 0 returns none.
    /// </summary>
    [Theory]
    [InlineData(RefreshType.Serial, 100, 99, 1, 100)]
    [InlineData(RefreshType.Serial, 100, 150, 2, 200)]
    [InlineData(RefreshType.Serial, 100, 200, 3, null)]
    [InlineData(RefreshType.Parallel, 100, 100, 3, 200)]
    [InlineData(RefreshType.Serial, 200, 900, 2, null)]
    [InlineData(RefreshType.Serial, 0, 150, 1, null)]
    public void LivesComeBackStepByStepUntilTheCutoff(
        RefreshType type,
        int rate,
        int elapsed,
        int lives,
        int? nextRefresh
    )
    {
        using var engine = new TestEngine();
        var start = Time.UtcNow.AddSeconds(-elapsed);
        var chronicle = new ChronicleData
        {
            StartTime = start,
            EndTime = start.AddSeconds(1000),
            Lives = new()
            {
                StartingLives = 3,
                LifeRefresh = true,
                RefreshType = type,
                RefreshRate = rate,
                RefreshCutoff = 750,
            },
        };

        Assert.Equal(
            lives,
            chronicle.GetLivesRemaining(
                new() { Stats = new() { Strikes = [start.AddSeconds(10), start.AddSeconds(11)] } }
            )
        );
        Assert.Equal(nextRefresh, (int?)(chronicle.GetNextRefresh() - start)?.TotalSeconds);
    }

    /// <summary>
    /// The level before nextLevel is the last one passed: 3 means level 2, so nothing is due, and 4
    /// makes reward 3 claimable. Beyond level 6 the final reward is due per level, so 9 with 6
    /// claimed gives 7, and with 8 claimed gives null.
    /// </summary>
    [Theory]
    [InlineData(3, 0, null)]
    [InlineData(4, 0, 3)]
    [InlineData(9, 3, 6)]
    [InlineData(9, 6, 7)]
    [InlineData(9, 8, null)]
    public void RewardsAreClaimedInOrderAndThenTheFinalOneRepeats(int nextLevel, int claimed, int? claimable)
    {
        var chronicle = new ChronicleData
        {
            Rewards = new() { Levels = [new() { Level = 3 }, new() { Level = 6 }], FinalReward = new() },
        };

        Assert.Equal(claimable, chronicle.GetUnclaimedRewardLevel(nextLevel, claimed));
    }

    /// <summary>
    /// Level 3 has no story of its own and falls back to the description, while 7 lies past the
    /// last listed level and takes the final reward's story.
    /// </summary>
    [Theory]
    [InlineData(3, "description")]
    [InlineData(6, "sixth")]
    [InlineData(7, "ending")]
    public void TheStoryGoesOnWithTheLevels(int level, string story)
    {
        var chronicle = new ChronicleData
        {
            Description = "description",
            Rewards = new()
            {
                Levels = [new() { Level = 3 }, new() { Level = 6, Story = "sixth" }],
                FinalReward = new() { Story = "ending" },
            },
        };

        Assert.Equal(story, chronicle.StoryAt(level));
    }
}
