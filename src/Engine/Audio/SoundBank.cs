using System.Collections;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>What an event does. A <see cref="Sound"/> converts to the action that plays it.</summary>
public abstract record SoundAction
{
    public static implicit operator SoundAction(Sound sound) => new Play(sound);

    /// <summary>Starts a sound. A loop that is already running on the object is left to run.</summary>
    public sealed record Play(Sound Sound) : SoundAction;

    /// <summary>Stops what another event started, on every object.</summary>
    public sealed record Stop(SoundEvent Event) : SoundAction;

    public sealed record SetState(SoundState State) : SoundAction;

    /// <summary>Plays the sound that the object's switch in a group names, or else the fallback.</summary>
    public sealed record BySwitch(string Group, IReadOnlyDictionary<string, Sound> Sounds, Sound Fallback)
        : SoundAction;
}

/// <summary>A table of events, which the sound engine knows while the bank is loaded.</summary>
public sealed class SoundBank(string name) : IEnumerable<SoundEvent>
{
    readonly Dictionary<uint, (SoundEvent Event, SoundAction[] Actions)> events = [];
    readonly Dictionary<uint, Func<IReadOnlyList<SoundState?>, Sound?>> dialogues = [];
    readonly List<Sound> lines = [];

    public string Name => name;

    /// <summary>Every sound that the bank's events can play.</summary>
    public IEnumerable<Sound> Sounds =>
        events
            .Values.SelectMany(entry => entry.Actions)
            .SelectMany(action =>
                action switch
                {
                    SoundAction.Play play => [play.Sound],
                    SoundAction.BySwitch choice => choice.Sounds.Values.Append(choice.Fallback),
                    _ => Enumerable.Empty<Sound>(),
                }
            )
            .Concat(lines)
            .Distinct();

    public void Add(SoundEvent sound, params SoundAction[] actions) => events.Add(sound.Id, (sound, actions));

    /// <summary>Adds a dialogue event, which chooses one of its lines from the states that its caller gives.</summary>
    public void AddDialogue(
        SoundEvent dialogue,
        IEnumerable<Sound> choices,
        Func<IReadOnlyList<SoundState?>, Sound?> choose
    )
    {
        lines.AddRange(choices);
        dialogues.Add(dialogue.Id, choose);
    }

    /// <summary>Loads the bank until the handle is disposed.</summary>
    public IDisposable Load() => SoundEngine.Current.Load(this);

    public IEnumerator<SoundEvent> GetEnumerator() => events.Values.Select(entry => entry.Event).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal SoundAction[]? Find(SoundEvent sound) => events.GetValueOrDefault(sound.Id).Actions;

    internal Sound? Choose(SoundEvent dialogue, IReadOnlyList<SoundState?> arguments) =>
        dialogues.GetValueOrDefault(dialogue.Id)?.Invoke(arguments);
}
