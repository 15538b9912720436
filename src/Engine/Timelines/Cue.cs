namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Short ways to write the common entries of a <see cref="Timeline"/>.</summary>
public static class Cue
{
    /// <summary>Keeps an object active between two times, and inactive otherwise and afterwards.</summary>
    public static Track Show(ISceneNode node, double from, double until)
    {
        var track = new VisibilityTrack { Binding = node, PostPlayback = PostPlaybackState.Inactive };
        return track.With(new TimelineClip { Start = from, Duration = until - from });
    }

    /// <summary>Plays channels on the object that the player's table holds under a name.</summary>
    public static Track On(string reference, params Channel[] channels) =>
        new ChannelTrack(channels) { BindingName = reference };

    /// <summary>Runs code at a time, even when playback jumps beyond it.</summary>
    public static Marker Call(double time, Action action) =>
        new SignalMarker(_ => action(), NotificationOptions.Retroactive) { Time = time };

    /// <summary>Posts a sound on an object, or else on the player's own.</summary>
    public static Marker Sound(double time, SoundEvent sound, ISceneNode? place = null) =>
        new SignalMarker(player => sound.Post(place ?? player)) { Time = time };

    /// <summary>Makes the timeline last at least until a time.</summary>
    public static Marker End(double time) => new() { Time = time };

    /// <summary>Adds clips to a track that was made with an object initialiser.</summary>
    public static T With<T>(this T track, params TimelineClip[] clips)
        where T : Track
    {
        foreach (var clip in clips)
            track.Add(clip);
        return track;
    }
}
