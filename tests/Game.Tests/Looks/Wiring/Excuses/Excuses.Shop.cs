using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Shop =
    [
        Excuse.For<ConfirmDialogViewModel>(
            "The offer of a pack is accepted by its price, and can always be declined.",
            "cancelButtonContainer",
            "cancelButtonVisual",
            "confirmButton",
            "confirmButtonVisual",
            "confirmLocText"
        ),
        Excuse.For<NotEnoughCurrencyLocationLoader>("A dialog comes in by itself.", "loadingTween"),
        Excuse.For<RewardVisualViewModel>(
            "Under a shop tile's picture it is the amount alone.",
            "assetViewModel",
            "button"
        ),
        Excuse.For<ShopBuyButtonViewModel>("Only a wide button has room for it.", "holdHint"),
        Excuse.For<ShopItemViewModel>("The art layers are its backdrop.", "backgroundSprite"),
        Excuse.For<ShopItemViewModel>(
            "Narrow and wide tiles each show their own share.",
            "cardRewardVisual",
            "cta",
            "description",
            "rewardVisual",
            "showcase"
        ),
        Excuse.For<ShopScreenViewModel>("The bar stands above the list, and covers none of it.", "quickCategoryArea"),
    ];
}
