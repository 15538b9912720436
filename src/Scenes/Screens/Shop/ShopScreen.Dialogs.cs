/*
 * Builds the shop's dialogs and previews: the offer shown when currency runs short, a help popup,
 * and the fullscreen page for a single offer with its list of possible cards. The shortfall dialog
 * is a scene with its own loader, while the help and preview templates are for use within the
 * shop. The preview puts all variants of its content into one layout and registers them in lists
 * and fields of the view, so the view can pick what suits the offer. Reward tiles go through one
 * helper that joins a container to the template for its children.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

public static partial class ShopScreen
{
    /// <summary>
    /// The loader carries two sets of words with the same title: one for a dialog whose cancel
    /// button declines an offer, one whose cancel button merely acknowledges. The mapping turns a
    /// currency code into words: "GEMS" gives Strings.CurrencyGems, and a code without an entry
    /// falls back to Strings.CurrencyOther.
    /// </summary>
    public static SceneTemplate ShortfallScene { get; } =
        new(
            SceneNames.NotEnoughCurrency,
            scene =>
            {
                var dialog = PackOffer.Build();
                scene.Add(
                    dialog.LoadedBy(
                        new NotEnoughCurrencyLocationLoader
                        {
                            navigateBackOnError = true,
                            settings = new()
                            {
                                TitleLocString = Strings.ShortfallTitle,
                                DescriptionLocString = Strings.ShortfallText,
                                CancelLocString = Strings.ShortfallDecline,
                            },
                            sourceSettings = new()
                            {
                                TitleLocString = Strings.ShortfallTitle,
                                DescriptionLocString = Strings.ShortfallSource,
                                CancelLocString = Strings.ShopUnderstood,
                            },
                            localisationMapping = new()
                            {
                                FallbackData = Strings.CurrencyOther,
                                ["COINS"] = Strings.CurrencyCoins,
                                ["GEMS"] = Strings.CurrencyGems,
                                ["TOKENS"] = Strings.CurrencyTokens,
                            },
                        }
                    )
                );
            }
        );

    /// <summary>
    /// One dialog carrying two view models. The purchase view owns the pack picture, the amount and
    /// the buy button, and the nested confirm dialog owns title, description and cancel.
    /// </summary>
    static Template<PurchaseConfirmDialogViewModel> PackOffer =>
        new(view =>
        {
            // Created empty and filled while the dialog is laid out. Its confirm button is left
            // unset, because agreeing goes through the purchase button instead. It is attached to
            // the dialog at the end, so it lives on the same object.
            var question = view.confirmDialog = new ConfirmDialogViewModel();
            // Gives words for the currency type alone; a reward of another type finds no entry
            // here.
            view.rewardLocStrings = [new(AssetType.Currency, Strings.RewardAmount)];
            return Dialog(
                    question.titleContainer = Header(question.titleLocText = Title().Localised()),
                    question.descriptionLocText = Paragraph().Localised(),
                    Box(
                            Sunburst(Palette.Lamp.WithAlpha(0.3f), 480),
                            view.previewPackImage = Picture().Size(252).At(Anchor.Centre, y: Space.Medium).Downloaded(),
                            view.amountLocText = Display().Outlined().Dock(Anchor.Bottom, Sizes.Touch)
                        )
                        .Height(384),
                    view.purchaseButton = ShopTiles.BuyButton(Strings.ShopBuy),
                    question.cancelButton = SecondaryButton(question.cancelLocText = ButtonText().Localised())
                        .LeadsBack()
                )
                .With(question);
        });

    /// <summary>
    /// Title, description and the link button's label come from the server, so they have no entries
    /// among the local strings. The closing button is the one with fixed words.
    /// </summary>
    static Template<CategoryHelpPopupViewModel> Help =>
        new(view =>
            Dialog(
                Header(view.title = Title().FromServer()),
                view.description = Paragraph().FromServer(),
                view.button = SecondaryButton(Icon(Icons.External, 54), view.buttonText = ButtonText().FromServer()),
                view.closeButton = PrimaryButton(Strings.ShopUnderstood).LeadsBack()
            )
        );

    /// <summary>
    /// The controls are created first as locals, because most are both registered in a view field
    /// and placed in the layout further down.
    /// </summary>
    static Template<ShopFullscreenViewModel> Preview =>
        new(view =>
        {
            // Both captions go into the same column. "Whole" is registered for offers with several
            // rewards and "part" as the container's cover, so the view decides which is seen.
            var (whole, part) = (Caption(Strings.ShopWholeOffer).Centred(), Caption(Strings.ShopPartOfOffer).Centred());
            var track = Caption(Strings.ShopRewardTrack).Centred();
            // Registered below as the extra for a single card, and placed behind the picture once
            // the fullscreen control exists.
            var motes = Flourishes.Motes(Palette.Lamp, Shapes.Sparkle);
            // Registered for offers with a single reward, and placed over the picture by the
            // fullscreen control instead of in the offer's column.
            var amount = view.rewardVisualAmount = Widgets.RewardAmount(Display().Outlined());
            view.rewardVisualContainrCover = part.SceneObject;
            view.rewardTrackHint = track.SceneObject;
            view.timeRemaining = Widgets.Countdown.Build();
            (view.timeRemaining.timeString, view.timeRemaining.timeFormatStrings) = (Strings.CountdownEndsIn, []);
            (view.singleRewardObjects, view.singleCardRewardObjects, view.nonSingleRewardObjects) = (
                [amount.SceneObject],
                [motes.SceneObject],
                [whole.SceneObject]
            );

            // Two buy buttons stand in the column, one of them for cards, and both are stored so
            // that the view can show the fitting one. The reward row is filled with a tile from
            // RewardOfOffer for each reward.
            var offer = Column(
                    view.timeRemaining.AlignSelf(Anchor.Centre),
                    whole,
                    part,
                    track,
                    view.rewardVisualContainer = Tiles(
                        Row().Align(Anchor.Centre).Pad(0, 0, 0, Space.Medium),
                        new Template<RewardVisualViewModel>(RewardOfOffer)
                    ),
                    view.contentsPreviewButton = SecondaryButton(Strings.ShopPossibleCards, Icons.Cards)
                        .Small()
                        .AlignSelf(Anchor.Centre),
                    view.buyButton = ShopTiles.BuyButton(Strings.ShopBuy),
                    view.buyButtonForCards = ShopTiles.BuyButton(Strings.ShopBuy),
                    view.collectionLevelButton = PrimaryButton(Strings.ShopSeeLevel, Icons.Trophy)
                )
                .Spaced(Space.Small)
                .Solid()
                .Dock(Anchor.Bottom, inset: Space.Large, margin: 4 * Space.Margin);
            // The amount and the description are each one button high and sit one and two button
            // heights below the centre, so they meet without overlapping. The list of possible
            // cards comes last and hidden, to lie over everything else when it opens.
            view.fullscreenControl = FullscreenCards.Control(
                view.bundleTitle = Title().Dock(Anchor.Top, Sizes.Touch, inset: Space.Large, margin: 180).FromServer(),
                amount.Size(Sizes.ContentWidth, Sizes.Button).At(Anchor.Centre, y: -Sizes.Button),
                view.description = Paragraph()
                    .Size(Sizes.ContentWidth, Sizes.Button)
                    .At(Anchor.Centre, y: -2 * Sizes.Button)
                    .FromServer(),
                offer,
                view.contentsPreviewViewModel = PossibleCards().Hidden()
            );

            // A purchase closes the page, and at the right of a tall window lies the way to the settings.
            view.fullscreenControl.closeButton!.ByColumns(
                (close, columns) => close.At(columns > 1 ? Anchor.TopRight : Anchor.TopLeft, Space.Margin, Space.Large)
            );
            // Needs the finished offer column, so that the picture keeps clear of the space the
            // column takes.
            view.fullscreenControl.LeaveRoomFor(offer);
            view.fullscreenControl.Behind(motes);

            // The picture trembles in a stronger light the longer its button is held.
            var light = Box(Glow(Palette.Lamp, 2000), Glory(Sunburst(Palette.Lamp.WithAlpha(0.6f), 1700)));
            view.fullscreenControl.Behind(light);
            // A fainter sunburst that keeps its strength while the light above changes with the
            // held button.
            view.fullscreenControl.Behind(Glory(Sunburst(Palette.Lamp.WithAlpha(0.22f), 1600)));
            // Sits on the rotator's parent, so the trembling adds to the turning by drag instead
            // of competing with it on one transform. The larger progress of the two buy buttons
            // counts: 0.6 on one and 0 on the other gives 0.6. Inside the last lambda, "amount" is
            // that strength and hides the amount control of the same name.
            view.fullscreenControl.dragRotator!.Transform.Parent!.With(
                new Anticipation(
                    () => MathF.Max(view.buyButton.Progress, view.buyButtonForCards.Progress),
                    amount => light.Opacity(amount)
                )
            );
            return Box(view.fullscreenControl);
        });

    static ContentsPreviewViewModel PossibleCards()
    {
        // Used for the grid and for the tiles, so the two must agree. The grid has two columns
        // with cells of 432 by 540, as 432 * 1.25 = 540.
        const float cell = 432;
        var view = new ContentsPreviewViewModel
        {
            rewardVisualContainer = Tiles(Grid(2, cell, cell * 1.25f), ShopTiles.Reward(cell)),
        };
        // The header stays outside the scroll, so the title remains in place while the cards move.
        // The view was made first because its container is the scroll's content; it is then put on
        // the finished panel.
        return Panel(Header(Strings.ShopPossibleCards), Scroll(view.rewardVisualContainer))
            .On(Surfaces.Frame)
            .Fill(new Padding(Space.Margin, 4 * Space.Margin, Space.Margin, 4.5f * Space.Margin))
            .As(view);
    }

    /// <summary>
    /// The group's own transform is the container, so tiles made from the template become children
    /// of the row or grid passed in, which arranges them.
    /// </summary>
    static RewardVisualContainerViewModel Tiles(SceneObject group, Template<RewardVisualViewModel> tile) =>
        group.As(new RewardVisualContainerViewModel { container = group.Transform, template = tile });

    /// <summary>A reward's tile, over when it comes or that it is there already.</summary>
    static ISceneNode RewardOfOffer(RewardVisualViewModel view)
    {
        (view.seasonLevelString, view.ownedString) = (Strings.ShopSeasonLevel, Strings.ShopOwned);
        // The tile fills its own fields in the view, and the note is kept as a plain text so that
        // its font size can still be changed below.
        var (tile, note) = (Widgets.DressRewardTile(view), Caption().OneLine().Centred().Tint(Palette.BrassLight));
        // The view gets the localised side of the note, through which it can say when the reward
        // comes or that it is owned.
        view.noteText = note.Localised();
        return Column(tile, note)
            .Spaced(0)
            .Hug()
            .ByColumns(
                (reward, columns) =>
                {
                    // With more than one column the tile is 216 wide with body text; with one it
                    // is 144 with caption text. The column's width and the tile's size are set
                    // from the same number, which keeps the one-line note as wide as its tile.
                    var (size, noteSize) = columns > 1 ? (216, TypeSize.Body) : (144, TypeSize.Caption);
                    reward.Width(size);
                    tile.Size(size);
                    note.FontSized(noteSize);
                }
            );
    }
}
