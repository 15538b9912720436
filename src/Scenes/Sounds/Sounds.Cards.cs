/*
 * Builds the sounds of cards, the lines between them and conflicts as static values, ready before
 * a scene posts them. Each field joins an event name to layers of tones and hands both to a maker
 * such as Handled or Tuned. Within a layer, At sets its start in seconds and Times scales its
 * strength. Static fields initialise from top to bottom, so DealtCard has to stand above the two
 * deals that read it. Names in capitals are members of EVENTS, while quoted ones are spelt here,
 * where the compiler catches no slip.
 */
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>
    /// Both pats land 0.1 seconds in, while the slide of 0.16 seconds still has 0.06 to go, so the
    /// card touches down before its brush ends. A change here is heard in CardDeal and
    /// OpeningCardDeal alike. The latter plays it at 0.45: four that don't line up add by power, to
    /// about 0.45 × 2 = 0.9 of one.
    /// </summary>
    static readonly Sound DealtCard = Together(
        Slide(1300, 3200, 0.16f).Times(1.3f),
        Pat(0).At(0.1f).Times(0.9f),
        Pat(9).At(0.1f).Times(0.9f)
    );
    public static readonly SoundEvent CardDeal = Effect(PLAY_CARD_DEAL, DealtCard, semitones: 0.8f);

    /// <summary>One of the four cards of an opening hand, which together are no louder than a single one later on.</summary>
    public static readonly SoundEvent OpeningCardDeal = Effect(
        "PLAY_CARD_DEAL_OPENING",
        DealtCard,
        semitones: 0.8f,
        gain: 0.45f
    );
    public static readonly SoundEvent CardPickUp = Handled(
        PLAY_CARD_HAND_PICKUP,
        Slide(1800, 3400, 0.09f),
        Pat(7).Times(0.6f)
    );
    /// <summary>
    /// Falls where CardPickUp rises, so the two tell lifting from laying down by direction.
    /// </summary>
    public static readonly SoundEvent CardPutDown = Handled(
        PLAY_CARD_PUTDOWN,
        Slide(2400, 1200, 0.1f),
        Pat(0).At(0.06f)
    );
    public static readonly SoundEvent CardPeek = Handled(PLAY_CARD_PEEK, Slide(1500, 2600, 0.12f));
    public static readonly SoundEvent CardMove = Handled(PLAY_CARD_MOVE, Slide(900, 1900, 0.25f));
    /// <summary>
    /// The leading 0 of Pluck is the gap between notes and not a note: this is the single note 7,
    /// and CardUnchosen answers with the single note 0.
    /// </summary>
    public static readonly SoundEvent CardChosen = Handled(PLAY_CARD_PICKUP, Pat(3), Pluck(0, 7).Times(0.6f));
    public static readonly SoundEvent CardUnchosen = Handled(PLAY_CARD_DESELECT, Pat(-2), Pluck(0, 0).Times(0.5f));
    public static readonly SoundEvent CardPlace = Handled(
        PLAY_CARD_PLACE_GENERIC,
        Thud(170, 0.16f).Times(0.6f),
        Pat(-2).Times(0.45f),
        Pat(9).Times(0.45f)
    );
    /// <summary>
    /// Strings start at 0, 0.05 and 0.1 seconds, and the chimes follow from 0.12. The notes -5, 0,
    /// 7, 12 and 19 are only roots and fifths. Without a third the chord is neither major nor
    /// minor, which leaves room for the clan's tune that is heard over it.
    /// </summary>
    public static readonly SoundEvent CardPlaceLegendary = Tuned(
        PLAY_CARD_PLACE_LEGENDARY,
        Thud(110, 0.35f),
        Strum(0.05f, -5, 0, 7),
        Chime(0.06f, 12, 19).At(0.12f)
    );

    /// <summary>It is picked, or left after all.</summary>
    public static readonly SoundEvent CardMarked = Handled(
        "PLAY_CARD_MARKED",
        Slide(1500, 3000, 0.16f),
        Pat(2).At(0.1f).Times(0.7f)
    );
    /// <summary>
    /// Deeper than CardPlace in both thud (120 against 170) and pat (-8 against -2), so that a
    /// rival's card is told from one's own by ear.
    /// </summary>
    public static readonly SoundEvent CardPlaceOpponent = Handled(
        PLAY_CARD_PLACE_OPPONENT,
        Thud(120, 0.2f).Times(0.85f),
        Pat(-8).Times(1.3f),
        Tick(-10).At(0.02f).Times(0.9f)
    );
    public static readonly SoundEvent CardFlip = Handled(
        PLAY_CARD_BOARD_FLIP,
        Slide(1200, 3000, 0.14f),
        Pat(2).At(0.1f)
    );
    public static readonly SoundEvent CardReveal = Wandering(PLAY_CARD_REVEAL, Strum(0, 12));
    public static readonly SoundEvent CardDestroy = Handled(
        PLAY_CARD_DESTROY_GENERIC,
        Thud(95, 0.4f),
        Slide(2600, 300, 0.5f)
    );
    public static readonly SoundEvent CardDiscard = Handled(
        PLAY_CARD_DISCARD_GENERIC,
        Slide(2400, 600, 0.3f).Times(1.7f)
    );
    public static readonly SoundEvent CardTransform = Tuned(
        PLAY_CARD_REPLACE,
        Strum(0.04f, -5, 0, 3, 7).Times(0.8f),
        Slide(800, 2600, 0.35f)
    );
    public static readonly SoundEvent FigureChange = Handled(PLAY_CARD_POWER_CHANGE, Tick(2).Times(0.5f));

    public static readonly SoundEvent Ability = Wandering(PLAY_CARD_ABILITY_ACTIVATED, Chime(0.06f, 0, 7));
    public static readonly SoundEvent Fizzle = Handled(
        "PLAY_CARD_ABILITY_FIZZLED",
        Slide(1800, 500, 0.25f).Times(0.7f),
        Pluck(0, -9).Times(0.8f)
    );
    public static readonly SoundEvent Shielded = Tuned(
        "PLAY_CARD_PROTECTED",
        Hammer(-5).Times(0.5f),
        Thud(170, 0.14f).Times(0.6f),
        Chime(0.05f, 7, 12).At(0.04f).Times(0.7f)
    );
    public static readonly SoundEvent Buff = Tuned(
        PLAY_PLAYER_INFLUENCE_BOOST_INCREASED,
        Strum(0.05f, 0, 3, 7).Times(0.7f),
        Chime(0, 12).At(0.14f).Times(0.7f)
    );
    public static readonly SoundEvent Nerf = Tuned(
        PLAY_PLAYER_INFLUENCER_BOOST_DECREASED,
        Strum(0.06f, 0, -4, -9).Times(0.75f)
    );
    /// <summary>
    /// The notes of Buff an octave down: 0, 3, 7 less 12 gives -12, -9, -5. Plucked instead of
    /// strummed, and without the chime, it stays apart from the player's own gain.
    /// </summary>
    public static readonly SoundEvent RivalBuff = Tuned(
        PLAY_ENEMY_INFLUENCE_BOOST_INCREASED,
        Pluck(0.06f, -12, -9, -5).Times(0.7f)
    );
    /// <summary>
    /// Nerf moved down by five: 0, -4, -9 becomes -5, -9, -14. Keep the two in step if either
    /// phrase changes.
    /// </summary>
    public static readonly SoundEvent RivalNerf = Tuned(
        PLAY_ENEMY_INFLUENCE_BOOST_DECREASED,
        Pluck(0.06f, -5, -9, -14).Times(0.75f)
    );

    public static readonly SoundEvent SlotHighlight = Handled(PLAY_SLOT_HIGHLIGHT, Tick(8).Times(0.6f));
    public static readonly SoundEvent SeatHighlight = Tuned(PLAY_FTUE_KNIGHT_SPACE_REVEAL, Chime(0.08f, 3, 7));
    public static readonly SoundEvent LineAppears = Tuned(
        PLAY_PLACE_CARD_CREATE_SUPPORT,
        Pluck(0.05f, 0, 7).Times(0.35f)
    );
    /// <summary>
    /// The two notes of LineAppears in reverse, and softer.
    /// </summary>
    public static readonly SoundEvent LineVanishes = Tuned(
        PLAY_PLACE_CARD_BREAK_SUPPORT,
        Pluck(0.05f, 7, 0).Times(0.22f)
    );
    public static readonly SoundEvent Supported = Wandering("PLAY_CARD_SUPPORTED", Strum(0.05f, -12, -5));
    public static readonly SoundEvent FewSupports = Tuned(PLAY_CARD_SUPPORTLINE_SMALL, Strum(0.09f, 0, 7).Times(0.4f));
    public static readonly SoundEvent SomeSupports = Tuned(
        PLAY_CARD_SUPPORTLINE_MEDIUM,
        Strum(0.08f, -5, 0, 7).Times(0.45f)
    );
    /// <summary>
    /// The top of a ladder with FewSupports and SomeSupports: two, three, then four notes, with
    /// gaps of 0.09, 0.08 and 0.07 seconds and strengths of 0.4, 0.45 and 0.5. More support is thus
    /// fuller, quicker and louder, and a change to one step should keep that order.
    /// </summary>
    public static readonly SoundEvent ManySupports = Tuned(
        PLAY_CARD_SUPPORTLINE_LARGE,
        Strum(0.07f, -12, -5, 0, 7).Times(0.5f)
    );
    public static readonly SoundEvent Padlock = Handled(
        PLAY_CONFLICT_SUPPORT_BROKEN,
        Hammer(-8).Times(0.5f),
        Tick(-9).At(0.05f)
    );

    public static readonly SoundEvent ConflictStart = Tuned(
        PLAY_CONFLICT_START,
        Drum(-24).Times(1.3f),
        Swell(1, -24, -18),
        Blades(5, 0.7f)
    );
    public static readonly SoundEvent ConflictHit = Grand(
        PLAY_CONFLICT_CARD_IMPULSE,
        Drum(-17, 0.9f).Times(0.9f),
        Thud(90, 0.5f).Times(0.9f),
        Blades(-2, 0.9f).Times(1.4f),
        Slide(3000, 700, 0.12f)
    );
    /// <summary>
    /// One note that glides down ten semitones, from -2 to -12, in a quarter of a second.
    /// </summary>
    public static readonly SoundEvent ConflictDrain = Tuned(PLAY_CONFLICT_POWER_DECREASE, Bend(-2, -12, 0.25f));
}
