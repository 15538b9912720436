/*
 * Sorts incoming notifications into a normal and an immediate queue and deletes the finished ones
 * from the server. Initialise subscribes to the hide flag, the stored backlog and the live stream,
 * and Listen moves their handling to the main thread. Consumers watch a queue, take a command and
 * complete it, which removes it locally at once and sends the delete afterwards. Completed ids are
 * remembered, so a repeated delivery is not queued again.
 */
using System.Globalization;
using Games.Quillmoor.Config;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Queues live and stored reward notifications, and deletes those that are shown, stale or surplus on the server.</summary>
public sealed class UiCommandService : IUiCommandService, IDisposable
{
    const int UiCommandCode = 1;
    const int MaxMissedCount = 5;
    static readonly TimeSpan MaxMissedAge = TimeSpan.FromDays(1);

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ServerChanges changes = null!;

    readonly ReactiveProperty<UiCommandProcessReason> processReasons = new();
    readonly UiCommandQueue normal = new();
    readonly UiCommandQueue immediate = new();
    /// <summary>
    /// A list and not a set: QueueFor uses up one entry per matching command, so an id added twice
    /// lets two commands through to the immediate queue.
    /// </summary>
    readonly List<string> bypassedTransactions = [];
    /// <summary>
    /// Checked by IsNewCommand. It covers the time in which a command has left its queue but the
    /// server may still hold it and send it again.
    /// </summary>
    readonly HashSet<string> completed = [];
    readonly CompositeDisposable disposables = [];
    /// <summary>
    /// False until the first value reaches SetHidden, so commands that come before that are queued.
    /// </summary>
    bool hideCommands;

    public IObservable<bool> ShouldProcessCommands =>
        processReasons.Select(reasons => reasons != UiCommandProcessReason.None);
    public IReadOnlyList<IApiNotification> UICommandQueue => normal.Commands;
    public IReadOnlyList<IApiNotification> ImmediateUiCommandQueue => immediate.Commands;
    public IObservable<Unit> OnQueueUpdated => normal.Updated;
    public IObservable<Unit> OnImmediateQueueUpdated => immediate.Updated;

    public Task CompleteUICommand(string id, string? subjectToDelete = null) => Complete(normal, id, subjectToDelete);

    public Task CompleteImmediateUICommand(string id, string? subjectToDelete = null) =>
        Complete(immediate, id, subjectToDelete);

    public void AllowUICommandsProcess(UiCommandProcessReason reason, bool allow)
    {
        GameLogger.InfoFormat("UiCommandService::AllowUICommandsProcess({0}, {1})", reason, allow);
        // Reasons are combined as bit flags. If two reasons are allowed and one is withdrawn, the
        // other bit stays set and ShouldProcessCommands remains true.
        processReasons.Value = allow ? processReasons.Value | reason : processReasons.Value & ~reason;
    }

    public bool TakeUICommand(string id) => normal.Take(id);

    public bool TakeImmediateUICommand(string id) => immediate.Take(id);

    public void ReturnUICommand(string id) => normal.Release(id);

    /// <summary>
    /// Must be called before the command arrives, because the queue is chosen once, on arrival.
    /// </summary>
    public void AddUiCommandBypass(string id) => bypassedTransactions.Add(id);

    public void Dispose() => disposables.Dispose();

    /// <summary>
    /// A time without an offset is read as UTC. One that cannot be parsed counts as not recent, so
    /// OnBacklog deletes the command, while a time slightly ahead of the local clock gives a
    /// negative age and passes.
    /// </summary>
    static bool IsRecent(IApiNotification command) =>
        DateTimeOffset.TryParse(
            command.CreateTime,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal,
            out var created
        )
        && Time.UtcNow - created.UtcDateTime <= MaxMissedAge;

    [Inject]
    void Initialise(IConfigService configService)
    {
        // Hiding needs a live connection as well as the config value, so losing the connection
        // turns it off again.
        var hidden = nakamaConnection.Connected.CombineLatest(
            configService.GetConfig<bool>("/hide_ui_commands"),
            (connected, hide) => connected && hide
        );
        Listen(hidden.DistinctUntilChanged(), SetHidden);
        Listen(nakamaConnection.OfflineNotificationList.WhereNotNull(), OnBacklog);
        Listen(nakamaConnection.Notification, OnLiveNotification);
    }

