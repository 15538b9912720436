/*
 * Serves JSON objects from two sources: rows in a database table, and functions held in memory
 * that make a value when it is read. Find asks the functions first and turns to SQL when none has
 * the name, so a generated object hides a row of the same owner and name. Write and Delete also
 * start from Find, which is how generated objects, whose write permission is NoAccess, get
 * refused. Visible adds the read permission to Find, while Save checks nothing and overwrites.
 */
using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>Storage objects: those that players write, those that the server saves, and those that it publishes from its content and from players' progress.</summary>
public sealed class ObjectStore(Database database, TimeProvider clock)
{
    /// <summary>The owner of objects that belong to no player.</summary>
    public const string Server = "00000000-0000-0000-0000-000000000000";

    /// <summary>
    /// Counts UTF-16 units, as string.Length does. Validate applies it to players' writes;
    /// SavePublic does not go through Validate.
    /// </summary>
    const int MaxNameLength = 128;
    /// <summary>
    /// Query reads these columns by position, so a change of their order must be made there as
    /// well. Callers append their own WHERE clause.
    /// </summary>
    const string Select =
        "SELECT user_id, collection, key, value, permission_read, permission_write, create_time, update_time FROM objects";

    /// <summary>
    /// The keys have no owner, because Find looks here just when the owner is Server. Publishing a
    /// name again replaces its function.
    /// </summary>
    readonly Dictionary<(string Collection, string Key), Func<object?>> published = [];
    readonly Dictionary<(string Collection, string Key), Func<string, object>> publishedPerPlayer = [];

    /// <summary>Offers every player a value that is made when it is read, or no object while that gives null.</summary>
    public void Publish(string collection, string key, Func<object?> value) => published[(collection, key)] = value;

    /// <summary>Offers each player a read-only object of their own, made from their user id when it is read.</summary>
    public void PublishPerPlayer(string collection, string key, Func<string, object> value) =>
        publishedPerPlayer[(collection, key)] = value;

    /// <summary>Saves an object of the server's own, which every player may read.</summary>
    public void SavePublic(string collection, string key, string json) =>
        Save(new(Server, collection, key, json) { PermissionRead = StorageObject.Everyone });

    /// <summary>
    /// A null result means either that the object is missing or that the player may not read it;
    /// the two look alike to the caller.
    /// </summary>
    public StorageObject? Read(string userId, StorageId id) =>
        Visible(userId, OwnerOrServer(id.UserId), id.Collection, id.Key);

    /// <summary>What one owner lets the player read or, if none is named, whatever anybody has made public.</summary>
    public IEnumerable<StorageObject> List(string userId, string collection, string owner)
    {
        // Goes through the server's objects first, then other owners' public rows. The "user_id <>
        // $1" keeps the server's rows from coming up twice. Objects made per player are left out.
        if (owner == "")
            return List(userId, collection, Server)
                .Concat(
                    Query(
                        $"{Select} WHERE user_id <> $1 AND collection = $2 AND permission_read = $3",
                        Server,
                        collection,
                        StorageObject.Everyone
                    )
                );

        // The functions run while the caller enumerates, but the SQL runs at once, as it is an
        // argument of Concat. Visible gives null for names the player may not see and OfType drops
        // those; the last Where is there for the rows.
        IEnumerable<(string Collection, string Key)> names = owner == Server ? published.Keys : publishedPerPlayer.Keys;
        return names
            .Where(name => name.Collection == collection)
            .Select(name => Visible(userId, owner, collection, name.Key))
            .OfType<StorageObject>()
            .Concat(Query($"{Select} WHERE user_id = $1 AND collection = $2", owner, collection))
            .Where(found => found.IsReadableBy(userId));
    }

    public StorageObject Write(string userId, StorageWrite write)
    {
        Validate(write);
        // The owner is the writing player, so a write cannot reach another owner's object. A name
        // published per player is found here too, and refused by the next check.
        var stored = Find(userId, write.Collection, write.Key);
        if (stored is { PermissionWrite: StorageObject.NoAccess })
            throw new Refusal(GrpcCode.PermissionDenied, "Storage write rejected - permission denied.");
        // A missing object counts as version "*". So "*" passes when nothing is stored and fails
        // against a stored hash, while a hash fails when nothing is stored.
        if (!string.IsNullOrEmpty(write.Version) && write.Version != (stored?.Version ?? "*"))
            throw Refusal.Invalid("Storage write rejected - version check failed.");

        return Save(
            new(userId, write.Collection, write.Key, write.Value)
            {
                PermissionRead = write.PermissionRead,
                PermissionWrite = write.PermissionWrite,
            }
        );
    }

