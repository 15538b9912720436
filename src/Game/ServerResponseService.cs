using Nakama;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game;

/// <summary>Dispatches envelopes from procedure replies and from notifications, live or kept while offline.</summary>
public sealed class ServerResponseService : IServerResponseService, IDisposable
{
    /// <summary>The code of the notifications that carry an envelope.</summary>
    public const int ServerResponseCode = 3;

    readonly INakamaConnection connection;
    readonly IReadOnlyList<IServerResponseHandler> handlers;
    readonly ServerChanges changes;
    readonly CompositeDisposable subscriptions = [];

    public ServerResponseService(
        INakamaConnection connection,
        IReadOnlyList<IServerResponseHandler> handlers,
        ServerChanges changes
    )
    {
        this.connection = connection;
        this.handlers = handlers;
        this.changes = changes;
        connection
            .Notification.Merge(connection.OfflineNotificationList.SelectMany(list => list ?? []))
            .Where(notification => notification?.Code == ServerResponseCode)
            .Subscribe(ProcessNotification)
            .AddTo(subscriptions);

        // Most envelopes are not kept for a client that is away, and every feature loads by itself on the first connect.
        connection
            .Connected.Where(connected => connected)
            .Skip(1)
            .ObserveOnMainThread()
            .Subscribe(_ => changes.Reread().Forget())
            .AddTo(subscriptions);
    }

    public void ProcessServerResponse(string response) => ProcessServerResponse(GetServerResponse(response));

    public void ProcessServerResponse(string response, out JObject? additionalData)
    {
        var envelope = GetServerResponse(response);
        additionalData = envelope?.AdditionalData;
        ProcessServerResponse(envelope);
    }

    public ServerResponse? GetServerResponse(string response) =>
        JsonConvert.DeserializeObject<ServerResponse>(response);

    public void ProcessServerResponse(ServerResponse? response)
    {
        if (response?.Updates is null)
            return;

        foreach (var handler in handlers)
            handler.ProcessServerResponse(response);
    }

    public void Register()
    {
        changes.Features = handlers;
        foreach (var handler in handlers)
            handler.RegisterResponseService(this);
    }

    public void Dispose() => subscriptions.Dispose();

    // A notification that cannot be applied stays on the server, but must not hold up those behind it.
    void ProcessNotification(IApiNotification notification)
    {
        try
        {
            ProcessServerResponse(notification.Content);
            connection.DeleteNotifications(notification).Forget();
        }
        catch (Exception exception)
        {
            GameLogger.Exception(exception);
        }
    }
}
