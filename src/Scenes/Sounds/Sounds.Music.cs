using QuillmoorGames.Velk.Game.Audio;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    static readonly SoundState RewardState = new(nameof(STATES.MUSIC_FE), "REWARD");

    /// <summary>The pieces outside a match. The frontend's music state chooses the one that is heard, and the others wait.</summary>
    public static readonly SoundEvent FrontendMusic = Define(
        Bank.Music,
        PLAY_FE_MUSIC_MAIN,
        Music("title", STATES.MUSIC_FE.SPLASH),
        Music("city", STATES.MUSIC_FE.MAIN, gain: 0.78f, resumes: true),
        Music("search", STATES.MUSIC_FE.SEARCH),
        Music("reward", RewardState)
    );

    /// <summary>
    /// Its second layer comes in while a conflict is fought, or time is short. It withdraws while a lesson has a card read.
    /// </summary>
    public static readonly SoundEvent MatchMusic = Define(
        Bank.Music,
        PLAY_GAME_MUSIC,
        new SoundAction.SetState(STATES.MUSIC_GAME.GAME_STANDARD),
        Music(
            "match",
            STATES.MUSIC_GAME.GAME_STANDARD,
            resumes: true,
            aside: 0.4f,
            layers: [Tension.Conflict.On, Tension.Time.On]
        )
    );

    public static readonly SoundEvent StopFrontendMusic = Stopper(Bank.Music, STOP_FE_MUSIC, PLAY_FE_MUSIC_MAIN);
    public static readonly SoundEvent StopMatchMusic = Stopper(Bank.Music, STOP_GAME_MUSIC, PLAY_GAME_MUSIC);
    public static readonly SoundEvent SplashMood = Mood(SET_STATE_SPLASH, STATES.MUSIC_FE.SPLASH);
    public static readonly SoundEvent HubMood = Mood(SET_STATE_MAIN, STATES.MUSIC_FE.MAIN);
    public static readonly SoundEvent SearchMood = Mood(SET_STATE_SEARCH, STATES.MUSIC_FE.SEARCH);
    public static readonly SoundEvent RewardMood = Mood("SET_STATE_REWARD", RewardState);

    /// <summary>The loudest and fullest moment of a match.</summary>
    public static readonly SoundEvent Win = Define(Bank.Music, PLAY_GAME_WIN, Fanfare("victory", gain: 1));
    public static readonly SoundEvent Lose = Define(Bank.Music, PLAY_GAME_LOSE, Fanfare("defeat", gain: 0.8f));

    /// <summary>A new rank, while the badge is shown.</summary>
    public static readonly SoundEvent RankReached = Define(
        Bank.Music,
        "PLAY_RANK_REACHED",
        Fanfare("rank", gain: 1.35f)
    );

    /// <summary>Trumpets, bells and cymbals that join in 0.7 seconds later, if its name is new.</summary>
    public static readonly SoundEvent RankNamed = Define(
        Bank.Music,
        "PLAY_RANK_NAMED",
        Fanfare("rank-name", gain: 0.45f)
    );

    /// <summary>What each section plays. The frontend's music has no end event, so it carries on from screen to screen.</summary>
    public static AudioConfig Config =>
        new()
        {
            MusicVolumeRtpc = GAME_PARAMETERS.MUSIC_VOLUME,
            SfxVolumeRtpc = GAME_PARAMETERS.SFX_VOLUME,
            MasterVolumeRtpc = GAME_PARAMETERS.MASTER_VOLUME,
            MusicTypeToWwiseEventMapping = new()
            {
                [AudioSection.Init] = Frontend(SplashMood),
                [AudioSection.Home] = Frontend(HubMood),
                [AudioSection.Shop] = Frontend(HubMood),
                [AudioSection.Collection] = Frontend(HubMood),
                [AudioSection.SeasonPass] = Frontend(HubMood),
                [AudioSection.GachaReward] = Frontend(RewardMood) with { End = HubMood },
                [AudioSection.Matchmaking] = Frontend(SearchMood) with { End = HubMood },
                [AudioSection.Game] = new(MatchMusic, StopMatchMusic) { StartList = [StopFrontendMusic] },
                [AudioSection.ConflictActive] = Tension.Conflict.Section,
                [AudioSection.TimeRunningOut] = Tension.Time.Section,
                [AudioSection.Win] = new(Win),
                [AudioSection.Lose] = new(Lose),
            },
            AmbienceTypeToWwiseEventMapping = new()
            {
                [AudioSection.Home] = Ambiences.Harbour,
                [AudioSection.Matchmaking] = Ambiences.Search,
            },
            LocationToWwiseStartEndMapping = Ambiences.Places,
        };

    static StartEndWwiseEvent Frontend(SoundEvent mood) => new(mood) { StartList = [FrontendMusic] };

    static Sound Music(
        string piece,
        SoundState state,
        float gain = 1,
        bool resumes = false,
        float aside = 0,
        params SoundState[] layers
    ) =>
        new(new Recording(piece))
        {
            Bus = Buses.Music,
            Gain = MusicLevel * gain,
            While = state,
            Aside = aside,
            LayerWhile = layers,
            Repeats = true,
            Resumes = resumes,
            Fade = 1.2f,
        };

    /// <summary>The city's music waits until it dies away.</summary>
    static Sound Fanfare(string piece, float gain) =>
        new(new Recording(piece))
        {
            Bus = Buses.Fanfares,
            Gain = gain,
            Hush = 1,
        };

    static SoundEvent Mood(SoundEvent name, SoundState state) =>
        Define(Bank.Music, name, new SoundAction.SetState(state));

    /// <summary>A reason for the match's second layer. Each has a group of its own, so that either can end alone.</summary>
    sealed class Tension(string name)
    {
        public static readonly Tension Conflict = new("CONFLICT_TENSION");
        public static readonly Tension Time = new("TIME_TENSION");

        public SoundState On { get; } = new(name, nameof(On));

        public StartEndWwiseEvent Section { get; } =
            new(Mood($"SET_{name}", new(name, nameof(On))), Mood($"CLEAR_{name}", new(name, "Off")));
    }
}
