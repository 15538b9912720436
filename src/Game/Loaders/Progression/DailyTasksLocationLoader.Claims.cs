/*
 * Sends the claims of the tasks screen, for a single task or for an event's milestones. Both go
 * through the shared button requests and end in FinishClaim, which shows the spinner during the
 * call and then refreshes the event data. That refresh feeds the streams the screen model is built
 * from, so nothing here edits the model directly.
 */
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class DailyTasksLocationLoader
{
    readonly HashSet<string> justClaimed = [];

    [Inject]
    ButtonRequests requests = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    void ClaimTask(ChallengeEvent shown, string taskId) =>
        requests.Claim(
            taskId,
            () =>
            {
                // The state is looked up when the request runs, not taken from the event on
                // screen, which may be older. A task that is gone or no longer awaits its claim
                // ends here without a call.
                if (challengeEventService.GetChallenge(taskId) is not { AwaitsClaim: true })
                    return Task.CompletedTask;

                // The same set is handed to the task list by CreateScreenModel, and BeforeLoad
                // empties it.
                justClaimed.Add(taskId);
                CheckCompleteAllTasks(shown.Challenges, taskId);
                var claim = challengeEventService.ClaimChallenge(new([taskId], Notify: true, SendMetric()));
                return FinishClaim(claim, () => RefreshChallengeEvent(shown.Id));
            }
        );

    void ClaimMilestones(string eventId) =>
        requests.Claim(
            $"milestones {eventId}",
            () =>
                FinishClaim(
                    challengeEventService.ClaimChallengeEvent(new(eventId, SendMetric())),
                    () => challengeEventService.UpdateUserChallengeEvents(updateChallenges: true)
                )
        );

    /// <summary>The button rests until the answer, which brings the outcome.</summary>
    async Task FinishClaim(Task claim, Func<Task> refresh)
    {
        try
        {
            await claim.WithCounter(loadingSpinnerOverlay.Counter);
        }
        finally
        {
            // The reward is paid or not, whatever becomes of this, and the next one may be due by now.
            refresh().WarnOnFailure().Forget();
        }
    }

    Task RefreshChallengeEvent(string eventId) =>
        challengeEventService.UpdateUserChallengeEvent(eventId, updateChallenges: true);

    string SendMetric()
    {
        // The timer starts before the claim is sent, because this runs while the request's
        // arguments are built, and the shared id ties the two together.
        var metricId = Guid.NewGuid().ToString();
        metricsService.StartRedeemTimer(new RewardMetric(metricId, "tasks"));
        return metricId;
    }

    void CheckCompleteAllTasks(Challenge[] tasks, string claimedTaskId)
    {
        // The list predates the claim, so the task being claimed still counts as unclaimed in it
        // and is matched by id. With three tasks, two claimed and the third being claimed now, the
        // check passes.
        if (!tasks.All(task => task.Claimed || task.Id == claimedTaskId))
            return;

        challengeEventService.UpdateUserChallengeEvents(updateChallenges: true).Forget();
        rateGameService.RegisterRateGameTriggers([new ClearedTasksData(selectedChallengeEvent.Value)]);
    }
}
