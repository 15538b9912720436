using QuillmoorGames.Velk.Game.Audio;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>The map looks for a rival for a moment after each match, too, which is no search.</summary>
    public static readonly SoundEvent OpponentSearch = Define(
        Bank.Effects,
        PLAY_OPPONENT_SEARCH,
        new Sound(Slide(300, 1400, 0.5f).Concat(Strum(0.09f, -12, -5, 0, 2)))
        {
            Bus = Buses.Effects,
            Gain = EffectLevel,
            While = STATES.MUSIC_FE.SEARCH,
        }
    );

    public static readonly SoundEvent OpponentFound = Effect(
        PLAY_OPPONENT_FOUND,
        Together(
            Drum(-24),
            Drum(-29).At(0.3f),
            Strum(0.05f, -12, -5, 0, 3, 7).At(0.3f),
            Call(0.2f, -5, 0).At(0.3f).Times(0.8f),
            Call(1.2f, 0, 7).At(0.5f).Times(0.8f),
            Chime(0.06f, 12, 19, 24).At(0.5f)
        ),
        semitones: 0,
        StepBack,
        gain: 0.8f
    );
    public static readonly SoundEvent MatchStart = Tuned(PLAY_GAME_START, Drum(-24, 1.6f), Swell(1.8f, -24, -17, -12));
    public static readonly SoundEvent BoardAppears = Handled(
        PLAY_CREATE_GAME_BOARD,
        Slide(200, 900, 0.7f),
        Thud(100, 0.35f).At(0.55f)
    );
    public static readonly SoundEvent RoundBegin = Tuned(PLAY_ROUND_BEGIN, Toll(-12).Times(0.8f), Strum(0.12f, -5, 0));
    public static readonly SoundEvent LastRound = Grand(
        PLAY_ROUND_TOKEN_GAIN_ST,
        Toll(-12, 2),
        Toll(-12, 1.6f).At(0.7f),
        Drum(-29)
    );
    public static readonly SoundEvent ExtraRound = Grand(
        PLAY_ROUND_TOKEN_GAIN_ND,
        Toll(-5, 1.4f),
        Toll(0, 2).At(0.35f),
        Drum(-24)
    );
    public static readonly SoundEvent Notice = Tuned(PLAY_BOARDPROMPT_SMALL, Pluck(0.08f, 0, 3));

    /// <summary>Emotes, behind a mask or in words.</summary>
    public static readonly SoundEvent Laugh = Handled("PLAY_EMOTE_LAUGH", Pat(3), Syllables(0.12f, -4, -2, -5, -3, -7));
    public static readonly SoundEvent Sigh = Handled("PLAY_EMOTE_SIGH", Pat(3), Hum(-5, -14, 0.8f).Times(1.6f));
    public static readonly SoundEvent Growl = Handled(
        "PLAY_EMOTE_GROWL",
        Thud(130, 0.2f).Times(0.7f),
        Hum(-17, -21, 0.6f).Times(1.8f),
        Creak(-20, 0.5f)
    );
    public static readonly SoundEvent Gasp = Handled(
        "PLAY_EMOTE_GASP",
        Slide(900, 2400, 0.2f),
        Hum(-9, 0, 0.2f).Times(1.4f),
        Hum(-2, -10, 0.4f).At(0.25f).Times(1.4f)
    );
    public static readonly SoundEvent Croon = Tuned(
        "PLAY_EMOTE_CROON",
        Strum(0.06f, -9, -5, 3).Times(0.7f),
        Hum(-9, -2, 0.6f)
    );
    public static readonly SoundEvent Remark = Handled("PLAY_EMOTE_REMARK", Pat(3), Syllables(0.15f, -12, -9, -14));

    /// <summary>A knuckle on the table, and two strings that fall: that may not be played.</summary>
    public static readonly SoundEvent Refused = Handled(
        "PLAY_INPUT_REFUSED",
        Thud(150, 0.12f).Times(0.4f),
        Tick(-14).Times(0.8f),
        Thud(130, 0.14f).At(0.13f).Times(0.4f),
        Tick(-16).At(0.13f).Times(0.8f),
        Pluck(0.13f, -6, -12)
    );

    /// <summary>The gem leaves its button for the board, which it strikes half a second later.</summary>
    public static readonly SoundEvent StakeRises = Grand(
        "PLAY_STAKE_RISE",
        Clink(0.07f, 0, 4, 1, 5).Times(0.7f),
        Rise(0.5f, -24, -17, -12).Times(2)
    );

    /// <summary>It breaks into the board, its note is doubled, and horns dare the other player.</summary>
    public static readonly SoundEvent StakeStrikes = Grand(
        "PLAY_STAKE_STRIKE",
        Thud(75, 0.55f).Times(0.6f),
        Drum(-24, 1.6f).Times(0.6f),
        Hammer(-12).Times(0.4f),
        Slide(5200, 700, 0.22f).Times(0.6f),
        Call(1.8f, -24, -17, -12, -5, 0).Times(2),
        Strum(0.1f, -24, -12, 0).At(0.03f),
        Chime(0.045f, 24, 19, 12).At(0.03f).Times(0.7f)
    );
    public static readonly SoundEvent BloodGained = Handled(PLAY_BLOOD_GAINED, Bend(-14, -2, 0.16f).Times(1.4f));
    public static readonly SoundEvent EndTurnPress = Handled(PLAY_BUTTON_PRESS_ROUND_END, Thud(200, 0.1f).Times(0.6f));
    public static readonly SoundEvent EndTurn = Tuned(
        PLAY_BUTTON_RELEASE_ROUND_END,
        Thud(120, 0.3f).Times(0.85f),
        Tick(-9).Times(0.8f),
        Pat(2).At(0.02f).Times(0.8f),
        Strum(0, -12).Times(0.8f)
    );
    public static readonly SoundEvent TimeUp = Tuned(PLAY_GAME_TIMER_RUNOUT_CARD, Toll(-5, 1), Toll(-6, 1.4f).At(0.2f));

    /// <summary>The scales swing, and come to rest in the middle.</summary>
    public static readonly SoundEvent Draw = Solo(
        PLAY_BOARDPROMPT_LARGE,
        Blow,
        Swell(2.8f, -24, -17, -12, -5).Times(1.7f),
        Strum(0.32f, -5, 0, -5, 0).Times(1.3f),
        Toll(-12, 2).At(1.3f)
    );
    public static readonly SoundEvent Retreat = Solo(
        PLAY_GAME_LOSE_RETREAT,
        Blow,
        Slide(1200, 250, 0.8f),
        Strum(0.3f, 0, -2, -5, -9, -12).At(0.3f).Times(1.6f),
        Swell(5, -24, -12, -9).At(0.3f).Times(1.8f)
    );

    /// <summary>Comes down with the word of a result that is no victory. A defeat's music begins with one of its own.</summary>
    static Tone[] Blow =>
        [.. Drum(-24, 1.8f), .. Thud(70, 0.5f).Times(0.6f), .. Toll(-24, 3), .. Call(1.2f, -24, -17, -12)];

    static Tone[] Syllables(float pace, params float[] notes) =>
        [.. notes.SelectMany((note, index) => Hum(note, note - 2, 1.2f * pace).At(index * pace).Times(2))];

    static Tone[] TickTock =>
        [.. Tick(-7).Times(0.5f), .. Thud(250, 0.12f).Times(0.5f), .. Tick(-12).Times(0.7f).At(0.25f)];

    /// <summary>The last fifteen seconds of a turn: a clock that grows, and hurries at the end.</summary>
    public static readonly SoundEvent TimerTicking = Define(
        Bank.Effects,
        PLAY_GAME_TIMER_RUNOUT_LP,
        new Sound(
            Enumerable
                .Range(0, 20)
                .Select(tick => (Seconds: tick < 10 ? tick : 5 + tick * 0.5f, Growth: 0.8f + tick * 0.047f))
                .SelectMany(tick => TickTock.At(tick.Seconds).Times(tick.Growth))
        )
        {
            Bus = Buses.Effects,
            Gain = EffectLevel,
        }
    );

    public static readonly SoundEvent StopTimerTicking = Stopper(
        Bank.Effects,
        STOP_GAME_TIMER_RUNOUT_LP,
        PLAY_GAME_TIMER_RUNOUT_LP
    );

    public static readonly SoundEvent SeatSeal = Tuned(PLAY_KNIGHT_COIN_REVEAL, Clink(0, -5), Chime(0, 7).Times(0.6f));
    public static readonly SoundEvent PrinceSeal = Tuned(
        PLAY_PRINCE_COINREVEAL_COINAPPEAR,
        Clink(0, -3),
        Chime(0, 12).Times(0.6f)
    );
    public static readonly SoundEvent SealsGather = Handled(PLAY_PRINCE_COINREVEAL_WHOOSH, Slide(500, 2200, 0.4f));
    public static readonly SoundEvent SealsCount = Climbing(
        PLAY_PRINCESCORE_COUNT_UP,
        [0, 3, 7, 12],
        Strum(0, 0),
        Chime(0, 12).Times(1.4f)
    );
    public static readonly SoundEvent ScoreFly = Handled(PLAY_PRINCESCORECOINSWOOSH, Slide(700, 2800, 0.3f));

    /// <summary>The player's points have no third and no seventh: the last ones ring into the victory, which is in the major.</summary>
    public static readonly SoundEvent ScoreTick = Climbing(
        PLAY_PLAYER_GENERICCOUNTER_UP,
        [0, 2, 5, 7, 12, 14, 17, 19],
        Chime(0, 12).Times(0.9f)
    );
    public static readonly SoundEvent RivalScoreTick = Climbing(
        PLAY_OPP_GENERICCOUNTER_UP,
        [0, -2, -4, -5, -7, -9, -11, -12],
        Pluck(0, -5).Times(0.8f)
    );
    public static readonly SoundEvent ScoreUp = Tuned(PLAY_PLAYER_SCORE_COUNT_INCREASE, Strum(0.06f, 0, 7, 12));
    public static readonly SoundEvent RivalScoreUp = Tuned(
        "PLAY_OPP_SCORE_COUNT_INCREASE",
        Swell(0.8f, -24, -17).Times(0.8f),
        Pluck(0, -12)
    );
    public static readonly SoundEvent PrinceScoreUp = Grand(
        PLAY_PLAYER_PRINCEPOINTSTOTOTAL,
        Drum(-24).Times(0.7f),
        Strum(0.05f, -12, -5, 0, 7, 12).Times(0.7f),
        Chime(0.07f, 12, 19, 24).At(0.15f).Times(0.7f)
    );
    public static readonly SoundEvent RivalPrinceScoreUp = Grand(
        PLAY_OPP_PRINCEPOINTSTOTOTAL,
        Drum(-29),
        Swell(1.2f, -24, -17, -9),
        Pluck(0.08f, -5, -9, -12)
    );

    /// <summary>The figures have come to rest, whoever they are for.</summary>
    public static readonly SoundEvent ScoreRests = Handled(PLAY_PLAYER_POINTTOTAL_END_MINOR, Pat(-3).Times(0.6f));

    public static readonly SoundEvent PrinceScoreRests = Handled(
        PLAY_PLAYER_POINTTOTAL_END_PRINCE,
        Pat(-6),
        Tick(-5).Times(0.4f)
    );
    public static readonly SoundEvent PrinceRaise = Tuned(PLAY_PRINCE_CARDRAISE, Swell(0.9f, -17, -12, -5));

    public static readonly SoundEvent IntroBegins = Grand(
        PLAY_FTUE_INTRO_SEQUENCE,
        Drum(-24, 1.8f),
        Sing(2.4f, -24, -17, -12).Times(0.5f)
    );

    /// <summary>Six clans close in on the empty seat, one after another.</summary>
    public static readonly SoundEvent ClansGather = Tuned(
        "PLAY_FTUE_INTRO_CLANS",
        Pluck(0.12f, -12, -9, -5, 0, 3, 7).At(0.2f),
        [.. Enumerable.Range(0, 6).SelectMany(clan => Pat(clan - 8).At(0.3f + 0.12f * clan))],
        Drum(-24, 1.6f).At(1)
    );

    /// <summary>The rival steps out of the dark, on a chord that wants an answer.</summary>
    public static readonly SoundEvent RivalAppears = Grand(
        "PLAY_FTUE_INTRO_RIVAL",
        Drum(-29, 1.8f),
        Swell(2.4f, -25, -19, -16),
        Pluck(0.15f, -4, -7, -13).At(0.25f)
    );
    public static readonly SoundEvent IntroDoor = Handled(
        PLAY_FTUE_INTRO_SEQUENCE_ENTER_DOOR,
        Slide(180, 420, 0.8f),
        Thud(70, 0.6f).At(0.7f)
    );

    /// <summary>The court greets whoever has risen.</summary>
    public static readonly SoundEvent Applause = Handled("PLAY_APPLAUSE", Instruments.Applause(8).Times(0.9f));

    /// <summary>The winner settles on the Prince's seat.</summary>
    public static readonly SoundEvent WinnerSeated = Handled(
        "PLAY_WINNER_SEATED",
        Thud(95, 0.4f),
        Clink(0.06f, 0, 7).Times(0.4f)
    );

    /// <summary>The throne hall's doors part, and the board lies behind them: 0.8 seconds.</summary>
    public static readonly SoundEvent HallOpens = Handled(
        "PLAY_HALL_OPENS",
        Tick(-17).Times(0.7f),
        Thud(80, 0.35f).Times(0.5f),
        Slide(170, 800, 0.8f)
    );
    public static readonly SoundEvent FirstDeck = Grand(
        PLAY_FTUE_DECK_REVEAL,
        Slide(900, 3000, 0.5f),
        Strum(0.05f, -12, -5, 0, 3, 7, 12).Times(0.75f),
        Chime(0.08f, 15, 19, 24).At(0.3f)
    );

    /// <summary>So many of its cards are dealt and turned at once that each is softer than its note.</summary>
    public static readonly SoundEvent FirstDeckCardDealt = Handled(
        "PLAY_FTUE_DECK_CARD_DEALT",
        Slide(1200, 2400, 0.16f).Times(0.6f),
        Pat(5).At(0.1f).Times(0.3f)
    );
    public static readonly SoundEvent FirstDeckCardTurned = Handled(
        "PLAY_FTUE_DECK_CARD_TURNED",
        Slide(900, 1900, 0.14f).Times(0.35f),
        Pat(2).At(0.1f).Times(0.3f)
    );

    /// <summary>
    /// Each of its cards is turned on a note of its own. They climb from row to row, and grow, towards the last chord, and the music
    /// stays back for all of them.
    /// </summary>
    public static readonly SoundEvent FirstDeckCard = Effect(
        "PLAY_FTUE_DECK_CARD",
        Together(Strum(0, -12).Times(1.4f)),
        semitones: 0.04f,
        StepBack,
        steps: [0, 3, 7, 12, 3, 7, 10, 15, 5, 10, 12, 17, 15, 19, 22],
        climbs: true,
        growth: 0.5f
    );

    /// <summary>All its cards lie open.</summary>
    public static readonly SoundEvent FirstDeckDealt = Grand(
        "PLAY_FTUE_DECK_DEALT",
        Drum(-21, 1.4f).Times(0.8f),
        Strum(0.03f, -21, -14, -9, -5, -2, 3).Times(0.7f),
        Sing(3, -21, -9, -2, 3).At(0.05f).Times(0.8f),
        Swell(5.5f, -21, -14, -9, -2, 3).At(0.2f).Times(1.8f),
        Call(2.8f, -9, -2, 3).At(0.15f).Times(0.7f),
        Chime(0.06f, 15, 19, 22, 27).At(0.15f)
    );
    public static readonly SoundEvent FirstDeckSwept = Effect(
        "PLAY_FTUE_DECK_SWEPT",
        Together(Slide(1800, 3400, 0.09f).Times(0.65f), Pat(7).Times(0.4f)),
        semitones: 0.8f,
        StepBack
    );
    public static readonly SoundEvent PrinceGoal = Tuned(
        PLAY_FTUE_PRINCE_DROPDOWN,
        Thud(130, 0.25f),
        Strum(0.08f, 0, 4, 7)
    );
    public static readonly SoundEvent SeatGoal = Tuned(PLAY_FTUE_KNIGHT_DROPDOWN, Thud(130, 0.25f), Strum(0.08f, 0, 3));
    public static readonly SoundEvent PointsGoal = Tuned(
        PLAY_FTUE_MOST_POINTS_DROPDOWN,
        Thud(130, 0.25f),
        Strum(0.08f, 0, 7)
    );
}
