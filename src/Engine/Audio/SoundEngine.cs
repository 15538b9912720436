/*
 * Turns posted events into voices and steers those voices until they end. Post finds an event's
 * actions in the loaded banks, Run carries them out, and a sound that is to play becomes a Voice,
 * which joins the list and goes to the mixer. Tick then checks whether a device is reading, moves
 * the hush, sets levels from buses, states and parameters, and drops ended voices. The mixer keeps
 * its own copy of the list, so SetVoices must follow a change of membership.
 */
using System.Runtime.CompilerServices;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>Runs posted events against the loaded banks, and keeps the states, switches and parameters.</summary>
public sealed class SoundEngine : EngineSystem
{
    const float FullVolume = 100;
    const float SilenceThatMeansNoDevice = 0.5f;

    /// <summary>Seconds within which two sounds are heard as one.</summary>
    const float Together = 0.05f;

    // Seconds that the music would take to fall silent when it steps back, and to return.
    const float StepBackTime = 0.4f;
    const float ReturnTime = 1.2f;

    readonly IPlatform platform = Application.Current.Platform;
    readonly Mixer mixer = new();
    readonly List<SoundBank> banks = [];
    /// <summary>
    /// Banks stay in here after they are unloaded, so loading one again does not synthesise it
    /// again.
    /// </summary>
    readonly HashSet<SoundBank> prepared = [];
    readonly List<Voice> voices = [];
    readonly Dictionary<uint, uint> states = [];
    readonly Settings global = new();
    /// <summary>
    /// Keyed weakly, so an object's settings do not keep it in memory.
    /// </summary>
    readonly ConditionalWeakTable<SceneObject, Settings> emitters = [];
    readonly Subject<SoundEvent> posted = new();
    /// <summary>
    /// Starts at the limit, so that nothing counts as heard until a device has first read from the
    /// mixer.
    /// </summary>
    float sinceLastRead = SilenceThatMeansNoDevice;
    float hush;

    public SoundEngine() => platform.SetAudioSource(mixer);

    public static SoundEngine Current => Application.Current.GetSystem<SoundEngine>();

    public IReadOnlyList<SoundBank> Banks => banks;

    /// <summary>Decides what differs from one playing to the next. A test may set its own.</summary>
    public Random Chance { get; set; } = new();

    public override FramePhase Phase => FramePhase.Render;

    /// <summary>Every posted event, whether or not a bank defines it.</summary>
    public IObservable<SoundEvent> Posted => posted;

    /// <summary>
    /// A bank loaded twice is listed twice, and remains known until both handles are disposed.
    /// Voices already playing go on after the unload.
    /// </summary>
    public IDisposable Load(SoundBank bank)
    {
        banks.Add(bank);
        return Disposable.Create(() => banks.Remove(bank));
    }

    public bool Knows(SoundEvent sound) => Find(sound) is not null;

    public bool IsPlaying(SoundEvent sound) => voices.Exists(voice => voice.EventId == sound.Id && voice.IsLive);

    /// <summary>The line that a dialogue event chooses for some states; null when it has none.</summary>
    public Sound? ResolveDialogue(SoundEvent dialogue, params SoundState?[] arguments) =>
        banks.Select(bank => bank.Choose(dialogue, arguments)).FirstOrDefault(sound => sound is not null);

    /// <summary>Plays a sound directly, without an event.</summary>
    public Voice Play(Sound sound, ISceneNode? emitter = null, float volume = 1, float startTime = 0) =>
        Start(sound, emitter?.SceneObject, volume: volume, startTime: startTime);

    /// <summary>
    /// Stopped voices stay in the list until Tick finds that they have ended.
    /// </summary>
    public void StopAll() => voices.ForEach(voice => voice.Stop());

    public override void Dispose()
    {
        platform.SetAudioSource(null);
        base.Dispose();
    }

    /// <summary>
    /// Observers are told before the actions run. The result says whether a loaded bank defines the
    /// event, not whether a sound started: one dropped as doubled still gives true.
    /// </summary>
    internal bool Post(SoundEvent sound, SceneObject? emitter)
    {
        posted.OnNext(sound);
        var actions = Find(sound);
        foreach (var action in actions ?? [])
            Run(action, sound, emitter);
        return actions is not null;
    }

