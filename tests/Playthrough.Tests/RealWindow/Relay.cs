/*
 * Runs a small web server on a loopback port that forwards HTTP requests and web sockets to the
 * game server. Each message is named by a subject, waits at the barriers that match it, and is
 * then noted. The test sets holds, reads what has passed and resets between runs while requests
 * are carried on other threads, so the shared queues are concurrent. Requests for a training game
 * are also given a fixed seed on the way.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using QuillmoorGames.Velk.LocalServer.Protocol;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

enum Way
{
    Out,
    Back,
}

/// <summary>A request, an answer or a socket message. The subject is a path, or "op N" for the data of a match.</summary>
sealed record Message(Way Way, string Subject, string Text);

/// <summary>Stands between a window and its server: it notes what passes, and can hold the traffic at a chosen message.</summary>
sealed class Relay : IDisposable
{
    readonly int serverPort;
    readonly WebApplication application;
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
    readonly ConcurrentQueue<Message> passed = new();
    readonly ConcurrentQueue<Barrier> barriers = new();

    public Relay(int serverPort)
    {
        this.serverPort = serverPort;
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        application = builder.Build();
        application.UseWebSockets();
        application.Run(context => context.WebSockets.IsWebSocketRequest ? CarrySocket(context) : Carry(context));
        // Blocks until the server listens, since Port reads the address that was bound in place of
        // 0. Task.Run keeps the start off the caller's synchronization context, where waiting for
        // it could deadlock.
        Task.Run(() => application.StartAsync()).Wait();
    }

    public int Port => new Uri(application.Urls.Single()).Port;

    public List<string> Passed(Way way, string subject) =>
        [.. passed.Where(message => Matches(message, way, subject)).Select(message => message.Text)];

    /// <summary>Holds such messages, and whatever follows on their connection. Half of a held HTTP answer gets through.</summary>
    public Barrier Hold(Way way, string subject)
    {
        var barrier = new Barrier(message => Matches(message, way, subject));
        barriers.Enqueue(barrier);
        return barrier;
    }

    /// <summary>Drops what is held, and forgets what has passed.</summary>
    public void Reset()
    {
        // Dropping cancels the wait, so a held message is neither noted nor sent on.
        while (barriers.TryDequeue(out var barrier))
            barrier.Drop();
        passed.Clear();
    }

    public void Dispose()
    {
        Reset();
        http.Dispose();
        ((IDisposable)application).Dispose();
    }

    static bool Matches(Message message, Way way, string subject) =>
        message.Way == way && message.Subject.EndsWith(subject, StringComparison.Ordinal);

    /// <summary>Has a match against the computer dealt as it is in a game without a window.</summary>
    static string Seeded(string body)
    {
        // The body is a JSON string that itself holds JSON, so it is unwrapped twice here and
        // wrapped twice on return.
        var request = JsonNode.Parse(Json.Read<string>(body))!;
        request["forced_seed"] = new GameSetup().Seed;
        return Json.Write(request.ToJsonString());
    }

    static Message ReadFrame(Way way, string text)
    {
        var frame = JsonNode.Parse(text)!.AsObject();
        // Match data is decoded from base64 and named by its op code. Another frame is named by
        // its first filled member besides cid: {"cid":"1","ping":{}} becomes "ping".
        return (frame["match_data"] ?? frame["match_data_send"]) is { } data
            ? new(way, $"op {data["op_code"]}", Encoding.UTF8.GetString(Convert.FromBase64String($"{data["data"]}")))
            : new(way, frame.FirstOrDefault(member => member is { Key: not "cid", Value: not null }).Key ?? "", text);
    }

    async Task Pass(Message message)
    {
        // Noting comes after the barriers, so Passed does not list a message that is still held;
        // the test learns of that one through IsReached.
        foreach (var barrier in barriers)
            await barrier.Pass(message);
        passed.Enqueue(message);
    }

    async Task Carry(HttpContext context)
    {
        var (asked, answer) = (context.Request, context.Response);
        var path = asked.Path.Value!;
        var body = await new StreamReader(asked.Body).ReadToEndAsync();
        await Pass(new(Way.Out, path, body));

        using var request = new HttpRequestMessage(new(asked.Method), Address("http", asked));
        request.Content = new StringContent(path.EndsWith("/play_training_game") ? Seeded(body) : body);
        // Content headers are refused by this collection; StringContent sets its own, with a
        // length that fits the seeded body.
        foreach (var (name, values) in asked.Headers)
            request.Headers.TryAddWithoutValidation(name, values.ToString());
        request.Headers.TransferEncodingChunked = false;
        using var response = await http.SendAsync(request);
        var bytes = await response.Content.ReadAsByteArrayAsync();

        (answer.StatusCode, answer.ContentLength) = ((int)response.StatusCode, bytes.Length);
        answer.ContentType = response.Content.Headers.ContentType?.ToString();
        answer.Headers.ETag = response.Headers.ETag?.ToString();
        // Half goes out before the hold while the full length is already declared, so a client cut
        // off here has 50 bytes of a promised 101.
        await answer.Body.WriteAsync(bytes.AsMemory(..(bytes.Length / 2)));
        await Pass(new(Way.Back, path, answer.ContentType == "image/png" ? "" : Encoding.UTF8.GetString(bytes)));
        await answer.Body.WriteAsync(bytes.AsMemory((bytes.Length / 2)..));
    }

    async Task CarrySocket(HttpContext context)
    {
        using var server = new ClientWebSocket { Options = { Proxy = null } };
        await server.ConnectAsync(Address("ws", context.Request), CancellationToken.None);
        using var client = await context.WebSockets.AcceptWebSocketAsync();
        // When one direction ends, both sockets are disposed, which ends the other pump.
        await Task.WhenAny(Pump(client, server, Way.Out), Pump(server, client, Way.Back));
    }

    async Task Pump(WebSocket from, WebSocket to, Way way)
    {
        try
        {
            while (true)
            {
                using var reader = new StreamReader(WebSocketStream.CreateReadableMessageStream(from));
                // An empty read, as a close gives, ends the pump.
                if (await reader.ReadToEndAsync() is not [_, ..] text)
                    return;

                // Messages go one at a time, so a held one keeps back those behind it in this
                // direction.
                await Pass(ReadFrame(way, text));
                await to.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default);
            }
        }
        catch (Exception e)
            when (e is WebSocketException or IOException or OperationCanceledException or ObjectDisposedException)
        {
            // One end was killed.
        }
    }

    Uri Address(string scheme, HttpRequest asked) =>
        new($"{scheme}://{IPAddress.Loopback}:{serverPort}{asked.Path}{asked.QueryString}");

    public sealed class Barrier(Func<Message, bool> stops)
    {
        /// <summary>
        /// Lift and Drop are called from the test; the waiting requests resume on the thread pool,
        /// not inside that call.
        /// </summary>
        readonly TaskCompletionSource lifted = new(TaskCreationOptions.RunContinuationsAsynchronously);
        volatile bool isReached;

        public bool IsReached => isReached;

        /// <summary>
        /// A Drop after this changes nothing, as the first outcome stands. A lifted barrier stays
        /// in the queue and lets later matches through at once.
        /// </summary>
        public void Lift() => lifted.TrySetResult();

        public void Drop() => lifted.TrySetCanceled();

        public Task Pass(Message message)
        {
            if (!stops(message))
                return Task.CompletedTask;

            isReached = true;
            return lifted.Task;
        }
    }
}
