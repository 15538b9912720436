/*
 * Takes the player out of a match by one of three routes. LeaveGame handles a finished match: it
 * disconnects, tries to start a pending tutorial match, and failing that pushes the outcome
 * screen, or the return route when there is nothing to show. LeaveUnfinished and ReturnToFrontend
 * never show the outcome. Attach wires LeaveGame to the end-turn button, and the counter of
 * running departures feeds back into that button's enabled state.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The ways out of a match: on to the next lesson, to the outcome, or back to where the player came from.</summary>
public sealed class MatchExit(string? returnUrl, RoundTimer rounds, IDisposable visit) : IMatchControl
{
    /// <summary>Covers the way to the outcome.</summary>
    public ITemplate<ISceneNode>? LoadingScreenTemplate { get; init; }

    /// <summary>Departures under way, which disable the button.</summary>
    readonly ReactiveProperty<int> loadingCounter = new();

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ILeaderboardService leaderboardService = null!;

    [Inject]
    IServerResponseService serverResponseService = null!;

    [Inject]
    IGameLocationService gameLocationService = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IAudioService audioService = null!;

    string ReturnRoute => returnUrl ?? Routes.Frontend;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        var button = screen.PhaseControlsModel.EndTurnButtonModel;
        button.LeaveGamePressed += () => LeaveGame(game, screen.FTUEMatchId).WithCounter(loadingCounter).Forget();
        // Enabled only while no departure runs and, once the match has ended, only while no
        // timeline is waiting to play. With a timeline named, the button therefore works in
        // mid-match but is off as soon as an end state exists.
        button.ButtonEnabledObservable = loadingCounter.CombineLatest(
            ftueService.CurrentTimelineToPlay,
            (loading, timeline) => loading < 1 && (game.State.EndState is null || string.IsNullOrEmpty(timeline))
        );
    }

    /// <summary>Leaves a finished match. A tutorial match is named if the player has left it by themselves.</summary>
    public async Task LeaveGame(GameModel game, string? exitedFtueMatchId)
    {
        DisconnectFromGame();
        leaderboardService.ResetCacheTimers();
        var metric = new Metric(MetricType.LeaveGame);
        metricsService.StartTimer(metric);
        if (!string.IsNullOrEmpty(exitedFtueMatchId))
            ftueService.ExitedFtueMatch(exitedFtueMatchId);

        // The outcome is skipped only if the next lesson has really started. A failed start yields
        // false and falls through to the outcome, so the player still gets somewhere.
        if (ftueService.HasFtueMatch(out var stepId) && await TryPlayNextFtueMatch(stepId))
            return;

        // Rewards are processed before the outcome is pushed. When the next lesson starts instead,
        // this step and the refreshes below do not run.
        if (game.PlayerTeam.State.ServerResponse is { } rewards)
            serverResponseService.ProcessServerResponse(rewards);
        ShowOutcome(game, metric);
        ftueService.UpdateFtueData().Forget();
        gameLocationService.RefreshLocations().Forget();
    }

    /// <summary>Leaves a match that goes on without this device.</summary>
    public void LeaveUnfinished()
    {
        // The visit ends before the disconnect and the navigation, whereas ReturnToFrontend leaves
        // the visit alone.
        visit.Dispose();
        DisconnectFromGame();
        navigationService.PushState(ReturnRoute);
    }

    /// <summary>
    /// Stops the round timer first, then starts the disconnect without waiting for it, so callers
    /// navigate on at once and do not learn here whether it succeeded.
    /// </summary>
    public void DisconnectFromGame()
    {
        rounds.Stop();
        matchService.Disconnect().Forget();
    }

    public void ReturnToFrontend()
    {
        // Ranked rewards take precedence: when they open, this method neither stops the result
        // music nor pushes a route.
        if (navigationService.TryOpenRankedRewards(rankedService, seasonService, returnUrl))
            return;

        audioService.StopResultMusic();
        navigationService.PushState(ReturnRoute);
    }

    async Task<bool> TryPlayNextFtueMatch(string stepId)
    {
        try
        {
            // Holds until no timeline sequence is playing; only then is the visit ended and the
            // next match requested.
            await BaseTimelineSequence.IsPlayingObservable.Where(playing => !playing).FirstValue();
            visit.Dispose();
            await ftueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
            navigationService.OpenTutorialMatch();
            return true;
        }
        catch (Exception exception)
        {
            // The exception stops here as a log entry and a false result, which LeaveGame reads as
            // "show the outcome".
            GameLogger.Exception(exception);
            return false;
        }
    }

    void ShowOutcome(GameModel game, Metric metric)
    {
        var template = game.State.StaticGameState?.GameTemplate;
        var stakeEnabled = template?.StakeTemplate.Enabled ?? false;
        // Without a template, stakes count as off but rank as on, so the shortcut below is not
        // taken and the outcome is shown even with no experience result.
        var rankEnabled = template?.RankGainEnabled ?? true;
        var xpChanges = game.PlayerTeam.State.CardXpGainResult;
        Parameters parameters = new() { [NavigationParams.Metric] = metric };
        // With no experience result, stake or rank there is nothing to present, so the player goes
        // straight to the return route. The metric started in LeaveGame travels along on both
        // paths.
        if (xpChanges is null && !stakeEnabled && !rankEnabled)
        {
            navigationService.PushState(ReturnRoute, parameters);
            return;
        }

        parameters[NavigationParams.IsPopup] = false;
        parameters[NavigationParams.ReturnURL] = ReturnRoute;
        parameters[NavigationParams.MatchId] = game.MatchId;
        parameters[NavigationParams.EndMatchStake] = game.State.CurrentStake;
        parameters[NavigationParams.StakeEnabled] = stakeEnabled;
        parameters[NavigationParams.RankEnabled] = rankEnabled;
        parameters[NavigationParams.SeenResult] = new MatchSummaryModel(game);
        parameters[NavigationParams.Place] = gameLocationService
            .GetLocations()
            .Find(place => place.Id == game.State.StaticGameState?.Location);
        parameters[NavigationParams.LoadingScreenOptions] = new LoadingScreenOptions
        {
            BackgroundTemplate = LoadingScreenTemplate,
        };
        // The key is left out, rather than set to null, when there is no experience result.
        if (xpChanges is not null)
            parameters[NavigationParams.XpChanges] = xpChanges;
        navigationService.PushState(Routes.PostMatch, parameters);
    }
}
