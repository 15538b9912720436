/*
 * Ties a section's sound to the active state of its object, by asking the audio service to start
 * on enable and stop on disable.
 */
namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Plays a section's music and ambience while its object is active.</summary>
public sealed class AudioSectionController : Component
{
    public AudioSection audioSection;
    public Type type = Type.Everything;
    public bool onEnable = true;
    /// <summary>
    /// When false, the section plays on after the object is deactivated, until something else stops
    /// it.
    /// </summary>
    public bool onDisable = true;

    [Inject]
    IAudioService audioService = null!;

    [Flags]
    public enum Type
    {
        Music = 1,
        Ambience = 2,
        /// <summary>
        /// -1 has all bits set, so HasFlag is true for both Music and Ambience.
        /// </summary>
        Everything = -1,
    }

    protected override void OnEnabled()
    {
        if (onEnable && type.HasFlag(Type.Music))
            audioService.StartMusic(audioSection);
        if (onEnable && type.HasFlag(Type.Ambience))
            audioService.StartAmbience(audioSection);
    }

    protected override void OnDisabled()
    {
        if (onDisable && type.HasFlag(Type.Music))
            audioService.StopMusic(audioSection);
        if (onDisable && type.HasFlag(Type.Ambience))
            audioService.StopAmbience(audioSection);
    }
}
