using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Every sound of the game, by the name that templates use. Naming one here puts it in its bank.</summary>
public static partial class Sounds
{
    const float EffectLevel = 0.5f;
    const float MusicLevel = 1.4f;
    const float AmbienceLevel = 0.52f;

    /// <summary>How far the music steps back for a large moment.</summary>
    const float StepBack = 0.5f;

    /// <summary>The voice lines, which speech bubbles load while they need them.</summary>
    public static readonly SoundBank DialogueBank = Voices.Bank();

    /// <summary>The banks that stay loaded.</summary>
    public static readonly SoundBank[] Banks = [Bank.Effects, Bank.Music, Bank.Ambience];

    static SoundParameter Raised => new("RAISED");

    /// <summary>The sound emitter of the entry scene, with the audio service's installer.</summary>
    public static SceneObject Emitter() => new("Audio", new AudioInstaller { audioConfig = Config, banks = Banks });

    /// <summary>Plays a section's music and ambience, or one of them, for as long as the node is active.</summary>
    public static T Scored<T>(
        this T node,
        AudioSection section,
        AudioSectionController.Type type = AudioSectionController.Type.Everything
    )
        where T : ISceneNode => node.With(new AudioSectionController { audioSection = section, type = type });

    /// <summary>Gives a control a sound of its own when it is clicked.</summary>
    public static T Sounding<T>(this T control, SoundEvent click)
        where T : Selectable => control.Also(self => self.As<ButtonAudio>().audioEventOnClick = click);

    /// <summary>Has a long list sound as it is scrolled.</summary>
    public static void RustleWhenScrolled<TRow, TModel, TRowModel>(
        this BaseLargeCapacityContainerViewModel<TRow, TModel, TRowModel> list
    )
        where TRow : Component, IViewModel<TRowModel>
        where TModel : BaseLargeCapacityContainerModel<TRowModel>
        where TRowModel : class =>
        (list.playAudioWhileScrolling, list.scrollingAudio, list.menuScrollRTPC) = (true, Scroll, ScrollSpeed);

    /// <summary>Posts a large moment that tops others of its kind: it is higher by a whole tone for each.</summary>
    public static void PostRaised(this SoundEvent sound, int others, ISceneNode emitter)
    {
        Raised.Set(others, emitter);
        sound.Post(emitter);
    }

    /// <summary>Gives a part that comes and goes a sound for either.</summary>
    public static T Sounding<T>(this T node, SoundEvent opening, SoundEvent closing)
        where T : ISceneNode => node.With(new PlayAudioOnEnable { onEnableAudio = opening, onDisableAudio = closing });

    /// <summary>What hands do with wood, paper and steel, which is never twice the same.</summary>
    static SoundEvent Handled(SoundEvent name, params Tone[][] parts) => Effect(name, Together(parts), semitones: 0.8f);

    /// <summary>Notes, which stay in tune with the music and with each other.</summary>
    static SoundEvent Tuned(SoundEvent name, params Tone[][] parts) => Effect(name, Together(parts), semitones: 0.04f);

    /// <summary>
    /// Notes that are heard so often that each time they are others of the key. Write them as an A, or as an A with its fifth.
    /// </summary>
    static SoundEvent Wandering(SoundEvent name, params Tone[][] parts) =>
        Effect(name, Together(parts), semitones: 0.04f, steps: [-2, 0, 3, 5]);

    /// <summary>
    /// What is counted: each tick that follows another is higher by the next of these semitones, or lower.
    /// </summary>
    static SoundEvent Climbing(SoundEvent name, float[] steps, params Tone[][] parts) =>
        Effect(name, Together(parts), semitones: 0.04f, steps: steps, climbs: true);

    /// <summary>A large moment, for which the music and the place step back.</summary>
    static SoundEvent Grand(SoundEvent name, params Tone[][] parts) =>
        Effect(name, Together(parts), semitones: 0, StepBack);

    /// <summary>The greatest moments, for which the music and the place are silent.</summary>
    static SoundEvent Solo(SoundEvent name, params Tone[][] parts) =>
        Effect(name, Together(parts), semitones: 0, hush: 1);

    static SoundEvent Effect(
        SoundEvent name,
        Sound tones,
        float semitones,
        float hush = 0,
        float[]? steps = null,
        bool climbs = false,
        float growth = 0,
        float gain = 1
    ) =>
        Define(
            Bank.Effects,
            name,
            new Sound(tones)
            {
                Bus = Buses.Effects,
                Gain = EffectLevel * gain,
                Width = 0.5f,
                Variation = (semitones, semitones > 0 ? 1.5f : 0),
                Steps = steps ?? [0],
                Climbs = climbs,
                Growth = growth,
                Hush = hush,
                PitchBy = hush > 0 ? (Raised, 2) : null,
            }
        );

    static Sound Together(params Tone[][] parts) => new(parts.SelectMany(tones => tones));

    static SoundEvent Stopper(SoundBank bank, SoundEvent name, params SoundEvent[] started) =>
        Define(bank, name, [.. started.Select(sound => new SoundAction.Stop(sound))]);

    static SoundEvent Define(SoundBank bank, SoundEvent name, params SoundAction[] actions)
    {
        bank.Add(name, actions);
        return name;
    }

    internal static class Buses
    {
        static readonly SoundBus Master = new(GAME_PARAMETERS.MASTER_VOLUME);
        public static readonly SoundBus Effects = new(GAME_PARAMETERS.SFX_VOLUME, Master) { Room = 0.2f };

        public static readonly SoundBus Places = Effects with { StepsBack = true };
        public static readonly SoundBus Music = new(GAME_PARAMETERS.MUSIC_VOLUME, Master) { StepsBack = true };
        public static readonly SoundBus Fanfares = new(GAME_PARAMETERS.MUSIC_VOLUME, Master);
    }

    // Buses and banks are classes of their own, so that they exist before any file of the table is initialised.
    static class Bank
    {
        public static readonly SoundBank Effects = new(nameof(BANKS.UI));
        public static readonly SoundBank Music = new(nameof(BANKS.MUSIC));
        public static readonly SoundBank Ambience = new(nameof(BANKS.AMBIENCE));
    }
}
