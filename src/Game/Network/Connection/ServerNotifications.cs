/*
 * Reads the player's stored notifications in full on each connect and publishes them as one list,
 * while sorting the stream states that arrive over the socket. Notifications that arrive live are
 * only logged; they join the stored list at the next read. Stream states labelled "account" make
 * the account update, and the others are passed on to subscribers.
 */
using Nakama;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>What the server tells the player unasked. Whatever was stored meanwhile is read on every connect.</summary>
sealed class ServerNotifications(PlayerSession session, RealtimeSocket socket, PlayerAccount account) : IDisposable
{
    const int PageSize = 100;

    /// <summary>
    /// Null until the first read has finished, so an empty list means that nothing was stored.
    /// </summary>
    readonly BehaviorSubject<IReadOnlyList<IApiNotification>?> stored = new(null);
    readonly BehaviorSubject<IStreamState?> streamState = new(null);
    readonly CompositeDisposable disposables = [];

    public IObservable<IReadOnlyList<IApiNotification>?> Stored => stored;
    public IObservable<IStreamState?> StreamState => streamState;

    /// <summary>
    /// The published list keeps the deleted entry until the next connect reads it anew.
    /// </summary>
    public async Task Delete(IApiNotification notification)
    {
        await MainThread.Switch();
        await session.Client.DeleteNotificationsAsync(await session.GetConnected(), [notification.Id]);
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise()
    {
        socket.Connected.Where(connected => connected).Subscribe(_ => ReadStored().Forget()).AddTo(disposables);
        socket.Notifications.Subscribe(Log).AddTo(disposables);
        socket.StreamStates.Subscribe(OnStreamState).AddTo(disposables);
    }

    async Task ReadStored()
    {
        await MainThread.Switch();
        var read = new List<IApiNotification>();
        var page = await session.Client.ListNotificationsAsync(session.Required, PageSize);
        // Only an empty page ends the loop: 150 entries take three requests, for 100, 50 and none.
        while (page.Notifications.Any())
        {
            read.AddRange(page.Notifications);
            page = await session.Client.ListNotificationsAsync(session.Required, PageSize, page.CacheableCursor);
        }

        // Published only when complete. If a page fails, subscribers keep the previous list.
        stored.OnNext(read);
        GameLogger.Info($"Updated notification list with {read.Count} entries");
    }

    void OnStreamState(IStreamState state)
    {
        GameLogger.Info($"Received Stream with mode '{state.Stream.Mode}' & label '{state.Stream.Label}'");
        if (state.Stream.Label == "account")
            account.Update().Forget();
        else
            streamState.OnNext(state);
    }

    static void Log(IApiNotification received) =>
        GameLogger.Info(
            $"Received notification with code '{received.Code}' and subject '{received.Subject}' and content {received.Content}"
        );
}
