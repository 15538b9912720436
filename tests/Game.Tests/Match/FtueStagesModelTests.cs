/*
 * Checks when the "lit" stage counts as next or upcoming, and when its active flag rises and falls
 * as lists of completed stages are published.
 */
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class FtueStagesModelTests
{
    readonly FtueStagesModel model = new(
        [
            new() { StageId = "first" },
            new() { StageId = "lit", Highlights = [new() { DelaySeconds = 2.5f }, new() { DelaySeconds = 1 }] },
            new() { StageId = "last" },
        ],
        stage => stage.MakeFtueStageValidityFromHighlights(stage.Highlights)
    );

    /// <summary>
    /// Once "first" is completed, "lit" is both next and upcoming; when "lit" itself is in the list
    /// it is neither, even if "first" is missing.
    /// </summary>
    [Theory]
    [InlineData("", false, true)]
    [InlineData("first", true, true)]
    [InlineData("first lit", false, false)]
    [InlineData("lit", false, false)]
    public void OnlyTheFirstOpenStageIsNext(string completed, bool isNext, bool isUpcoming) =>
        Assert.Equal(
            (isNext, isUpcoming),
            (model.IsNextStage(completed.Split(' ')), model.IsUpcomingStage(completed.Split(' ')))
        );

    [Theory]
    [InlineData(1.2f, new[] { true, false })]
    [InlineData(0.5f, new[] { false })]
    public void TheFlagRisesAfterTheShortestDelayUnlessItsStageIsAlreadyOver(float secondsOpen, bool[] expected)
    {
        using var engine = new TestEngine();
        using var completed = new BehaviorSubject<string[]>(["first"]);
        List<bool> flags = [];
        using var subscription = model.MakeActiveObservable(completed).Subscribe(flags.Add);

        engine.Advance(secondsOpen);
        // After 1.2 s the 1 s delay has already raised the flag, so this lowers it; after 0.5 s it
        // comes first, and the 3 s below outlast both delays without a late true.
        completed.OnNext(["first", "lit"]);
        engine.Advance(3);

        Assert.Equal(expected, flags);
    }
}
