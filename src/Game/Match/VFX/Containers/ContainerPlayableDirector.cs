using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Containers;

/// <summary>Builds a timeline for its own player that plays several others as one queued play.</summary>
public sealed class ContainerPlayableDirector : Component
{
    public bool startAllAtZeroTime;

    /// <summary>The least time for which the whole group blocks.</summary>
    public float minimumBlockingTime;
    public bool forgetMe;

    /// <summary>Takes the block times from the two fields below, not from the children's markers.</summary>
    public bool customBlocking;
    public float blockingTimeBetweenEach;
    public float blockingOnLast;

    readonly List<PlayableDirectorEntry> entries = [];

    public TimelinePlayer? PlayableDirector => this.GetComponent<TimelinePlayer>();

    /// <param name="waits">Starts when all before it have ended, rather than when they stop blocking.</param>
    public void Add(TimelinePlayer? child, bool controlActivation, bool waits) =>
        entries.Add(new(child, controlActivation, waits));

    public void ClearDirectors() => entries.Clear();

    public void PopulatePlayableDirector()
    {
        if (PlayableDirector is not { } player)
            return;

        var timeline = new Timeline();
        var endless = new List<ControlClip>();
        var blockEnd = 0.0;
        foreach (var (i, (child, controlActivation, waits)) in entries.Index())
        {
            if (!child.Exists())
            {
                GameLogger.Warning("skipping null director...", this);
                continue;
            }

            var clip = new ControlClip
            {
                Source = child.SceneObject,
                ControlsActivation = controlActivation,
                PostPlayback = PostPlaybackState.Inactive,
                Start =
                    startAllAtZeroTime ? 0
                    : waits ? timeline.Duration
                    : blockEnd,
                Duration = child.Duration,
            };
            timeline.Add(new ControlTrack { clip });
            blockEnd = BlockEndAfter(child, clip.Start, blockEnd, isLast: i == entries.Count - 1);
            if (child.WrapMode != WrapMode.None)
                endless.Add(clip);
        }

        if (Math.Max(minimumBlockingTime, blockEnd) is > 0 and var blockTime)
            timeline.Add(new FinishBlockingMarker { Time = blockTime });
        foreach (var clip in endless)
            clip.Duration = timeline.Duration - clip.Start;

        player.Timeline = timeline;
        player.RebuildGraph();
        entries.Clear();
    }

    public PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director)
    {
        // The entry may be disposed after the effect has been reused, and must then leave the new timeline alone.
        var generated = PlayableDirector?.Timeline;
        return director.MakePlayableGraphEntry(
            PlayableDirector,
            generated,
            new() { DisposeAction = () => Drop(generated), ForgetMeObservable = Observable.Return(forgetMe) }
        );
    }

    void Drop(Timeline? generated)
    {
        if (PlayableDirector is { } player && player.Timeline == generated)
            player.Timeline = null;
    }

    double BlockEndAfter(TimelinePlayer child, double start, double blockEnd, bool isLast)
    {
        if (customBlocking)
            return start + (isLast ? blockingOnLast : blockingTimeBetweenEach);

        var marker = child.Timeline?.Markers.OfType<FinishBlockingMarker>().LastOrDefault();
        return marker is null ? blockEnd : Math.Max(blockEnd, start + marker.Time);
    }

    readonly record struct PlayableDirectorEntry(TimelinePlayer? PlayableDirector, bool ControlActivation, bool Waits);
}
