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
            notify => SendClaim(request with { Notify = notify }, tasks)
        );
    }

    List<Challenge> FindChallenges(string[] ids) => [.. ids.Select(GetChallenge).OfType<Challenge>()];

    async Task SendClaim(ClaimUserChallengeRequest request, List<Challenge> tasks)
    {
        // The published events hold these same objects, so the marks show at once, and must come off again on a refusal.
        var marked = tasks.FindAll(task => !task.Claimed);
        marked.ForEach(task => task.Claimed = true);
        try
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
        catch (Exception failure) when (failure is not NoAnswer)
        {
            marked.ForEach(task => task.Claimed = false);
            throw;
        }
    }
}
