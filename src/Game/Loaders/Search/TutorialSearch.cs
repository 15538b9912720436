/*
 * Carries a tutorial match from its step id to the entry into the match. PlayFtueMatch looks the
 * match up, has ActSearch show the popups and wait, then joins by one of two ways and enters
 * through the joiner. The joiner's MatchFound and Commit decide whether the tutorial may still go
 * on, and the report is told that the opponent is the computer.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Matchmaking;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>A tutorial match is known beforehand. The search for it is only acted, and may be explained by pop-ups.</summary>
sealed class TutorialSearch(
    IFtueService ftueService,
    IFtuePopupController ftuePopupController,
    IMatchmakingService matchmakingService,
    MatchJoiner joiner,
    SearchReport report
)
{
    /// <summary>
    /// True from before the first popup until the last one is dismissed. A match without popups
    /// leaves it false.
    /// </summary>
    readonly ReactiveProperty<bool> isExplaining = new();

    public IObservable<bool> IsExplaining => isExplaining;

    public async Task PlayFtueMatch(string stepId, MatchMakingOptions options, CancellationToken token)
    {
        // A step that has no match is ignored, as is a call made when a match has been found
        // already.
        if (ftueService.GetFtueMatchFromStepId(stepId, out var matchId) is not { } match || joiner.MatchFound.Value)
            return;

        report.MatchingAi = true;
        var cancellable = match.Matchmaking is { Cancellable: true };
        // Without a cancellable search the joiner is committed before the acting starts. A match
        // with no matchmaking data counts as not cancellable.
        if (!cancellable)
            joiner.Commit();

        await ActSearch(match, token);
        // A cancellable search was not committed during the acting, so another match may have been
        // found meanwhile. That one wins.
        if (cancellable && joiner.MatchFound.Value)
            return;

        joiner.Commit();

        if (match.PlayAsTrainingMatch)
            await JoinFtueTrainingMatch(new(options) { FtueStepId = stepId, FtueMatchId = matchId });
        else
            await JoinFtueMatch(stepId);

        SendFtueStep(match, match.Matchmaking?.MatchedAnalyticsStepName);
        await joiner.Introduce();
        joiner.EnterMatch(new() { [NavigationParams.IsFtue] = !match.PlayAsTrainingMatch });
    }

    async Task ActSearch(FtueMatch match, CancellationToken token)
    {
        SendFtueStep(match, match.Matchmaking?.StartedAnalyticsStepName);
        // The pattern needs at least one element, so both a null and an empty list skip the
        // popups.
        if (match.Matchmaking?.Popups is [_, ..] popups)
        {
            isExplaining.Value = true;
            foreach (var popup in popups)
            {
                await ShowPopup(popup, token);
                SendFtueStep(match, popup.ShownTrackingEvent);
            }

            isExplaining.Value = false;
        }

        if (match.Matchmaking is { Enabled: true, Duration: > 0 and var seconds })
            await Wait.Seconds(seconds, token);
        // Covers the path without a wait, so that a cancelled search does not go on to join a
        // match.
        token.ThrowIfCancellationRequested();
    }

    async Task ShowPopup(FtuePopup popup, CancellationToken token)
    {
        // OnClosed sets this flag and the wait below watches it. The two disposals run on
        // cancellation too, the placement before the popup itself.
        var dismissed = false;
        var model = new FtuePopupModel(popup) { Blocking = true, OnClosed = () => dismissed = true };
        using var shown = ftuePopupController.ShowPopup(popup.SpecialPopupId, model, out var view);
        using var placed = ftuePopupController.AutoPositionPopup(popup, view, model);
        await Wait.Until(() => dismissed, token);
    }

    async Task JoinFtueTrainingMatch(CreateTrainingGameRequest request)
    {
        // The server's next training match is forced onto the request. Without training data the
        // id is null and nothing is forced.
        var next = await matchmakingService.GetNextMatchData();
        request.ForcedMatchId = next.TrainingData?.TrainingMatchId;
        await joiner.JoinMatchWithTrainingGameInfo(await joiner.CreateTrainingGame(request));
    }

    async Task JoinFtueMatch(string stepId)
    {
        // Uses the joiner's own token, since the search's token no longer governs the join after
        // Commit. A null opponent is shown without name or cosmetics.
        var opponent = await ftueService.PlayFtueMatchFromStepId(stepId, joiner.Closing);
        joiner.ShowOpponent(new(opponent?.OpponentName, rank: null, opponent?.OpponentCosmetics));
    }

    void SendFtueStep(FtueMatch match, string? stepName)
    {
        if (!string.IsNullOrEmpty(stepName))
            ftueService.SendFtueAnalytic(match.AnalyticsMajorStep, stepName);
    }
}
