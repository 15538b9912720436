namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The match's queue of timeline plays, which makes each game state wait for the effects of the last.</summary>
public interface IScenePlayableDirector
{
    /// <summary>Fires at the end of every run that had entries.</summary>
    IObservable<Unit> OnFinishedPlaying { get; }

    /// <summary>Fires at the end of every run, even of one that had nothing to play.</summary>
    IObservable<Unit> OnSettled { get; }

    /// <summary>Drops the queued entries without disposing them.</summary>
    void ResetGraph();

    /// <summary>Starts the queued entries in order, each after the block time of the one before.</summary>
    /// <param name="waitForNonBlocking">Also waits until none of them holds back the next state.</param>
    Task PlayGraph(bool waitForNonBlocking = true);

    /// <summary>An entry for the timeline that the player holds; null when there is nothing to play.</summary>
    PlayableGraphEntry? MakePlayableGraphEntry(
        TimelinePlayer? playableDirector,
        ScenePlayableDirectorPlayOptions options = default
    );
    PlayableGraphEntry? MakePlayableGraphEntry(
        TimelinePlayer? playableDirector,
        Timeline? timeline,
        ScenePlayableDirectorPlayOptions options = default
    );
    void AddPlayableGraphEntry(PlayableGraphEntry? entry);

    /// <summary>Waits until the entries of recent runs have played to their end.</summary>
    Task WaitForCurrentlyPlaying();
}

/// <inheritdoc/>
public sealed class ScenePlayableDirector : IScenePlayableDirector
{
    readonly List<PlayableGraphEntry> queue = [];
    readonly List<PlayableGraphEntry> currentlyPlaying = [];
    readonly Subject<Unit> finishedPlaying = new();
    readonly Subject<Unit> settled = new();

    public IObservable<Unit> OnFinishedPlaying => finishedPlaying;
    public IObservable<Unit> OnSettled => settled;

    public void ResetGraph() => queue.Clear();

    public PlayableGraphEntry? MakePlayableGraphEntry(
        TimelinePlayer? playableDirector,
        ScenePlayableDirectorPlayOptions options = default
    ) => MakePlayableGraphEntry(playableDirector, null, options);

    public PlayableGraphEntry? MakePlayableGraphEntry(
        TimelinePlayer? playableDirector,
        Timeline? timeline,
        ScenePlayableDirectorPlayOptions options = default
    )
    {
        if (!playableDirector.Exists() || (timeline ?? playableDirector.Timeline) is not { } played)
            return null;

        playableDirector.Timeline = played;
        PlayableAssetUtils.IsBlocking(played, out var blockTime);
        return new(playableDirector, timeline, options) { BlockTime = blockTime };
    }

    public void AddPlayableGraphEntry(PlayableGraphEntry? entry)
    {
        if (entry is { Options.Standalone: true })
            PlayStandalone(entry).Forget(GameLogger.Exception);
        else if (entry is not null)
            queue.Add(entry);
    }

    public async Task PlayGraph(bool waitForNonBlocking = true)
    {
        if (queue.Count > 0)
            await PlayQueue(waitForNonBlocking);
        settled.OnNext(Unit.Default);
    }

    async Task PlayQueue(bool waitForNonBlocking)
    {
        if (currentlyPlaying.TrueForAll(entry => entry.IsDone))
            currentlyPlaying.Clear();
        currentlyPlaying.AddRange(queue);

        foreach (var entry in queue.ToList())
            await Start(entry);
        foreach (var entry in queue.ToList())
            Retire(entry);
        if (waitForNonBlocking)
            await WaitForRelease(queue);

        finishedPlaying.OnNext(Unit.Default);
        queue.Clear();
    }

    public async Task WaitForCurrentlyPlaying()
    {
        await Until(() => currentlyPlaying.TrueForAll(entry => entry.IsDone));
        currentlyPlaying.Clear();
    }

    static Task Until(Func<bool> condition) => condition() ? Task.CompletedTask : Wait.Until(condition);

    static Task WaitForRelease(List<PlayableGraphEntry> entries) =>
        Until(() => entries.TrueForAll(entry => entry.IsReleased));

    static Task WaitForBlockTime(PlayableGraphEntry entry)
    {
        // A timeline that stops rewinds, and would then seem to be before its marker for ever.
        if (entry.Options.UseRealBlockTime)
            return Until(() =>
                !PlayableAssetUtils.IsCurrentlyBlocking(entry.PlayableDirector) || entry.IsDone || !entry.IsValid
            );
        return entry.BlockTime > 0 ? Wait.Seconds(entry.BlockTime / entry.Speed) : Task.CompletedTask;
    }

    static void Retire(PlayableGraphEntry entry)
    {
        if (entry.IsDone || !entry.IsValid)
            entry.Dispose();
        else
            entry.DisposeWhenDone();
    }

    static async Task PlayStandalone(PlayableGraphEntry entry)
    {
        // An effect is activated just after it is added, so it is first looked at on the next frame.
        for (var isPlaying = entry.TryPlay(); isPlaying; )
        {
            await Wait.NextFrame();
            isPlaying = !entry.IsDone;
            if (isPlaying)
                entry.PlayableDirector.Play();
        }
        entry.Dispose();
    }

    async Task Start(PlayableGraphEntry entry)
    {
        if (entry.Options.WaitUntilEmpty)
            await WaitForRelease([.. queue.Take(queue.IndexOf(entry))]);
        if (entry.Options.WaitForTimelineGo is { } awaited)
            await WaitForRelease([
                .. queue.Where(other => awaited.Transform.IsChildOf(other.PlayableDirector.Transform)).Take(1),
            ]);

        if (entry.TryPlay())
        {
            await WaitForBlockTime(entry);
            return;
        }
        entry.Dispose();
        queue.Remove(entry);
        currentlyPlaying.Remove(entry);
    }
}
