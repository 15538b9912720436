using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

public sealed partial class ChallengeEventService
{
    public async Task ClaimChallengeEvent(ClaimUserChallengeRewardsRequest request)
    {
        await Changes.Make($"milestones {request.Id}", () => CallAndDispatch("claim_user_challenge_event", request));
        ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.TaskMilestoneClaimed);
    }

    public async Task ClaimChallenge(ClaimUserChallengeRequest request)
    {
        var tasks = FindChallenges(request.Ids);
        BundleVisualItem[] items = [.. tasks.SelectMany(task => task.BundleVisual.Items)];
        await Claim(
            $"tasks {string.Join(' ', request.Ids)}",
            items,
            metric: null,
            notify => SendClaim(request with { Notify = notify }),
            showClaimed: claimed => ShowClaimed(tasks, claimed)
        );
    }

    List<Challenge> FindChallenges(string[] ids) => [.. ids.Select(GetChallenge).OfType<Challenge>()];

    /// <summary>The published events hold these same objects.</summary>
    void ShowClaimed(List<Challenge> tasks, bool claimed)
    {
        tasks.ForEach(task => task.Claimed = claimed);
        eventsUpdated.OnNext(Unit.Default);
    }

    async Task SendClaim(ClaimUserChallengeRequest request)
    {
        var reply = await Connection.Call("claim_user_challenge", request);
        foreach (var task in FindChallenges(request.Ids))
            ftueService.ReportCondition(
                Consts.FtuePassConditionTypes.TaskClaimed,
                "challenge_data_id",
                task.ChallengeDataId
            );

        Responses.ProcessServerResponse(reply);
    }
}
