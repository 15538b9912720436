/*
 * Lists what the card collection's screen and tiles may leave empty, each entry bound to named
 * places. The reason and the field list that several entries need are kept apart from the array,
 * which Excuse.All picks up as a static field of type Excuse[].
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// Progression uses this too. As a constant it is ready whatever order the static fields of the
    /// partial class are initialised in.
    /// </summary>
    const string UprightList = "Its rows are the same in any window.";

    /// <summary>
    /// Both drawers share these names, but each has its own excuse: once ManaCurveDrawerViewModel
    /// has its blocker wired everywhere, Idle gives "ManaCurveDrawerViewModel: blocker", even if
    /// the filters still need it.
    /// </summary>
    static string[] DrawerMovement =>
        [
            "blocker",
            "expandButton",
            "containerToHide",
            "layoutElement",
            "drawerRectTransform",
            "positionTweenDictionary",
        ];

    public static readonly Excuse[] Collection =
    [
        Excuse
            .For<FilterOptionsDrawerViewModel>("The filters are always in view.", DrawerMovement)
            .In("CardCollection"),
        Excuse.For<ManaCurveDrawerViewModel>("The curve is always in view.", DrawerMovement).In("CardCollection"),
        Excuse
            .For<CardCollectionCardGroupContainerViewModel>(UprightList, "templateLandscape")
            .In("CollectionTiles.TileGrid", "CardCollection"),
        Excuse.For<ChronicleUpgradeContainerViewModel>(UprightList, "templateLandscape").In("CardCollection"),
        Excuse
            .For<DeckSelectionViewModel>(
                "A deck that can only be chosen has no menu.",
                "deckCloneMenu",
                "cloneDeckButton",
                "editDeckButton",
                "shareDeckButton"
            )
            .In("DeckBoxes.PlainTile", "Other decks", "CurrentDeck"),
        Excuse
            .For<PurchaseConfirmDialogViewModel>(
                "A chronicle upgrade's price is on the confirm button.",
                "amountLocText",
                "purchaseButton"
            )
            .In("CardCollection"),
    ];
}
