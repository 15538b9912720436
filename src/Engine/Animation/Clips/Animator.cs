namespace Games.Quillmoor.Engine.Animation;

/// <summary>Code that runs on every frame of an animator's state.</summary>
public interface IStateBehaviour
{
    /// <param name="animator">The machine that is in the state.</param>
    /// <param name="normalisedTime">Time in the state, in lengths of its clip.</param>
    void OnStateUpdate(Animator animator, float normalisedTime);
}

/// <summary>
/// A state machine driven by named booleans. It starts in its first state and moves to the first one whose
/// boolean is set; toggles run beside the states, each following a boolean of its own.
/// </summary>
public sealed class Animator : Component
{
    readonly HashSet<string> flags = [];
    readonly List<MachineState> states = [];
    readonly List<Toggle> toggles = [];
    MachineState? current;
    float time;

    /// <summary>Playback speed; infinity reaches the end of every clip in one frame.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Adds a state that plays a clip when the boolean is set.</summary>
    public Animator WithState(string flag, AnimationClip clip, IStateBehaviour? behaviour = null)
    {
        states.Add(new(flag, clip, behaviour));
        return this;
    }

    /// <summary>Adds a clip that runs forwards while the boolean is set and backwards while it is not.</summary>
    public Animator WithToggle(string flag, AnimationClip clip)
    {
        toggles.Add(new(flag, clip));
        return this;
    }

    public bool GetBool(string flag) => flags.Contains(flag);

    public void SetBool(string flag, bool value) => _ = value ? flags.Add(flag) : flags.Remove(flag);

    protected override void OnEnabled() => current = null;

    protected override void OnLateUpdate()
    {
        var step = float.IsPositiveInfinity(Speed) ? Speed : Time.Delta * Speed;
        foreach (var toggle in toggles)
            toggle.Advance(this, GetBool(toggle.Flag) ? step : -step);

        if (ChooseState() is { } state)
            Advance(state, step);
    }

    MachineState? ChooseState()
    {
        foreach (var state in states)
        {
            if (GetBool(state.Flag))
                return state;
        }
        return current ?? (states.Count > 0 ? states[0] : null);
    }

    void Advance(MachineState state, float step)
    {
        var (clip, entered) = (state.Clip, !ReferenceEquals(state, current));
        var from = entered ? 0 : time;
        (current, time) = (state, from + (float.IsFinite(step) ? step : clip.Length));

        if (entered || clip.Loops || from < clip.Length)
            clip.Advance(SceneObject, from, time);
        state.Behaviour?.OnStateUpdate(this, clip.Length > 0 ? time / clip.Length : 1);
    }

    sealed record MachineState(string Flag, AnimationClip Clip, IStateBehaviour? Behaviour);

    sealed class Toggle(string flag, AnimationClip clip)
    {
        float? shown;

        public string Flag => flag;

        public void Advance(Animator animator, float step)
        {
            var next = Math.Clamp((shown ?? 0) + step, 0, clip.Length);
            if (next != shown)
                clip.Sample(animator, next);
            shown = next;
        }
    }
}
