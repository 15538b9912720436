using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    public static readonly SoundEvent OpponentFound = Ringing(PLAY_OPPONENT_FOUND, Thud(110, 0.6f), Chime(0.14f, 0, 7));
    public static readonly SoundEvent MatchStart = Ringing(
        PLAY_GAME_START,
        Thud(100, 0.7f),
        Swell(1.6f, -24, -17, -12)
    );
    public static readonly SoundEvent BoardAppears = Dry(
        PLAY_CREATE_GAME_BOARD,
        Slide(200, 900, 0.7f),
        Thud(130, 0.3f).At(0.55f)
    );
    public static readonly SoundEvent RoundBegin = Ringing(PLAY_ROUND_BEGIN, Chime(0.16f, -5, 0));
    public static readonly SoundEvent RoundToken = Dry(PLAY_ROUND_TOKEN_GAIN_ST, Chime(0.09f, 7, 12));
    public static readonly SoundEvent Banner = Dry(PLAY_BOARDPROMPT_LARGE, Slide(400, 1500, 0.35f), Strum(0, -12, -5));
    public static readonly SoundEvent Notice = Dry(PLAY_BOARDPROMPT_SMALL, Strum(0.07f, 0, 3));
    public static readonly SoundEvent BloodGained = Dry(PLAY_BLOOD_GAINED, Bend(-14, -2, 0.16f).Times(1.4f));
    public static readonly SoundEvent EndTurnPress = Dry(PLAY_BUTTON_PRESS_ROUND_END, Thud(220, 0.1f));
    public static readonly SoundEvent EndTurn = Dry(
        PLAY_BUTTON_RELEASE_ROUND_END,
        Thud(170, 0.2f),
        Strum(0.05f, -5, 0)
    );
    public static readonly SoundEvent TimeUp = Dry(PLAY_GAME_TIMER_RUNOUT_CARD, Chime(0.18f, -5, -6).Times(1.6f));
    public static readonly SoundEvent Win = Ringing(
        PLAY_GAME_WIN,
        Swell(2.6f, -12, -5, 0, 4),
        Chime(0.13f, 0, 4, 7, 12, 16).Times(1.4f)
    );
    public static readonly SoundEvent Lose = Ringing(
        PLAY_GAME_LOSE,
        Swell(2.6f, -24, -17, -9),
        Strum(0.3f, 0, -4, -7, -12).Times(1.4f)
    );
    public static readonly SoundEvent Retreat = Ringing(
        PLAY_GAME_LOSE_RETREAT,
        Slide(1200, 250, 0.8f),
        Strum(0.25f, -5, -12)
    );

    public static readonly SoundEvent CardDeal = Dry(PLAY_CARD_DEAL, Slide(1300, 3200, 0.16f));
    public static readonly SoundEvent CardPickUp = Dry(PLAY_CARD_HAND_PICKUP, Slide(1800, 3400, 0.09f), Tick(7));
    public static readonly SoundEvent CardPutDown = Dry(PLAY_CARD_PUTDOWN, Slide(2400, 1200, 0.1f));
    public static readonly SoundEvent CardPeek = Dry(PLAY_CARD_PEEK, Slide(1500, 2600, 0.12f));
    public static readonly SoundEvent CardMove = Dry(PLAY_CARD_MOVE, Slide(900, 1900, 0.25f));
    public static readonly SoundEvent CardPlace = Dry(PLAY_CARD_PLACE_GENERIC, Thud(190, 0.16f));
    public static readonly SoundEvent CardPlaceLegendary = Ringing(
        PLAY_CARD_PLACE_LEGENDARY,
        Thud(130, 0.35f),
        Chime(0.06f, 7, 12)
    );
    public static readonly SoundEvent CardPlaceOpponent = Dry(PLAY_CARD_PLACE_OPPONENT, Thud(150, 0.16f));
    public static readonly SoundEvent CardReveal = Dry(
        PLAY_CARD_REVEAL,
        Slide(1200, 3000, 0.18f),
        Strum(0, 0, 7).At(0.14f)
    );
    public static readonly SoundEvent CardDestroy = Dry(
        PLAY_CARD_DESTROY_GENERIC,
        Thud(110, 0.35f),
        Slide(2600, 300, 0.5f)
    );
    public static readonly SoundEvent CardDiscard = Dry(PLAY_CARD_DISCARD_GENERIC, Slide(2400, 600, 0.3f));
    public static readonly SoundEvent CardTransform = Ringing(
        PLAY_CARD_REPLACE,
        Bend(-5, 7, 0.3f),
        Slide(800, 2600, 0.35f)
    );
    public static readonly SoundEvent Ability = Ringing(PLAY_CARD_ABILITY_ACTIVATED, Chime(0.05f, 3, 10));
    public static readonly SoundEvent Buff = Dry(
        PLAY_PLAYER_INFLUENCE_BOOST_INCREASED,
        Bend(0, 7, 0.22f),
        Chime(0, 12).At(0.16f)
    );
    public static readonly SoundEvent Nerf = Dry(
        PLAY_PLAYER_INFLUENCER_BOOST_DECREASED,
        Bend(0, -9, 0.3f),
        Strum(0, -11).At(0.16f)
    );
    public static readonly SoundEvent SlotHighlight = Dry(PLAY_SLOT_HIGHLIGHT, Tick(15));
    public static readonly SoundEvent SupportMade = Dry(
        PLAY_PLACE_CARD_CREATE_SUPPORT,
        Strum(0.05f, 0, 7, 12).Times(0.55f)
    );
    public static readonly SoundEvent SupportBroken = Dry(
        PLAY_PLACE_CARD_BREAK_SUPPORT,
        Strum(0.05f, 6, -1).Times(0.55f),
        Slide(2400, 900, 0.15f)
    );

    public static readonly SoundEvent ConflictStart = Ringing(
        PLAY_CONFLICT_START,
        Thud(90, 0.6f),
        Swell(0.9f, -24, -18)
    );
    public static readonly SoundEvent ConflictHit = Dry(
        PLAY_CONFLICT_CARD_IMPULSE,
        Thud(120, 0.4f),
        Slide(3000, 700, 0.12f).Times(1.7f)
    );
    public static readonly SoundEvent ConflictDrain = Dry(PLAY_CONFLICT_POWER_DECREASE, Bend(-2, -12, 0.25f));

    public static readonly SoundEvent ScoreFly = Dry(PLAY_PRINCESCORECOINSWOOSH, Slide(700, 2800, 0.3f));
    public static readonly SoundEvent ScoreCount = Dry(PLAY_PLAYER_GENERICCOUNTER_UP, Chime(0, 15).Times(0.75f));
    public static readonly SoundEvent OpponentScoreCount = Dry(PLAY_OPP_GENERICCOUNTER_UP, Chime(0, 3));
    public static readonly SoundEvent ScoreLand = Dry(PLAY_PLAYER_POINTTOTAL_END_MINOR, Chime(0.06f, 12, 19));
    public static readonly SoundEvent PrinceScoreLand = Ringing(
        PLAY_PLAYER_POINTTOTAL_END_PRINCE,
        Thud(150, 0.25f),
        Chime(0.07f, 12, 16, 19, 24)
    );
    public static readonly SoundEvent PrinceRaise = Ringing(PLAY_PRINCE_CARDRAISE, Swell(0.8f, -5, 0, 7));
}
