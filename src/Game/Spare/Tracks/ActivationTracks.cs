using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.Playables.Activation;

/// <summary>A track that switches objects on and off by whether one of its clips is playing.</summary>
public abstract class SwitchingTrack : Track
{
    public PostPlaybackState PostPlaybackState { get; set; } = PostPlaybackState.LeaveAsIs;
    public bool UseTweens { get; set; } = true;
}

/// <summary>Keeps the bound object active during its clips, and only then.</summary>
public sealed class ActivationTrack : SwitchingTrack
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new ActivationMixerPlayable(this);
}

/// <summary>A stretch during which the object is active.</summary>
public sealed class ActivationPlayableAsset : TimelineClip;

/// <summary>Keeps the bound object inactive during its clips, and only then.</summary>
public sealed class DeactivationTrack : SwitchingTrack
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new DeactivationMixerPlayable(this);
}

/// <summary>A stretch during which the object is inactive.</summary>
public sealed class DeactivationPlayableAsset : TimelineClip;

/// <summary>Switches the objects that it has taken on, and remembers how it found them.</summary>
abstract class SwitchingMixer(SwitchingTrack track, bool activeInClips) : TrackMixer
{
    readonly Dictionary<SceneObject, bool> initialStates = [];

    public override void ProcessFrame()
    {
        foreach (var target in initialStates.Keys)
            Switch(target, (ActiveInput is not null) == activeInClips);
    }

    public override void OnGraphDestroyed()
    {
        foreach (var (target, initial) in initialStates)
            if (track.PostPlaybackState.ActiveFlag(initial) is { } active)
                Switch(target, active);
    }

    protected void TakeOn(SceneObject target) =>
        initialStates.TryAdd(target, track.UseTweens ? target.DoTweenIsActiveSelf() : target.ActiveSelf);

    void Switch(SceneObject target, bool active)
    {
        if (!track.UseTweens)
            target.OrNull()?.SetActive(active);
        else if (target.DoTweenIsActiveSelf() != active)
            target.DoTweenSetActive(active).Forget();
    }
}

abstract class BoundObjectMixer(SwitchingTrack track, bool activeInClips) : SwitchingMixer(track, activeInClips)
{
    public override void ProcessFrame()
    {
        if (Binding<SceneObject>() is { } target)
            TakeOn(target);
        base.ProcessFrame();
    }
}

sealed class ActivationMixerPlayable(SwitchingTrack track) : BoundObjectMixer(track, activeInClips: true);

sealed class DeactivationMixerPlayable(SwitchingTrack track) : BoundObjectMixer(track, activeInClips: false);
