/*
 * Gives tests a player who acts on the server through the client library, and helpers that pick
 * replies apart. TestPlayer holds one client and its session and turns each reply into JSON nodes
 * or plain values. Call parses the payload of a procedure, CallFor goes on to unwrap one update
 * from it, and the Replies extensions walk such nodes by path. ShouldBeRefused is the counterpart
 * for requests that must fail.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.LocalServer.Tests;

/// <summary>A signed-in player who speaks to the server through the client library.</summary>
public sealed class TestPlayer(Client client, ISession session)
{
    public Client Client { get; } = client;

    public ISession Session { get; } = session;

    public string Id => Session.UserId;

    /// <param name="received">Reads every message as it comes off the wire.</param>
    public async Task<ISocket> Connect(Action<string>? received = null)
    {
        // The handler is attached before the socket connects, so that the first messages are
        // passed on too.
        var wire = new WebSocketStdlibAdapter();
        wire.Received += message => received?.Invoke(Encoding.UTF8.GetString(message));
        var socket = Socket.From(Client, wire);
        await socket.ConnectAsync(Session, appearOnline: true);
        return socket;
    }

    /// <summary>Calls a procedure. The payload's member names go on the wire as they are written.</summary>
    public async Task<JsonNode> Call(string procedure, object? payload = null) =>
        JsonNode.Parse(
            (
                await Client.RpcAsync(Session, procedure, payload is null ? "" : JsonSerializer.Serialize(payload))
            ).Payload
        )!;

    /// <summary>Calls a procedure, and gives the payload of one update of its envelope.</summary>
    public async Task<JsonNode> CallFor(string eventType, string procedure, object? payload = null) =>
        (await Call(procedure, payload)).Update(eventType);

    /// <summary>
    /// Gives null when the server returns no object, and throws if it returns more than one.
    /// Without an owner, the request carries no user id.
    /// </summary>
    public async Task<JsonNode?> Read(string collection, string key, string? owner = null) =>
        (
            await Client.ReadStorageObjectsAsync(
                Session,
                [
                    new StorageObjectId
                    {
                        Collection = collection,
                        Key = key,
                        UserId = owner,
                    },
                ]
            )
        ).Objects.SingleOrDefault()
            is { } found
            ? JsonNode.Parse(found.Value)
            : null;

    /// <summary>
    /// Writes one object and gives the version from its acknowledgement, which can be passed as the
    /// version of the next write. A null version sends no version to check.
    /// </summary>
    public async Task<string> Write(
        string collection,
        string key,
        string value,
        string? version = null,
        bool isPublic = false
    ) => (
            await Client.WriteStorageObjectsAsync(
                Session,
                [
                    new WriteStorageObject
                    {
                        Collection = collection,
                        Key = key,
                        Value = value,
                        Version = version,
                        PermissionRead = isPublic ? StorageObject.Everyone : StorageObject.Owner,
                    },
                ]
            )
        ).Acks.Single().Version;

    public async Task<JsonNode> Wallet() => JsonNode.Parse((await Client.GetAccountAsync(Session)).Wallet)!;

    /// <summary>
    /// A currency that the wallet lacks counts as 0.
    /// </summary>
    public async Task<int> Balance(string currency) => (int?)(await Wallet())[currency] ?? 0;

    /// <summary>The contents of the stored notifications with this subject, oldest first.</summary>
    public async Task<List<JsonNode>> Notified(string subject) =>
        [
            .. (await Client.ListNotificationsAsync(Session, 100))
                .Notifications.Where(note => note.Subject == subject)
                .Select(note => JsonNode.Parse(note.Content)!),
        ];
}

/// <summary>Short ways to look into replies.</summary>
public static class Replies
{
    /// <summary>
    /// Follows a path of member names and array positions parted by slashes: "updates/0/payload"
    /// takes the member "updates", its first element, then that element's "payload". A missing
    /// member or a JSON null on the way throws with the whole path and node, so a failing test
    /// shows what it was given. A name that itself contains a slash cannot be reached.
    /// </summary>
    public static JsonNode At(this JsonNode? node, string path) =>
        path.Split('/')
            .Aggregate(
                node!,
                (parent, step) =>
                    (parent is JsonArray ? parent[int.Parse(step)] : parent[step])
                    ?? throw new KeyNotFoundException($"No {path} in {node}")
            );

    public static int Int(this JsonNode? node, string path) => (int)node.At(path);

    public static string Text(this JsonNode? node, string path) => (string)node.At(path)!;

    /// <summary>
    /// Yields the elements of an array, or the member values of an object without their names; any
    /// other node throws.
    /// </summary>
    public static IEnumerable<JsonNode> Each(this JsonNode node) =>
        node is JsonArray items ? items! : node.AsObject().Select(member => member.Value!);

    /// <summary>
    /// The payload of an update is a text that itself holds JSON, hence the second parse. Single
    /// makes the test fail when the envelope has no update of this type, or more than one.
    /// </summary>
    public static JsonNode Update(this JsonNode envelope, string eventType) =>
        JsonNode.Parse(
            envelope.At("updates").Each().Single(update => update.Text("event_type") == eventType).Text("payload")
        )!;

    /// <summary>
    /// Awaits a request that is already under way. It fails the test if the request succeeds, if it
    /// ends in another kind of exception, or if the status lies outside 400 to 499, so a server
    /// error does not pass for a refusal.
    /// </summary>
    public static async Task ShouldBeRefused(this Task request, string message)
    {
        var refusal = await Assert.ThrowsAsync<ApiResponseException>(() => request);
        Assert.InRange(refusal.StatusCode, 400, 499);
        Assert.Contains(message, refusal.Message);
    }
}
