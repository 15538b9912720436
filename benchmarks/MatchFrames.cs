using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>A new player's first match, from the moment that its loading screen has gone to its result.</summary>
static class MatchFrames
{
    const int IdleRound = 4;

    /// <summary>A player notices a longer one as a stutter.</summary>
    const double LongestFrame = 50;

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        PlayWhole(drawn, report, "a whole match");

        var match = drawn.Game.StartMatch();
        while (match.Round < IdleRound)
            match.TakeTurn();
        report.IdleAllocation("a match", drawn.IdleAllocation());
    }

    public static void RunWide(Report report)
    {
        using var drawn = new DrawnGame(DrawnGame.Wide);
        PlayWhole(drawn, report, "a whole match in a wide window");
    }

    static void PlayWhole(DrawnGame drawn, Report report, string name)
    {
        var game = drawn.Game;
        drawn.Watch(() =>
        {
            game.Click("Play");
            game.Until(() => game.Route == Routes.Match && !game.Get<ISceneNavigator>().IsBusy);
        });
        var frames = drawn.Watch(() => game.Match.UntilAsked().PlayToTheEnd());
        report.Frames(name, frames);
        report.AtMost("the longest of these", frames.Whole.Longest, LongestFrame, "ms");
        game.Match.Leave();
        game.ContinueToHub();
    }
}
