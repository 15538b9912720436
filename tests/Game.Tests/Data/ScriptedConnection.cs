/*
 * Imitates the game server for tests by a stubbed connection whose client works on a dictionary in
 * memory. Storage calls on the client are led to Read and Write, which first await Before and then
 * use Storage. A test gives Connection to the code it examines, and steers it through Connected,
 * Storage and Before or by replacing answers through Calls.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Data;

/// <summary>A connection whose state and storage a test sets by hand.</summary>
sealed class ScriptedConnection
{
    public ScriptedConnection()
    {
        var client = Stub.Of<IClient>();
        Calls
            .Answer(nameof(Connection.Connected), _ => Connected)
            .Answer(nameof(Connection.Client), _ => client)
            .Answer(nameof(Connection.GetSession), _ => Stub.Of<ISession>())
            .Answer(nameof(Connection.GetConnectedSession), _ => Task.FromResult(Stub.Of<ISession>()));
        // Only the first object of a request is handled, so code under test has to read or write
        // one key at a time.
        Stub.For(client)
            .Answer(nameof(client.ReadStorageObjectsAsync), args => Read(((IApiReadStorageObjectId[])args[1]!)[0].Key))
            .Answer(nameof(client.WriteStorageObjectsAsync), args => Write(((IApiWriteStorageObject[])args[1]!)[0]));
    }

    public INakamaConnection Connection { get; } = Stub.Of<INakamaConnection>();
    public Stub Calls => Stub.For(Connection);
    public ReactiveProperty<bool> Connected { get; } = new();
    public Dictionary<string, (string Value, string Version)> Storage { get; } = [];

    /// <summary>Awaited before each read or write of a key, to delay or fail it.</summary>
    public Func<string, Task> Before { get; set; } = _ => Task.CompletedTask;

    /// <summary>An object of one of the client library's interfaces, with the properties of another object.</summary>
    public static T Like<T>(object values)
        where T : class
    {
        var record = Stub.Of<T>();
        // Properties are matched by name, so the names in the anonymous object must be those of
        // the interface. Values are fetched when the stub is asked.
        foreach (var property in values.GetType().GetProperties())
            Stub.For(record).Answer(property.Name, _ => property.GetValue(values));
        return record;
    }

    async Task<IApiStorageObjects> Read(string key)
    {
        await Before(key);
        // A key that is not stored gives an empty list and no error.
        IApiStorageObject[] found = Storage.TryGetValue(key, out var stored)
            ? [Like<IApiStorageObject>(new { stored.Value, stored.Version })]
            : [];
        return Like<IApiStorageObjects>(new { Objects = found });
    }

    async Task<IApiStorageObjectAcks> Write(IApiWriteStorageObject write)
    {
        // Keeps a write from finishing in the frame that began it, even when Before returns at
        // once.
        await Wait.NextFrame();
        await Before(write.Key);
        // A write must name the version now stored, or "*" when the key is absent, where the
        // default tuple has a null version. If "v7" is stored, only "v7" passes. The check follows
        // Before, so whatever was stored during a delay counts.
        if (write.Version != (Storage.GetValueOrDefault(write.Key).Version ?? "*"))
            throw new ApiResponseException(400, "Storage write rejected - version check failed.", 3);

        // Each write gets a fresh version, which makes earlier ones stale; the acknowledgement
        // hands it to the writer for its next attempt.
        var stored = Storage[write.Key] = (write.Value, Version: Guid.NewGuid().ToString());
        return Like<IApiStorageObjectAcks>(new { Acks = new[] { Like<IApiStorageObjectAck>(new { stored.Version }) } });
    }
}
