/*
 * Answers the storage calls of a stubbed Nakama client from a dictionary in memory. The
 * constructor routes the client's read, list, write and delete calls to the methods here, while
 * Put and Get let a test arrange and inspect the same objects without going through the client.
 * The flags are looked at while a call runs, so a test can switch failures and delays on and off
 * between calls.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

/// <summary>The server's storage, as far as the client library shows it.</summary>
public sealed class MemoryStorage
{
    /// <summary>
    /// Keeps the order in which keys were first stored, which is also the order of a listing.
    /// Overwriting a value leaves its key in place.
    /// </summary>
    readonly OrderedDictionary<(string Collection, string Key), string> objects = [];

    public MemoryStorage() =>
        Stub.For(Client)
            .Answer(
                "ReadStorageObjectsAsync",
                call =>
                    Page<IApiStorageObjects>(id =>
                        ((IApiReadStorageObjectId[])call[1]!).Any(wanted => id == (wanted.Collection, wanted.Key))
                    )
            )
            .Answer("ListUsersStorageObjectsAsync", List)
            .Answer("WriteStorageObjectsAsync", call => Write((IApiWriteStorageObject[])call[1]!))
            .Answer("DeleteStorageObjectsAsync", call => Delete((StorageObjectId[])call[1]!));

    public IClient Client { get; } = Stub.Of<IClient>();
    public bool ListingFails { get; set; }

    /// <summary>Writes and deletions do not get through.</summary>
    public bool IsUnreachable { get; set; }

    /// <summary>Writes are made, but nobody hears of it.</summary>
    public bool LosesAnswers { get; set; }

    /// <summary>Writes and deletions are made, and their answers take some frames.</summary>
    public bool AnswersLate { get; set; }
    public int Writes => Stub.For(Client).CallsTo("WriteStorageObjectsAsync").Count;

    public void Put(string collection, string key, string value) => objects[(collection, key)] = value;

    public string? Get(string collection, string key) => objects.GetValueOrDefault((collection, key));

    object List(object?[] call) =>
        ListingFails
            ? throw new HttpRequestException("The listing failed")
            : Page<IApiStorageObjectList>(id => Equals(id.Collection, call[1]));

    async Task<T> Page<T>(Func<(string Collection, string Key), bool> wanted)
        where T : class
    {
        // The objects are picked after this frame, so a Put made in the meantime is included in
        // the answer.
        await Wait.NextFrame();
        var found = objects
            .Where(stored => wanted(stored.Key))
            .Select(stored =>
                FeatureRig.Record<IApiStorageObject>(
                    new
                    {
                        stored.Key.Key,
                        stored.Value,
                        Version = VersionOf(stored.Value),
                        CreateTime = "2025-01-01T00:00:00Z",
                    }
                )
            );
        return FeatureRig.Record<T>(new { Objects = found.ToList() });
    }

    /// <summary>
    /// Equal values give equal versions within one run, but not across runs, because .NET seeds
    /// string hashes per process. An absent object has the version "*", so a write that carries "*"
    /// succeeds only while its key is unset.
    /// </summary>
    static string VersionOf(string? value) => value is null ? "*" : $"{value.GetHashCode(StringComparison.Ordinal)}";

    async Task<IApiStorageObjectAcks> Write(IApiWriteStorageObject[] writes)
    {
        RequireConnection();
        // Every version is checked before anything is stored, so one mismatch leaves the whole
        // batch unwritten. A write without a version is unconditional.
        if (writes.Any(write => write.Version is { } version && version != VersionOf(Get(write.Collection, write.Key))))
            throw new StorageVersionCheckFailed();

        foreach (var write in writes)
            Put(write.Collection, write.Key, write.Value);
        if (AnswersLate)
            await Wait.Seconds(0.5f);
        // The values are already stored here, so the caller sees a failure although Get returns
        // the new value.
        return LosesAnswers
            ? throw new NoAnswer()
            : FeatureRig.Record<IApiStorageObjectAcks>(new { Acks = Array.ConvertAll(writes, Acknowledge) });
    }

    async Task Delete(StorageObjectId[] ids)
    {
        RequireConnection();
        // One missing object refuses the whole batch before any is removed.
        if (ids.Any(id => Get(id.Collection, id.Key) is null))
            throw new StorageObjectEditFailed();

        foreach (var id in ids)
            objects.Remove((id.Collection, id.Key));
        if (AnswersLate)
            await Wait.Seconds(0.5f);
    }

    void RequireConnection()
    {
        if (IsUnreachable)
            throw new HttpRequestException("The server cannot be reached");
    }

    static IApiStorageObjectAck Acknowledge(IApiWriteStorageObject write) =>
        FeatureRig.Record<IApiStorageObjectAck>(new { write.Key, Version = VersionOf(write.Value) });
}