    // The connection publishes on the socket's thread, and the queues belong to the main one.
    void Listen<T>(IObservable<T> stream, Action<T> handle) =>
        stream.Subscribe(value => MainThread.Run(() => handle(value))).AddTo(disposables);

    bool IsNewCommand(IApiNotification notification) =>
        notification.Code == UiCommandCode
        && !completed.Contains(notification.Id)
        && !normal.Holds(notification.Id)
        && !immediate.Holds(notification.Id);

    /// <summary>
    /// Empties the normal queue only. Immediate commands that are already waiting stay, though new
    /// arrivals are deleted while the flag is set.
    /// </summary>
    void SetHidden(bool hide)
    {
        hideCommands = hide;
        if (hide)
            DeleteOnServer(normal.Clear()).Forget(GameLogger.Exception);
    }

    void OnBacklog(IReadOnlyList<IApiNotification> stored)
    {
        List<string> unwanted = [];
        // The times are compared as text, which gives the right order only while the server writes
        // them in one sortable format.
        var newestFirst = stored
            .Where(IsNewCommand)
            .OrderByDescending(command => command.CreateTime, StringComparer.Ordinal);
        foreach (var (position, command) in newestFirst.Index())
        {
            // Position counts from the newest. Of seven new commands from the last hour, positions
            // 0 to 4 are queued, newest first, and 5 and 6 are deleted. Stored commands go to the
            // normal queue without a look at the bypasses.
            if (position < MaxMissedCount && IsRecent(command) && !hideCommands)
                normal.Add(command);
            else
                unwanted.Add(command.Id);
        }
        DeleteOnServer(unwanted).Forget();
    }

    void OnLiveNotification(IApiNotification notification)
    {
        if (!IsNewCommand(notification))
            return;

        if (hideCommands)
            DeleteOnServer([notification.Id]).Forget();
        else
            QueueFor(notification)?.Add(notification);
    }

    /// <summary>Null for a command whose content cannot be read.</summary>
    UiCommandQueue? QueueFor(IApiNotification command)
    {
        try
        {
            var transaction = JsonConvert.DeserializeObject<CommandOrigin>(command.Content ?? "")?.TransactionId;
            // Remove both tests for the bypass and uses it up. A command that names no transaction
            // goes to the normal queue.
            return transaction is not null && bypassedTransactions.Remove(transaction) ? immediate : normal;
        }
        catch (JsonException exception)
        {
            GameLogger.Exception(new Exception($"Dropped unreadable UI command {command.Id}", exception));
            return null;
        }
    }

    /// <summary>The player has seen it and goes on, however long the server takes to hear of that.</summary>
    Task Complete(UiCommandQueue queue, string id, string? subjectToDelete)
    {
        // Built in full before anything is removed, since the query reads the same list that
        // Remove changes. The given id comes first, even if the queue no longer holds it, so it is
        // still deleted on the server. Other commands join it only when a subject is given and
        // equals theirs.
        List<string> seen =
        [
            id,
            .. queue
                .Commands.Where(command => !string.IsNullOrEmpty(subjectToDelete) && command.Subject == subjectToDelete)
                .Select(command => command.Id)
                .Where(other => other != id),
        ];
        queue.Release(id);
        seen.ForEach(queue.Remove);
        completed.UnionWith(seen);
        // Not awaited: the returned task is already complete, and a failed delete shows up only in
        // the log.
        changes
            .UntilAnswered(() => DeleteOnServer(seen))
            .Forget(failure => GameLogger.Exception(new Exception($"Failed to CompleteUICommand({id})", failure)));
        return Task.CompletedTask;
    }

    async Task DeleteOnServer(List<string> ids)
    {
        if (ids.Count == 0)
            return;
        // Callers may be on another thread, so the switch comes before the connection is used.
        await MainThread.Switch();
        var session = await nakamaConnection.GetConnectedSession();
        await nakamaConnection.Client.DeleteNotificationsAsync(session, ids);
    }
}
