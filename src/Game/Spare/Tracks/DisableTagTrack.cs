using QuillmoorGames.Velk.Game.Attributes;
using QuillmoorGames.Velk.Game.Playables.Activation;

namespace QuillmoorGames.Velk.Game.Playables.DisableTag;

/// <summary>Keeps every object with a tag inactive during its clips, including those of scenes that load meanwhile.</summary>
public sealed class DisableTagTrack(string tag) : SwitchingTrack
{
    [ObjectTag]
    public string Tag => tag;

    public override TrackMixer CreateMixer(TimelinePlayer player) => new DisableTagMixerPlayable(this, Tag);
}

/// <summary>A stretch during which the tagged objects are inactive.</summary>
public sealed class DisableTagClip : TimelineClip;

sealed class DisableTagMixerPlayable(SwitchingTrack track, string tag) : SwitchingMixer(track, activeInClips: false)
{
    IDisposable? sceneLoads;

    public override void ProcessFrame()
    {
        var scenes = Application.Current.Scenes;
        sceneLoads ??= scenes.SceneLoaded.StartWith(scenes.Loaded).Subscribe(TakeOnTagged);
        base.ProcessFrame();
    }

    public override void OnGraphDestroyed()
    {
        sceneLoads?.Dispose();
        base.OnGraphDestroyed();
    }

    void TakeOnTagged(Scene scene)
    {
        foreach (var part in scene.FindAll<Transform>().Where(part => part.SceneObject.Tag == tag))
            TakeOn(part.SceneObject);
    }
}
