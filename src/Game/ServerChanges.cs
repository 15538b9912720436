using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game;

/// <summary>
/// Makes each change on the server once, over a line that may lose the answer, and in the order in which the player made
/// them. After a lost answer, all that the server holds for the player is read again, and only then is anyone told what
/// happened.
/// </summary>
/// <remarks>
/// A change is sent once the one before it was answered, so none may wait for another within itself. Most can be sent
/// again until they are answered, since the server makes them only once. For one that it would make twice, the caller says
/// how to see in what the server holds whether it was made.
/// </remarks>
public sealed class ServerChanges(IErrorService errorService) : IDisposable
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    /// <summary>Shorter than a screen may take to load, since some load only after a change.</summary>
    static readonly TimeSpan PlayersPatience = TimeSpan.FromSeconds(20);

    readonly CancellationTokenSource lifetime = new();
    readonly Dictionary<string, Task> awaited = [];
    Task latest = Task.CompletedTask;
    Task reading = Task.CompletedTask;
    Task? nextReading;

    /// <summary>Handed over once they have been made, since they make their changes here.</summary>
    public IReadOnlyList<IServerResponseHandler> Features { private get; set; } = [];

    /// <summary>Makes a change that the player waits for. It goes on if the wait becomes too long.</summary>
    /// <param name="name">Names the change: asked for again while it is open, it is still the same one. Null for a choice, of
    /// which the last one counts.</param>
    /// <param name="send">Sends it.</param>
    /// <param name="isMade">Whether it shows in what was last read, for a change that the server would make twice.</param>
    public Task Make(string? name, Func<Task> send, Func<bool>? isMade = null) =>
        Await(name, () => Confirm(send, isMade));

    /// <summary>Has the player wait for a change of which something shows already, such as its price.</summary>
    /// <param name="name">As for <see cref="Make"/>.</param>
    /// <param name="confirm">Begins the change, and leads to <see cref="Confirm"/>.</param>
    public async Task Await(string? name, Func<Task> confirm)
    {
        if (awaited.GetValueOrDefault(name ?? "") is not { IsCompleted: false } change)
        {
            change = confirm();
            if (name is not null)
                awaited[name] = change;
        }

        try
        {
            await WaitFor(change);
        }
        catch (NoAnswerYet)
        {
            FinishAlone(change).Forget(failure => errorService.ReportException(failure));
            throw;
        }

        try
        {
            await change;
        }
        catch (Exception refusal) when (!refusal.IsOffline())
        {
            // What the player chose from may be out of date: the account can be in use on another device.
            Reread().Forget();
            throw;
        }
    }

    /// <summary>Makes a change that the screen shows already, however long it takes.</summary>
    public Task Confirm(Func<Task> send, Func<bool>? isMade = null) => latest = SendAfter(latest, send, isMade);

    /// <summary>Reads again all that the server's updates keep fresh. Completes when it has answered, and never fails.</summary>
    public Task Reread()
    {
        // A reading that is under way may have begun before the change that it is to show.
        return nextReading ??= ReadAll(after: reading);

        async Task ReadAll(Task after)
        {
            await after;
            await Wait.NextFrame(lifetime.Token);
            (reading, nextReading) = (nextReading!, null);
            await Wait.All(Features.Select(Read));
        }
    }

    /// <summary>Repeats a request that does no harm twice until the server answers. It fails only if that is a refusal.</summary>
    public async Task UntilAnswered(Func<Task> request)
    {
        while (true)
        {
            try
            {
                await request();
                return;
            }
            catch (Exception failure) when (failure.IsOffline())
            {
                GameLogger.Debug($"{failure.Message}: will be tried again");
            }

            await Wait.For(Pause, lifetime.Token);
        }
    }

    public void Dispose() => lifetime.Cancel();

    async Task SendAfter(Task earlier, Func<Task> send, Func<bool>? isMade)
    {
        // A refusal is an answer, too.
        await Task.WhenAny(earlier);
        for (var inDoubt = false; ; inDoubt = true)
        {
            lifetime.Token.ThrowIfCancellationRequested();
            try
            {
                if (inDoubt && isMade is not null)
                {
                    await ReadOnceSettled();
                    if (isMade())
                        return;
                }

                await send();

                // The next change waits for this, too, or an older balance could come after its answer.
                if (inDoubt)
                    await Reread();
                return;
            }
            catch (Exception failure)
                when (inDoubt ? failure.IsOffline() : failure.ConvertToClientException() is NoAnswer)
            {
                GameLogger.Warning(failure);
            }

            await Wait.For(Pause, lifetime.Token);
        }
    }

    /// <summary>Has the player wait for a change, but no longer than players do: then it fails with <see cref="NoAnswerYet"/>.</summary>
    async Task WaitFor(Task change)
    {
        var patience = Wait.For(PlayersPatience, lifetime.Token);
        await Task.WhenAny(change, patience);
        if (change.IsCompleted)
            return;

        await patience;
        var notice = new NoAnswerYet();
        DismissAfter(change, notice).Forget();
        throw notice;
    }

    /// <summary>Nobody waits for the server's own answer any more, so what it said is read instead.</summary>
    async Task FinishAlone(Task change)
    {
        try
        {
            await change;
        }
        finally
        {
            await Reread();
        }
    }

    async Task DismissAfter(Task change, NoAnswerYet notice)
    {
        await Task.WhenAny(change);
        errorService.Withdraw(notice.ErrorInstance);
    }

    /// <summary>What the line has held up may reach the server just after the first answer comes back.</summary>
    async Task ReadOnceSettled()
    {
        await Reread();
        await Wait.For(Pause, lifetime.Token);
        await Reread();
    }

    async Task Read(IServerResponseHandler feature)
    {
        try
        {
            await UntilAnswered(feature.Reread);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            GameLogger.Exception(failure);
        }
    }
}

/// <summary>The server has not answered a change yet, which will be made as soon as it does.</summary>
public sealed class NoAnswerYet() : ClientException("no_answer_yet", "The server has not answered a change yet");
