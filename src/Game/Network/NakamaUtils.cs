using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Reads storage objects, and finds the way back into a match. A missing object is never a failure.</summary>
/// <remarks><c>isUser</c> reads the player's own objects; without it, those that belong to nobody.</remarks>
public static class NakamaUtils
{
    public static async Task<IApiStorageObject?> GetStorageObject(
        this INakamaConnection nakamaConnection,
        string collection,
        string key,
        bool isUser
    )
    {
        await MainThread.Switch();
        var session = await nakamaConnection.GetConnectedSession();
        var id = new StorageObjectId
        {
            Collection = collection,
            Key = key,
            UserId = isUser ? session.UserId : null,
        };
        var reply = await nakamaConnection.Client.ReadStorageObjectsAsync(session, [id]);
        return reply?.Objects?.FirstOrDefault();
    }

    public static async Task<T?> GetStorageObject<T>(
        this INakamaConnection nakamaConnection,
        string collection,
        string key,
        bool isUser
    ) => (await nakamaConnection.GetStorageObjectVersion<T>(collection, key, isUser)).Value;

    public static async Task<(string? Value, string? Version)> GetStorageObjectVersion(
        this INakamaConnection nakamaConnection,
        string collection,
        string key,
        bool isUser
    )
    {
        var stored = await nakamaConnection.GetStorageObject(collection, key, isUser);
        return (stored?.Value, stored?.Version);
    }

    public static async Task<(T? Value, string? Version)> GetStorageObjectVersion<T>(
        this INakamaConnection nakamaConnection,
        string collection,
        string key,
        bool isUser
    )
    {
        RejectPlainText<T>();
        var (value, version) = await nakamaConnection.GetStorageObjectVersion(collection, key, isUser);
        return (value is null ? default : JsonConvert.DeserializeObject<T>(value), version);
    }

    public static async Task<Dictionary<string, T>> ListStorageObjects<T>(
        this INakamaConnection nakamaConnection,
        string collection,
        int limit,
        bool listAll,
        bool isUser
    )
    {
        var objects = await nakamaConnection.ListStorageObjectsVersion<T>(collection, limit, listAll, isUser);
        return objects.ToDictionary(entry => entry.Key, entry => entry.Value.Value);
    }

    public static async Task<
        Dictionary<string, (T Value, string Version, string CreateTime)>
    > ListStorageObjectsVersion<T>(
        this INakamaConnection nakamaConnection,
        string collection,
        int limit,
        bool listAll,
        bool isUser
    )
    {
        RejectPlainText<T>();
        var session = await nakamaConnection.GetConnectedSession();

        // With no owner named, a list also holds what any player has made public.
        var owner = isUser ? session.UserId : Consts.Users.ServerUserId;
        var objects = new Dictionary<string, (T, string, string)>();
        var cursor = "";
        do
        {
            var page = await nakamaConnection.Client.ListUsersStorageObjectsAsync(
                session,
                collection,
                owner,
                limit,
                cursor
            );
            foreach (var stored in page.Objects)
                objects[stored.Key] = (
                    JsonConvert.DeserializeObject<T>(stored.Value)!,
                    stored.Version,
                    stored.CreateTime
                );
            cursor = page.Cursor;
        } while (listAll && !string.IsNullOrEmpty(cursor));
        return objects;
    }

    /// <summary>Sends a message to the current match, with its body as JSON.</summary>
    public static Task SendToMatch(this INakamaConnection nakamaConnection, long opCode, object? body = null) =>
        nakamaConnection.SendMatchState(opCode, body is null ? "" : JsonConvert.SerializeObject(body));

    /// <summary>Publishes whenever the player gets into a match. If they were in it before, what they sent last may be lost.</summary>
    public static IObservable<Unit> Returned(this INakamaConnection nakamaConnection) =>
        nakamaConnection.Match.Skip(1).WhereNotNull().AsUnit().ObserveOnMainThread();

    /// <summary>Whether a match goes on without the player, who would lose it by beginning another. Play buttons then lead back to it.</summary>
    public static async Task<bool> HasMatchToRejoin(this INakamaConnection nakamaConnection)
    {
        if (await nakamaConnection.CheckForMatches() is null)
            return false;

        nakamaConnection.NoteStanding(UserMatchStates.DisconnectedFromMatch);
        return true;
    }

    /// <summary>
    /// Gets back into an unfinished match, if there is one that the server lets the player into. An earlier search ends.
    /// Only a match that the server does not know counts as over. Fails only if the player leaves the screen where they wait.
    /// </summary>
    public static async Task<RejoinOutcome> TryRejoinMatches(
        this INakamaConnection nakamaConnection,
        CancellationToken visit = default
    )
    {
        try
        {
            await nakamaConnection.CancelMatchmaking();
            if (!string.IsNullOrEmpty(nakamaConnection.ReconnectMatchId))
                return await nakamaConnection.ReconnectToMatch(nakamaConnection.ReconnectMatchId, visit);

            if (await nakamaConnection.CheckForMatches() is { } matchId)
            {
                await nakamaConnection.JoinMatchWithId(matchId, visit);
                return RejoinOutcome.Rejoined;
            }
        }
        catch (Exception e) when (e is not OperationCanceledException || !visit.IsCancellationRequested)
        {
            GameLogger.Debug($"No match was rejoined: {e.Message}");

            // There is one, but the server has yet to notice that the player's old socket is gone.
            if (e.IsOldSocketInMatch())
                nakamaConnection.NoteStanding(UserMatchStates.DisconnectedFromMatch);

            // What fails as the line is lost says nothing about the match.
            if (e.IsOffline() || e.IsOldSocketInMatch() || !nakamaConnection.Connected.Current())
                return RejoinOutcome.Unanswered;
            if (e.ConvertToClientException() is not MatchNotFound)
                return RejoinOutcome.Refused;
        }

        if (nakamaConnection.Match.Current() is null)
            await nakamaConnection.LeaveMatch();
        return RejoinOutcome.NoMatch;
    }

    /// <summary>Leads the player out of a match, which may go on without them, or out of a search.</summary>
    public static void SetMatchAside(this INakamaConnection nakamaConnection, IMatchService matchService)
    {
        var match = nakamaConnection.Match.Current();

        // The tutorial leads back into its own lesson, but not into one that is only repeated.
        var isStep = !string.IsNullOrEmpty(WireJson.Read<MatchLabel>(match?.Label)?.FtueStepId);
        var mayGoOn =
            match is not null && !isStep && !matchService.HasEndState() && !nakamaConnection.IsMatchElsewhere.Current();
        nakamaConnection.LetGoOfMatch(mayGoOn ? UserMatchStates.DisconnectedFromMatch : UserMatchStates.NotInMatch);
    }

    static void RejectPlainText<T>()
    {
        if (typeof(T) == typeof(string))
            throw new NotSupportedException("The 'string' type argument is not supported.");
    }
}
