using Nakama;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Typed calls on the connection, whose failures arrive as client exceptions.</summary>
public static class ConnectionCalls
{
    /// <summary>Calls a procedure with the payload as JSON, or with the empty text, and gives the reply's text.</summary>
    public static Task<string> Call(this INakamaConnection connection, string procedure, object? payload = null) =>
        connection.SendRpc(procedure, payload is null ? "" : JsonConvert.SerializeObject(payload)).ConvertExceptions();

    /// <summary>Calls a procedure that must answer with a <typeparamref name="T"/>.</summary>
    public static async Task<T> Call<T>(this INakamaConnection connection, string procedure, object? payload = null) =>
        WireJson.Require<T>(await connection.Call(procedure, payload));

    /// <summary>Completes on the main thread once the connection is up.</summary>
    public static async Task WhenConnected(this INakamaConnection connection)
    {
        // A game that quits before it ever connects has nothing to load, and nothing to report.
        await connection.Connected.Where(connected => connected).Concat(Observable.Never<bool>()).FirstValue();
        await MainThread.Switch();
    }

    /// <summary>The write of a storage object that only its owner may read and change.</summary>
    public static WriteStorageObject PrivateObject(
        string collection,
        string key,
        object value,
        string? version = null
    ) =>
        new()
        {
            Collection = collection,
            Key = key,
            Value = JsonConvert.SerializeObject(value),
            Version = version,
            PermissionRead = 1,
            PermissionWrite = 1,
        };

    public static async Task<IApiStorageObjectAcks> WriteStorageObjects(
        this INakamaConnection connection,
        params IApiWriteStorageObject[] objects
    )
    {
        var session = await connection.GetConnectedSession();
        return await connection.Client.WriteStorageObjectsAsync(session, objects);
    }

    /// <summary>
    /// Deletes one of the player's storage objects, whatever its version if none is named. With one named, an object that has
    /// changed meanwhile stays. Neither that nor a missing object is a failure.
    /// </summary>
    public static async Task DeleteStorageObject(
        this INakamaConnection connection,
        string collection,
        string key,
        string? version = null
    )
    {
        var session = await connection.GetConnectedSession();
        var id = new StorageObjectId
        {
            Collection = collection,
            Key = key,
            UserId = session.UserId,
            Version = version,
        };
        try
        {
            await connection.Client.DeleteStorageObjectsAsync(session, [id]).ConvertExceptions();
        }
        catch (StorageObjectEditFailed)
        {
            // It was never stored, has changed meanwhile, or was deleted before and the answer was lost.
        }
    }

    /// <summary>The player's own record on a leaderboard; fails with <see cref="LeaderboardNotFound"/>.</summary>
    public static async Task<IApiLeaderboardRecord?> GetOwnLeaderboardRecord(
        this INakamaConnection connection,
        string leaderboardId
    )
    {
        var session = await connection.GetConnectedSession();
        var page = await connection
            .Client.ListLeaderboardRecordsAsync(session, leaderboardId, [session.UserId], limit: 1)
            .ConvertExceptions();
        return page.OwnerRecords?.FirstOrDefault();
    }
}
