using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class DailyTasksLocationLoader
{
    readonly PressGuard claims = new();
    readonly HashSet<string> justClaimed = [];

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    void GoToTask(string taskId)
    {
        if (challengeEventService.GetChallenge(taskId)?.Url is not { } url)
            Close();
        else if (!sceneNavigator.IsBusy)
            NavigationService.PushState(url);
    }

    void ClaimTask(ChallengeEvent shown, string taskId)
    {
        if (claims.IsBusy || challengeEventService.GetChallenge(taskId) is not { AwaitsClaim: true })
            return;

        justClaimed.Add(taskId);
        CheckCompleteAllTasks(shown.Challenges, taskId);
        var claim = challengeEventService.ClaimChallenge(new([taskId], Notify: true, SendMetric()));
        FinishClaim(claim, () => RefreshChallengeEvent(shown.Id)).Forget();
    }

    void ClaimMilestones(string eventId)
    {
        if (claims.IsBusy)
            return;

        var claim = challengeEventService.ClaimChallengeEvent(new(eventId, SendMetric()));
        FinishClaim(claim, () => challengeEventService.UpdateUserChallengeEvents(updateChallenges: true)).Forget();
    }

    /// <summary>Presses are ignored until the screen shows the outcome.</summary>
    Task FinishClaim(Task claim, Func<Task> refresh) =>
        claims.Run(async () =>
        {
            try
            {
                await claim;
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                await ErrorService.ReportException(ClaimFailed.Explain(error)).DefaultIfEmpty().FirstValue();
            }

            // The reward is paid or not, whatever becomes of this.
            await refresh().WarnOnFailure();
        });

    Task RefreshChallengeEvent(string eventId) =>
        challengeEventService.UpdateUserChallengeEvent(eventId, updateChallenges: true);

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
