/*
 * Builds the shop scene in code, from the page down to its jump buttons. The scene callback builds
 * Market, hands the finished screen and two hidden popups to a ShopLocationLoader, and adds them
 * to the scene together. Market stores the tile templates from ShopTiles and its own JumpButton on
 * the view models instead of building them, so the list and the bar start without entries.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The shop: one long list of shelves and offers under a bar of jump buttons.</summary>
public static partial class ShopScreen
{
    const float JumpBarHeight = 132;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Shop,
            scene =>
            {
                // Must come before the loader, whose initialiser searches this screen for its top
                // bar. Inactive nodes count in that search, the first match is taken, and a screen
                // without a TopBarLocationLoader fails here with an index error.
                var screen = Market.Build();
                var loader = new ShopLocationLoader
                {
                    navigateBackOnError = true,
                    shopFullscreenViewModel = Preview.Build().Hidden(),
                    categoryHelpPopupViewModel = Help.Build().Hidden(),
                    topBarLocationLoader = screen.GetComponentsInChildren<TopBarLocationLoader>(includeInactive: true)[
                        0
                    ],
                    defaultConfig = Bars.TopConfig(),
                    tokensConfig = Bars.TopConfig("COINS", "GEMS", "TOKENS"),
                };
                // The popups must be the instances that the loader holds. Building them again here
                // would put others in the scene than those it was given.
                scene.Add(
                    screen
                        .LoadedBy(loader)
                        .Scored(AudioSection.Shop)
                        .WithChildren(loader.shopFullscreenViewModel, loader.categoryHelpPopupViewModel)
                );
            }
        );

    static Template<ShopScreenViewModel> Market =>
        new(view =>
        {
            (view.categoryTemplate, view.largeItemTemplate, view.extraLargeItemTemplate) = (
                ShopTiles.Shelf,
                ShopTiles.Large,
                ShopTiles.ExtraLarge
            );
            // Rect and layout group are read from the same node, the one that Scroll wraps below.
            // CategoryOfOffer goes in as a function, not as a result, because there are no entries
            // yet.
            var list = WideColumn(CategoryOfOffer).Pad(0, 0, 0, Space.Medium);
            (view.container, view.verticalLayout) = (list.RectTransform, list.GetComponent<VerticalLayoutGroup>());
            // Made ahead of the page because its view model needs the row's Transform and sits on
            // that same row. It stands outside the Scroll, so it stays in place while the list
            // moves.
            var buttons = Row().Spaced(Space.Tiny).Height(JumpBarHeight);
            view.quickCategoryContainer = buttons.As(
                new QuickCategoryContainerViewModel { container = buttons.Transform, template = JumpButton }
            );
            return WidePage(
                Bars.TabHeader(Strings.TabShop),
                buttons,
                view.scrollRect = Scroll(list),
                Bars.NavigationSpace()
            );
        });

    /// <summary>None for a shelf.</summary>
    static string? CategoryOfOffer(ISceneNode entry) =>
        entry.GetComponent<ExtraLargeShopItemViewModel>()?.Model?.CategoryId
        ?? entry.GetComponent<LargeShopItemViewModel>()?.Model?.CategoryId;

    static Template<QuickCategoryViewModel> JumpButton =>
        new(view =>
        {
            view.iconMapping = new()
            {
                FallbackData = Icons.Shop,
                ["shop_featured"] = Icons.Lantern,
                ["shop_packs"] = Icons.Pack,
                ["shop_quick_upgrades"] = Icons.Upgrade,
                ["shop_cards"] = Icons.Cards,
                ["shop_bundles"] = Icons.Gift,
                ["shop_coins"] = Icons.Chest,
                ["shop_gems"] = Icons.Sparkles,
            };
            view.buttonVisual = StateButton(
                Column(view.icon = Icon(null, 54), view.title = Figure(size: TypeSize.Caption).FromServer())
                    .Spaced(0)
                    .Align(Anchor.Centre)
            );
            view.button = view.buttonVisual.button;
            // A base width of 0 that grows shares the bar evenly, whatever the length of the
            // titles.
            return view.buttonVisual.AsTab().Pad(0, 0, 0, Space.Tiny).Width(0).Grow();
        });
}
