/*
 * Keeps track of which sections and locations are sounding and posts their start and end events on
 * one emitter. Music, ambience and locations have a Playlist each, so the same section can be
 * started in one and stopped in another. A Playlist looks up the event pair for an id in its
 * mapping and posts only when the id's state changes. Starting one id does not stop the others.
 * Volumes bypass the playlists and go straight to sound parameters.
 */
using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Audio.Mappings;

namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>What each section and location plays, and the parameters that carry the volumes.</summary>
public sealed class AudioConfig
{
    public AudioSectionToWwiseEventMapping MusicTypeToWwiseEventMapping { get; init; } = new();
    public AudioSectionToWwiseEventMapping AmbienceTypeToWwiseEventMapping { get; init; } = new();
    public IdToWwiseStartEndMapping LocationToWwiseStartEndMapping { get; init; } = new();
    public SoundParameter? MusicVolumeRtpc { get; init; }
    public SoundParameter? SfxVolumeRtpc { get; init; }
    public SoundParameter? MasterVolumeRtpc { get; init; }
}

/// <summary>Posts the start and end events of sections and locations on the application's sound emitter.</summary>
public sealed class AudioService(AudioConfig audioConfig, SceneObject audioSource) : IAudioService, IDisposable
{
    readonly Playlist<AudioSection> music = new(audioConfig.MusicTypeToWwiseEventMapping, audioSource);
    readonly Playlist<AudioSection> ambience = new(audioConfig.AmbienceTypeToWwiseEventMapping, audioSource);
    readonly Playlist<string> locations = new(audioConfig.LocationToWwiseStartEndMapping, audioSource);

    public void StartMusicAndAmbience(AudioSection section)
    {
        StartMusic(section);
        StartAmbience(section);
    }

    public void StopMusicAndAmbience(AudioSection section)
    {
        StopMusic(section);
        StopAmbience(section);
    }

    public void StartMusic(AudioSection section) => music.Start(section);

    public void StopMusic(AudioSection section) => music.Stop(section);

    public void StartAmbience(AudioSection section) => ambience.Start(section);

    public void StopAmbience(AudioSection section) => ambience.Stop(section);

    public void StartLocationId(string? id)
    {
        // Null and empty ids are dropped here, so the playlist holds only real location ids.
        if (!string.IsNullOrEmpty(id))
            locations.Start(id);
    }

    public void StopLocationId(string? id)
    {
        if (!string.IsNullOrEmpty(id))
            locations.Stop(id);
    }

    public void SetMusicVolume(float volume) => SetVolume(audioConfig.MusicVolumeRtpc, volume);

    public void SetSfxVolume(float volume) => SetVolume(audioConfig.SfxVolumeRtpc, volume);

    public void SetMasterVolume(float volume) => SetVolume(audioConfig.MasterVolumeRtpc, volume);

    /// <summary>
    /// Posts the end events of whatever still plays, so that sounds do not outlast the service.
    /// </summary>
    public void Dispose()
    {
        music.StopAll();
        ambience.StopAll();
        locations.StopAll();
    }

    /// <summary>
    /// Scales 0 to 1 onto 0 to 100 after clamping: 0.5 sets 50 and 1.7 sets 100. An unconfigured
    /// parameter is skipped.
    /// </summary>
    static void SetVolume(SoundParameter? parameter, float volume) => parameter?.Set(Maths.Clamp01(volume) * 100);

    sealed class Playlist<TId>(BaseMapping<TId, StartEndWwiseEvent> mapping, SceneObject emitter)
    {
        readonly List<TId> playing = [];

        public void Start(TId id)
        {
            if (playing.Contains(id))
                return;
            // The id is recorded even when the mapping has no events for it; it then counts as
            // playing, silently, until it is stopped.
            playing.Add(id);
            mapping.GetDataForId(id)?.PlayStart(emitter);
        }

        public void Stop(TId id)
        {
            // Remove returns false for an id that is not playing, so an end event is posted only
            // after a matching start.
            if (playing.Remove(id))
                mapping.GetDataForId(id)?.PlayEnd(emitter);
        }

        /// <summary>
        /// Works on a copy because Stop removes from the list, which would break a loop over the
        /// list itself.
        /// </summary>
        public void StopAll() => playing.ToList().ForEach(Stop);
    }
}
