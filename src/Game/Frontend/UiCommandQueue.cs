/*
 * Keeps UI commands in arrival order and lets a consumer reserve one before it is dealt with. Take
 * claims a command but leaves it in the list, Release gives the claim back, and Remove or Clear
 * takes commands out. The claim belongs to the whole queue, so a live claim on one id blocks the
 * other ids too.
 */
using Nakama;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Commands in order of arrival, of which one consumer at a time may claim one.</summary>
sealed class UiCommandQueue
{
    static readonly TimeSpan ClaimLifetime = TimeSpan.FromSeconds(5);

    readonly List<IApiNotification> commands = [];
    readonly Subject<Unit> changed = new();
    (string Id, DateTime Time)? claim;

    public IReadOnlyList<IApiNotification> Commands => commands;
    public IObservable<Unit> Updated => changed.DebounceFrames(1);

    public bool Holds(string id) => Find(id) is not null;

    public void Add(IApiNotification command)
    {
        commands.Add(command);
        changed.OnNext(Unit.Default);
    }

    public void Remove(string id)
    {
        if (Find(id) is not { } command)
            return;
        commands.Remove(command);
        changed.OnNext(Unit.Default);
        GameLogger.Info($"UI Command {command.Subject} - {id} completed!");
    }

    /// <summary>Empties the queue and gives the ids that it held.</summary>
    public List<string> Clear()
    {
        var ids = commands.ConvertAll(command => command.Id);
        commands.Clear();
        if (ids.Count > 0)
            changed.OnNext(Unit.Default);
        return ids;
    }

    public bool Take(string id)
    {
        // The claim lapses by age, so a consumer that fails to release it cannot block the queue
        // for good. Claimed at 10:00:00, it still refuses at exactly 10:00:05 and gives way after
        // that.
        if (claim is var (heldId, since) && Time.UtcNow - since <= ClaimLifetime)
        {
            GameLogger.Warning($"failed to take ui command as {heldId} is already taken");
            return false;
        }
        if (Find(id) is not { } command)
            return false;

        GameLogger.Info($"Taken {command.Subject} UICommand with id {id}");
        claim = (id, Time.UtcNow);
        return true;
    }

    public void Release(string id)
    {
        // A late release must not free a claim that another id has taken since.
        if (claim?.Id == id)
            claim = null;
    }

    IApiNotification? Find(string id) => commands.Find(command => command.Id == id);
}