    internal void Stop(SoundEvent sound, SceneObject? emitter)
    {
        foreach (
            var voice in voices.Where(voice =>
                voice.EventId == sound.Id && (emitter is null || voice.Emitter == emitter)
            )
        )
            voice.Stop();
    }

    internal bool IsSet(SoundState state) => states.GetValueOrDefault(state.GroupId) == state.Id;

    internal void Set(SoundState state) => states[state.GroupId] = state.Id;

    internal void Set(SoundSwitch choice, SceneObject emitter) =>
        SettingsOf(emitter).Switches[choice.Group] = choice.Name;

    internal void Set(SoundParameter parameter, float value, SceneObject? emitter) =>
        SettingsOf(emitter).Parameters[parameter.Id] = value;

    /// <summary>
    /// The object's own value goes before the global one; null means that neither was set, and
    /// leaves the default to the caller.
    /// </summary>
    internal float? Get(SoundParameter parameter, SceneObject? emitter) =>
        SettingsOf(emitter).Parameters.TryGetValue(parameter.Id, out var value)
        || global.Parameters.TryGetValue(parameter.Id, out value)
            ? value
            : null;

    protected internal override void Tick()
    {
        sinceLastRead = mixer.TakeWasRead() ? 0 : sinceLastRead + Time.UnscaledDelta;
        var isHeard = sinceLastRead < SilenceThatMeansNoDevice;
        if (isHeard)
            PrepareBanks();

        // The hush moves before the voices are steered, so that their levels use this frame's
        // value.
        StepBack();
        foreach (var voice in voices)
        {
            Steer(voice);
            if (!isHeard)
                voice.Skip(Time.UnscaledDelta);
        }
        if (voices.RemoveAll(static voice => voice.HasEnded) > 0)
            mixer.SetVoices(voices);
    }

    /// <summary>
    /// When several banks define an event, the one loaded first decides.
    /// </summary>
    SoundAction[]? Find(SoundEvent sound) =>
        banks.Select(bank => bank.Find(sound)).FirstOrDefault(actions => actions is not null);

    Settings SettingsOf(SceneObject? emitter) => emitter is null ? global : emitters.GetOrCreateValue(emitter);

    void Run(SoundAction action, SoundEvent source, SceneObject? emitter)
    {
        switch (action)
        {
            case SoundAction.Play play:
                Start(play.Sound, source, emitter);
                break;
            case SoundAction.BySwitch choice:
                var chosen = SettingsOf(emitter).Switches.GetValueOrDefault(choice.Group, "");
                Start(choice.Sounds.GetValueOrDefault(chosen, choice.Fallback), source, emitter);
                break;
            case SoundAction.Stop stop:
                Stop(stop.Event, emitter: null);
                break;
            case SoundAction.SetState set:
                Set(set.State);
                break;
        }
    }

    /// <summary>
    /// A sound is dropped if it started less than 0.05 s ago on any object, so a repeat after 0.03
    /// s is ignored and one after 0.06 s plays. A loop is also dropped, however old, while it runs
    /// on the same object. Play does not pass through this check.
    /// </summary>
    void Start(Sound sound, SoundEvent source, SceneObject? emitter)
    {
        // The same sound twice at once would only be louder.
        var isDoubled = voices.Exists(voice =>
            voice.Sound == sound
            && voice.IsLive
            && (Time.RealNow - voice.StartTime < Together || (sound.Loops && voice.Emitter == emitter))
        );
        if (!isDoubled)
            Start(sound, emitter, source.Id);
    }

    Voice Start(Sound sound, SceneObject? emitter, uint eventId = 0, float volume = 1, float startTime = 0)
    {
        // Side and pitch are worked out once, here; Steer does not change them later.
        var side = sound.Width > 0 && emitter is not null ? SideOf(emitter) * sound.Width : 0;
        var before = sound.Climbs ? voices.FindLast(voice => voice.Sound == sound && voice.IsLive) : null;
        // Semitones become a speed of 2^(n/12), held within an octave either way. A parameter at 3
        // with 2 semitones per unit gives 6, a speed of about 1.41; 20 semitones would count as
        // 12, a speed of 2.
        var semitones = sound.PitchBy is var (parameter, perUnit) ? (Get(parameter, emitter) ?? 0) * perUnit : 0;
        var voice = new Voice(sound, startTime, side, new Random(Chance.Next()), before)
        {
            EventId = eventId,
            Emitter = emitter,
            Speed = MathF.Pow(2, Math.Clamp(semitones, -12, 12) / 12),
            Volume = volume,
        };
        // The level must be set before the mixer gets the voice, as the device may read it from
        // then on.
        Steer(voice);
        voices.Add(voice);
        mixer.SetVoices(voices);
        return voice;
    }

