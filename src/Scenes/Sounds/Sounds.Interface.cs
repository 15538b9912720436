using QuillmoorGames.Velk.Game.Audio.Mappings;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    public static readonly SoundEvent Press = Dry(PLAY_BUTTON_PRESS, Tick(3));
    public static readonly SoundEvent Click = Dry(PLAY_BUTTON_RELEASE, Tick(10));
    public static readonly SoundEvent Confirm = Dry(PLAY_BUTTON_CONFIRM, Strum(0.06f, 3, 10));
    public static readonly SoundEvent Back = Dry(PLAY_BUTTON_BACK, Strum(0.05f, 0, -5));
    public static readonly SoundEvent Play = Ringing(PLAY_BUTTON_PLAY, Thud(150, 0.3f), Strum(0.06f, -12, -5, 0, 7));
    public static readonly SoundEvent LeaveMatch = Dry(PLAY_BUTTON_LEAVE_MATCH, Strum(0.08f, -5, -12));
    public static readonly SoundEvent MenuOpen = Dry(PLAY_BUTTON_MENU_OPEN, Slide(700, 1800, 0.18f));
    public static readonly SoundEvent MenuClose = Dry(PLAY_BUTTON_MENU_CLOSE, Slide(1600, 600, 0.16f));
    public static readonly SoundEvent PopupOpen = Dry(PLAY_POPUP_OPEN, Slide(600, 1500, 0.2f), Strum(0, 7));
    public static readonly SoundEvent PopupClose = Dry(PLAY_POPUP_CLOSE, Slide(1400, 500, 0.16f));
    public static readonly SoundEvent PopupAppear = Dry(PLAY_POPUP_APPEAR, Bend(3, 10, 0.14f));
    public static readonly SoundEvent PopupDisappear = Dry(PLAY_POPUP_DISAPPEAR, Bend(7, 0, 0.12f));
    public static readonly SoundEvent Transition = Dry(PLAY_TRANSITION_GENERIC_ST, Slide(300, 1100, 0.45f));
    public static readonly SoundEvent PromptAppear = Dry(PLAY_CIRCLEPROMPT_APPEAR, Chime(0.08f, 7, 12));
    public static readonly SoundEvent PromptClick = Dry(PLAY_CIRCLEPROMPT_CLICKTHRU, Tick(12));
    public static readonly SoundEvent PromptMove = Dry(PLAY_CIRCLEPROMPT_MOVE, Slide(900, 1400, 0.15f));
    public static readonly SoundEvent PromptDisappear = Dry(PLAY_CIRCLEPROMPT_DISAPPEAR, Bend(12, 7, 0.1f));

    public static readonly SoundEvent DeckAdd = Dry(PLAY_DECK_ADD_CARD, Slide(1500, 3000, 0.1f), Tick(7).At(0.08f));
    public static readonly SoundEvent DeckRemove = Dry(PLAY_DECK_REMOVE_CARD, Slide(2800, 1300, 0.12f), Tick(-2));
    public static readonly SoundEvent CardsCascade = Dry(
        PLAY_DECK_CARDSLOADIIN,
        Slide(1400, 2400, 0.14f),
        Slide(1700, 3000, 0.2f).At(0.1f)
    );
    public static readonly SoundEvent CardUpgrade = Ringing(
        PLAY_CARD_UPGRADE,
        Chime(0.07f, 0, 7, 12, 16),
        Thud(160, 0.3f)
    );
    public static readonly SoundEvent CardUpgradeBuildUp = Ringing(
        PLAY_CARD_UPGRADE_SEQUENCE,
        Swell(1.4f, -12, -5, 0),
        Slide(400, 3200, 1.2f)
    );
    public static readonly SoundEvent CardXp = Dry(PLAY_CARD_XP_INCREASE_ST, Bend(0, 12, 0.35f), Chime(0, 12).At(0.3f));

    public static readonly SoundEvent Coin = Dry(PLAY_COINREVEAL_MINOR, Chime(0.05f, 19, 24).Times(0.6f));
    public static readonly SoundEvent FewCoins = Dry(
        PLAY_SHOP_SMALLCOINBUNDLE,
        Chime(0.06f, 19, 24, 22, 27).Times(0.8f)
    );
    public static readonly SoundEvent ManyCoins = Ringing(
        PLAY_SHOP_LARGECOINBUNDLE,
        Chime(0.05f, 19, 24, 22, 27, 19, 24, 29).Times(0.8f)
    );
    public static readonly SoundEvent DailyCoins = Dry(PLAY_SHOP_PURCHASEDAILYCOINS, Chime(0.07f, 15, 19, 24));
    public static readonly SoundEvent Gems = Ringing(PLAY_SHOP_PURCHASE_RED_GEMS, Chime(0.08f, 24, 31, 27));
    public static readonly SoundEvent PremiumPass = Ringing(
        PLAY_SHOP_PURCHASEPREMIUMPASS,
        Swell(1.5f, -9, -2, 3, 7),
        Chime(0.1f, 15, 19, 22, 27)
    );
    public static readonly SoundEvent ClaimReward = Ringing(
        PLAY_TASK_CLAIMREWARD,
        Strum(0.07f, 3, 7, 10),
        Chime(0, 15).At(0.21f)
    );
    public static readonly SoundEvent RewardUnlocked = Ringing(
        PLAY_TASK_REWARD_UNLOCK,
        Tick(0),
        Chime(0.09f, 10, 15).At(0.06f)
    );
    public static readonly SoundEvent PackOpen = Ringing(
        PLAY_GACHA_CARD_UNLOCK_START,
        Slide(350, 2800, 0.7f),
        Swell(1, -12, -5)
    );
    public static readonly SoundEvent PackReveal = Ringing(
        PLAY_GACHA_CARD_REVEAL,
        Thud(170, 0.25f),
        Chime(0.06f, 7, 12, 19)
    );
    public static readonly SoundEvent ProgressPip = Dry(PLAY_GACHA_PROGRESSION_PIP, Tick(15), Strum(0, 15).Times(0.5f));

    public static readonly SoundParameter ScrollSpeed = new("MENU_SCROLL_SPEED");

    /// <summary>A brush that rises with the speed of the list.</summary>
    public static readonly SoundEvent Scroll = Define(
        Bank.Effects,
        PLAY_MENU_SCROLL,
        new Sound(Slide(2600, 2400, 0.03f))
        {
            Bus = EffectsBus,
            Gain = EffectLevel,
            PitchBy = (ScrollSpeed, 3),
        }
    );

    /// <summary>What a purchase sounds like, by the id that the shop gives an item.</summary>
    public static IdToWwiseEventMapping Purchases =>
        new()
        {
            FallbackData = FewCoins,
            ["gift"] = DailyCoins,
            ["coins"] = ManyCoins,
            ["gems"] = Gems,
            ["pass"] = PremiumPass,
        };
}
