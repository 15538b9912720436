/*
 * Plays out a tutorial match as if an opponent had been searched for. PlayFtueMatch looks up the
 * match of a step, lets ActSearch show pop-ups and wait, joins by one of two routes, and then
 * introduces and enters the match. Cancelling the search token ends the acting with an exception,
 * so nothing after it runs.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Matchmaking;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

// A tutorial match is known beforehand. The search for it is only acted, and may be explained by pop-ups.
public sealed partial class MatchmakingLocationLoader
{
    [Inject]
    IFtuePopupController ftuePopupController = null!;

    async Task PlayFtueMatch(string stepId)
    {
        if (ftueService.GetFtueMatchFromStepId(stepId, out var matchId) is not { } match || matchFound.Value)
            return;

        matchingAi = true;
        var cancellable = match.Matchmaking is { Cancellable: true };
        // Settling before the acted search blocks the back key throughout it. A cancellable match
        // is settled only afterwards, and gives way if another match was settled meanwhile.
        if (!cancellable)
            TryCommit();

        await ActSearch(match);
        if (cancellable && !TryCommit())
            return;

        if (match.PlayAsTrainingMatch)
            await JoinFtueTrainingMatch(stepId, matchId);
        else
            await JoinFtueMatch(stepId);

        SendFtueStep(match, match.Matchmaking?.MatchedAnalyticsStepName);
        await Introduce();
        EnterMatch(new() { [NavigationParams.IsFtue] = !match.PlayAsTrainingMatch });
    }

    async Task ActSearch(FtueMatch match)
    {
        SendFtueStep(match, match.Matchmaking?.StartedAnalyticsStepName);
        // Matches only a list with at least one pop-up, so a null or empty one never hides the
        // opponent's side.
        if (match.Matchmaking?.Popups is [_, ..] popups)
        {
            SetOpponentVisible(false);
            foreach (var popup in popups)
            {
                await ShowPopup(popup);
                SendFtueStep(match, popup.ShownTrackingEvent);
            }

            SetOpponentVisible(true);
        }

        // A Duration of 3 waits three seconds; zero, a disabled search or no Matchmaking data
        // skips the wait.
        if (match.Matchmaking is { Enabled: true, Duration: > 0 and var seconds })
            await Wait.Seconds(seconds, search.Token);
        // With no pop-ups and no wait, nothing above has looked at the token, and a cancelled
        // search would go on to join.
        search.Token.ThrowIfCancellationRequested();
    }

    async Task ShowPopup(FtuePopup popup)
    {
        var dismissed = false;
        var model = new FtuePopupModel(popup) { Blocking = true, OnClosed = () => dismissed = true };
        // Both handles are disposed when the pop-up is dismissed or the search is cancelled, the
        // placement before the pop-up.
        using var shown = ftuePopupController.ShowPopup(popup.SpecialPopupId, model, out var view);
        using var placed = ftuePopupController.AutoPositionPopup(popup, view, model);
        await Wait.Until(() => dismissed, search.Token);
    }

    async Task JoinFtueTrainingMatch(string stepId, string? matchId)
    {
        var next = await matchmakingService.GetNextMatchData();
        var request = new CreateTrainingGameRequest(options)
        {
            FtueStepId = stepId,
            FtueMatchId = matchId,
            ForcedMatchId = next.TrainingData?.TrainingMatchId,
        };
        // The search is settled by now, so JoinTrainingMatch would return at its TryCommit; the
        // game is joined directly instead.
        await JoinMatchWithTrainingGameInfo(await CreateTrainingGame(request));
    }

    async Task JoinFtueMatch(string stepId)
    {
        var opponent = await ftueService.PlayFtueMatchFromStepId(stepId);
        ShowOpponent(new(opponent?.OpponentName, rank: null, opponent?.OpponentCosmetics));
    }

    /// <summary>
    /// Step names are optional: a null or empty one sends nothing, so callers need not check.
    /// </summary>
    void SendFtueStep(FtueMatch match, string? stepName)
    {
        if (!string.IsNullOrEmpty(stepName))
            ftueService.SendFtueAnalytic(match.AnalyticsMajorStep, stepName);
    }
}
