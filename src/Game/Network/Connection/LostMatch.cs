using Games.Quillmoor.Navigation;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>What a player gets in place of a match that cannot be rejoined: its replay, the tutorial's match anew, or the hub.</summary>
sealed class LostMatch(PlayerSession session, CurrentMatch match) : IDisposable
{
    [Inject]
    IErrorService errorService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ServerChanges changes = null!;

    readonly CompositeDisposable disposables = [];

    public async Task<RejoinOutcome> HandleMatchNotFound(Exception convertedException, string matchId)
    {
        GameLogger.Debug("Match not found");

        // The end of the match brings what it paid, but only to those who are there.
        changes.Reread().Forget();
        if (
            ftueService.HasFtueMatch(out var stepId)
            && ftueService.GetFtueMatchFromStepId(stepId, out _) is not { PlayAsTrainingMatch: true }
        )
        {
            Report(new FTUEMatchEnded(convertedException), () => RestartFTUEMatch(stepId).Forget());
            return RejoinOutcome.Lost;
        }

        GameLogger.Debug("Attempting to find match replay data");
        if (await FindReplay(matchId) is not { } replay)
        {
            GameLogger.Debug("Replay not found, reporting match ended");
            Report(new MatchEnded(convertedException), () => ReturnToFrontend(UserMatchStates.NotInMatch));
            return RejoinOutcome.Lost;
        }

        GameLogger.Debug("Replay found, loading state patch message");
        matchService.LoadStatePatchMessage(replay.StatePatchMessage);
        matchService.SetDeltaStoreActive(true).Forget();
        matchService.SetReplay(true);
        return RejoinOutcome.Rejoined;
    }

    public RejoinOutcome HandleMaxMatchReconnects(string matchId)
    {
        GameLogger.Error($"failed to reconnect to match {matchId}, max attempts exceeded");
        return GiveUp(new FtueMaxAttemptsFailed(), new MaxAttemptsFailed());
    }

    public RejoinOutcome HandleFailedToConnect(Exception e, string matchId)
    {
        GameLogger.Error($"failed to reconnect to match {matchId}");
        return GiveUp(new FtueMatchReconnectFailed(e), new MatchReconnectFailed(e));
    }

    public void Dispose() => disposables.Dispose();

    async Task<ReplayData?> FindReplay(string matchId)
    {
        var id = new StorageObjectId { Collection = ReplayService.ReplayCollection, Key = matchId };
        try
        {
            var reply = await session.Client.ReadStorageObjectsAsync(await session.GetConnected(), [id]);
            return reply.Objects.FirstOrDefault() is { Value: var text }
                ? JsonConvert.DeserializeObject<ReplayData>(text)
                : null;
        }
        catch (Exception e) when (!e.IsOffline())
        {
            // The match is over with a replay or without.
            GameLogger.Exception(e);
            return null;
        }
    }

    /// <summary>The match may go on without the player, who finds the way back to it in the hub.</summary>
    RejoinOutcome GiveUp(Exception inTutorial, Exception otherwise)
    {
        var lost = match.Value;
        if (ftueService.HasFtueMatch(out var stepId))
            Report(inTutorial, () => UnlessBackInMatch(() => RestartFTUEMatch(stepId).Forget()));
        else
            Report(otherwise, () => UnlessBackInMatch(() => ReturnToFrontend(UserMatchStates.DisconnectedFromMatch)));
        return RejoinOutcome.Lost;

        void UnlessBackInMatch(Action leave)
        {
            // Another attempt may have succeeded before the player had read this.
            if (match.Value is null || match.Value == lost)
                leave();
        }
    }

    /// <summary>Shows an error, and acts once the player has dismissed it.</summary>
    void Report(Exception error, Action onDismissed) =>
        errorService.ReportException(error).Take(1).Subscribe(_ => onDismissed()).AddTo(disposables);

    void ReturnToFrontend(UserMatchStates standing)
    {
        // Whoever has been led out meanwhile stands where that has left them.
        if (match.Value is not null)
            match.LetGo(standing);
        navigationService.PushState(Routes.Frontend);
    }

    async Task RestartFTUEMatch(string ftueStepId)
    {
        // Its last turn may have been played just as the connection was lost, which the player's progress has shown since.
        if (!ftueService.HasFtueMatch(out var dueStepId) || dueStepId != ftueStepId)
        {
            ReturnToFrontend(UserMatchStates.NotInMatch);
            return;
        }

        GameLogger.Debug($"Attempting to restart FTUE match from step ID {ftueStepId}");
        match.LetGo();
        try
        {
            await matchService.SetDeltaStoreActive(false);
            await ftueService.PlayFtueMatchFromStepId(ftueStepId).ConvertExceptions();
            navigationService.OpenTutorialMatch();
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            navigationService.PushState(Routes.Frontend);
        }
    }
}
