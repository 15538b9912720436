using System.Collections.Immutable;
using System.Diagnostics.CodeAnalysis;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Collects the notifications that carry match results, stored or live.</summary>
public sealed class PostMatchService : IPostMatchService, IDisposable
{
    public const int ForcedPostMatchCode = 4;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ServerChanges changes = null!;

    readonly CompositeDisposable disposables = [];

    // Oldest first. Live ones are added on the socket's thread.
    ImmutableList<IApiNotification> postMatchNotifications = [];

    // Asked every second, and mostly empty: that must cost nothing.
    IEnumerable<NotificationData> Results =>
        postMatchNotifications.IsEmpty ? [] : postMatchNotifications.Select(TryRead).OfType<NotificationData>();

    [Inject]
    void Initialise()
    {
        nakamaConnection
            .OfflineNotificationList.WhereNotNull()
            .Subscribe(stored => postMatchNotifications = [.. stored.Where(IsResult)])
            .AddTo(disposables);
        nakamaConnection
            .Notification.Where(IsResult)
            .Subscribe(live => ImmutableInterlocked.Update(ref postMatchNotifications, kept => kept.Add(live)))
            .AddTo(disposables);
    }

    public bool CheckForPostMatches([NotNullWhen(true)] out NotificationData? data)
    {
        data = Results.FirstOrDefault();
        return data is not null;
    }

    public NotificationData? ResultOf(string? matchId) => Results.FirstOrDefault(result => result.MatchId == matchId);

    public async Task ClearPostMatches()
    {
        var seen = postMatchNotifications;
        if (seen.IsEmpty)
            return;

        postMatchNotifications = [];
        try
        {
            // The next start shows whatever the server still keeps.
            await changes.UntilAnswered(async () =>
                await nakamaConnection.Client.DeleteNotificationsAsync(
                    await nakamaConnection.GetConnectedSession(),
                    seen.Select(notification => notification.Id)
                )
            );
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
        }
    }

    public void Dispose() => disposables.Dispose();

    static bool IsResult(IApiNotification notification) => notification.Code == ForcedPostMatchCode;

    // A stored notification comes back at every start, so a bad one must not stop the game from starting.
    static NotificationData? TryRead(IApiNotification notification)
    {
        try
        {
            return JsonConvert.DeserializeObject<NotificationData>(notification.Content ?? "");
        }
        catch (JsonException e)
        {
            GameLogger.Exception(e);
            return null;
        }
    }
}