    public void Delete(string userId, StorageId id)
    {
        // Looks under the caller's own id and ignores id.UserId, unlike Read.
        var stored = Find(userId, id.Collection, id.Key);
        // One message covers all three causes. A version of "*" is refused here, since it equals
        // no hash.
        if (
            stored is null or { PermissionWrite: StorageObject.NoAccess }
            || (!string.IsNullOrEmpty(id.Version) && id.Version != stored.Version)
        )
            throw Refusal.Invalid("Storage delete rejected - not found, version check failed, or permission denied.");

        database.Execute(
            "DELETE FROM objects WHERE user_id = $1 AND collection = $2 AND key = $3",
            userId,
            id.Collection,
            id.Key
        );
    }

    static string OwnerOrServer(string? owner) => string.IsNullOrEmpty(owner) ? Server : owner;

    static void Validate(StorageWrite write)
    {
        // The pattern also fails on a null collection or key. Lengths from 1 to 128 pass.
        if (write is not { Collection.Length: > 0 and <= MaxNameLength, Key.Length: > 0 and <= MaxNameLength })
            throw Refusal.Invalid("Invalid collection or key value supplied.");
        // Reading may be 0, 1 or 2, but writing just 0 or 1: no object can be opened to everyone's
        // writes.
        if (
            write
            is not {
                PermissionRead: >= StorageObject.NoAccess and <= StorageObject.Everyone,
                PermissionWrite: StorageObject.NoAccess or StorageObject.Owner
            }
        )
            throw Refusal.Invalid("Invalid permission supplied.");
        // The text must parse to an object at its root, so "[1]" or "3" is refused.
        if (Json.ReadRequest<JsonElement>(write.Value).ValueKind != JsonValueKind.Object)
            throw Refusal.Invalid("Value must be a JSON object.");
    }

    StorageObject? Visible(string userId, string owner, string collection, string key)
    {
        // Another player's progress is private, and that player may not even exist.
        if (owner != userId && publishedPerPlayer.ContainsKey((collection, key)))
            return null;

        return Find(owner, collection, key) is { } found && found.IsReadableBy(userId) ? found : null;
    }

    StorageObject? Find(string owner, string collection, string key)
    {
        // A published name ends the search here even when its function gives null; a stored row is
        // not used in its place.
        if (owner == Server && published.TryGetValue((collection, key), out var shared))
            return shared() is { } value
                ? new(owner, collection, key, Json.Write(value)) { PermissionRead = StorageObject.Everyone }
                : null;
        // Keeps the record's defaults: the owner may read, nobody may write, and both times are
        // the Unix epoch.
        if (owner != Server && publishedPerPlayer.TryGetValue((collection, key), out var own))
            return new(owner, collection, key, Json.Write(own(owner)));

        // SingleOrDefault throws on two matches, so this counts on one row per owner, collection
        // and key.
        return Query($"{Select} WHERE user_id = $1 AND collection = $2 AND key = $3", owner, collection, key)
            .SingleOrDefault();
    }

    StorageObject Save(StorageObject item)
    {
        // The values go in by column position. $7 fills both times of a new row, but a conflict
        // changes update_time alone, so create_time survives an overwrite.
        database.Execute(
            """
            INSERT INTO objects VALUES ($1, $2, $3, $4, $5, $6, $7, $7)
            ON CONFLICT DO UPDATE SET value = $4, permission_read = $5, permission_write = $6, update_time = $7
            """,
            item.UserId,
            item.Collection,
            item.Key,
            item.Value,
            item.PermissionRead,
            item.PermissionWrite,
            clock.GetUtcNow()
        );
        // Reads the object back because an overwritten row keeps a create_time that the item does
        // not carry.
        return Find(item.UserId, item.Collection, item.Key)!;
    }

    List<StorageObject> Query(string sql, params ReadOnlySpan<object> parameters) =>
        database.Query(
            row => new StorageObject(row.GetString(0), row.GetString(1), row.GetString(2), row.GetString(3))
            {
                PermissionRead = row.GetInt32(4),
                PermissionWrite = row.GetInt32(5),
                CreateTime = row.GetTime(6),
                UpdateTime = row.GetTime(7),
            },
            sql,
            parameters
        );
}
