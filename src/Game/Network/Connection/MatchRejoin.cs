/*
 * Tries up to three times to join a match again and turns what happens into a RejoinOutcome.
 * Rejoin runs the loop, and TryJoin makes one attempt, returning null when another is worthwhile
 * and an outcome when the matter is settled. Matches that are gone or cannot be joined are passed
 * to LostMatch, which offers the player something else. FindMatch stands apart from this and asks
 * the server for a match the player still belongs to.
 */
using System.Net.WebSockets;
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Gets the player back into a match that was cut off, as long as the server lets them in.</summary>
sealed class MatchRejoin(PlayerSession session, RealtimeSocket socket, CurrentMatch match, LostMatch lostMatch)
{
    const int MaxAttempts = 3;
    /// <summary>
    /// If the old socket still holds the place at every attempt, the three waits add up to 9
    /// seconds before Rejoin gives up.
    /// </summary>
    const int AlreadyJoinedWaitSeconds = 3;

    [Inject]
    IMatchService matchService = null!;

    public async Task<RejoinOutcome> Rejoin(string? matchId, CancellationToken visit)
    {
        if (string.IsNullOrEmpty(matchId) || matchService.HasEndState())
        {
            GameLogger.Debug(
                $"skipping match reconnect, {(string.IsNullOrEmpty(matchId) ? "match id is empty" : "match has ended")}"
            );
            match.UserState.OnNext(UserMatchStates.NotInMatch);
            match.ReconnectId = "";
            return RejoinOutcome.NoMatch;
        }

        try
        {
            for (var attempt = 0; attempt < MaxAttempts; attempt++)
            {
                if (await TryJoin(matchId, visit) is not { } outcome)
                    continue;

                // Reached for a lost match as well as a rejoined one, so a settled match is not
                // tried again.
                match.ReconnectId = "";
                return outcome;
            }

            // The waits in TryJoin do not watch this token, so a visit cancelled during the last
            // one is noticed here, before the player is shown an error.
            visit.ThrowIfCancellationRequested();

            // The next search would otherwise begin with this match again, and never get past it.
            match.ReconnectId = "";
            return lostMatch.HandleMaxMatchReconnects(matchId);
        }
        catch (Exception e) when (e.IsOffline())
        {
            // ReconnectId is not cleared on this path, since the server has not said that the
            // match is lost.
            GameLogger.Debug("The connection was lost again before the match was rejoined");
            return RejoinOutcome.Unanswered;
        }
    }

    /// <summary>The id of a match that the player is still part of, or null.</summary>
    public async Task<string?> FindMatch()
    {
        await MainThread.Switch();
        var current = await session.GetConnected();
        // A plus sign marks a required term and a minus sign an excluded one: the match must list
        // this user, and tutorial matches are left out by type and by having any step id.
        var query = $"+label.user_ids:{current.UserId} -label.match_type:ftue -label.ftue_step_id:/.+/";
        var listing = await session.Client.ListMatchesAsync(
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
    async Task<RejoinOutcome?> TryJoin(string matchId, CancellationToken visit)
    {
        try
        {
            await match.Join(matchId, visit);
            GameLogger.Debug($"Reconnected to match with ID {matchId}");
            return RejoinOutcome.Rejoined;
        }
        catch (Exception) when (visit.IsCancellationRequested)
        {
            // Comes first so that any failure after cancellation counts as the cancellation, not
            // as a failed attempt or a lost match.
            throw new OperationCanceledException(visit);
        }
        catch (WebSocketException e) when (e.IsOldSocketInMatch())
        {
            GameLogger.Debug("Match already joined, waiting");
            await Wait.Seconds(AlreadyJoinedWaitSeconds, socket.Lifetime);
            return null;
        }
        catch (WebSocketException e)
        {
            // Only a missing match settles the matter; other socket errors are tried again without
            // a pause. An offline error raised while looking for the replay is not caught by the
            // clause below but by Rejoin, which answers Unanswered.
            return e.ConvertToClientException() is MatchNotFound notFound
                ? await lostMatch.HandleMatchNotFound(notFound, matchId)
                : null;
        }
        catch (Exception e) when (e is not (NoAnswer or NoSocketException))
        {
            // NoAnswer and NoSocketException are let through to Rejoin, because they tell nothing
            // about the match itself.
            return lostMatch.HandleFailedToConnect(e, matchId);
        }
    }
}
