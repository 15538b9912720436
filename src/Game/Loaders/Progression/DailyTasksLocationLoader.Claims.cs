using QuillmoorGames.Velk.Game.Challenges;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.RateGame;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class DailyTasksLocationLoader
{
    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    bool claiming;

    void ClaimTask(ChallengeEvent shown, string taskId)
    {
        if (claiming || challengeEventService.GetChallenge(taskId) is not { AwaitsClaim: true })
            return;

        CheckCompleteAllTasks(shown.Challenges, taskId);
        var claim = challengeEventService.ClaimChallenge(new([taskId], Notify: true, SendMetric()));
        FinishClaim(shown.Id, claim, () => RefreshChallengeEvent(shown.Id)).Forget();
    }

    void ClaimMilestones(string eventId)
    {
        if (claiming)
            return;

        var claim = challengeEventService.ClaimChallengeEvent(new(eventId, SendMetric()));
        FinishClaim(eventId, claim, () => challengeEventService.UpdateUserChallengeEvents(updateChallenges: true))
            .Forget();
    }

    /// <summary>Presses are ignored until the screen shows the outcome, so a double click claims once.</summary>
    async Task FinishClaim(string eventId, Task claim, Func<Task> refresh)
    {
        claiming = true;
        try
        {
            await claim.WithCounter(loadingSpinnerOverlay.Counter);
            await refresh();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            await ErrorService.ReportException(error).DefaultIfEmpty().FirstValue();
            await RefreshChallengeEvent(eventId);
        }
        finally
        {
            claiming = false;
        }
    }

    async Task RefreshChallengeEvent(string eventId)
    {
        try
        {
            await challengeEventService.UpdateUserChallengeEvent(eventId, updateChallenges: true);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Warning(error);
        }
    }

    string SendMetric()
    {
        var metricId = Guid.NewGuid().ToString();
        metricsService.StartRedeemTimer(new RewardMetric(metricId, "tasks"));
        return metricId;
    }

    void CheckCompleteAllTasks(Challenge[] tasks, string claimedTaskId)
    {
        if (!tasks.All(task => task.Claimed || task.Id == claimedTaskId))
            return;

        challengeEventService.UpdateUserChallengeEvents(updateChallenges: true).Forget();
        rateGameService.RegisterRateGameTriggers([new ClearedTasksData(selectedChallengeEvent.Value)]);
    }
}
