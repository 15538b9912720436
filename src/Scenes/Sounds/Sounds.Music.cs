using QuillmoorGames.Velk.Game.Audio;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>Three loops that run together; the frontend's music state chooses the one that is heard.</summary>
    public static readonly SoundEvent FrontendMusic = Define(
        Bank.Music,
        PLAY_FE_MUSIC_MAIN,
        Music(
            STATES.MUSIC_FE.SPLASH,
            bar: 6,
            Wave.Bell,
            ([-24, -17, -9], [0, null, null]),
            ([-28, -16, -9], [-5, null, null])
        ),
        Music(
            STATES.MUSIC_FE.MAIN,
            bar: 4,
            Wave.Pluck,
            ([-24, -17, -9], [0, null, 3, 7, null, null, 5, 3]),
            ([-28, -16, -9], [0, null, null, -4, null, 0, null, null]),
            ([-21, -14, -5], [-2, null, 3, 7, null, null, 10, 7]),
            ([-26, -14, -7], [5, null, null, 2, null, -2, null, null]),
            ([-24, -17, -9], [0, null, 7, 12, null, null, 10, 7]),
            ([-19, -12, -4], [8, null, null, 5, null, 0, null, null]),
            ([-28, -16, -9], [3, null, 0, -4, null, null, 0, 3]),
            ([-29, -17, -10], [2, null, null, -1, null, -5, null, null])
        ),
        Music(
            STATES.MUSIC_FE.SEARCH,
            bar: 3,
            Wave.Pluck,
            ([-24, -17], [-12, -5, 0, -12, -5, 2]),
            ([-26, -17], [-14, -5, 0, -14, -5, 3])
        )
    );

    public static readonly SoundEvent MatchMusic = Define(
        Bank.Music,
        PLAY_GAME_MUSIC,
        new SoundAction.SetState(STATES.MUSIC_GAME.GAME_STANDARD),
        Music(
            STATES.MUSIC_GAME.GAME_STANDARD,
            bar: 5,
            Wave.Pluck,
            ([-31, -19, -12], [-7, null, -7, null, 5, null, 8, null]),
            ([-31, -19, -11], [-7, null, -7, null, 10, null, null, 8]),
            ([-35, -23, -16], [-11, null, -11, null, 5, null, 12, null]),
            ([-36, -24, -17], [-12, null, -12, null, 7, null, null, 4])
        )
    );

    public static readonly SoundEvent StopFrontendMusic = Stopper(Bank.Music, STOP_FE_MUSIC, PLAY_FE_MUSIC_MAIN);
    public static readonly SoundEvent StopMatchMusic = Stopper(Bank.Music, STOP_GAME_MUSIC, PLAY_GAME_MUSIC);
    public static readonly SoundEvent SplashMood = Mood(SET_STATE_SPLASH, STATES.MUSIC_FE.SPLASH);
    public static readonly SoundEvent HubMood = Mood(SET_STATE_MAIN, STATES.MUSIC_FE.MAIN);
    public static readonly SoundEvent SearchMood = Mood(SET_STATE_SEARCH, STATES.MUSIC_FE.SEARCH);

    public static readonly SoundEvent Harbour = Define(
        Bank.Ambience,
        PLAY_MENU_AMBIENCE,
        new Sound(Water())
        {
            Bus = EffectsBus,
            Gain = 0.1f,
            LoopLength = 12,
            Fade = 1.5f,
        }
    );

    public static readonly SoundEvent StopHarbour = Stopper(Bank.Ambience, STOP_MENU_AMBIENCE, PLAY_MENU_AMBIENCE);

    public static readonly SoundEvent TimerTicking = Define(
        Bank.Effects,
        PLAY_GAME_TIMER_RUNOUT_LP,
        new Sound([.. Tick(7), .. Tick(2).At(0.5f)])
        {
            Bus = EffectsBus,
            Gain = EffectLevel,
            LoopLength = 1,
        }
    );

    public static readonly SoundEvent StopTimerTicking = Stopper(
        Bank.Effects,
        STOP_GAME_TIMER_RUNOUT_LP,
        PLAY_GAME_TIMER_RUNOUT_LP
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
                [AudioSection.GachaReward] = Frontend(HubMood),
                [AudioSection.SeasonPass] = Frontend(HubMood),
                [AudioSection.Matchmaking] = Frontend(SearchMood) with { End = HubMood },
                [AudioSection.Game] = new(MatchMusic, StopMatchMusic) { StartList = [StopFrontendMusic] },
                [AudioSection.TimeRunningOut] = new(TimerTicking, StopTimerTicking),
                [AudioSection.Win] = new(Win),
                [AudioSection.Lose] = new(Lose),
            },
            AmbienceTypeToWwiseEventMapping = new() { [AudioSection.Home] = new(Harbour, StopHarbour) },
            LocationToWwiseStartEndMapping = new() { FallbackData = new(Harbour, StopHarbour) },
        };

    static StartEndWwiseEvent Frontend(SoundEvent mood) => new(mood) { StartList = [FrontendMusic] };

    static Sound Music(SoundState state, float bar, Wave melody, params (float[] Chord, float?[] Notes)[] bars) =>
        new(Bars(bar, melody, bars))
        {
            Bus = MusicBus,
            Gain = 0.36f,
            While = state,
            LoopLength = bar * bars.Length,
            Echo = 0.3f,
            Fade = 1.2f,
        };

    static SoundEvent Mood(SoundEvent name, SoundState state) =>
        Define(Bank.Music, name, new SoundAction.SetState(state));

    static SoundEvent Stopper(SoundBank bank, SoundEvent name, SoundEvent started) =>
        Define(bank, name, new SoundAction.Stop(started));
}
