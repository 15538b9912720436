namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>Which of the client's services a notification is for.</summary>
public enum NotificationCode
{
    Reward = 1,
    Ranked = 2,
    Envelope = 3,
    PostMatch = 4,
}

/// <summary>A message to a player; its content is JSON inside a string.</summary>
public sealed record Notification(
    string Id,
    int Code,
    string Subject,
    string Content,
    DateTimeOffset CreateTime,
    bool Persistent
);

/// <summary>Sends notifications over a player's sockets, and keeps them until the client deletes them.</summary>
public sealed class Notifications(Database database, Connections connections, TimeProvider clock)
{
    /// <param name="persistent">False for news that would be stale by the next connection.</param>
    /// <param name="exceptSession">One whose device knows already.</param>
    public void Send(
        string userId,
        NotificationCode code,
        string subject,
        object content,
        bool persistent = true,
        string? exceptSession = null
    )
    {
        var notification = new Notification(
            Guid.NewGuid().ToString(),
            (int)code,
            subject,
            Json.Write(content),
            clock.GetUtcNow(),
            persistent
        );
        if (persistent)
            database.Execute(
                "INSERT INTO notifications (id, user_id, value) SELECT $1, id, $3 FROM accounts WHERE id = $2",
                notification.Id,
                userId,
                Json.Write(notification)
            );

        foreach (var connection in connections.Of(userId).Where(connection => connection.Session != exceptSession))
            connection.SendNotification(notification);
    }

    /// <summary>Brings a player's clients up to date.</summary>
    public void SendUpdates(string userId, List<Update> updates, string? exceptSession = null) =>
        Send(
            userId,
            NotificationCode.Envelope,
            "server_response",
            new Envelope(Success: true, updates),
            persistent: false,
            exceptSession
        );

    /// <summary>The oldest notifications past a cursor, and the cursor that follows them.</summary>
    public (List<Notification> Page, long Cursor) List(string userId, long cursor, int limit)
    {
        var rows = database.Query(
            row => (Position: row.GetInt64(0), Notification: Json.Read<Notification>(row.GetString(1))),
            "SELECT position, value FROM notifications WHERE user_id = $1 AND position > $2 ORDER BY position LIMIT $3",
            userId,
            cursor,
            limit
        );
        return (rows.ConvertAll(row => row.Notification), rows is [.., var last] ? last.Position : cursor);
    }

    public void Delete(string userId, IEnumerable<string> ids)
    {
        foreach (var id in ids)
            database.Execute("DELETE FROM notifications WHERE user_id = $1 AND id = $2", userId, id);
    }
}
