using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

public sealed partial class ChallengeEventService
{
    /// <summary>Tasks whose reward the player has been given already, while the server may not know of it yet.</summary>
    readonly HashSet<string> claimedAhead = [];

    public async Task ClaimChallengeEvent(ClaimUserChallengeRewardsRequest request)
    {
        await Changes.Make($"milestones {request.Id}", () => CallAndDispatch("claim_user_challenge_event", request));
        ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.TaskMilestoneClaimed);
    }

    public async Task ClaimChallenge(ClaimUserChallengeRequest request)
    {
        BundleVisualItem[] items = [.. FindChallenges(request.Ids).SelectMany(task => task.BundleVisual.Items)];
        await Claim(
            $"tasks {string.Join(' ', request.Ids)}",
            items,
            metric: null,
            notify => SendClaim(request with { Notify = notify }),
            showClaimed: claimed => ShowClaimed(request.Ids, claimed)
        );
    }

    IEnumerable<Challenge> FindChallenges(string[] ids) => ids.Select(GetChallenge).OfType<Challenge>();

    void ShowClaimed(string[] ids, bool claimed)
    {
        if (claimed)
            claimedAhead.UnionWith(ids);
        else
            claimedAhead.ExceptWith(ids);

        // The published events hold these same objects.
        foreach (var task in FindChallenges(ids))
            task.Claimed = claimed;
        eventsUpdated.OnNext(Unit.Default);
    }

    async Task SendClaim(ClaimUserChallengeRequest request)
    {
        var reply = await Connection.Call("claim_user_challenge", request);
        claimedAhead.ExceptWith(request.Ids);
        foreach (var task in FindChallenges(request.Ids))
            ftueService.ReportCondition(
                Consts.FtuePassConditionTypes.TaskClaimed,
                "challenge_data_id",
                task.ChallengeDataId
            );

        Responses.ProcessServerResponse(reply);
    }
}