    void Steer(Voice voice)
    {
        var sound = voice.Sound;
        // Only a loop is stopped with its object; other sounds play out.
        if (sound.Loops && voice.Emitter is { IsDestroyed: true })
            voice.Stop();

        var level = sound.Gain * voice.Volume;
        // Volumes run from 0 to 100, count as 100 when unset, and multiply up through the parents:
        // 50 on a bus and 80 on its parent give 0.4. A hush of 0.25 leaves 0.75 of that if one of
        // them steps back.
        for (var bus = sound.Bus; bus is not null; bus = bus.Parent)
            level *= Maths.Clamp01((Get(bus.Volume, null) ?? FullVolume) / FullVolume) * (bus.StepsBack ? 1 - hush : 1);

        voice.Steer(
            level,
            presence: sound.While is null || IsSet(sound.While) ? 1 : sound.Aside,
            hasLayer: HasAny(sound.LayerWhile)
        );
    }

    bool HasAny(IReadOnlyList<SoundState> wanted)
    {
        for (var i = 0; i < wanted.Count; i++)
        {
            if (IsSet(wanted[i]))
                return true;
        }
        return false;
    }

    /// <summary>
    /// The strongest hush among the voices in front wins; they are not added up.
    /// </summary>
    void StepBack()
    {
        var wanted = 0f;
        foreach (var voice in voices)
        {
            if (voice.IsInFront)
                wanted = MathF.Max(wanted, voice.Sound.Hush);
        }
        // The times are for a full step of 1, so a hush of 0.5 is reached in 0.2 s and undone in
        // 0.6 s. Unscaled time keeps this independent of the game's speed.
        hush = Maths.MoveTowards(hush, wanted, Time.UnscaledDelta / (wanted > hush ? StepBackTime : ReturnTime));
    }

    /// <summary>Where an object is on the screen, from -1 at its left edge to 1.</summary>
    static float SideOf(SceneObject emitter)
    {
        // An object outside a canvas is seen by the main camera, and sits in the middle if there
        // is none. At x = 480 on a screen 1920 wide the side is -0.5.
        var canvas = emitter.GetComponentInParent<Canvas>();
        var camera = canvas is null ? Camera.Main : canvas.EventCamera;
        return canvas is null && camera is null
            ? 0
            : Math.Clamp(
                RectGeometry.WorldToScreen(emitter.Transform.Position, camera).X / Screen.Width * 2 - 1,
                -1,
                1
            );
    }

    // Synthesising ahead keeps the device's thread from stalling on a long sound.
    void PrepareBanks()
    {
        foreach (var bank in banks)
        {
            if (prepared.Add(bank))
                Prepare(bank);
        }

        // The bank's table is read on a pool thread, so its events should be added before it is
        // loaded.
        static void Prepare(SoundBank bank) =>
            Task.Run(() =>
                {
                    // Many sounds share a recorded note, which would be decoded for each if nothing held on to it.
                    var notes = new HashSet<Samples?>();
                    foreach (var sound in bank.Sounds.Where(sound => sound.Stream is null && !sound.Loops))
                    {
                        notes.UnionWith(sound.Tones.Select(tone => tone.Recording?.Samples));
                        // Read only for its effect: the samples are made now and not at the first
                        // playing.
                        _ = sound.Samples;
                    }
                })
                .Forget();
    }

    sealed class Settings
    {
        /// <summary>
        /// Group names ignore case here.
        /// </summary>
        public Dictionary<string, string> Switches { get; } = new(StringComparer.OrdinalIgnoreCase);
        public Dictionary<uint, float> Parameters { get; } = [];
    }
}
