/*
 * Gives code a typed constant for each sound event, so that a misspelt event fails to compile. A
 * field's own name is the source of its value: nameof yields the text, and an implicit conversion
 * turns it into a SoundEvent whose id follows from that text. Renaming a field therefore changes
 * which event is posted, and the names have to match those in the loaded sound banks. The fields
 * do not depend on one another, so their order is free. Starting and stopping a lasting sound
 * takes two separate events.
 */
namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>The sound events of the game. Each carries its id, the hash of its name.</summary>
public static class EVENTS
{
    /// <summary>
    /// The nameof in a field's own initialiser is a compile-time constant and does not read the
    /// field, so the self-reference is harmless. As the result is a converted object and not a
    /// const, these fields cannot serve as case labels, attribute arguments or default parameter
    /// values.
    /// </summary>
    public static readonly SoundEvent PLAY_BLOOD_GAINED = nameof(PLAY_BLOOD_GAINED);
    public static readonly SoundEvent PLAY_BOARDPROMPT_LARGE = nameof(PLAY_BOARDPROMPT_LARGE);
    public static readonly SoundEvent PLAY_BOARDPROMPT_SMALL = nameof(PLAY_BOARDPROMPT_SMALL);
    public static readonly SoundEvent PLAY_BUTTON_BACK = nameof(PLAY_BUTTON_BACK);
    public static readonly SoundEvent PLAY_BUTTON_CONFIRM = nameof(PLAY_BUTTON_CONFIRM);
    public static readonly SoundEvent PLAY_BUTTON_LEAVE_MATCH = nameof(PLAY_BUTTON_LEAVE_MATCH);
    public static readonly SoundEvent PLAY_BUTTON_MENU_CLOSE = nameof(PLAY_BUTTON_MENU_CLOSE);
    public static readonly SoundEvent PLAY_BUTTON_MENU_OPEN = nameof(PLAY_BUTTON_MENU_OPEN);
    public static readonly SoundEvent PLAY_BUTTON_PLAY = nameof(PLAY_BUTTON_PLAY);
    /// <summary>
    /// The press and release events also exist with a ROUND_END ending, at the end of each name.
    /// The shared beginning links nothing: the four have separate ids, and a caller that wants the
    /// round-end sound must name that field.
    /// </summary>
    public static readonly SoundEvent PLAY_BUTTON_PRESS = nameof(PLAY_BUTTON_PRESS);
    public static readonly SoundEvent PLAY_BUTTON_PRESS_ROUND_END = nameof(PLAY_BUTTON_PRESS_ROUND_END);
    public static readonly SoundEvent PLAY_BUTTON_RELEASE = nameof(PLAY_BUTTON_RELEASE);
    public static readonly SoundEvent PLAY_BUTTON_RELEASE_ROUND_END = nameof(PLAY_BUTTON_RELEASE_ROUND_END);
    public static readonly SoundEvent PLAY_CARD_ABILITY_ACTIVATED = nameof(PLAY_CARD_ABILITY_ACTIVATED);
    public static readonly SoundEvent PLAY_CARD_BOARD_FLIP = nameof(PLAY_CARD_BOARD_FLIP);
    public static readonly SoundEvent PLAY_CARD_DEAL = nameof(PLAY_CARD_DEAL);
    public static readonly SoundEvent PLAY_CARD_DESELECT = nameof(PLAY_CARD_DESELECT);
    /// <summary>
    /// GENERIC is part of the event name and not a fallback. Posting another card event never falls
    /// back on this one here, so the caller has to choose it.
    /// </summary>
    public static readonly SoundEvent PLAY_CARD_DESTROY_GENERIC = nameof(PLAY_CARD_DESTROY_GENERIC);
    public static readonly SoundEvent PLAY_CARD_DISCARD_GENERIC = nameof(PLAY_CARD_DISCARD_GENERIC);
    public static readonly SoundEvent PLAY_CARD_HAND_PICKUP = nameof(PLAY_CARD_HAND_PICKUP);
    public static readonly SoundEvent PLAY_CARD_MOVE = nameof(PLAY_CARD_MOVE);
    public static readonly SoundEvent PLAY_CARD_PEEK = nameof(PLAY_CARD_PEEK);
    public static readonly SoundEvent PLAY_CARD_PICKUP = nameof(PLAY_CARD_PICKUP);
    /// <summary>
    /// Three fields share the beginning PLAY_CARD_PLACE and differ in the ending. The variant is
    /// picked by choosing the field, since nothing in this class builds a name from parts.
    /// </summary>
    public static readonly SoundEvent PLAY_CARD_PLACE_GENERIC = nameof(PLAY_CARD_PLACE_GENERIC);
    public static readonly SoundEvent PLAY_CARD_PLACE_LEGENDARY = nameof(PLAY_CARD_PLACE_LEGENDARY);
    public static readonly SoundEvent PLAY_CARD_PLACE_OPPONENT = nameof(PLAY_CARD_PLACE_OPPONENT);
    public static readonly SoundEvent PLAY_CARD_POWER_CHANGE = nameof(PLAY_CARD_POWER_CHANGE);
    public static readonly SoundEvent PLAY_CARD_PUTDOWN = nameof(PLAY_CARD_PUTDOWN);
    public static readonly SoundEvent PLAY_CARD_REPLACE = nameof(PLAY_CARD_REPLACE);
    /// <summary>
    /// This name is also the beginning of the next one, but ids come from the whole name, so the
    /// two events are unrelated to the sound engine.
    /// </summary>
    public static readonly SoundEvent PLAY_CARD_REVEAL = nameof(PLAY_CARD_REVEAL);
    public static readonly SoundEvent PLAY_CARD_REVEAL_SPECIAL = nameof(PLAY_CARD_REVEAL_SPECIAL);
    /// <summary>
    /// The size is chosen by the caller through the field; the three events take no size value.
    /// </summary>
    public static readonly SoundEvent PLAY_CARD_SUPPORTLINE_LARGE = nameof(PLAY_CARD_SUPPORTLINE_LARGE);
    public static readonly SoundEvent PLAY_CARD_SUPPORTLINE_MEDIUM = nameof(PLAY_CARD_SUPPORTLINE_MEDIUM);
    public static readonly SoundEvent PLAY_CARD_SUPPORTLINE_SMALL = nameof(PLAY_CARD_SUPPORTLINE_SMALL);
    public static readonly SoundEvent PLAY_CARD_UPGRADE = nameof(PLAY_CARD_UPGRADE);
    public static readonly SoundEvent PLAY_CARD_UPGRADE_SEQUENCE = nameof(PLAY_CARD_UPGRADE_SEQUENCE);
    public static readonly SoundEvent PLAY_CARD_XP_INCREASE_ST = nameof(PLAY_CARD_XP_INCREASE_ST);
    /// <summary>
    /// Has a counterpart with the STOP prefix, as do the other names here that end in AMB. Whoever
    /// posts one directly must also post its counterpart to end it.
    /// </summary>
    public static readonly SoundEvent PLAY_CELLAR_AMB = nameof(PLAY_CELLAR_AMB);
    public static readonly SoundEvent PLAY_CHATTER_AMB = nameof(PLAY_CHATTER_AMB);
    public static readonly SoundEvent PLAY_CIRCLEPROMPT_APPEAR = nameof(PLAY_CIRCLEPROMPT_APPEAR);
    public static readonly SoundEvent PLAY_CIRCLEPROMPT_CLICKTHRU = nameof(PLAY_CIRCLEPROMPT_CLICKTHRU);
    public static readonly SoundEvent PLAY_CIRCLEPROMPT_DISAPPEAR = nameof(PLAY_CIRCLEPROMPT_DISAPPEAR);
    public static readonly SoundEvent PLAY_CIRCLEPROMPT_MOVE = nameof(PLAY_CIRCLEPROMPT_MOVE);
    public static readonly SoundEvent PLAY_COINREVEAL_MINOR = nameof(PLAY_COINREVEAL_MINOR);
    public static readonly SoundEvent PLAY_CONFLICT_CARD_IMPULSE = nameof(PLAY_CONFLICT_CARD_IMPULSE);
    public static readonly SoundEvent PLAY_CONFLICT_GHOST_TOKEN = nameof(PLAY_CONFLICT_GHOST_TOKEN);
    public static readonly SoundEvent PLAY_CONFLICT_POWER_DECREASE = nameof(PLAY_CONFLICT_POWER_DECREASE);
    public static readonly SoundEvent PLAY_CONFLICT_START = nameof(PLAY_CONFLICT_START);
    public static readonly SoundEvent PLAY_CONFLICT_SUPPORT_BROKEN = nameof(PLAY_CONFLICT_SUPPORT_BROKEN);
    public static readonly SoundEvent PLAY_CREATE_GAME_BOARD = nameof(PLAY_CREATE_GAME_BOARD);
    public static readonly SoundEvent PLAY_DECK_ADD_CARD = nameof(PLAY_DECK_ADD_CARD);
    public static readonly SoundEvent PLAY_DECK_CARDSLOADIIN = nameof(PLAY_DECK_CARDSLOADIIN);
    public static readonly SoundEvent PLAY_DECK_REMOVE_CARD = nameof(PLAY_DECK_REMOVE_CARD);
    public static readonly SoundEvent PLAY_DECKBOX_OPEN = nameof(PLAY_DECKBOX_OPEN);
    /// <summary>
    /// The line break inside nameof is only layout. The text is the bare identifier, with no spaces
    /// and no class name, just as for the one-line fields.
    /// </summary>
    public static readonly SoundEvent PLAY_ENEMY_INFLUENCE_BOOST_DECREASED = nameof(
        PLAY_ENEMY_INFLUENCE_BOOST_DECREASED
    );
    public static readonly SoundEvent PLAY_ENEMY_INFLUENCE_BOOST_INCREASED = nameof(
        PLAY_ENEMY_INFLUENCE_BOOST_INCREASED
    );
    /// <summary>
    /// The counterpart is STOP_FE_MUSIC, without MAIN, so swapping the prefix does not give the
    /// right name for this event.
    /// </summary>
    public static readonly SoundEvent PLAY_FE_MUSIC_MAIN = nameof(PLAY_FE_MUSIC_MAIN);
    public static readonly SoundEvent PLAY_FOYER_AMB = nameof(PLAY_FOYER_AMB);
    public static readonly SoundEvent PLAY_FTUE_DECK_REVEAL = nameof(PLAY_FTUE_DECK_REVEAL);
    public static readonly SoundEvent PLAY_FTUE_INTRO_SEQUENCE = nameof(PLAY_FTUE_INTRO_SEQUENCE);
    public static readonly SoundEvent PLAY_FTUE_INTRO_SEQUENCE_ENTER_DOOR = nameof(PLAY_FTUE_INTRO_SEQUENCE_ENTER_DOOR);
    public static readonly SoundEvent PLAY_FTUE_KNIGHT_DROPDOWN = nameof(PLAY_FTUE_KNIGHT_DROPDOWN);
    public static readonly SoundEvent PLAY_FTUE_KNIGHT_SPACE_REVEAL = nameof(PLAY_FTUE_KNIGHT_SPACE_REVEAL);
    public static readonly SoundEvent PLAY_FTUE_MOST_POINTS_DROPDOWN = nameof(PLAY_FTUE_MOST_POINTS_DROPDOWN);
    public static readonly SoundEvent PLAY_FTUE_PRINCE_DROPDOWN = nameof(PLAY_FTUE_PRINCE_DROPDOWN);
    public static readonly SoundEvent PLAY_GACHA_CARD_REVEAL = nameof(PLAY_GACHA_CARD_REVEAL);
    public static readonly SoundEvent PLAY_GACHA_CARD_UNLOCK_START = nameof(PLAY_GACHA_CARD_UNLOCK_START);
    public static readonly SoundEvent PLAY_GACHA_PROGRESSION_PIP = nameof(PLAY_GACHA_PROGRESSION_PIP);
    public static readonly SoundEvent PLAY_GACHA_REWARD_TRANSITION = nameof(PLAY_GACHA_REWARD_TRANSITION);
    public static readonly SoundEvent PLAY_GAME_LOSE = nameof(PLAY_GAME_LOSE);
    public static readonly SoundEvent PLAY_GAME_LOSE_RETREAT = nameof(PLAY_GAME_LOSE_RETREAT);
    /// <summary>
    /// Ended by STOP_GAME_MUSIC, a separate event that has to be posted as well.
    /// </summary>
    public static readonly SoundEvent PLAY_GAME_MUSIC = nameof(PLAY_GAME_MUSIC);
    public static readonly SoundEvent PLAY_GAME_START = nameof(PLAY_GAME_START);
    /// <summary>
    /// Of the two RUNOUT events only the one ending in LP has a STOP counterpart, so this one
    /// cannot be ended through an event of this class.
    /// </summary>
    public static readonly SoundEvent PLAY_GAME_TIMER_RUNOUT_CARD = nameof(PLAY_GAME_TIMER_RUNOUT_CARD);
    public static readonly SoundEvent PLAY_GAME_TIMER_RUNOUT_LP = nameof(PLAY_GAME_TIMER_RUNOUT_LP);
    public static readonly SoundEvent PLAY_GAME_WIN = nameof(PLAY_GAME_WIN);
    public static readonly SoundEvent PLAY_HORDE_ARENA_ADVANCE = nameof(PLAY_HORDE_ARENA_ADVANCE);
    /// <summary>
    /// The only HORDE_ARENA event with a counterpart to stop it; the advance, growl and wind events
    /// are posted once and left to finish.
    /// </summary>
    public static readonly SoundEvent PLAY_HORDE_ARENA_AMB_LP = nameof(PLAY_HORDE_ARENA_AMB_LP);
    public static readonly SoundEvent PLAY_HORDE_ARENA_CREATURE_GROWL_SOLO = nameof(
        PLAY_HORDE_ARENA_CREATURE_GROWL_SOLO
    );
    public static readonly SoundEvent PLAY_HORDE_ARENA_WIND_ONESHOT = nameof(PLAY_HORDE_ARENA_WIND_ONESHOT);
    public static readonly SoundEvent PLAY_KNIGHT_COIN_REVEAL = nameof(PLAY_KNIGHT_COIN_REVEAL);
    public static readonly SoundEvent PLAY_LIGHT_BUZZ_AMB = nameof(PLAY_LIGHT_BUZZ_AMB);
    /// <summary>
    /// Paired with STOP_MENU_AMBIENCE. The ending is spelt out here and in PLAY_SEARCHING_AMBIENCE,
    /// so a search for names ending in AMB misses both.
    /// </summary>
    public static readonly SoundEvent PLAY_MENU_AMBIENCE = nameof(PLAY_MENU_AMBIENCE);
    public static readonly SoundEvent PLAY_MENU_SCROLL = nameof(PLAY_MENU_SCROLL);
    /// <summary>
    /// The two events that begin with PLAY_OPP_ have twins that begin with PLAY_PLAYER_ and are
    /// otherwise named alike. The influence events use ENEMY for the same contrast, so the other
    /// side's name cannot be formed by one fixed replacement.
    /// </summary>
    public static readonly SoundEvent PLAY_OPP_GENERICCOUNTER_UP = nameof(PLAY_OPP_GENERICCOUNTER_UP);
    public static readonly SoundEvent PLAY_OPP_PRINCEPOINTSTOTOTAL = nameof(PLAY_OPP_PRINCEPOINTSTOTOTAL);
    public static readonly SoundEvent PLAY_OPPONENT_FOUND = nameof(PLAY_OPPONENT_FOUND);
    public static readonly SoundEvent PLAY_OPPONENT_SEARCH = nameof(PLAY_OPPONENT_SEARCH);
    public static readonly SoundEvent PLAY_PLACE_CARD_BREAK_SUPPORT = nameof(PLAY_PLACE_CARD_BREAK_SUPPORT);
    public static readonly SoundEvent PLAY_PLACE_CARD_CREATE_SUPPORT = nameof(PLAY_PLACE_CARD_CREATE_SUPPORT);
    public static readonly SoundEvent PLAY_PLANE_FLYBY_AMB = nameof(PLAY_PLANE_FLYBY_AMB);
    public static readonly SoundEvent PLAY_PLAYER_GENERICCOUNTER_UP = nameof(PLAY_PLAYER_GENERICCOUNTER_UP);
    public static readonly SoundEvent PLAY_PLAYER_INFLUENCE_BOOST_INCREASED = nameof(
        PLAY_PLAYER_INFLUENCE_BOOST_INCREASED
    );
    /// <summary>
    /// Reads INFLUENCER where the other three boost events read INFLUENCE. The spelling feeds the
    /// id, so making the four alike means changing the event in the sound banks too.
    /// </summary>
    public static readonly SoundEvent PLAY_PLAYER_INFLUENCER_BOOST_DECREASED = nameof(
        PLAY_PLAYER_INFLUENCER_BOOST_DECREASED
    );
    /// <summary>
    /// The POINTTOTAL events exist only with PLAYER in the name; there is no OPP or ENEMY twin to
    /// post for the other side.
    /// </summary>
    public static readonly SoundEvent PLAY_PLAYER_POINTTOTAL_END_MINOR = nameof(PLAY_PLAYER_POINTTOTAL_END_MINOR);
    public static readonly SoundEvent PLAY_PLAYER_POINTTOTAL_END_PRINCE = nameof(PLAY_PLAYER_POINTTOTAL_END_PRINCE);
    public static readonly SoundEvent PLAY_PLAYER_PRINCEPOINTSTOTOTAL = nameof(PLAY_PLAYER_PRINCEPOINTSTOTOTAL);
    public static readonly SoundEvent PLAY_PLAYER_SCORE_COUNT_INCREASE = nameof(PLAY_PLAYER_SCORE_COUNT_INCREASE);
    /// <summary>
    /// Two pairs of popup events stand side by side: APPEAR with DISAPPEAR, and OPEN with CLOSE.
    /// They are four ids, so mixing the pairs plays a different sound and raises no error.
    /// </summary>
    public static readonly SoundEvent PLAY_POPUP_APPEAR = nameof(PLAY_POPUP_APPEAR);
    public static readonly SoundEvent PLAY_POPUP_CLOSE = nameof(PLAY_POPUP_CLOSE);
    public static readonly SoundEvent PLAY_POPUP_DISAPPEAR = nameof(PLAY_POPUP_DISAPPEAR);
    public static readonly SoundEvent PLAY_POPUP_OPEN = nameof(PLAY_POPUP_OPEN);
    public static readonly SoundEvent PLAY_PRINCE_CARDRAISE = nameof(PLAY_PRINCE_CARDRAISE);
    public static readonly SoundEvent PLAY_PRINCE_COINREVEAL_COINAPPEAR = nameof(PLAY_PRINCE_COINREVEAL_COINAPPEAR);
    public static readonly SoundEvent PLAY_PRINCE_COINREVEAL_WHOOSH = nameof(PLAY_PRINCE_COINREVEAL_WHOOSH);
    /// <summary>
    /// PRINCESCORE is one word here and in the next name, while the names above separate PRINCE
    /// with an underscore. Underscores count towards the id, so names must be copied exactly.
    /// </summary>
    public static readonly SoundEvent PLAY_PRINCESCORE_COUNT_UP = nameof(PLAY_PRINCESCORE_COUNT_UP);
    public static readonly SoundEvent PLAY_PRINCESCORECOINSWOOSH = nameof(PLAY_PRINCESCORECOINSWOOSH);
    public static readonly SoundEvent PLAY_PUB_AMB = nameof(PLAY_PUB_AMB);
    public static readonly SoundEvent PLAY_RESTAURANT_AMB = nameof(PLAY_RESTAURANT_AMB);
    public static readonly SoundEvent PLAY_ROUND_BEGIN = nameof(PLAY_ROUND_BEGIN);
    public static readonly SoundEvent PLAY_ROUND_TOKEN_GAIN_ND = nameof(PLAY_ROUND_TOKEN_GAIN_ND);
    public static readonly SoundEvent PLAY_ROUND_TOKEN_GAIN_ST = nameof(PLAY_ROUND_TOKEN_GAIN_ST);
    /// <summary>
    /// Needs STOP_SEARCHING_AMBIENCE to end it. PLAY_OPPONENT_SEARCH is a separate event, and
    /// stopping this one does not refer to it.
    /// </summary>
    public static readonly SoundEvent PLAY_SEARCHING_AMBIENCE = nameof(PLAY_SEARCHING_AMBIENCE);
    public static readonly SoundEvent PLAY_SHOP_LARGECOINBUNDLE = nameof(PLAY_SHOP_LARGECOINBUNDLE);
    /// <summary>
    /// The words after PURCHASE are separated here but run together in the next two names; both
    /// forms are the literal event names.
    /// </summary>
    public static readonly SoundEvent PLAY_SHOP_PURCHASE_RED_GEMS = nameof(PLAY_SHOP_PURCHASE_RED_GEMS);
    public static readonly SoundEvent PLAY_SHOP_PURCHASEDAILYCOINS = nameof(PLAY_SHOP_PURCHASEDAILYCOINS);
    public static readonly SoundEvent PLAY_SHOP_PURCHASEPREMIUMPASS = nameof(PLAY_SHOP_PURCHASEPREMIUMPASS);
    public static readonly SoundEvent PLAY_SHOP_SMALLCOINBUNDLE = nameof(PLAY_SHOP_SMALLCOINBUNDLE);
    public static readonly SoundEvent PLAY_SLOT_HIGHLIGHT = nameof(PLAY_SLOT_HIGHLIGHT);
    public static readonly SoundEvent PLAY_TASK_CLAIMREWARD = nameof(PLAY_TASK_CLAIMREWARD);
    public static readonly SoundEvent PLAY_TASK_REWARD_UNLOCK = nameof(PLAY_TASK_REWARD_UNLOCK);
    public static readonly SoundEvent PLAY_TRAFFIC_DISTANT_AMB = nameof(PLAY_TRAFFIC_DISTANT_AMB);
    public static readonly SoundEvent PLAY_TRANSITION_GENERIC_ST = nameof(PLAY_TRANSITION_GENERIC_ST);
    public static readonly SoundEvent PLAY_TUBE_AMB = nameof(PLAY_TUBE_AMB);
    /// <summary>
    /// These three are posted like any other event, although their endings match the MAIN, SEARCH
    /// and SPLASH states of STATES.MUSIC_FE. The types differ, so a SoundState cannot be passed
    /// where one of these is meant. The group's NONE state has no such event.
    /// </summary>
    public static readonly SoundEvent SET_STATE_MAIN = nameof(SET_STATE_MAIN);
    public static readonly SoundEvent SET_STATE_SEARCH = nameof(SET_STATE_SEARCH);
    public static readonly SoundEvent SET_STATE_SPLASH = nameof(SET_STATE_SPLASH);
    /// <summary>
    /// The fifteen STOP events follow. Nothing in this class ties one to its PLAY event;
    /// AudioService gets its pairs from the StartEndWwiseEvent entries of its mappings, and code
    /// that posts directly has to keep the pair together itself.
    /// </summary>
    public static readonly SoundEvent STOP_CELLAR_AMB = nameof(STOP_CELLAR_AMB);
    public static readonly SoundEvent STOP_CHATTER_AMB = nameof(STOP_CHATTER_AMB);
    /// <summary>
    /// The one STOP event whose name is not that of a PLAY event with the prefix swapped: it
    /// belongs with PLAY_FE_MUSIC_MAIN.
    /// </summary>
    public static readonly SoundEvent STOP_FE_MUSIC = nameof(STOP_FE_MUSIC);
    public static readonly SoundEvent STOP_FOYER_AMB = nameof(STOP_FOYER_AMB);
    public static readonly SoundEvent STOP_GAME_MUSIC = nameof(STOP_GAME_MUSIC);
    public static readonly SoundEvent STOP_GAME_TIMER_RUNOUT_LP = nameof(STOP_GAME_TIMER_RUNOUT_LP);
    public static readonly SoundEvent STOP_HORDE_ARENA_AMB_LP = nameof(STOP_HORDE_ARENA_AMB_LP);
    public static readonly SoundEvent STOP_LIGHT_BUZZ_AMB = nameof(STOP_LIGHT_BUZZ_AMB);
    public static readonly SoundEvent STOP_MENU_AMBIENCE = nameof(STOP_MENU_AMBIENCE);
    public static readonly SoundEvent STOP_PLANE_FLYBY_AMB = nameof(STOP_PLANE_FLYBY_AMB);
    public static readonly SoundEvent STOP_PUB_AMB = nameof(STOP_PUB_AMB);
    public static readonly SoundEvent STOP_RESTAURANT_AMB = nameof(STOP_RESTAURANT_AMB);
    public static readonly SoundEvent STOP_SEARCHING_AMBIENCE = nameof(STOP_SEARCHING_AMBIENCE);
    public static readonly SoundEvent STOP_TRAFFIC_DISTANT_AMB = nameof(STOP_TRAFFIC_DISTANT_AMB);
    public static readonly SoundEvent STOP_TUBE_AMB = nameof(STOP_TUBE_AMB);
}
