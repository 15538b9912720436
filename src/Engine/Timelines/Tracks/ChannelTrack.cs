/*
 * Samples its channels at the player's time, not a clip's, so it needs no clips to play. The mixer
 * resolves its target on each frame and keeps the bound samplers until that target changes.
 */
namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Plays channels on the track's binding, or on the player's object when the track asks for none.</summary>
public sealed class ChannelTrack(params Channel[] channels) : Track
{
    readonly double end = channels.Length > 0 ? channels.Max(channel => channel.Duration) : 0;

    public override double End => Math.Max(end, base.End);

    public override TrackMixer CreateMixer(TimelinePlayer player) => new Mixer(channels);

    sealed class Mixer(Channel[] channels) : TrackMixer
    {
        SceneObject? bound;
        Action<float>[] samplers = [];

        public override void ProcessFrame()
        {
            // A track that names or holds a binding which is not there plays nothing, instead of
            // falling back to the player's object.
            var target =
                Binding<SceneObject>() ?? (Track is { Binding: null, BindingName: null } ? Player.SceneObject : null);
            if (target != bound)
                Rebind(target);

            foreach (var sample in samplers)
                sample((float)Player.Time);
        }

        void Rebind(SceneObject? target)
        {
            bound = target;
            samplers = target is null ? [] : Array.ConvertAll(channels, channel => channel.Bind(target));
        }
    }
}
