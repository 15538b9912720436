using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    public static readonly SoundEvent CardUpgrade = Grand(
        PLAY_CARD_UPGRADE,
        Thud(130, 0.3f),
        Strum(0.03f, -12, -5, 0, 3, 7, 12).Times(0.8f),
        Swell(2, -12, -5, 0, 3, 7).At(0.1f).Times(1.4f),
        Chime(0.07f, 12, 15, 19, 24).At(0.15f)
    );
    public static readonly SoundEvent CardUpgradeBuildUp = Grand(
        PLAY_CARD_UPGRADE_SEQUENCE,
        Clink(0.07f, 0, 4, 1, 5),
        Rise(1.08f, -24, -17, -12)
    );

    /// <summary>A chapter of a card's chronicle: the wax breaks, the leaf is unrolled, and somebody begins to tell.</summary>
    public static readonly SoundEvent ChapterOpens = Grand(
        "PLAY_CHRONICLE_CHAPTER",
        Pat(-9),
        Tick(-14).At(0.03f),
        Slide(1100, 2600, 0.3f).At(0.05f),
        Slide(2400, 1500, 0.25f).At(0.33f).Times(0.7f),
        Sing(2, -24, -12, -5).At(0.1f).Times(0.6f),
        Strum(0.16f, -12, -5, 0, 3, 2, 0).At(0.15f)
    );

    /// <summary>Drums, voices and horns that grow towards a new rank, and the blow with which it is there after 0.9 seconds.</summary>
    public static readonly SoundEvent RankNears = Solo(
        "PLAY_RANK_NEARS",
        Roll(-26, 0.88f).Times(1.3f),
        Rise(0.9f, -26, -14, -10, -7),
        Call(0.17f, -14, -2).At(0.55f).Times(0.8f),
        Call(0.17f, -14, -2).At(0.725f).Times(1.2f),
        Drum(-21, 1.8f).At(0.9f),
        Blades(5, 1).At(0.9f).Times(0.4f),
        Chime(0.08f, 15, 19, 22, 27).At(0.95f)
    );
    public static readonly SoundEvent CardXp = Tuned(
        PLAY_CARD_XP_INCREASE_ST,
        Strum(0.07f, 0, 3, 7).Times(0.6f),
        Chime(0, 12).At(0.2f).Times(0.6f)
    );
    public static readonly SoundEvent Coin = Handled(PLAY_COINREVEAL_MINOR, Clink(0.05f, 0, 3));

    /// <summary>It climbs for most of a second, as a match's earnings are counted.</summary>
    public static readonly SoundEvent EarningsCount = Climbing(
        "PLAY_EARNINGS_COUNT_UP",
        [-12, -9, -7, -5, -2, 0, 3, 5, 7, 10, 12],
        Clink(0, 4).Times(0.7f),
        Pluck(0, 0).Times(0.45f)
    );

    /// <summary>The same after a match that was not won: a few soft notes that don't cheer.</summary>
    public static readonly SoundEvent LesserEarningsCount = Climbing(
        "PLAY_LESSER_EARNINGS_COUNT_UP",
        [-12, -10, -9, -7, -5, -4, -2, 0],
        Pluck(0, 0).Times(0.5f),
        Pat(-4).Times(0.3f)
    );

    /// <summary>The sum is there. If coins and experience end apart, the second note answers the first.</summary>
    public static readonly SoundEvent EarningsCounted = Climbing(
        "PLAY_EARNINGS_COUNTED",
        [0, 3],
        Strum(0.04f, -12, 0, 7, 12).Times(0.85f),
        Clink(0.05f, 5, 9).Times(0.5f),
        Chime(0.07f, 12, 24).Times(0.85f)
    );
    public static readonly SoundEvent LesserEarningsCounted = Climbing(
        "PLAY_LESSER_EARNINGS_COUNTED",
        [0, -2],
        Strum(0.07f, -12, -5).Times(0.8f),
        Pat(-6).Times(0.3f)
    );

    /// <summary>Favour is gained point by point.</summary>
    public static readonly SoundEvent FavourPoint = Climbing(
        "PLAY_FAVOUR_POINT",
        [-5, -2, 0, 3, 5, 7, 10, 12],
        Tick(-2).Times(0.4f),
        Strum(0, 0).Times(0.9f)
    );
    public static readonly SoundEvent FavourRises = Tuned(
        "PLAY_FAVOUR_GAINED",
        Strum(0.05f, 0, 7, 12),
        Swell(1.2f, -12, 0, 7).Times(0.7f)
    );

    /// <summary>The bar is full, and a new rank begins.</summary>
    public static readonly SoundEvent FavourFull = Tuned(
        "PLAY_FAVOUR_FULL",
        Drum(-24).Times(0.3f),
        Strum(0.05f, -12, -5, 0, 7, 12),
        Swell(2, -12, -5, 0, 7).Times(1.3f),
        Chime(0.08f, 12, 19, 24).At(0.15f)
    );

    /// <summary>Favour is lost.</summary>
    public static readonly SoundEvent FavourFalls = Tuned("PLAY_FAVOUR_LOST", Pluck(0.11f, 3, 0, -5).Times(0.7f));
    public static readonly SoundEvent FewCoins = Handled(PLAY_SHOP_SMALLCOINBUNDLE, Clink(0.07f, 0, 4, 1, 5));
    public static readonly SoundEvent ManyCoins = Grand(
        PLAY_SHOP_LARGECOINBUNDLE,
        Thud(200, 0.15f).Times(0.7f),
        Landing.Times(0.7f),
        Swell(1.4f, -12, -5, 0, 7),
        Clink(0.055f, 0, 4, 1, 5, 2, 6, 0, 3, 5).Times(0.7f)
    );
    public static readonly SoundEvent DailyCoins = Grand(
        PLAY_SHOP_PURCHASEDAILYCOINS,
        Clink(0.07f, 2, 5),
        Chime(0.08f, 15, 19)
    );
    public static readonly SoundEvent Gems = Grand(
        PLAY_SHOP_PURCHASE_RED_GEMS,
        Thud(130, 0.25f).Times(0.5f),
        Landing,
        Swell(1.4f, -12, -5, 0, 7).Times(1.2f),
        Chime(0.08f, 24, 31, 27),
        Clink(0.1f, 9)
    );

    /// <summary>What was bought is revealed next, with a sound of its own.</summary>
    public static readonly SoundEvent Bought = Grand(
        "PLAY_SHOP_PURCHASE",
        Thud(130, 0.25f).Times(0.5f),
        Landing,
        Clink(0.07f, 0, 4, 1, 5).At(0.05f).Times(0.8f)
    );
    public static readonly SoundEvent PremiumPass = Grand(
        PLAY_SHOP_PURCHASEPREMIUMPASS,
        Swell(1.6f, -21, -14, -9, -5),
        Strum(0.05f, -9, -2, 3, 7, 10),
        Chime(0.1f, 15, 19, 22, 27).At(0.2f)
    );

    public static readonly SoundEvent ClaimReward = Tuned(
        PLAY_TASK_CLAIMREWARD,
        Strum(0.07f, 3, 7, 10).Times(1.1f),
        Chime(0, 15).At(0.21f).Times(1.1f)
    );
    public static readonly SoundEvent RewardUnlocked = Tuned(
        PLAY_TASK_REWARD_UNLOCK,
        Tick(0),
        Chime(0.09f, 10, 15).At(0.06f)
    );

    public static readonly SoundEvent PackOpen = Grand(
        PLAY_GACHA_CARD_UNLOCK_START,
        Slide(900, 3400, 0.4f).Times(1.1f),
        Slide(1800, 4200, 0.2f).At(0.25f).Times(0.8f),
        Strum(0.04f, -12, -5, 0, 7).At(0.35f).Times(0.8f)
    );
    public static readonly SoundEvent PackNext = Handled(
        PLAY_GACHA_REWARD_TRANSITION,
        Slide(700, 2200, 0.28f),
        Pat(-2).At(0.2f)
    );

    /// <summary>
    /// Drums, strings and voices that grow while the card waits, and hold their breath as it turns. The sound of its reveal is due
    /// after 1.6 seconds.
    /// </summary>
    public static readonly SoundEvent LegendaryNears = Solo(
        "PLAY_GACHA_LEGENDARY_NEARS",
        Drum(-26).Times(0.4f),
        Roll(-26, 1.3f),
        Rise(1.35f, -26, -14, -10, -7).Times(1.2f),
        Sing(1, -14, -10, -7).At(0.35f).Times(0.7f),
        Chime(0.13f, 10, 14, 17, 20, 22, 26).At(0.5f).Times(0.6f)
    );

    /// <summary>What grows before an epic card, which waits for half as long. Its reveal is due after 1.1 seconds.</summary>
    public static readonly SoundEvent EpicNears = Grand(
        "PLAY_GACHA_EPIC_NEARS",
        Drum(-29).Times(0.5f),
        Roll(-29, 1).Times(0.6f),
        Rise(1.1f, -17, -10, -5).Times(1.3f),
        Chime(0.16f, 11, 14, 19).At(0.5f).Times(0.5f)
    );

    /// <summary>What grows before a rare card, which waits for half as long again. Its reveal is due after 0.85 seconds.</summary>
    public static readonly SoundEvent RareNears = Grand(
        "PLAY_GACHA_RARE_NEARS",
        Rise(0.85f, -17, -10).Times(0.8f),
        Chime(0.16f, 11, 14).At(0.45f).Times(0.5f)
    );

    /// <summary>Ends what leads up to a card or a rank, and the tune or the applause for it, once the player has gone on.</summary>
    public static readonly SoundEvent NothingNears = Stopper(
        Bank.Effects,
        "STOP_NEARS",
        [RareNears, EpicNears, LegendaryNears, RankNears, Applause, .. ClanTunes.Data.Select(tune => tune.Data)]
    );
    public static readonly SoundEvent PackReveal = Grand(
        PLAY_GACHA_CARD_REVEAL,
        Thud(150, 0.2f).Times(0.75f),
        Strum(0.05f, 0, 7).Times(0.7f),
        Chime(0.1f, 7, 12)
    );
    public static readonly SoundEvent PackRevealRare = Grand(
        "PLAY_GACHA_CARD_REVEAL_RARE",
        Thud(130, 0.25f).Times(0.9f),
        Strum(0.045f, -12, -5, 0, 7, 12).Times(0.7f),
        Swell(1.8f, -24, -12, -5, 0, 7).Times(1.4f),
        Chime(0.07f, 12, 19, 24).At(0.16f).Times(1.5f)
    );
    public static readonly SoundEvent PackRevealEpic = Grand(
        "PLAY_GACHA_CARD_REVEAL_EPIC",
        Drum(-24),
        Thud(120, 0.3f).Times(0.5f),
        Strum(0.03f, -12, -5, 0, 3).Times(0.7f),
        Sing(1.5f, -24, -12, -5, 0, 3).Times(0.7f),
        Call(2, -12, -5, 0).At(0.3f).Times(0.7f),
        Sing(3, -12, -5, 3, 7).At(0.35f),
        Swell(3.4f, -24, -12, -5, 0, 7).At(0.4f).Times(1.2f),
        Chime(0.06f, 15, 19, 24, 27, 31).At(0.15f).Times(1.2f),
        Chime(0.17f, 24, 27, 31, 36, 31).At(0.7f).Times(1.3f)
    );

    /// <summary>Horns climb to a chord, over a great bell, and voices and strings hold it.</summary>
    public static readonly SoundEvent PackRevealSpecial = Solo(
        PLAY_CARD_REVEAL_SPECIAL,
        Drum(-21).Times(0.6f),
        Toll(-9, 3).Times(1.2f),
        Call(0.25f, -9, -2).Times(1.4f),
        Call(0.25f, -5, 3).At(0.17f).Times(1.4f),
        Call(2.4f, -9, -2, 3, 7).At(0.34f).Times(1.5f),
        Strum(0.035f, -9, -5, -2, 3, 7, 10, 15).Times(0.6f),
        Chime(0.07f, 15, 19, 22, 27).At(0.25f).Times(1.4f),
        Chime(0.09f, 27, 31, 34, 39).At(0.9f).Times(1.2f),
        Sing(2.6f, -9, -5).Times(0.4f),
        Sing(3, -21, -14, -2, 3).At(0.3f).Times(0.9f),
        Swell(3.4f, -21, -9, -5, -2, 3).At(0.5f).Times(2),
        Swell(4, -9, -5, -2, 3).At(1.9f).Times(0.8f)
    );

    /// <summary>Horns and bells that join in for each card as rare that came out of the pack before.</summary>
    public static readonly SoundEvent PackEncore = Grand(
        "PLAY_GACHA_ENCORE",
        Call(1.4f, -2, 7, 10).Times(1.2f),
        Chime(0.05f, 27, 31, 34)
    );

    /// <summary>A special edition glitters, however rare its card is.</summary>
    public static readonly SoundEvent PackEdition = Grand(
        "PLAY_GACHA_EDITION",
        Clink(0.05f, 4, 7, 5, 9).At(0.15f).Times(0.7f),
        Chime(0.055f, 19, 24, 31, 36).At(0.2f).Times(1.2f)
    );
    public static readonly SoundEvent ProgressPip = Tuned(
        PLAY_GACHA_PROGRESSION_PIP,
        Tick(8).Times(0.7f),
        Chime(0, 15).Times(0.5f)
    );

    /// <summary>What leads up to a card out of a pack, unless it is common.</summary>
    public static CardRarityToWwiseEventMapping PackHeralds { get; } =
        new()
        {
            [CardRarity.Rare] = RareNears,
            [CardRarity.Epic] = EpicNears,
            [CardRarity.Legendary] = LegendaryNears,
        };

    /// <summary>What a card out of a pack sounds like as it is turned over: the rarer, the richer.</summary>
    public static CardRarityToWwiseEventMapping PackReveals { get; } =
        new()
        {
            FallbackData = PackReveal,
            [CardRarity.Rare] = PackRevealRare,
            [CardRarity.Epic] = PackRevealEpic,
            [CardRarity.Legendary] = PackRevealSpecial,
        };

    /// <summary>What a purchase sounds like, by the id that the shop gives an item.</summary>
    public static IdToWwiseEventMapping Purchases =>
        new()
        {
            FallbackData = Bought,
            ["gift"] = DailyCoins,
            ["coins"] = ManyCoins,
            ["gems"] = Gems,
            ["pass"] = PremiumPass,

            // The upgrade itself has been heard by then.
            ["upgrade"] = FewCoins,
        };

    /// <summary>The chord of a purchase, up to the note that a held button climbs to.</summary>
    static Tone[] Landing => Strum(0.04f, -12, -5, 0, 7, 12).Times(0.85f);
}
