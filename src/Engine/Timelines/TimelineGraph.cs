/*
 * Runs one play of a timeline, frame by frame. Evaluate builds the behaviours on first use, then
 * takes the tracks in list order: it moves a track's clips to the new time, prepares the mixer,
 * runs the active clips and lets the mixer process last, once the weights are settled. Hooks can
 * stop the player and so reach Destroy in mid-frame; isDestroyed tells the frame still under way.
 */
namespace Games.Quillmoor.Engine.Timelines;

/// <summary>The mixers and clip behaviours of one play of a timeline.</summary>
sealed class TimelineGraph(TimelinePlayer player, Timeline timeline)
{
    readonly List<TrackMixer> mixers = [];
    bool isBuilt;
    bool isDestroyed;

    public MarkerQueue Markers { get; } = new(timeline);

    /// <summary>Shows a time. Playback gives the time it comes from, so that no short clip is missed.</summary>
    public void Evaluate(double time, double? playedFrom)
    {
        // Building waits for the first frame, since owners fill the table and bindings after asking for a graph.
        if (!isBuilt)
            Build();

        for (var i = 0; i < mixers.Count && !isDestroyed; i++)
            Evaluate(mixers[i], time, playedFrom);
    }

    /// <summary>
    /// Leaves IsActive as it was, so that OnClipPause can tell a pause from the playhead leaving
    /// the clip.
    /// </summary>
    public void PauseClips()
    {
        foreach (var mixer in mixers)
        foreach (var behaviour in mixer.Behaviours)
            SetRunning(behaviour, false);
    }

    public void Destroy()
    {
        isDestroyed = true;
        PauseClips();
        foreach (var mixer in mixers)
        {
            foreach (var behaviour in mixer.Behaviours)
                behaviour.OnGraphDestroyed();
            mixer.OnGraphDestroyed();
        }
    }

    void Build()
    {
        isBuilt = true;
        foreach (var track in timeline.Tracks)
        {
            var mixer = Attach(track.CreateMixer(player), track);
            mixer.Behaviours = [.. track.Clips.Select(clip => CreateBehaviour(track, clip))];
            mixers.Add(mixer);
        }

        // A second pass, so that the behaviours of all tracks exist before the first OnGraphStart.
        foreach (var mixer in mixers)
        {
            mixer.OnGraphStart();
            foreach (var behaviour in mixer.Behaviours)
                behaviour.OnGraphStart();
        }
    }

    ClipBehaviour CreateBehaviour(Track track, TimelineClip clip)
    {
        var behaviour = Attach(track.CreateBehaviour(player, clip), track);
        behaviour.Clip = clip;
        return behaviour;
    }

    T Attach<T>(T behaviour, Track track)
        where T : TimelineBehaviour
    {
        (behaviour.Player, behaviour.Track) = (player, track);
        return behaviour;
    }

    void Evaluate(TrackMixer mixer, double time, double? playedFrom)
    {
        foreach (var behaviour in mixer.Behaviours)
            Move(behaviour, time, playedFrom);

        mixer.PrepareFrame();
        foreach (var behaviour in mixer.Behaviours)
        {
            if (behaviour.IsActive && !isDestroyed)
                RunFrame(behaviour);
        }
        if (!isDestroyed)
            mixer.ProcessFrame();
    }

    void Move(ClipBehaviour behaviour, double time, double? playedFrom)
    {
        var clip = behaviour.Clip;
        var wasActive = behaviour.IsActive;
        // A clip that ends with the timeline stays active there: with a duration of 5, a clip from
        // 2 to 5 is both passed and active at 5.
        var endsTimeline = time >= clip.End && clip.End >= timeline.Duration;
        behaviour.Time = Math.Clamp(time - clip.Start, 0, clip.Duration);
        behaviour.IsPassed = time >= clip.End;
        behaviour.IsActive = time >= clip.Start && (!behaviour.IsPassed || endsTimeline);
        behaviour.Weight = behaviour.Track.WeightOf(clip, clip.Start + behaviour.Time);
        if (behaviour.IsActive)
            return;

        // A step from 0.98 to 1.05 skips a clip from 1.00 to 1.01, yet runs it once with Time at
        // 0.01. A null playedFrom compares as false, so a plain Evaluate runs no skipped clip.
        if (behaviour.IsPassed && (wasActive || playedFrom < clip.End))
            RunFrame(behaviour);
        behaviour.Weight = 0;
        SetRunning(behaviour, false);
    }

    void RunFrame(ClipBehaviour behaviour)
    {
        // A paused player can still show a frame, but without OnClipPlay.
        if (player.State != PlayState.Paused)
            SetRunning(behaviour, true);
        behaviour.PrepareFrame();
        behaviour.ProcessFrame();
    }

    static void SetRunning(ClipBehaviour behaviour, bool running)
    {
        if (behaviour.IsRunning == running)
            return;
        // Changes before the hook runs, so that a Stop called from OnClipPlay still brings the
        // matching OnClipPause.
        behaviour.IsRunning = running;
        if (running)
            behaviour.OnClipPlay();
        else
            behaviour.OnClipPause();
    }
}
