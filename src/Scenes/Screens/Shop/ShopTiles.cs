/*
 * Makes the templates for the shop's shelves and offers: a shelf holds a grid of narrow tiles,
 * while large and extra large offers are wide tiles. Narrow and Wide both pass through Framed,
 * which sets the common texts, art and root of a ShopItemViewModel, and both take their button
 * from Price, so a change in either helper reaches all three sizes. The helpers fill in the view
 * while they build nodes, so one view must go through them once. Wide tiles also carry Wings,
 * which checks in every late update whether the art must be fitted to the tile again.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The entries of the shop's list.</summary>
public static class ShopTiles
{
    const int Columns = 3;
    const float Gutter = 18;
    /// <summary>
    /// Three columns have two gutters between them, so 2 * 18 = 36 comes off the content width
    /// before it is divided by three. Gutter is a float, which keeps the division from dropping a
    /// remainder.
    /// </summary>
    const float NarrowWidth = (Sizes.ContentWidth - (Columns - 1) * Gutter) / Columns;
    const float NarrowHeight = 576;
    const float LargeHeight = 600;
    /// <summary>
    /// The inset of the art, of the layers over it and of the wings beside it. They share it so
    /// that their edges meet.
    /// </summary>
    const float Rim = 9;

    /// <summary>Kept free where there is none, so that the pictures of a row are level.</summary>
    const float SmallPrintHeight = 36;

    public static Template<ShopCategoryViewModel> Shelf =>
        new(view =>
        {
            // The grid fixes the size of its cells, so Narrow sets none for itself. The
            // container's view model sits on the grid and needs its Transform, hence the grid is
            // made before the heading that stands above it.
            var tiles = Grid(Columns, NarrowWidth, NarrowHeight).Spaced(Gutter);
            view.shopItemContainer = tiles.As(
                new ShopItemContainerViewModel { container = tiles.Transform, template = Narrow }
            );
            var heading = Row(
                Column(
                        view.categoryTitle = Title()
                            .AlignText(TextAlignment.Left)
                            .Tint(Palette.BrassLight)
                            .FromServer(),
                        view.categoryDescription = Caption().OneLine().FromServer()
                    )
                    .Spaced(0)
                    .Grow(),
                view.timeRemainingViewModel = Widgets.Countdown.Build(),
                view.helpButton = BareButton(Icons.Help)
            );
            // The view's root is the inner column, not the node that is returned, so switching
            // root off leaves the outer node active.
            return Column(view.root = Column(heading.Pad(Space.Small, 0, 0, 0), tiles).Spaced(Gutter));
        });

    public static Template<LargeShopItemViewModel> Large =>
        new(view =>
            Box(
                    view.shopItemViewModel = Wide(
                        Heading().FontSized(54),
                        view.rewardsContainerModel = Arranged(TypeSize.Heading, overlap: Space.Small)
                    )
                )
                .Height(LargeHeight)
        );

    public static Template<ExtraLargeShopItemViewModel> ExtraLarge =>
        new(view =>
        {
            // What follows the rewards is the backdrop. Wide draws it beneath them, although it
            // comes last here.
            view.shopItem = Wide(
                Display().AlignText(TextAlignment.Left),
                // The first reward is shown about twice as large, with its amount.
                view.rewardVisualContainer = Arranged(TypeSize.Body, overlap: 0),
                Sunburst(Palette.Lamp.WithAlpha(0.3f), 900),
                Glow(Palette.Lamp.WithAlpha(0.35f), 900).Pulses()
            );
            // No height is set, unlike Large with its 600. The view gets the LayoutElement
            // instead.
            return view.layoutElement = Box(view.shopItem).As<LayoutElement>();
        });

    static Template<ShopItemViewModel> Narrow =>
        new(view =>
        {
            // One object serves as the view's timer and as the component on the small label below,
            // so both must use this local.
            var timer = view.stockRefreshTimer = new TimeRemainingViewModel();
            // Later parts are drawn over earlier ones, so the banner comes last. The title is
            // docked over the column, whose top padding of 90 keeps the pictures clear of it. Of
            // the cell's 576, padding takes 90 + 18 and the three lower rows 54 + 36 + 96, which
            // leaves 282, less three tiny gaps, for the picture box that grows.
            return Framed(
                view,
                Glow(Palette.Lamp.WithAlpha(0.3f), NarrowWidth),
                view.title = Figure(size: 40)
                    .Outlined()
                    .Dock(Anchor.Top, 60, inset: Space.Medium, margin: Space.Medium)
                    .FromServer(),
                Column(
                        Box(
                                view.showcase = Widgets.RewardPicture.Build(),
                                view.cardRewardVisual = Widgets.RewardTile.Build().Fill()
                            )
                            .Height(0)
                            .Grow(),
                        view.rewardVisual = AmountLine(),
                        Row(
                                view.stockBanner = (view.stockText = SmallPrint().Localised()).SceneObject,
                                timer.Counting(SmallPrint().Tint(Palette.Muted.Lighter(0.4f))).With(timer)
                            )
                            .Spaced(Gutter)
                            .Align(Anchor.Centre)
                            .Height(SmallPrintHeight),
                        Price(view).Height(96)
                    )
                    .Spaced(Space.Tiny)
                    .Pad(Gutter, 90, Gutter, Gutter),
                Banner(view).At(Anchor.Top, y: -Gutter)
            );
        });

    internal static Template<RewardVisualViewModel> Reward(float size) =>
        new(view => Widgets.DressRewardTile(view).Size(size));

    /// <summary>A wide buy button, which says so when it must be held.</summary>
    /// <param name="hint">Stands in for "Press and hold to buy".</param>
    internal static ShopBuyButtonViewModel BuyButton(LocalisedString wording, Label? hint = null)
    {
        // PriceButton fills in the button but puts the view on no node. That is left to the end of
        // this method, where the view goes on the column with button and hint.
        var view = PriceButton(wording);
        // Shrinks the hint from 1.2 times its size to normal in half a second. The hint and the
        // Reminder share this one player, so that a press on the button moves the hint.
        var swell = new TweenPlayer(Animate.Scale.From(1.2f).To(1, 0.5f, Ease.OutCubic));
        view.holdHint = (hint ?? Caption(Strings.ShopHoldToBuy))
            .Tint(Palette.BrassLight)
            .Centred()
            .With(swell)
            .Hidden()
            .SceneObject;
        // The Reminder must sit on the button's own node to receive its pointer events.
        view.buyButton!.Final().SceneObject.Add(new Reminder(swell));
        return Column(view.buttonVisual, view.holdHint).Spaced(Space.Tiny).As(view);
    }

    /// <summary>The view of a price, with a button that is yet to be placed.</summary>
    internal static ShopBuyButtonViewModel PriceButton(LocalisedString wording)
    {
        var view = new ShopBuyButtonViewModel { priceString = wording };
        // Starts hidden, so that the price is seen first. It must exist before the price text,
        // whose condition reads it.
        var waiting = view.awaitedMark = Spinner(Space.Huge, Palette.Text).At(Anchor.Centre).Fades().Hidden();
        // Spinner and price share the middle of the button. Tying the text to the spinner's state
        // keeps them from showing at once, with no second switch to set.
        view.shopPriceText = PriceText().SeenWhile(() => !waiting.ActiveSelf).Localised();
        view.buttonVisual = StateButton(view.shopPriceText, waiting);
        (view.buyButton, view.buttonFeedback) = (
            view.buttonVisual.button,
            view.buttonVisual.GetOrAdd<ButtonFeedback>()
        );
        return view;
    }

    static ShopItemViewModel Wide(Label title, ISceneNode rewards, params IEnumerable<ISceneNode> backdrop)
    {
        // The countdown is built with the view because the row at the foot of the tile places it.
        var view = new ShopItemViewModel { stockRefreshTimer = Widgets.Countdown.Build() };
        // From back to front: the backdrop, a dark fade 240 high under the texts at the foot, then
        // the rewards. The clip cuts off what reaches past the rim, such as a glow 900 across.
        var tile = Framed(
                view,
                Clip([
                        .. backdrop,
                        Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.85f)).Dock(Anchor.Bottom, 240),
                        rewards,
                    ])
                    .Fill(Rim),
                Row(view.title = title.Outlined().Grow().FromServer(), Banner(view))
                    .Dock(Anchor.Top, inset: Space.Medium, margin: Space.Large),
                Row(
                        Column(
                                view.description = Caption().Tint(Palette.Text).FromServer(),
                                Row(
                                    view.stockBanner = Chip(Palette.Muted, view.stockText = ChipText().Localised()),
                                    view.stockRefreshTimer
                                )
                            )
                            .Spaced(Space.Small)
                            .Width(0)
                            .Grow(),
                        Price(view).Size(288, Sizes.Touch).Hug().AlignSelf(Anchor.Bottom)
                    )
                    .Dock(Anchor.Bottom, inset: Space.Large, margin: Space.Large)
            )
            .As(view);
        var wings = Clip().With(new Wings(view)).Fill(Rim);
        // Possible only after Framed, which creates the preview button. Moved to first place, the
        // wings are drawn behind the art, which is already a child of that button.
        view.previewButton!.WithChildren(wings);
        wings.Transform.SetAsFirstSibling();
        return tile;
    }

    /// <summary>The item's art in a brass frame, under the rest of its tile.</summary>
    static SceneObject Framed(ShopItemViewModel view, params IEnumerable<ISceneNode?> parts)
    {
        (view.stockString, view.stockRefreshString, view.endsInString) = (
            Strings.ShopStock,
            Strings.ShopRestock,
            Strings.CountdownEndsIn
        );
        // The art lies inside the button, so a click on the picture is a click on the offer. In
        // the root it comes first and the call to action last, with the caller's parts between
        // them.
        view.previewButton = Box(Cover(view.imageLayerContainerViewModel = CardTemplates.Art.Build()).Fill(Rim))
            .On(Surfaces.Featured)
            .Named("Offer")
            .ClickablePicture();
        return Box(view.root = Box([view.previewButton, .. parts, view.cta = Widgets.CallToAction.Build()]));
    }

    static ShopBuyButtonViewModel Price(ShopItemViewModel view)
    {
        // Puts the price's view on the button's own node, since no hint needs a column here. It
        // also sets the tile's buyButton, so a second call would replace the first.
        var price = view.buyButton = PriceButton(Strings.ShopPrice);
        return price.buttonVisual!.As(price);
    }

    static Label SmallPrint() => Figure(size: TypeSize.Caption).Outlined();

    /// <summary>
    /// Sets both the text and its container on the view, and so belongs in a tile once.
    /// </summary>
    static SceneObject Banner(ShopItemViewModel view) =>
        view.bannerContainer = Row(view.banner = Figure(size: TypeSize.Body).FromServer())
            .Pad(Space.Large, 0)
            .Height(60)
            .Hug()
            .On(Shapes.GlossyPill, Palette.Blood)
            .Pulses();

    /// <summary>The amount alone, since the tile shows the picture large.</summary>
    static RewardVisualViewModel AmountLine()
    {
        var amount = Widgets.RewardAmount(Figure().Outlined().Tint(Palette.BrassLight), hasRoom: false);
        // Inserted at the front, so that a search from the start meets it before the entries that
        // RewardAmount made.
        amount.rewardLocStrings.Insert(0, new(AssetType.Currency, Strings.ShopLevelsGained, "COLLECTION_LEVEL"));
        return amount.Height(54).As(new RewardVisualViewModel { rewardVisualAmount = amount });
    }

    /// <summary>Reward tiles at the places that the item gives, from the middle of its tile.</summary>
    static RewardVisualContainerViewModel Arranged(float amountSize, float overlap)
    {
        // One node is the parent of the reward tiles and carries the component for their
        // positions. Each tile starts at the centre with a size of 240.
        var stage = Box();
        return stage.As(
            new RewardVisualContainerViewModel
            {
                container = stage.Transform,
                template = new Template<RewardVisualViewModel>(tile =>
                    Widgets.DressRewardTile(tile, amountSize, overlap).Size(240).At(Anchor.Centre)
                ),
                childPositionSerializer = stage.As<ChildPositionSerializer>(),
            }
        );
    }

    /// <summary>Has the art of a tile that is wider than a column go on to both sides, mirrored, and into the dark.</summary>
    sealed class Wings(ShopItemViewModel tile) : Component
    {
        /// <summary>
        /// In both arrays the first entry is the left side and the second the right, as the loop
        /// below expects.
        /// </summary>
        readonly RawImage[] pictures = [Photo(), Photo()];
        readonly Image[] dusk = [Dusk(Shapes.FadeRight), Dusk(Shapes.FadeLeft)];
        (Vector2 Room, Material? Material) shown;

        /// <summary>
        /// The dusk is added after the pictures, so it darkens them.
        /// </summary>
        protected override void OnCreated() => this.WithChildren([.. pictures, .. dusk]);

        /// <summary>
        /// The tile's size and its art can both change after it is built, so they are compared with
        /// the last ones shown, and the layout is touched only on a difference.
        /// </summary>
        protected override void OnLateUpdate()
        {
            var art = tile.imageLayerContainerViewModel!;
            var now = (
                Room: this.SceneObject.RectTransform.Rect.Size,
                Material: art.ActiveImageLayers is [var layer, ..] ? layer.GetMaterial() : null
            );
            if (now == shown)
                return;

            shown = now;
            // The side of the square art: at least the tile's height, and at least a third of its
            // width, so that art and two wings always span it. With a room of 1200 by 600 and a
            // content width of 900, side is 900 and beyond is 150. A tile no wider than the
            // content has beyond 0 and shows no wings.
            var side = MathF.Max(MathF.Max(now.Room.Y, now.Room.X / 3), MathF.Min(now.Room.X, Sizes.ContentWidth));
            var beyond = MathF.Max(0, (now.Room.X - side) / 2);
            // Narrows the Cover around the art, which Framed had filled up to the rim, by the
            // width left to each wing.
            art.Transform.Parent!.SceneObject.Fill(new Padding(Rim + beyond, Rim));
            for (var i = 0; i < 2; i++)
            {
                // Gives -side for the left and +side for the right, so each wing begins where the
                // art ends.
                var x = (2 * i - 1) * side;
                pictures[i].Size(side).At(Anchor.Centre, x).SetActive(beyond > 0);
                (pictures[i].Uv, pictures[i].Material) = (new(1, 0, -1, 1), now.Material);
                dusk[i].Size(side, now.Room.Y).At(Anchor.Centre, x).SetActive(beyond > 0);
            }
        }

        /// <summary>In layers, to dim the middle of the mirrored art without an edge beside the art itself.</summary>
        static Image Dusk(Sprite fade) =>
            Shape(fade, Palette.Deep).WithChildren(Shape(fade, Palette.Deep), Shape(fade, Palette.Deep));
    }

    /// <summary>Draws the eye to the hint of whoever only clicks a button that must be held.</summary>
    sealed class Reminder(TweenPlayer swell) : Component, IPointerDownHandler
    {
        public void OnPointerDown(PointerEvent pointer) => swell.Restart();
    }
}
