using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game;

/// <summary>
/// Makes each change on the server once, over a line that may lose the answer, and in the order in which the player made
/// them. After a lost answer, all that the server holds for the player is read again, as far as it can be reached, and only
/// then is anyone told what happened.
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

    /// <summary>For how long a feature is waited for that may stay out of reach.</summary>
    static readonly TimeSpan ReadingPatience = TimeSpan.FromSeconds(5);

    readonly CancellationTokenSource lifetime = new();
    readonly Dictionary<string, Change> begun = [];
    IReadOnlyList<Copy> copies = [];
    Task latest = Task.CompletedTask;

    /// <summary>Handed over once they have been made, since they make their changes here.</summary>
    public IReadOnlyList<IServerResponseHandler> Features
    {
        set => copies = [.. value.Select(feature => new Copy(feature, this))];
    }

    /// <summary>Whether the change of this name, or what follows from its answer, is still under way.</summary>
    public bool IsOpen(string name) => FindOpen(name) is not null;

    /// <summary>Begins a change and sends it, when nothing else belongs to it.</summary>
    /// <param name="name">As for <see cref="Begin"/>.</param>
    /// <param name="send">As for <see cref="Send"/>.</param>
    /// <param name="evidence">As for <see cref="Send"/>.</param>
    public Task Make(string? name, Func<Task> send, Evidence? evidence = null) =>
        Begin(name, () => Send(send, evidence));

    /// <summary>
    /// Begins a change, for whose answer the player waits. If that becomes too long, it fails with <see cref="NoAnswerYet"/>,
    /// and the change goes on.
    /// </summary>
    /// <param name="name">Names the change. Whoever asks for it again while it is open learns no more than that, since all that
    /// comes of it is for whoever began it. Null for a choice, of which the last one counts.</param>
    /// <param name="change">Leads to <see cref="Send"/> at once, and goes on with what follows from the answer.</param>
    public async Task Begin(string? name, Func<Task> change)
    {
        if (FindOpen(name) is { } earlier)
            throw earlier is { Patience.IsCompleted: true, Answer.IsCompleted: false }
                ? TellOfSilence(earlier)
                : new OperationCanceledException();

        var end = change();
        var current = new Change(end, Answer: latest, Wait.For(PlayersPatience, lifetime.Token));
        if (name is not null)
            begun[name] = current;

        await Task.WhenAny(end, current.Answer, current.Patience);
        if (!end.IsCompleted && !current.Answer.IsCompleted)
        {
            await current.Patience;
            CatchUpAfter(end).Forget();
            throw TellOfSilence(current, end);
        }

        try
        {
            await end;
        }
        catch (Exception refusal) when (!refusal.IsOffline())
        {
            // What the player chose from may be out of date: the account can be in use on another device.
            Reread().Forget();
            throw;
        }
    }

    /// <summary>Sends a change until it is answered, however long that takes.</summary>
    /// <param name="send">Sends it once.</param>
    /// <param name="evidence">How to see whether it was made, for a change that the server would make twice.</param>
    public Task Send(Func<Task> send, Evidence? evidence = null) => latest = SendAfter(latest, send, evidence);

    /// <summary>
    /// Reads again all that the server's updates keep fresh. Completes when that has arrived, without what has been out of
    /// reach for some seconds, and never fails.
    /// </summary>
    public Task Reread() => Reread(copies);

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

    static Task Reread(IEnumerable<Copy> copies) => Wait.All(copies.Select(copy => copy.RenewIfInReach()));

    async Task SendAfter(Task earlier, Func<Task> send, Evidence? evidence)
    {
        // A refusal is an answer, too.
        await Task.WhenAny(earlier);
        for (var inDoubt = false; ; inDoubt = true)
        {
            lifetime.Token.ThrowIfCancellationRequested();
            try
            {
                if (!inDoubt || evidence is null || !await IsMade(evidence))
                    await send();

                // What is being read may be older than this answer, and come after it. The next change waits for this, too.
                await Reread(inDoubt ? copies : copies.Where(copy => copy.IsBeingRead));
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

    /// <summary>Looks twice, as what the line has held up may reach the server just after the first answer comes back.</summary>
    async Task<bool> IsMade(Evidence evidence)
    {
        var copy = copies.First(copy => copy.Feature == evidence.Feature);
        await copy.Renew();
        await Wait.For(Pause, lifetime.Token);
        await copy.Renew();
        return evidence.IsThere();
    }

    Change? FindOpen(string? name) =>
        begun.GetValueOrDefault(name ?? "") is { End.IsCompleted: false } change ? change : null;

    /// <summary>The notice goes by itself when the answer comes.</summary>
    NoAnswerYet TellOfSilence(Change change, Task? whatFollows = null)
    {
        var notice = new NoAnswerYet(whatFollows);
        Withdraw().Forget();
        return notice;

        async Task Withdraw()
        {
            await Task.WhenAny(change.Answer);
            errorService.Withdraw(notice.ErrorInstance);
        }
    }

    /// <summary>Whoever waited for the change has gone on without what it brought.</summary>
    async Task CatchUpAfter(Task change)
    {
        await Task.WhenAny(change);
        await Reread();
    }

    /// <summary>A change that the player waits for, and for how long.</summary>
    /// <param name="End">Completes when all that follows from the answer is done, too.</param>
    /// <param name="Answer">The server's.</param>
    /// <param name="Patience">The player's.</param>
    sealed record Change(Task End, Task Answer, Task Patience);

    /// <summary>The client's copy of one feature's state, which is renewed whether or not the others can be.</summary>
    sealed class Copy(IServerResponseHandler feature, ServerChanges changes)
    {
        Task request = Task.CompletedTask;
        Task renewal = Task.CompletedTask;
        Task patience = Task.CompletedTask;
        Task? next;

        public IServerResponseHandler Feature => feature;

        /// <summary>Whether an answer may be on its way. None is in the pause before another attempt.</summary>
        public bool IsBeingRead => !request.IsCompleted;

        /// <summary>Reads it again, after what is being read now, which may have been asked for too early.</summary>
        public Task Renew() => next ??= RenewAfter(renewal);

        /// <summary>The same, but nobody waits any more once a renewal has taken too long.</summary>
        public Task RenewIfInReach()
        {
            var renewed = Renew();
            return Wait.Until(() => renewed.IsCompleted || patience.IsCompleted, changes.lifetime.Token);
        }

        async Task RenewAfter(Task earlier)
        {
            await earlier;
            patience = Wait.For(ReadingPatience, changes.lifetime.Token);
            await Wait.NextFrame(changes.lifetime.Token);
            (renewal, next) = (next!, null);
            try
            {
                await changes.UntilAnswered(() => request = feature.Reread());
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                GameLogger.Exception(failure);
            }
        }
    }
}

/// <summary>Tells whether a change was made.</summary>
/// <param name="Feature">Reads from the server what shows it.</param>
/// <param name="IsThere">Whether it shows in what was last read.</param>
public sealed record Evidence(IServerResponseHandler Feature, Func<bool> IsThere);

/// <summary>The server has not answered a change yet, which will be made as soon as it does.</summary>
public sealed class NoAnswerYet(Task? whatFollows)
    : ClientException("no_answer_yet", "The server has not answered a change yet")
{
    /// <summary>The change and what comes of it, for <see cref="Utils.Follow"/>. Null for whoever did not begin it.</summary>
    public Task? WhatFollows => whatFollows;
}
