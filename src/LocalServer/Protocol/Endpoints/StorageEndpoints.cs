/*
 * Reads, writes, deletes and lists storage objects for the signed-in player, and lists or deletes
 * their notifications. Batch checks the entries of a request as they are enumerated, and Page cuts
 * a listing into pages whose cursor is the place of the last object sent.
 */
using System.Globalization;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>Storage objects and stored notifications.</summary>
static class StorageEndpoints
{
    public static void Map(Routes routes, Backend backend)
    {
        var storage = backend.Storage;
        // An object that cannot be read comes back as null and is left out.
        routes.SignedIn(
            "POST /v2/storage",
            (request, account) =>
                new
                {
                    Objects = request
                        .Body<Batch>()
                        .Ids.Select(id => storage.Read(account.Id, id))
                        .OfType<StorageObject>(),
                }
        );
        // ToList runs the writes here, once. Left lazy, they would wait for the answer to be
        // serialized and repeat with each enumeration.
        routes.SignedIn(
            "PUT /v2/storage",
            (request, account) =>
                new { Acks = request.Body<Batch>().Writes.Select(write => storage.Write(account.Id, write)).ToList() }
        );
        routes.SignedIn(
            "PUT /v2/storage/delete",
            (request, account) =>
            {
                foreach (var id in request.Body<Batch>().Ids)
                    storage.Delete(account.Id, id);
            }
        );

        routes.SignedIn(
            "GET /v2/storage/{collection}/{owner?}",
            (request, account) =>
            {
                // An owner in the path wins over the user_id query.
                var owner = request.Route("owner") is { Length: > 0 } named ? named : request.Query("user_id");
                return Page(request, storage.List(account.Id, request.Route("collection"), owner));
            }
        );

        routes.SignedIn(
            "GET /v2/notification",
            (request, account) =>
            {
                var (notifications, cursor) = backend.Notifications.List(
                    account.Id,
                    request.Number("cacheable_cursor", 0),
                    request.PageSize
                );
                return new { notifications, CacheableCursor = cursor.ToString(CultureInfo.InvariantCulture) };
            }
        );
        routes.SignedIn(
            "DELETE /v2/notification",
            (request, account) => backend.Notifications.Delete(account.Id, request.QueryList("ids"))
        );
    }

    static object Page(Request request, IEnumerable<StorageObject> all)
    {
        // The filter and the sort must both compare ordinally, or pages could skip or repeat
        // objects. Without a cursor, every place sorts after it and the listing starts at the
        // beginning.
        var after = request.Query("cursor");
        var rest = all.Where(item => string.CompareOrdinal(PlaceOf(item), after) > 0)
            .OrderBy(PlaceOf, StringComparer.Ordinal)
            .ToList();
        var objects = rest.Take(request.PageSize).ToList();
        // Five objects at page size 2 leave 5, 3 and then 1, so the third page has no cursor. The
        // page size must be at least 1 for objects[^1] to exist.
        return new { objects, Cursor = rest.Count > objects.Count ? PlaceOf(objects[^1]) : null };

        // Several owners may have an object under the same key.
        static string PlaceOf(StorageObject item) => $"{item.Key} {item.UserId}";
    }

    sealed record Batch(StorageId?[]? ObjectIds = null, StorageWrite?[]? Objects = null)
    {
        internal IEnumerable<StorageId> Ids => Checked(ObjectIds).Distinct();

        /// <summary>
        /// Repeated writes are kept and run in the order sent, unlike repeated ids.
        /// </summary>
        internal IEnumerable<StorageWrite> Writes => Checked(Objects);

        /// <summary>
        /// A missing list counts as empty.
        /// </summary>
        static IEnumerable<T> Checked<T>(T?[]? items)
            where T : class => (items ?? []).Select(item => item ?? throw Refusal.Invalid("A storage entry is null."));
    }
}
