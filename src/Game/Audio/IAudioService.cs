namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>A part of the game that has music or ambience of its own.</summary>
public enum AudioSection
{
    None = 0,
    Home = 3,
    Game,
    Init,
    Shop,
    Collection,
    Matchmaking,
    OpponentFound,
    ConflictActive,
    TimeRunningOut,
    Win,
    Lose,
    GachaReward,
    SeasonPass,
}

/// <summary>Music, ambience and location sound, and the three volumes. A second start or stop does nothing.</summary>
public interface IAudioService
{
    void StartMusicAndAmbience(AudioSection section);
    void StopMusicAndAmbience(AudioSection section);
    void StartMusic(AudioSection section);
    void StopMusic(AudioSection section);
    void StartAmbience(AudioSection section);
    void StopAmbience(AudioSection section);
    void StartLocationId(string? id);
    void StopLocationId(string? id);
    void SetMusicVolume(float volume);
    void SetSfxVolume(float volume);
    void SetMasterVolume(float volume);
}
