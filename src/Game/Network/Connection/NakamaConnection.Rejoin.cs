/*
 * Brings the player back into a match after the connection was lost, or closes the matter if that
 * cannot be done. ReconnectToMatch makes up to three calls of TryRejoin, each of which gives an
 * outcome, or null for another go. A match that the server no longer knows goes to
 * HandleMatchNotFound, which restarts an FTUE match, loads a stored replay or reports the end.
 * Final failures go through GiveUpMatch, whose reports carry the action that leaves the match.
 * ReconnectMatchId is cleared once TryRejoin gives an outcome, but stays set when the attempts run
 * out or the connection drops again.
 */
using System.Net.WebSockets;
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    const int MaxRejoinAttempts = 3;
    const int AlreadyJoinedWaitSeconds = 3;

    public async Task<RejoinOutcome> ReconnectToMatch(string? matchId)
    {
        if (string.IsNullOrEmpty(matchId) || matchService.HasEndState())
        {
            GameLogger.Debug(
                $"skipping match reconnect, {(string.IsNullOrEmpty(matchId) ? "match id is empty" : "match has ended")}"
            );
            userMatchState.OnNext(UserMatchStates.NotInMatch);
            ReconnectMatchId = "";
            return RejoinOutcome.NoMatch;
        }

        try
        {
            // Three "already joined" answers mean three joins with a wait of 3 seconds after each,
            // so about 9 seconds pass before the match is given up. Other socket errors go round
            // again without a wait.
            for (var attempt = 0; attempt < MaxRejoinAttempts; attempt++)
            {
                if (await TryRejoin(matchId) is not { } outcome)
                    continue;

                // Cleared for an Unsettled outcome as well, since by then the failure has been
                // reported together with its way out.
                ReconnectMatchId = "";
                return outcome;
            }

            HandleMaxMatchReconnects(matchId);
        }
        catch (Exception e) when (e is NoAnswer or NoSocketException or HttpRequestException)
        {
            // NoAnswer and NoSocketException pass straight through TryRejoin. An
            // HttpRequestException gets here only from HandleMatchNotFound, because one thrown by
            // the join itself is handled in TryRejoin.
            GameLogger.Debug("The connection was lost again before the match was rejoined");
        }
        return RejoinOutcome.Unsettled;
    }

    public void SetMatchAside()
    {
        // Asked before ForgetMatch, so that the answer is about the match being left. An ended
        // match publishes no DisconnectedFromMatch.
        var isOver = matchService.HasEndState();
        ReconnectMatchId = "";
        ForgetMatch();
        if (!isOver)
            userMatchState.OnNext(UserMatchStates.DisconnectedFromMatch);
    }

    public async Task<string?> CheckForMatches()
    {
        await MainThread.Switch();
        var current = await GetConnectedSession();
        // A plus marks a required term and a minus an excluded one, so the match must list this
        // user and have neither the ftue type nor a step id with any text in it.
        var query = $"+label.user_ids:{current.UserId} -label.match_type:ftue -label.ftue_step_id:/.+/";
        var listing = await Client.ListMatchesAsync(
            current,
            min: 0,
            max: 10,
            limit: 1,
            authoritative: true,
            label: "",
            query
        );
        return listing.Matches.FirstOrDefault()?.MatchId;
    }

    /// <summary>Null if it is worth another try.</summary>
    async Task<RejoinOutcome?> TryRejoin(string matchId)
    {
        try
        {
            await JoinMatchWithId(matchId);
            GameLogger.Debug($"Reconnected to match with ID {matchId}");
            return RejoinOutcome.Rejoined;
        }
        catch (WebSocketException e) when (e.Message == "already joined")
        {
            // The server has yet to notice that the old socket is gone.
            GameLogger.Debug("Match already joined, waiting");
            await Wait.Seconds(AlreadyJoinedWaitSeconds, lifetime.Token);
            return null;
        }
        catch (WebSocketException e)
        {
            return e.ConvertToClientException() is MatchNotFound notFound
                ? await HandleMatchNotFound(notFound, matchId)
                : null;
        }
        catch (Exception e) when (e is not (NoAnswer or NoSocketException))
        {
            HandleFailedToConnect(e, matchId);
            return RejoinOutcome.Unsettled;
        }
    }

    async Task<RejoinOutcome> HandleMatchNotFound(Exception convertedException, string matchId)
    {
        GameLogger.Debug("Match not found");
        // An FTUE match goes on to the replay lookup only if one is found for its step and has
        // PlayAsTrainingMatch set. A null result restarts the step just as false does.
        if (
            ftueService.HasFtueMatch(out var stepId)
            && ftueService.GetFtueMatchFromStepId(stepId, out _) is not { PlayAsTrainingMatch: true }
        )
        {
            Report(new FTUEMatchEnded(convertedException), () => RestartFTUEMatch(stepId).Forget());
            return RejoinOutcome.Unsettled;
        }

        GameLogger.Debug("Attempting to find match replay data");
        if (
            await this.GetStorageObject<ReplayData>(ReplayService.ReplayCollection, matchId, isUser: false)
            is not { } replay
        )
        {
            GameLogger.Debug("Replay not found, reporting match ended");
            Report(new MatchEnded(convertedException), ReturnToFrontend);
            return RejoinOutcome.Unsettled;
        }

        GameLogger.Debug("Replay found, loading state patch message");
        matchService.LoadStatePatchMessage(replay.StatePatchMessage);
        matchService.SetDeltaStoreActive(true).Forget();
        matchService.SetReplay(true);
        // Counts as rejoined although no join succeeded, because the loaded replay takes the place
        // of the match.
        return RejoinOutcome.Rejoined;
    }

    void HandleMaxMatchReconnects(string matchId)
    {
        GameLogger.Error($"failed to reconnect to match {matchId}, max attempts exceeded");
        GiveUpMatch(new FtueMaxAttemptsFailed(), new MaxAttemptsFailed());
    }

    void HandleFailedToConnect(Exception e, string matchId)
    {
        GameLogger.Error($"failed to reconnect to match {matchId}");
        GiveUpMatch(new FtueMatchReconnectFailed(e), new MatchReconnectFailed(e));
    }

    void GiveUpMatch(Exception inTutorial, Exception otherwise)
    {
        // Taken now and compared when the action of the report runs. If there is no match by then,
        // or still this one, the player leaves; a different match means that a later attempt
        // worked, and nothing happens.
        var lost = match.Value;
        if (ftueService.HasFtueMatch(out var stepId))
            Report(inTutorial, () => UnlessBackInMatch(() => RestartFTUEMatch(stepId).Forget()));
        else
            Report(otherwise, () => UnlessBackInMatch(ReturnToFrontend));

        void UnlessBackInMatch(Action leave)
        {
            // Another attempt may have succeeded before the player had read this.
            if (match.Value is null || match.Value == lost)
                leave();
        }
    }

    void ReturnToFrontend()
    {
        ForgetMatch();
        navigationService.PushState(Routes.Frontend);
    }

    /// <summary>
    /// Its callers do not await it, so a failure after ForgetMatch is caught here and leads to the
    /// front end instead of getting lost. The delta store is switched off before the step starts.
    /// </summary>
    async Task RestartFTUEMatch(string ftueStepId)
    {
        GameLogger.Debug($"Attempting to restart FTUE match from step ID {ftueStepId}");
        ForgetMatch();
        try
        {
            await matchService.SetDeltaStoreActive(false);
            await ftueService.PlayFtueMatchFromStepId(ftueStepId).ConvertExceptions();
            navigationService.PushState(
                Routes.Match,
                new Parameters
                {
                    [Consts.NavigationParams.ReturnURL] = Routes.Frontend,
                    [Consts.NavigationParams.IsFtue] = true,
                    [Consts.NavigationParams.ForceReload] = true,
                }
            );
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            navigationService.PushState(Routes.Frontend);
        }
    }
}
