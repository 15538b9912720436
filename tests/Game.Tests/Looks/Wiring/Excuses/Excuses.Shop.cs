/*
 * Lists what the shop's tiles, dialogs and screen may leave empty. Tiles come in two groups of
 * places, narrow and wide, which the entries use singly or joined, so a tile template added to a
 * group gets all the excuses of that group at once.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// A property, so it is built when read and does not hang on the order of static initialisers.
    /// "Shop &gt; categoryTemplate" also matches deeper places such as "Shop &gt; categoryTemplate
    /// &gt; Tile".
    /// </summary>
    static string[] NarrowTiles =>
        ["ShopTiles.Shelf", "Shop > categoryTemplate", "ShopBackgroundBuilder > categoryTemplate"];

    /// <summary>
    /// The builder's templates are listed beside the shop's own, as "Shop &gt; largeItemTemplate"
    /// does not match a place that begins with "ShopBackgroundBuilder".
    /// </summary>
    static string[] WideTiles =>
        [
            "ShopTiles.Large",
            "ShopTiles.ExtraLarge",
            "Shop > largeItemTemplate",
            "Shop > extraLargeItemTemplate",
            "ShopBackgroundBuilder > largeItemTemplate",
            "ShopBackgroundBuilder > extraLargeItemTemplate",
        ];

    /// <summary>
    /// ShopItemViewModel is split by size: backgroundSprite is excused in all nine tile places,
    /// description in the three narrow ones, the reward visuals and showcase in the six wide ones.
    /// Each entry must meet every place it lists, or Idle reports it. The second
    /// RewardVisualViewModel entry names no place and holds everywhere.
    /// </summary>
    public static readonly Excuse[] Shop =
    [
        Excuse
            .For<ConfirmDialogViewModel>(
                "The offer of a pack is accepted by its price, and can always be declined.",
                "cancelButtonContainer",
                "cancelButtonVisual",
                "confirmButton",
                "confirmButtonVisual",
                "confirmLocText"
            )
            .In("NotEnoughCurrency"),
        Excuse
            .For<NotEnoughCurrencyLocationLoader>("A dialog comes in by itself.", "loadingTween")
            .In("NotEnoughCurrency"),
        Excuse
            .For<RewardVisualViewModel>(
                "Under a shop tile's picture it is the amount alone.",
                "assetViewModel",
                "button"
            )
            .In(NarrowTiles),
        Excuse.For<RewardVisualViewModel>(
            "Only the preview of an offer tells when its rewards come, and which the player has.",
            "noteText",
            "ownedString",
            "seasonLevelString"
        ),
        Excuse
            .For<ShopBuyButtonViewModel>("A tile has no room for it, and opens a screen that has.", "holdHint")
            .In([.. NarrowTiles, .. WideTiles]),
        Excuse
            .For<ShopItemViewModel>("The art layers are its backdrop.", "backgroundSprite")
            .In([.. NarrowTiles, .. WideTiles]),
        Excuse.For<ShopItemViewModel>("It has room for a name and a price.", "description").In(NarrowTiles),
        Excuse
            .For<ShopItemViewModel>(
                "All its rewards are laid out over its art.",
                "cardRewardVisual",
                "rewardVisual",
                "showcase"
            )
            .In(WideTiles),
        Excuse
            .For<ShopScreenViewModel>("The bar stands above the list, and covers none of it.", "quickCategoryArea")
            .In("Shop"),
    ];
}
