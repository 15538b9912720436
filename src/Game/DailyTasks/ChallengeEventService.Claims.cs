/*
 * Claims the rewards of finished tasks and of points milestones. A task claim marks the shared
 * Challenge objects as claimed, which also moves the points of the events that hold them, and then
 * signals eventsUpdated. Tutorial conditions are reported only once the server has replied.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

public sealed partial class ChallengeEventService
{
    public Task ClaimChallengeEvent(ClaimUserChallengeRewardsRequest request)
    {
        return Changes.Begin($"milestones {request.Id}", Claim);

        async Task Claim()
        {
            await Changes.Send(() => CallAndDispatch("claim_user_challenge_event", request));
            ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.TaskMilestoneClaimed);
        }
    }

    public async Task ClaimChallenge(ClaimUserChallengeRequest request)
    {
        // Gathered before the claim starts; ids without a known task add nothing.
        BundleVisualItem[] items = [.. FindChallenges(request.Ids).SelectMany(task => task.BundleVisual.Items)];
        await Claim(
            $"tasks {string.Join(' ', request.Ids)}",
            items,
            metric: null,
            notify => SendClaim(request with { Notify = notify }),
            challenges,
            (tasks, claimed) =>
            {
                // Also serves to take the mark back, when claimed is false. A task worth 10 raises
                // its event's Points by 10 while the server's own state still has it unclaimed.
                foreach (var id in request.Ids)
                    tasks.GetValueOrDefault(id)?.Claimed = claimed;
            }
        );

        // The published events hold these same tasks.
        eventsUpdated.OnNext(Unit.Default);
    }

    IEnumerable<Challenge> FindChallenges(string[] ids) => ids.Select(GetChallenge).OfType<Challenge>();

    async Task SendClaim(ClaimUserChallengeRequest request)
    {
        var reply = await Connection.Call("claim_user_challenge", request);
        // Looks the tasks up again, since the dictionary may have been replaced during the call.
        foreach (var task in FindChallenges(request.Ids))
            ftueService.ReportCondition(
                Consts.FtuePassConditionTypes.TaskClaimed,
                "challenge_data_id",
                task.ChallengeDataId
            );

        Responses.ProcessServerResponse(reply);
    }
}
