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
    readonly Subject<Unit> changed = new();

    // Oldest first. Live ones are added on the socket's thread.
    ImmutableList<IApiNotification> postMatchNotifications = [];

    /// <summary>Those that the player has seen. The server may still keep them.</summary>
    ImmutableHashSet<string> seen = [];

    public IObservable<NotificationData?> Waiting =>
        changed.StartWith(Unit.Default).Select(_ => Results.FirstOrDefault());

    IEnumerable<NotificationData> Results => postMatchNotifications.Select(TryRead).OfType<NotificationData>();

    [Inject]
    void Initialise()
    {
        nakamaConnection
            .OfflineNotificationList.WhereNotNull()
            .Subscribe(stored =>
                // A live one may have come while the list was on its way.
                Update(kept => [.. stored.Where(IsResult).UnionBy(kept, result => result.Id).Where(IsUnseen)])
            )
            .AddTo(disposables);
        nakamaConnection
            .Notification.Where(IsResult)
            .Subscribe(live => Update(kept => kept.Add(live)))
            .AddTo(disposables);
    }

    public bool CheckForPostMatches([NotNullWhen(true)] out NotificationData? data)
    {
        data = Results.FirstOrDefault();
        return data is not null;
    }

    public NotificationData? ResultOf(string? matchId) => Results.FirstOrDefault(result => result.MatchId == matchId);

    public async Task ClearPostMatches(string? matchId)
    {
        string[] cleared =
        [
            .. postMatchNotifications
                .Where(notification => TryRead(notification) is not { } result || result.MatchId == matchId)
                .Select(notification => notification.Id),
        ];
        if (cleared is [])
            return;

        seen = seen.Union(cleared);
        Update(kept => kept.RemoveAll(result => !IsUnseen(result)));
        try
        {
            // The next start shows whatever the server still keeps.
            await changes.UntilAnswered(async () =>
                await nakamaConnection.Client.DeleteNotificationsAsync(
                    await nakamaConnection.GetConnectedSession(),
                    cleared
                )
            );
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
        }
    }

    public void Dispose() => disposables.Dispose();

    void Update(Func<ImmutableList<IApiNotification>, ImmutableList<IApiNotification>> change)
    {
        ImmutableInterlocked.Update(ref postMatchNotifications, change);
        changed.OnNext(Unit.Default);
    }

    bool IsUnseen(IApiNotification result) => !seen.Contains(result.Id);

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
