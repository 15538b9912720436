using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game;

/// <summary>Hands every <see cref="ServerResponse"/> to the services whose state the server can change.</summary>
public interface IServerResponseService
{
    void ProcessServerResponse(string response);

    void ProcessServerResponse(string response, out JObject? additionalData);

    /// <summary>Parses an envelope without dispatching it.</summary>
    ServerResponse? GetServerResponse(string response);

    void ProcessServerResponse(ServerResponse? response);

    /// <summary>Introduces this service to every handler.</summary>
    void Register();
}

/// <summary>A service that applies the updates of its own event types.</summary>
public interface IServerResponseHandler
{
    /// <summary>Called once at start; the handler passes its own procedure replies through the service.</summary>
    void RegisterResponseService(IServerResponseService service);

    void ProcessServerResponse(ServerResponse response);

    /// <summary>Reads from the server what its updates would have told, after one may have been lost.</summary>
    Task Reread();
}
