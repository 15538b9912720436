/*
 * Builds the sounds of buttons, menus, popups, prompts and the deck list as static values, each
 * tied to the name of its event. Most come from makers that need only a name and layers of tones,
 * but Scroll is put together with Define, because its pitch follows a parameter while it is in
 * use. Fields initialise from top to bottom, so Hold must stay above LetGo, and ScrollSpeed above
 * Scroll, or the later one would read an unset value.
 */
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>
    /// One half of a pair with Click: the way down is lower and softer (-2 at 0.45), the way up
    /// higher and louder (5 at 0.8).
    /// </summary>
    public static readonly SoundEvent Press = Handled(PLAY_BUTTON_PRESS, Tick(-2).Times(0.45f));
    public static readonly SoundEvent Click = Handled(PLAY_BUTTON_RELEASE, Tick(5).Times(0.8f));

    /// <summary>A button that is held until it is full: it ticks, and a note climbs with the second that this takes.</summary>
    public static readonly SoundEvent Hold = Grand(
        "PLAY_BUTTON_HOLD",
        Tick(-2).Times(0.7f),
        Fill(-5, 12, 1).Times(0.9f)
    );
    /// <summary>
    /// Takes the event Hold itself and not its name, so it keeps pointing at the right sound if
    /// that name changes.
    /// </summary>
    public static readonly SoundEvent LetGo = Stopper(Bank.Effects, "STOP_BUTTON_HOLD", Hold);
    public static readonly SoundEvent Confirm = Tuned(PLAY_BUTTON_CONFIRM, Strum(0.07f, 3, 10));
    public static readonly SoundEvent Back = Tuned(PLAY_BUTTON_BACK, Strum(0.06f, 0, -5).Times(0.8f));
    public static readonly SoundEvent Play = Tuned(PLAY_BUTTON_PLAY, Thud(110, 0.35f), Strum(0.06f, -12, -5, 0, 7));
    /// <summary>
    /// The two lowest notes of Play in reverse, -5 then -12, so leaving a match falls where
    /// starting one climbs.
    /// </summary>
    public static readonly SoundEvent LeaveMatch = Tuned(PLAY_BUTTON_LEAVE_MATCH, Strum(0.1f, -5, -12));
    public static readonly SoundEvent MenuOpen = Handled(PLAY_BUTTON_MENU_OPEN, Slide(700, 1800, 0.18f), Pat(-4));
    public static readonly SoundEvent MenuClose = Handled(PLAY_BUTTON_MENU_CLOSE, Slide(1600, 600, 0.16f));
    public static readonly SoundEvent PopupOpen = Tuned(
        PLAY_POPUP_OPEN,
        Slide(600, 1500, 0.2f),
        Strum(0, 7).Times(0.6f)
    );
    /// <summary>
    /// Falls where PopupOpen rises, as MenuClose does after MenuOpen.
    /// </summary>
    public static readonly SoundEvent PopupClose = Handled(PLAY_POPUP_CLOSE, Slide(1400, 500, 0.16f));
    public static readonly SoundEvent PopupAppear = Tuned(PLAY_POPUP_APPEAR, Pluck(0.06f, 3, 10).Times(0.7f));
    public static readonly SoundEvent PopupDisappear = Tuned(PLAY_POPUP_DISAPPEAR, Pluck(0, 0).Times(0.6f));

    /// <summary>The next line of a story is asked for: a leaf is turned.</summary>
    public static readonly SoundEvent LineTurns = Handled(
        "PLAY_STORY_LINE",
        Slide(1300, 3000, 0.2f).Times(1.4f),
        Pat(4).At(0.12f).Times(1.2f),
        Pluck(0, 12).At(0.12f).Times(0.7f)
    );
    public static readonly SoundEvent Transition = Handled(PLAY_TRANSITION_GENERIC_ST, Slide(300, 1100, 0.45f));
    public static readonly SoundEvent PromptAppear = Tuned(PLAY_CIRCLEPROMPT_APPEAR, Chime(0.08f, 7, 12).Times(0.7f));
    public static readonly SoundEvent PromptClick = Handled(PLAY_CIRCLEPROMPT_CLICKTHRU, Tick(8));
    public static readonly SoundEvent PromptMove = Handled(PLAY_CIRCLEPROMPT_MOVE, Slide(900, 1400, 0.2f).Times(0.22f));
    public static readonly SoundEvent PromptDisappear = Tuned(PLAY_CIRCLEPROMPT_DISAPPEAR, Chime(0, 7).Times(0.4f));

    /// <summary>
    /// Three steps that overlap: the thud at 0, the slide from 0.08 to 0.3 seconds, and the pat at
    /// 0.26, just before the slide ends. If the slide's length changes, move the pat with it.
    /// </summary>
    public static readonly SoundEvent DeckBox = Handled(
        PLAY_DECKBOX_OPEN,
        Thud(170, 0.12f),
        Slide(900, 2200, 0.22f).At(0.08f),
        Pat(2).At(0.26f)
    );
    public static readonly SoundEvent DeckAdd = Handled(PLAY_DECK_ADD_CARD, Slide(1500, 3000, 0.1f), Pat(4).At(0.08f));
    public static readonly SoundEvent DeckRemove = Handled(PLAY_DECK_REMOVE_CARD, Slide(2800, 1300, 0.14f), Pat(-3));
    /// <summary>
    /// The second slide starts at 0.1 seconds, before the first ends at 0.14, so the two run
    /// together as one sweep of 0.3 seconds.
    /// </summary>
    public static readonly SoundEvent CardsCascade = Handled(
        PLAY_DECK_CARDSLOADIIN,
        Slide(1400, 2400, 0.14f),
        Slide(1700, 3000, 0.2f).At(0.1f)
    );
    /// <summary>
    /// Scroll binds its pitch to this very object through PitchBy, so the list's speed has to be
    /// set on it to be heard.
    /// </summary>
    public static readonly SoundParameter ScrollSpeed = new("MENU_SCROLL_SPEED");

    /// <summary>A brush that rises with the speed of the list.</summary>
    public static readonly SoundEvent Scroll = Define(
        Bank.Effects,
        PLAY_MENU_SCROLL,
        new Sound(Slide(2600, 2400, 0.12f).Times(0.4f))
        {
            Bus = Buses.Effects,
            Gain = EffectLevel,
            PitchBy = (ScrollSpeed, 3),
        }
    );
}
