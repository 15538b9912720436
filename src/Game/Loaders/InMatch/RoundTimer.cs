/*
 * Runs a metric timer for the displayed round, and swaps it when that number changes.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Measures how long each round lasts on screen.</summary>
public sealed class RoundTimer(IMetricsService metricsService)
{
    RoundCompletedMetric? round;

    public void Follow(GameModel game)
    {
        var number = game.State.GetRoundNumberDisplayed();
        // Without a LastState the numbers differ, so the first state starts a timer.
        if (game.LastState?.GetRoundNumberDisplayed() == number)
            return;

        Stop();
        metricsService.StartTimer(round = new(number));
    }

    public void Stop() => metricsService.StopTimer(round);
}
