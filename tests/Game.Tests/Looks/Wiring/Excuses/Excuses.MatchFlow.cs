using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] MatchFlow =
    [
        Excuse.For<MatchLocationLoader>("The world's own cameras announce themselves.", "matchUICamera"),
        Excuse.For<MatchLocationLoader>("The music does not change for an open card.", "enterState", "exitState"),
        Excuse.For<UpgradeCardButtonViewModel>(
            "The screen that holds the button supplies its details.",
            "upgradeDetails"
        ),
        Excuse.For<CardCollectionFullscreenViewModel>(
            "After a match a card can only be upgraded.",
            "canUnlockLoreCTA",
            "chronicleCurrency",
            "chronicleUpgradeArea",
            "chronicleUpgradeContainerViewModel",
            "chronicleView",
            "collectionAddToDeckButtons",
            "loreButton",
            "loreButtonVisual",
            "loreScreen",
            "upgradeButtonCTA",
            "upgradeModeButton",
            "upgradeModeButtonVisual"
        ),
        Excuse.For<DeckSelectionViewModel>(
            "A search shows only the deck's name.",
            "backupDeckNameLocString",
            "buttonVisual",
            "cardArt",
            "cardsToFindContainer",
            "cardsToFindLocString",
            "cardsToFindText",
            "deckBoxHelper",
            "emptySlotContainer",
            "entryTweenTimeline",
            "ftueButton",
            "inputHandler",
            "normalSlotContainer"
        ),
    ];
}
