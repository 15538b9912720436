/*
 * Builds the large view of one collection card, with its action buttons, its chain of chronicle
 * upgrades, its lore screen and the dialog that confirms a chronicle upgrade. Build is the entry:
 * it creates the view model, stores it in the loader and lets the helpers fill in its fields as
 * they lay out the controls. Later steps read what earlier ones stored, so their order matters.
 * Chapter is the template for the lore screen's list, and its opening animation is attached to the
 * finished panel.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>A card of the collection shown large, with its upgrades and its lore.</summary>
public static class CollectionCard
{
    const float ChainHeight = 192;
    /// <summary>
    /// The chain's window is three of these wide, which makes 648.
    /// </summary>
    const float LinkWidth = 216;

    /// <summary>
    /// One chapter of the lore: a heading, the quote and the text, and an overlay that carries the
    /// locked text, the claimable text and the button to unlock it.
    /// </summary>
    public static Template<LoreContentViewModel> Chapter =>
        new(view =>
        {
            (view.chapterString, view.lockedLocString) = (Strings.CardLoreChapter, Strings.CardLoreLocked);
            view.buttonVisual = StateButton(Strings.CardLoreRead).Size(240, Sizes.Touch);
            view.unlockButton = view.buttonVisual.button;

            // Kept apart from the panel because the view needs the whole row, icon included, as
            // its locked text object.
            var locked = Row(
                Icon(Icons.Lock).Tint(Palette.Muted),
                view.lockedLocText = Body().Tint(Palette.Muted).Grow().Localised()
            );
            var panel = Panel(
                view.chapterText = Heading().Tint(Palette.BrassLight).Localised(),
                view.loreContentContainer = Column(
                    view.quoteContentObject = Well(view.quoteText = Told(Paragraph().Italic()).FromServer()),
                    view.loreContentObject = Column(view.descriptionText = Told(Body()).FromServer())
                ),
                view.lockedOverlay = Row(
                    view.lockedTextObject = locked.Grow(),
                    view.claimableTextObject = Body(Strings.CardLoreClaimable).Grow().SceneObject,
                    view.buttonVisual
                )
            );
            // Must come last, since it adds its effects to the finished panel and animates the
            // container of the words.
            view.openingDirector = Opening(view.loreContentContainer, panel);
            return panel;
        });

    /// <summary>In a wide window, in lines that are no longer than is good to read.</summary>
    static Label Told(Label text) =>
        text.ByColumns((_, columns) => text.FontSized(columns > 1 ? TypeSize.Heading : TypeSize.Body));

    /// <summary>The seal of a chapter bursts, and its words come out of the light.</summary>
    static TimelinePlayer Opening(SceneObject words, SceneObject panel)
    {
        // The moment on the timeline at which the seal breaks. The light reaches its peak of 0.9
        // just then, while the words, rays, sparks and sound begin, so the words first appear
        // under the brightest light. The words are fully visible at 1.3, the light is gone at 1.2,
        // the rays at 1.7, the sparks at 1.9 and the edge at 2.3.
        const float bursts = 0.5f;
        var (light, edge) = (Shape(Shapes.Rounded, Palette.BrassLight).Fill().Opacity(0), Highlight().Opacity(0));
        var rays = Sunburst(Palette.Lamp, 900).Opacity(0);
        var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.4f)).At(Anchor.Centre).Hidden();
        panel.WithChildren(sparks, rays, light, edge);
        // Children are drawn in order, so moving the sparks and then the rays to the front of the
        // list puts both behind the chapter's content, with the rays at the very back. The light
        // and the edge stay last and cover the words.
        sparks.Transform.SetAsFirstSibling();
        rays.Transform.SetAsFirstSibling();
        return panel.As(
            new TimelinePlayer([
                Animate.Alpha.Of(words).From(0).HoldUntil(bursts).To(1, 0.8f),
                Animate.Alpha.Of(light).From(0).To(0.9f, bursts, Ease.InCubic).To(0, 0.7f),
                Animate.Alpha.Of(edge).From(0).To(1, bursts).Hold(1).To(0, 0.8f),
                Animate.Alpha.Of(rays).From(0).HoldUntil(bursts).To(0.6f, 0.1f).Hold(0.4f).To(0, 0.7f),
                Cue.Show(sparks, bursts, bursts + 1.4),
                Cue.Sound(bursts, Sounds.ChapterOpens),
            ])
        );
    }

    /// <summary>Builds the card, its lore and its dialog, and tells the loader of them.</summary>
    public static SceneObject Build(CardCollectionLocationLoader loader)
    {
        // The loader and the helpers share this one instance. It is empty at first, and its fields
        // are filled step by step below.
        var view = loader.cardCollectionFullscreen = new();
        // Stacks the notice, the chain and the buttons at the bottom. Running Actions here also
        // sets view.upgradeCardButton, which is needed further down.
        var actions = Column(
                view.missingNotice = Paragraph()
                    .FromServer()
                    .Also(text => text.initialKey = AssetModel.CardSourceKey)
                    .SceneObject,
                view.chronicleUpgradeArea = ChronicleChain(view),
                Actions(view)
            )
            .Dock(Anchor.Bottom, inset: Space.Margin, margin: Space.Margin);
        // Built ahead of the control because it is used twice: in the top left corner and among
        // the parts that dim during an upgrade.
        view.chronicleView = ProgressWidgets.ChronicleViewSwitch.Build();
        var control = view.fullscreenControl = FullscreenCards
            .Control(
                Row(Bars.Counters("COINS"), view.chronicleView).At(Anchor.TopLeft, Space.Margin, Space.Large),
                actions
            )
            .With(view);
        control.DimDuringUpgrade(view.chronicleView.SceneObject, actions);
        MakeRoom(view.chronicleUpgradeArea, control);
        // Joins two parts built separately: the button from Actions and the details from the
        // fullscreen control. Both must exist by now.
        view.upgradeCardButton!.upgradeDetails = control.cardUpgradeDetails;
        control.dragRotator!.Tagged(Tags.DragRotator);
        // The lore screen is given the card's canvas, so it can be built only after the control
        // has its root.
        view.loreScreen = Lore(control.root!.As<Canvas>());

        loader.closeButton = control.closeButton;
        loader.confirmChronicleUpgradeViewModel = ChronicleDialog();
        // The same dialog serves two cases. A purchase can be cancelled, while the preview shows
        // nothing but its confirm button.
        loader.confirmChronicleUpgradeSettings = ChronicleTexts(Strings.CardsChronicleBuy, showCancel: true);
        loader.previewChronicleUpgradeSettings = ChronicleTexts(Strings.CardsChronicleSeen, showCancel: false);
        return new SceneObject("Large card").WithChildren(
            control,
            view.loreScreen,
            loader.confirmChronicleUpgradeViewModel
        );
    }

    /// <summary>Has the card and its labels make room for the chain while that is there.</summary>
    static void MakeRoom(SceneObject chain, FullscreenControlViewModel control)
    {
        // The parent holds the card together with its labels, so scaling and moving it keeps them
        // aligned.
        var exhibit = control.cardDetails!.Transform.Parent!.SceneObject;
        // The first function gives the target, 1 while the chain is active and 0 otherwise; the
        // second applies the followed value. With the chain shown the card shrinks to 0.88 of its
        // size and rises from -Space.Huge to Space.Large. At a value of 0.5 it would be at 0.94,
        // halfway up.
        control.root!.With(
            new Follower(
                () => chain.ActiveSelf ? 1 : 0,
                room =>
                    exhibit.Scaled(1 - 0.12f * room).RectTransform.AnchoredPosition = new(
                        0,
                        Maths.Lerp(-Space.Huge, Space.Large, room)
                    )
            )
        );
    }

    /// <summary>
    /// Lays out every button that the card can offer and stores each in the view, which decides
    /// what is shown.
    /// </summary>
    static SceneObject Actions(CardCollectionFullscreenViewModel view)
    {
        // The marker that calls for attention is a child of its button, so it moves and hides
        // along with it.
        view.loreButtonVisual = StateButton(Strings.CardLore, Icons.Book)
            .WithChildren(view.canUnlockLoreCTA = Widgets.CallToAction.Build());
        view.upgradeModeButtonVisual = StateButton(Strings.CardsUpgrade, Icons.Upgrade)
            .WithChildren(view.upgradeButtonCTA = Widgets.CallToAction.Build());
        (view.loreButton, view.upgradeModeButton) = (view.loreButtonVisual.button, view.upgradeModeButtonVisual.button);
        view.cardUpgradeCompleteButton = SecondaryButton(Strings.UpgradeSeeLevel, Icons.Trophy).LeadsBack();
        // The view keeps the button and its scene object in separate fields, though here both
        // belong to the same control.
        view.cardUpgradeCompleteButtonContainer = view.cardUpgradeCompleteButton.SceneObject;

        return Answers(
                view.loreButtonVisual.Gated(Tags.Lore),
                view.collectionAddToDeckButtons = DeckButtons(),
                view.upgradeModeButtonVisual.Gated(Tags.UpgradeMode),
                view.upgradeCardButton = CardUpgrades.Button.Build(),
                view.cardUpgradeCompleteButton
            )
            .Spaced(Space.Small)
            .Align(Anchor.Bottom)
            .Solid();
    }

    /// <summary>
    /// Adding and removing share one column, which is also the object that carries the view model.
    /// </summary>
    static CollectionAddToDeckButtonsViewModel DeckButtons()
    {
        var view = new CollectionAddToDeckButtonsViewModel
        {
            addToDeckButtonVisual = StateButton(Strings.CardsAddToDeck, Icons.Plus),
            removeFromDeckButton = DangerButton(Strings.CardsRemoveFromDeck, Icons.Minus).Final(),
        };
        // The visual wraps the real button, so the button can be taken out only once the visual
        // exists.
        view.addToDeckButton = view.addToDeckButtonVisual.button!.Final();
        view.container = Column(view.addToDeckButtonVisual, view.removeFromDeckButton);
        return view.container.As(view);
    }

    /// <summary>
    /// Returns the balance and the chain as one row. Build stores that row as chronicleUpgradeArea,
    /// so switching it off hides both and lets MakeRoom give the space back to the card.
    /// </summary>
    static SceneObject ChronicleChain(CardCollectionFullscreenViewModel view)
    {
        var links = new ChronicleUpgradeContainerViewModel
        {
            template = ProgressWidgets.ChronicleUpgrade,
            templateSizeHorizontal = new(LinkWidth, ChainHeight),
            contentContainer = Box().RectTransform,
        };
        // Wraps the container made above in a window that shows three links at a time; further
        // links are reached by scrolling.
        links.scrollRect = ScrollSideways(links.contentContainer).Size(3 * LinkWidth, ChainHeight);
        links.viewportContainer = links.scrollRect.Viewport;
        links.RustleWhenScrolled();
        view.chronicleUpgradeContainerViewModel = links.scrollRect.As(links);
        return Row(
                Column(
                        Caption(Strings.CardsChronicleBalance).Centred(),
                        view.chronicleCurrency = Widgets.CurrencyCounter.Build().AlignSelf(Anchor.Centre)
                    )
                    .Spaced(Space.Small)
                    .Grow(),
                links
            )
            .Pad(0, 0, 0, Space.Medium);
    }

    /// <summary>
    /// The purchase dialog wraps a plain confirm dialog and adds a preview picture as an extra row.
    /// </summary>
    static PurchaseConfirmDialogViewModel ChronicleDialog()
    {
        var view = new PurchaseConfirmDialogViewModel
        {
            confirmDialog = new(),
            previewPackImage = Picture().Size(144).Downloaded(),
        };
        // Layout fills the empty confirmDialog, so its confirm button exists only after this call.
        var dialog = ConfirmDialogs.Layout(view.confirmDialog, isDangerous: false, rows: view.previewPackImage);
        view.confirmDialog.confirmButton!.Final();
        return dialog.With(view.confirmDialog).Hidden().As(view);
    }

    static ConfirmDialogSettings ChronicleTexts(LocalisedString confirm, bool showCancel) =>
        new()
        {
            TitleLocString = Strings.CardsChronicleUpgradeText,
            DescriptionLocString = Strings.CardsChronicleUpgradeText,
            ConfirmLocString = confirm,
            ShowCancel = showCancel,
        };

    static LoreScreenViewModel Lore(Canvas card)
    {
        // Both are needed twice, as containers for their templates and as parts of the layout, so
        // they are created before the view.
        var (facts, chapters) = (Turning(Axis.Vertical).Spaced(Space.Small), Column());
        var view = new LoreScreenViewModel
        {
            cardCanvas = card,
            clanTextMaterialMapping = ClanTables.Letterings,
            closeButton = BackButton().Named("Close lore"),
            imageLayer = CardTemplates.ArtLayer.Build(),
            cardAttributesContainer = facts.As(
                new CardAttributesContainerViewModel { container = facts.Transform, template = CardLabels.Attribute }
            ),
            loreContentContainer = chapters.As(
                new LoreContentContainerViewModel { container = chapters.Transform, template = Chapter }
            ),
        };
        // The glow is 720 wide, larger than the portrait of 426, and Clip cuts it off at the
        // frame. The height follows from the width through the card's aspect.
        var portrait = Box(Clip(Glow(Palette.Lamp.WithAlpha(0.5f), 720), view.imageLayer).Fill(Space.Tiny))
            .On(Surfaces.Panel)
            .Size(426, 426 / CardTemplates.Aspect);
        // The portrait starts beside the facts. The side column stays empty until the window is
        // wide enough.
        var (side, beside) = (Column(), Row(portrait, facts.Grow()));
        view.loreScroller = Scroll(Column(beside, chapters).Pad(0, 0, 0, Space.Small));
        view.root = WidePage(
                PageHeader(
                    Column(view.nameText = Title().FromServer(), view.subtitleText = Figure().FromServer()).Spaced(0),
                    view.closeButton
                ),
                Spread(side, view.loreScroller, wide: LargePrint)
                    .ByColumns(
                        (_, columns) =>
                        {
                            // There is a single portrait, moved between two parents: the side
                            // column in a wide window, the row with the facts in a narrow one.
                            var isWide = columns > 1;
                            // In a narrow window the empty column is switched off, so that it
                            // takes no space.
                            side.SetActive(isWide);
                            (isWide ? side : beside).WithChildren(portrait);
                            // A child that is added goes to the end, so without this the portrait
                            // would land after the facts when it returns to their row.
                            portrait.Transform.SetAsFirstSibling();
                            // LargePrint is also the factor given to Spread for wide windows.
                            // Dividing by it makes the portrait one content width across once
                            // enlarged.
                            var width = isWide ? Sizes.ContentWidth / LargePrint : 426;
                            portrait.Size(width, width / CardTemplates.Aspect);
                        }
                    )
            )
            .OnLayer(Layers.Fullscreen, order: 1)
            .Hidden()
            .SceneObject;
        return view.root.As(view);
    }
}
