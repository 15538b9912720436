/*
 * Names the audio project's events, parameters, banks, buses and devices as static values, so that
 * callers need not type the names as text. Each field takes its value from its own identifier
 * through nameof: the event and the parameters wrap that name, while the other groups pass it to
 * SoundId.Of and keep a number. Renaming a field therefore changes what it refers to, even though
 * the code still compiles.
 */
namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>The events that choose a voice line from states.</summary>
public static class DIALOGUE_EVENTS
{
    /// <summary>
    /// The name converts implicitly from text to a SoundEvent.
    /// </summary>
    public static readonly SoundEvent CHARACTER_SPEECH_SYSTEM = nameof(CHARACTER_SPEECH_SYSTEM);
}

/// <summary>The numbers that sounds follow.</summary>
public static class GAME_PARAMETERS
{
    public static readonly SoundParameter FTUE_INTRO_SEQUENCE_TRANSITION = new(nameof(FTUE_INTRO_SEQUENCE_TRANSITION));
    public static readonly SoundParameter MASTER_VOLUME = new(nameof(MASTER_VOLUME));
    public static readonly SoundParameter MUSIC_VOLUME = new(nameof(MUSIC_VOLUME));
    public static readonly SoundParameter RTPC_SCORECOUNTER = new(nameof(RTPC_SCORECOUNTER));
    public static readonly SoundParameter SFX_VOLUME = new(nameof(SFX_VOLUME));
}

/// <summary>Ids of the sound banks.</summary>
public static class BANKS
{
    /// <summary>
    /// Computed when the class is first used, so these ids are not constants and cannot serve as
    /// case labels.
    /// </summary>
    public static readonly uint INIT = SoundId.Of(nameof(INIT));
    public static readonly uint AMBIENCE = SoundId.Of(nameof(AMBIENCE));
    public static readonly uint DIALOGUE = SoundId.Of(nameof(DIALOGUE));
    public static readonly uint MUSIC = SoundId.Of(nameof(MUSIC));
    public static readonly uint UI = SoundId.Of(nameof(UI));
}

/// <summary>Ids of the mixing buses.</summary>
public static class BUSSES
{
    public static readonly uint BASIC = SoundId.Of(nameof(BASIC));
    public static readonly uint LEGENDARY = SoundId.Of(nameof(LEGENDARY));
    public static readonly uint MASTER_AUDIO_BUS = SoundId.Of(nameof(MASTER_AUDIO_BUS));
    /// <summary>
    /// Passes the same text as BANKS.MUSIC, so only the class tells the bus from the bank at the
    /// point of use.
    /// </summary>
    public static readonly uint MUSIC = SoundId.Of(nameof(MUSIC));
    public static readonly uint SFX = SoundId.Of(nameof(SFX));
    public static readonly uint SPECIAL = SoundId.Of(nameof(SPECIAL));
}

/// <summary>Ids of the effect buses.</summary>
public static class AUX_BUSSES
{
    public static readonly uint REV_STREET = SoundId.Of(nameof(REV_STREET));
}

/// <summary>Ids of the output devices.</summary>
public static class AUDIO_DEVICES
{
    public static readonly uint NO_OUTPUT = SoundId.Of(nameof(NO_OUTPUT));
    public static readonly uint SYSTEM = SoundId.Of(nameof(SYSTEM));
}
