/*
 * Steps the current clip by each frame's time and leaves the clip to show its pose and raise its
 * events, until an unlooped clip runs out or the player is stopped or disabled.
 */
namespace Games.Quillmoor.Engine.Animation;

/// <summary>Plays one clip at a time on its object. The first of its clips is the default.</summary>
public sealed class ClipPlayer(params AnimationClip[] clips) : Component
{
    public bool playOnEnable;

    float time;

    public AnimationClip? Playing { get; private set; }
    public bool IsPlaying => Playing is not null;

    public void Play() => Play(clips.FirstOrDefault());

    public void Play(string name) => Play(Array.Find(clips, clip => clip.Name == name));

    public void Play(AnimationClip? clip)
    {
        (Playing, time) = (clip, 0);
        clip?.Sample(this, 0);
    }

    public void Stop() => Playing = null;

    protected override void OnEnabled()
    {
        if (playOnEnable)
            Play();
    }

    protected override void OnUpdate()
    {
        if (Playing is not { } clip)
            return;

        var from = time;
        time += Time.Delta;
        // Stopping comes before the last advance because that can raise events, and a handler may
        // start another clip that a later stop would cancel.
        if (!clip.Loops && time >= clip.Length)
            Stop();
        clip.Advance(SceneObject, from, time);
    }

    protected override void OnDisabled() => Stop();
}
