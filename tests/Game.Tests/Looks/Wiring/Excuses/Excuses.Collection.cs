using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    static string[] DrawerMovement =>
        [
            "blocker",
            "expandButton",
            "containerToHide",
            "layoutElement",
            "drawerRectTransform",
            "positionTweenDictionary",
        ];

    static string[] ScrollExtras => ["menuScrollRTPC", "scrollingAudio", "templateLandscape"];

    public static readonly Excuse[] Collection =
    [
        Excuse.For<FilterOptionsDrawerViewModel>("The filters are always in view.", DrawerMovement),
        Excuse.For<ManaCurveDrawerViewModel>("The curve is always in view.", [.. DrawerMovement, "tweens"]),
        Excuse.For<CardCollectionCardGroupContainerViewModel>("It scrolls silently, and always upright.", ScrollExtras),
        Excuse.For<ChronicleUpgradeContainerViewModel>("The whole chain is in view.", ScrollExtras),
        Excuse.For<DraggableElement>("On a canvas, a graphic takes the pointer.", "dragCollider"),
        Excuse.For<FtueButtonRootCanvas>("A screen without a tag is locked by its canvas group.", "uiTagHolder"),
        Excuse.For<PurchaseConfirmDialogViewModel>(
            "A chronicle upgrade's price is on the confirm button.",
            "amountLocText",
            "purchaseButton"
        ),
    ];
}
