/*
 * Sets the bound object's active flag from the clip weights on each frame, and applies
 * PostPlayback when the graph is destroyed.
 */
namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Keeps the bound object active during the track's clips and inactive outside them.</summary>
public sealed class VisibilityTrack : Track
{
    public PostPlaybackState PostPlayback { get; init; } = PostPlaybackState.LeaveAsIs;

    public override TrackMixer CreateMixer(TimelinePlayer player) => new Mixer(PostPlayback);

    sealed class Mixer(PostPlaybackState postPlayback) : TrackMixer
    {
        bool? wasActive;

        public override void ProcessFrame()
        {
            if (Binding<SceneObject>() is not { } target)
                return;
            // Read before the first SetActive, so that Revert has the flag from before the play.
            // It stays null if no frame found a target, and then the end changes nothing.
            wasActive ??= target.ActiveSelf;
            target.SetActive(ActiveInput is not null);
        }

        public override void OnGraphDestroyed()
        {
            if (wasActive is { } initial && postPlayback.ActiveFlag(initial) is { } active)
                Binding<SceneObject>()?.SetActive(active);
        }
    }
}
