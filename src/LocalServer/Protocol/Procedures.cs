namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>The procedures that a client calls by name, over HTTP or the socket. A handler gets the caller's user id, and its result is written as JSON.</summary>
public sealed class Procedures(Notifications notifications)
{
    readonly Dictionary<string, Func<string, string, object?>> handlers = [];

    /// <summary>Adds a procedure that reads no payload.</summary>
    public void Add(string name, Func<string, object?> handle) => handlers.Add(name, (userId, _) => handle(userId));

    public void Add<TRequest>(string name, Func<string, TRequest, object?> handle) =>
        handlers.Add(
            name,
            (userId, payload) => handle(userId, Json.ReadRequest<TRequest>(payload is "" ? "{}" : payload))
        );

    /// <summary>Puts a step in front of a procedure, which answers in its place or calls on to it.</summary>
    public void Intercept(string name, Func<Func<object?>, object?> answer)
    {
        var handle = handlers[name];
        handlers[name] = (userId, payload) => answer(() => handle(userId, payload));
    }

    /// <summary>Answers a call, and tells the player's other devices what it has changed.</summary>
    public ProcedureMessage Call(string userId, string session, ProcedureMessage call)
    {
        if (!handlers.TryGetValue(call.Id, out var handle))
            throw Refusal.NotFound("RPC function not found");

        var answer = handle(userId, call.Payload ?? "");
        if (answer is Envelope { Changes: [_, ..] changes })
            notifications.SendUpdates(userId, changes, exceptSession: session);
        return new(call.Id, Json.Write(answer));
    }
}

/// <summary>A procedure call or its reply; the payload is JSON inside a string.</summary>
public sealed record ProcedureMessage(string Id, string? Payload = null);
