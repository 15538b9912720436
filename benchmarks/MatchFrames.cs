using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>A new player's first match, from the moment that its loading screen has gone to its result.</summary>
static class MatchFrames
{
    const int IdleRound = 4;

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var game = drawn.Game;
        drawn.Watch(() =>
        {
            game.Click("Play");
            game.Until(() => game.Route == Routes.Match && !game.Get<ISceneNavigator>().IsBusy);
        });
        report.Frames("a whole match", drawn.Watch(() => game.Match.UntilAsked().PlayToTheEnd()));
        game.Match.Leave();
        game.ContinueToHub();

        var match = game.StartMatch();
        while (match.Round < IdleRound)
            match.TakeTurn();
        report.IdleAllocation("a match", drawn.IdleAllocation());
    }
}
