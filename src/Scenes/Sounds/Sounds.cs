using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Every sound of the game, by the name that templates use. Naming one here puts it in its bank.</summary>
public static partial class Sounds
{
    const float EffectLevel = 0.32f;

    /// <summary>The voice lines, which speech bubbles load while they need them.</summary>
    public static readonly SoundBank DialogueBank = Voices.Bank();

    /// <summary>The banks that stay loaded.</summary>
    public static readonly SoundBank[] Banks = [Bank.Effects, Bank.Music, Bank.Ambience];

    /// <summary>The sound emitter of the entry scene, with the audio service's installer.</summary>
    public static SceneObject Emitter() => new("Audio", new AudioInstaller { audioConfig = Config, banks = Banks });

    /// <summary>Plays a section's music and ambience for as long as the node is active.</summary>
    public static T Scored<T>(this T node, AudioSection section)
        where T : ISceneNode => node.With(new AudioSectionController { audioSection = section });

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

    /// <summary>Gives a part that comes and goes a sound for either.</summary>
    public static T Sounding<T>(this T node, SoundEvent opening, SoundEvent closing)
        where T : ISceneNode =>
        node.With(new AudioEventOnEnable { audioEvent = opening })
            .Also(self => self.As<DoTweenSetActive>().closeAudio = closing);

    static SoundEvent Dry(SoundEvent name, params Tone[][] parts) => Define(Bank.Effects, name, Effect(parts, echo: 0));

    static SoundEvent Ringing(SoundEvent name, params Tone[][] parts) =>
        Define(Bank.Effects, name, Effect(parts, echo: 0.28f));

    static Sound Effect(Tone[][] parts, float echo) =>
        new(parts.SelectMany(tones => tones))
        {
            Bus = EffectsBus,
            Gain = EffectLevel,
            Echo = echo,
        };

    static SoundEvent Define(SoundBank bank, SoundEvent name, params SoundAction[] actions)
    {
        bank.Add(name, actions);
        return name;
    }

    // A class of their own, so that the banks exist before any file of the table is initialised.
    static class Bank
    {
        public static readonly SoundBank Effects = new(nameof(BANKS.UI));
        public static readonly SoundBank Music = new(nameof(BANKS.MUSIC));
        public static readonly SoundBank Ambience = new(nameof(BANKS.AMBIENCE));
    }
}
