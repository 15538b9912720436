namespace Games.Quillmoor.Engine.Timelines;

/// <summary>A component whose time a <see cref="ControlClip"/> sets.</summary>
public interface ITimeControl
{
    void SetTime(double time);

    void OnControlStart() { }

    void OnControlStop() { }
}

/// <summary>A track of <see cref="ControlClip"/>s.</summary>
public class ControlTrack : Track;

/// <summary>
/// Plays the timeline on another object, markers included, and the time controls under it, in step with the clip.
/// </summary>
public class ControlClip : TimelineClip
{
    /// <summary>The controlled object. A name is looked up on every frame, so it may be bound late.</summary>
    public NamedReference<SceneObject> Source { get; set; }

    /// <summary>Whether the object is active only during the clip.</summary>
    public bool ControlsActivation { get; set; }

    public PostPlaybackState PostPlayback { get; set; } = PostPlaybackState.Revert;

    protected override double DefaultDuration =>
        Source.Fallback?.GetComponent<TimelinePlayer>()?.Timeline?.Duration ?? base.DefaultDuration;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new Behaviour(Source, ControlsActivation, PostPlayback);

    sealed class Behaviour(NamedReference<SceneObject> source, bool controlsActivation, PostPlaybackState postPlayback)
        : ClipBehaviour
    {
        SceneObject? target;
        TimelinePlayer? child;
        Timeline? childTimeline;
        ITimeControl[] controls = [];
        bool wasActive;
        double? drivenTo;

        public override void OnGraphStart()
        {
            Follow();
            if (Player.Time < Clip.Start)
                SetActive(false);
        }

        public override void ProcessFrame()
        {
            Follow();
            if (!target.Exists())
                return;

            if (drivenTo is not { } from || Time < from)
                Begin();
            else if (child is not null && child.IsDrivenBy(this) && child.IsPlaying)
                child.Advance(Time - from);

            drivenTo = Time;
            foreach (var control in controls)
                control.SetTime(Time);
        }

        public override void OnClipPause()
        {
            // A paused parent keeps its hold, so that the child waits with it.
            if (IsActive)
                return;
            Release();
            SetActive(false);
        }

        public override void OnGraphDestroyed()
        {
            Release();
            if (child is { IsPlaying: false } && childTimeline is not null && child.Timeline == childTimeline)
                child.Stop();
            if (postPlayback.ActiveFlag(wasActive) is { } active)
                SetActive(active);
        }

        void Follow()
        {
            var current = source.Resolve(Player);
            if (current == target)
                return;

            Release();
            target = current;
            wasActive = current?.ActiveSelf ?? false;
            child = current == Player.SceneObject ? null : current?.GetComponent<TimelinePlayer>();
        }

        void Begin()
        {
            SetActive(true);
            if (drivenTo is null)
            {
                controls = [.. target!.GetComponentsInChildren<ITimeControl>(includeInactive: true)];
                foreach (var control in controls)
                    control.OnControlStart();
            }

            // A clip that is entered plays from its top, so that no early marker is lost.
            childTimeline = child?.Timeline;
            child?.BeginDriving(this, drivenTo is null ? 0 : Time);
            child?.Advance(drivenTo is null ? Time : 0);
        }

        void Release()
        {
            child?.EndDriving(this);
            foreach (var control in controls)
                control.OnControlStop();
            (controls, drivenTo) = ([], null);
        }

        void SetActive(bool active)
        {
            if (controlsActivation && target.Exists() && target != Player.SceneObject)
                target.SetActive(active);
        }
    }
}
