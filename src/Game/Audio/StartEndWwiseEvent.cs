/*
 * Pairs the sounds for the beginning and end of something, each side being one optional event plus
 * a list. The validity checks and the play methods apply the same IsValid test, so a side reported
 * as valid has at least one sound to post.
 */
namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>The sound events of something's start and of its end.</summary>
public sealed record StartEndWwiseEvent(SoundEvent? Start = null, SoundEvent? End = null)
{
    public IReadOnlyList<SoundEvent> StartList { get; init; } = [];
    public IReadOnlyList<SoundEvent> EndList { get; init; } = [];

    public bool IsValidStart() => Start.IsValid() || StartList.Any(sound => sound.IsValid());

    public bool IsValidEnd() => End.IsValid() || EndList.Any(sound => sound.IsValid());

    public void PlayStart(ISceneNode emitter) => Post([Start, .. StartList], emitter);

    public void PlayEnd(ISceneNode emitter) => Post([End, .. EndList], emitter);

    /// <summary>
    /// Posts the single event first and then the list in order. With a null Start and two listed
    /// sounds, the array has three entries and the null one is skipped.
    /// </summary>
    static void Post(SoundEvent?[] sounds, ISceneNode emitter)
    {
        foreach (var sound in sounds)
        {
            if (sound.IsValid())
                sound.Post(emitter);
        }
    }
}
