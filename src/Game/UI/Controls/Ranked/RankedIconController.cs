/*
 * Fills one badge from a ready model, a rank number or a user id whose rank is fetched
 * asynchronously. Setting a model directly cancels a running lookup, so its late answer cannot
 * replace that model.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Fills a rank badge from a rank, or by looking up a user's.</summary>
public sealed class RankedIconController : Component
{
    public RankedIconViewModel rankedIconViewModel = null!;

    readonly LatestRun lookup = new();

    [Inject]
    IRankedService rankedService = null!;

    /// <summary>
    /// Null after a model is set directly, so asking for the same user again fetches anew.
    /// </summary>
    string? shownUserId;

    public void SetRankedIconViewModel(RankedIconModel model)
    {
        lookup.Cancel();
        (rankedIconViewModel.Model, shownUserId) = (model, null);
    }

    public void SetRank(int rank) => SetRankedIconViewModel(new(rankedService.GetRankInfo(rank)));

    public void SetUserId(string userId) => ShowRankOf(userId, lookup.Begin()).Forget();

    protected override void OnDestroyed() => lookup.Cancel();

    async Task ShowRankOf(string userId, CancellationToken token)
    {
        if (userId == shownUserId)
            return;

        // WaitAsync ends the wait on cancellation even if the service ignores the token, and the
        // badge is then left alone.
        var rank = await rankedService.GetRankInfoOfUser(userId, token).WaitAsync(token);
        (rankedIconViewModel.Model, shownUserId) = (new(rank), userId);
    }
}
