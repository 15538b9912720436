/*
 * Leads the player out of a match, whether it was finished, surrendered or watched as a replay.
 * SimulateDismissEnding records the result once and submits a state marked as dismissed. LeaveGame
 * then disconnects and either goes straight into the next tutorial match or hands over the rewards
 * and shows the outcome. Surrendered lessons and replays take shorter ways that call Stop before
 * navigating. Where no fixed route applies, ReturnRoute decides: the given return URL, or the
 * frontend.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

// The end of a match: dismissing its result, and the ways out.
public sealed partial class MatchLocationLoader
{
    /// <summary>
    /// These four keys are written by SimulateDismissEnding and cleared by RemoveFtueResult. A new
    /// one has to be added in both places.
    /// </summary>
    const string WonParameter = "current_match_won";
    const string PlayerStakedParameter = "player_staked";
    const string OpponentStakedParameter = "opponent_staked";
    const string OpponentStakePendingParameter = "opponent_stake_pending";

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    ILeaderboardService leaderboardService = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IServerResponseService serverResponseService = null!;

    /// <summary>
    /// The dismissal can come from the button on the end screen and from the state loop, when the
    /// end was not animated. This flag lets only the first one count.
    /// </summary>
    bool endingDismissed;

    string ReturnRoute => returnUrl ?? Routes.Frontend;

    void SimulateDismissEnding(GameState state)
    {
        if (state.EndState is not { } ending || endingDismissed)
            return;

        endingDismissed = true;
        var won = ending.WinningTeam == playerIndex;
        RegisterRateGameTriggers(won, state.CurrentStake);

        var (player, opponent) = (state.Teams[playerIndex], state.Teams[opponentIndex]);
        ftueService.SetParameter(WonParameter, won);
        // A stake counts as made only once it is no longer fresh. With HasStaked and JustStaked
        // both true, the player's value is false, and the opponent's shows up as pending instead.
        ftueService.SetParameter(PlayerStakedParameter, player is { HasStaked: true, JustStaked: false });
        ftueService.SetParameter(OpponentStakedParameter, opponent is { HasStaked: true, JustStaked: false });
        ftueService.SetParameter(OpponentStakePendingParameter, opponent.JustStaked);
        // Comes after the parameters, so that they are in place when the condition is registered.
        ftueService.RegisterPotentialStageConditionPassed(FtuePassConditionTypes.MatchEndDismissed);

        // The newest state, as a copy of an older one would be dropped by the loop.
        SetGameState(WithEndingDismissed(gameState ?? state));
    }

    static GameState WithEndingDismissed(GameState state)
    {
        var copy = state.Clone();
        // Without an end state there is nothing to mark, and the clone is returned as it is.
        copy.EndState?.Dismissed = true;
        return copy;
    }

    /// <summary>
    /// A win outside a lesson registers three triggers, one of them with the stake. A loss resets
    /// the streak and registers an empty list. A lesson also registers an empty list but leaves the
    /// streak alone.
    /// </summary>
    void RegisterRateGameTriggers(bool won, int stake)
    {
        if (!isFtue && !won)
            rateGameService.ResetWinStreak();
        rateGameService.RegisterRateGameTriggers(
            !isFtue && won ? [new(RateGameTrigger.FirstMatchWin), new FavourGainedData(stake), new WinStreakData()] : []
        );
    }

    void RemoveFtueResult()
    {
        string[] parameters =
        [
            WonParameter,
            PlayerStakedParameter,
            OpponentStakedParameter,
            OpponentStakePendingParameter,
        ];
        foreach (var parameter in parameters)
            ftueService.RemoveParameter(parameter);
    }

    async Task LeaveGame(GameModel game, bool postExitAnalytic)
    {
        // Comes first, so the match is disconnected whichever way out follows.
        DisconnectFromGame();
        leaderboardService.ResetCacheTimers();
        var metric = new Metric(MetricType.LeaveGame);
        // The metric travels on in the navigation parameters that ShowOutcome builds.
        metricsService.StartTimer(metric);
        if (stages.IsTutorial && postExitAnalytic)
            ftueService.ExitedFtueMatch(stages.MatchId);

        // If the next match cannot be started, the method goes on to the ordinary outcome, so the
        // player is not left in a finished match.
        if (ftueService.HasFtueMatch(out var stepId) && await TryPlayNextFtueMatch(stepId))
            return;

        if (game.PlayerTeam.State.ServerResponse is { } rewards)
            serverResponseService.ProcessServerResponse(rewards);
        ShowOutcome(game, metric);
        ftueService.UpdateFtueData().Forget();
        gameLocationService.RefreshLocations().Forget();
    }

    /// <summary>
    /// Tells whether navigation to the next match has taken place. An exception is logged and
    /// becomes false, which lets LeaveGame carry on.
    /// </summary>
    async Task<bool> TryPlayNextFtueMatch(string stepId)
    {
        try
        {
            // A running timeline sequence is allowed to finish before the scene is stopped.
            await BaseTimelineSequence.IsPlayingObservable.Where(playing => !playing).FirstValue();
            Stop();
            await ftueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
            // The target is the match route again, so ForceReload asks for a new load. The return
            // URL of the old match is not carried over.
            navigationService.PushState(
                Routes.Match,
                new()
                {
                    [NavigationParams.ReturnURL] = Routes.Frontend,
                    [NavigationParams.IsFtue] = true,
                    [NavigationParams.ForceReload] = true,
                }
            );
            return true;
        }
        catch (Exception exception)
        {
            GameLogger.Exception(exception);
            return false;
        }
    }

    /// <summary>
    /// Shows the post-match screen if there is anything to report. A missing template counts as
    /// stake off and rank on, so it still leads there.
    /// </summary>
    void ShowOutcome(GameModel game, Metric metric)
    {
        var template = game.State.StaticGameState?.GameTemplate;
        var stakeEnabled = template?.StakeTemplate.Enabled ?? false;
        var rankEnabled = template?.RankGainEnabled ?? true;
        var xpChanges = game.PlayerTeam.State.CardXpGainResult;
        Parameters parameters = new() { [NavigationParams.Metric] = metric };
        // Without card experience, stake or rank there is nothing to show, and the player goes
        // straight back with only the metric.
        if (xpChanges is null && !stakeEnabled && !rankEnabled)
        {
            navigationService.PushState(ReturnRoute, parameters);
            return;
        }

        parameters[NavigationParams.IsPopup] = false;
        parameters[NavigationParams.ReturnURL] = ReturnRoute;
        parameters[NavigationParams.EndMatchStake] = game.State.CurrentStake;
        parameters[NavigationParams.StakeEnabled] = stakeEnabled;
        parameters[NavigationParams.RankEnabled] = rankEnabled;
        // The key is left out instead of being set to null.
        if (xpChanges is not null)
            parameters[NavigationParams.XpChanges] = xpChanges;
        navigationService.PushState(Routes.PostMatch, parameters);
    }

    void OnSurrendered()
    {
        // MustHurry reads this to skip ahead to the end of an ordinary match. A lesson is left at
        // once.
        surrendered = true;
        if (isFtue)
            LeaveLesson();
    }

    // A lesson's open stage would wait for the player before it let the match end.
    void LeaveLesson()
    {
        Stop();
        DisconnectFromGame();
        navigationService.PushState(ReturnRoute);
    }

    void LeaveReplay()
    {
        // Or the end of the replay's data would be taken for a second request to leave.
        Stop();
        replayService.LeaveReplay();
        // Goes to the frontend even if a return URL was given.
        navigationService.PushState(Routes.Frontend);
        nakamaConnection.LeaveMatch().Forget();
    }

    void DisconnectFromGame()
    {
        // A round's timer is normally stopped when the next round begins. The last round has no
        // successor, so it is stopped here.
        metricsService.StopTimer(currentRoundMetric);
        matchService.Disconnect().Forget();
    }

    void ReturnToFrontend()
    {
        // True means the ranked rewards have taken over the navigation, so neither the music nor
        // the route is touched.
        if (navigationService.TryOpenRankedRewards(rankedService, returnUrl))
            return;

        audioService.StopResultMusic();
        navigationService.PushState(ReturnRoute);
    }
}
