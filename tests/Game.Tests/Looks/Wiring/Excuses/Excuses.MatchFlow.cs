/*
 * Lists what may be empty on the way into and out of a match: the loader, the search for an
 * opponent and the card upgrades that follow. Every entry names its places, because the same
 * components have fuller versions elsewhere, whose fields must stay checked.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// The long lists are written out rather than left empty, since an entry without fields would
    /// excuse the whole component, including what these reduced views do need. A field added to the
    /// component later is thus not covered until it is listed. "CardUpgrades.Button" and
    /// "CardUpgrades.Gained" are separate places, and "CardUpgrades" alone would match neither.
    /// </summary>
    public static readonly Excuse[] MatchFlow =
    [
        Excuse.For<MatchLocationLoader>("The world's own cameras announce themselves.", "matchUICamera").In("Match"),
        Excuse
            .For<UpgradeCardButtonViewModel>("The screen that holds the button supplies its details.", "upgradeDetails")
            .In("CardUpgrades.Button"),
        Excuse
            .For<CardCollectionFullscreenViewModel>(
                "A card that has gained experience can only be upgraded.",
                "canUnlockLoreCTA",
                "chronicleCurrency",
                "chronicleUpgradeArea",
                "chronicleUpgradeContainerViewModel",
                "chronicleView",
                "collectionAddToDeckButtons",
                "loreButton",
                "loreButtonVisual",
                "loreScreen",
                "missingNotice",
                "upgradeButtonCTA",
                "upgradeModeButton",
                "upgradeModeButtonVisual"
            )
            .In("CardUpgrades.Gained", "GachaRewards", "PostMatch"),
        Excuse
            .For<DeckSelectionViewModel>(
                "A search shows only the deck's name.",
                "backupDeckNameLocString",
                "buttonVisual",
                "cardArt",
                "cloneDeckButton",
                "deckBoxHelper",
                "deckCloneMenu",
                "editDeckButton",
                "emptySlotContainer",
                "entryTweenTimeline",
                "ftueButton",
                "inputHandler",
                "normalSlotContainer",
                "shareDeckButton"
            )
            .In("MatchmakingScreen.Screen", "Matchmaking"),
    ];
}
