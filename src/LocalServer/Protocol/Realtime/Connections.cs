/*
 * Keeps the open sockets in a concurrent dictionary keyed by presence, so that sockets can come
 * and go while other code looks up one player's connections or closes them all.
 */
using System.Collections.Concurrent;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

/// <summary>Every open socket.</summary>
public sealed class Connections
{
    readonly ConcurrentDictionary<Presence, Connection> open = [];

    public IEnumerable<Connection> Of(string userId) => open.Values.Where(connection => connection.UserId == userId);

    public bool HasOthersThan(string userId) => open.Keys.Any(presence => presence.UserId != userId);

    public void Add(Connection connection) => open[connection.Presence] = connection;

    public void Remove(Connection connection) => open.TryRemove(connection.Presence, out _);

    /// <summary>
    /// Completes the outboxes and no more; each socket's own Serve removes its entry once its loops
    /// have ended.
    /// </summary>
    public void CloseAll()
    {
        foreach (var connection in open.Values)
            connection.Close();
    }
}
