/*
 * Builds the deck editor and stores its controls in the fields of the collection screen's view
 * model. Build stacks a top row, the deck area and a menu that starts hidden; it creates the
 * status row first, because Area places it in its footer beside the mana curve. Area lays out the
 * DeckGrid with the deck size indicator in the free cell and rearranges both when the number of
 * screen columns changes. The menu and the explanation of an invalid deck lie on higher layers and
 * close on a press outside.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>What is above or beside the collection's cards while a deck is edited.</summary>
public static class DeckEditor
{
    public const float Height = 600;
    /// <summary>
    /// The limit handed to the text field in which the deck is renamed.
    /// </summary>
    public const int LongestName = 25;

    /// <summary>
    /// The footer's height with one column, and also the offset of the box that explains an invalid
    /// deck, so the two change together.
    /// </summary>
    const float StatusHeight = 120;
    const float TallStatusHeight = 216;

    public static Template<DeckSizeIndicatorViewModel> DeckSize =>
        new(view =>
        {
            // Too few and too many cards share the plain format; the right number alone gets the
            // Keyword style.
            view.lessFormat = view.moreFormat = "{0}/{1}";
            view.exactFormat = "<style=\"Keyword\">{0}/{1}</style>";
            view.invalidContainer = Shape(Shapes.RoundedOutline, Palette.Bad).Fill().SceneObject;
            // As large as one unscaled deck card, so that it fits the free cell of the grid; Area
            // enlarges it by the grid's scale.
            return Column(Icon(Icons.Cards, 48).Tint(Palette.Muted), view.text = Figure(size: TypeSize.Body))
                .Spaced(0)
                .Align(Anchor.Centre)
                .WithChildren(view.invalidContainer)
                .Size(CollectionTiles.DeckCardWidth, CollectionTiles.DeckCardHeight);
        });

    public static Template<ManaCurveBarViewModel> CurveBar =>
        new(view =>
        {
            var fill = Shape(null, Palette.Blood);
            view.changeCurve = new(Pace.Normal);
            // A scrollbar serves as a gauge: its handle is the coloured fill, growing from the
            // bottom, and it is not interactive, so the player cannot drag it. The fill has to be
            // both the handle and a child, placed after the dark background and before the number.
            view.bar = Part(
                new Scrollbar
                {
                    handle = fill.RectTransform,
                    Direction = TrackDirection.BottomToTop,
                    Interactable = false,
                },
                Shape(null, Palette.Deep),
                fill,
                view.cardAmountText = Figure(size: TypeSize.Caption).Outlined().Dock(Anchor.Bottom, 36)
            );
            // Goes with the footer's two heights: 156 of TallStatusHeight's 216, and 66 of
            // StatusHeight's 120. The rest has to hold the mana caption and the margins, so change
            // them together.
            view.bar.ByColumns((bar, columns) => bar.Height(columns > 1 ? 156 : 66));
            return Column(view.bar, view.manaAmountText = Figure(size: TypeSize.Caption).Tint(Palette.Muted))
                .Spaced(0)
                .Width(42);
        });

    /// <summary>
    /// Status gives this to the rename view model. The keys are identifiers and not text for the
    /// player, so their spelling has to match the errors being looked up.
    /// </summary>
    static IdToLocalizedStringMapping Issues =>
        new()
        {
            FallbackData = Strings.ErrorDeckTitle,
            ["too_few_cards"] = Strings.DecksTooFew,
            ["too_many_cards"] = Strings.DecksTooMany,
            ["too_many_duplicates"] = Strings.DecksDuplicates,
            ["includes_tokens"] = Strings.DecksTokens,
            ["unowned_cards"] = Strings.DecksUnowned,
        };

    /// <summary>Fills the screen's fields for the editor. The drawer is the one in which another deck is chosen.</summary>
    public static SceneObject Build(CardCollectionScreenViewModel view, DeckSelectionDrawerViewModel drawer) =>
        Column(
                Row(
                        // Not on the right, where the settings button comes next: whoever clicks twice would open them.
                        view.returnToCollectionButton = PrimaryButton(Strings.DecksDone)
                            .LeadsBack()
                            .Size(180, Sizes.Touch),
                        view.deckRenameField = Widgets
                            .TextField(LongestName, Strings.DecksNameHint)
                            .Also(name => name.characterCountText!.SetActive(false)) // It reads like a count of cards.
                            .Grow()
                            .Named("Deck name"),
                        view.deckEditBurgerButton = IconButton(Icons.Menu),
                        view.frontendDeckSelection = OtherDecks(drawer)
                    )
                    .Spaced(Space.Small),
                (view.deckCardsArea = Area(view.deckRename = Status())).Grow(),
                view.deckEditMenu = Menu(view)
            )
            .Spaced(Space.Small);

    static DeckCardsAreaViewModel Area(ISceneNode status)
    {
        // One node carries both the grid layout and the container view model, so the cards created
        // from the template become the grid's children directly.
        var places = Part(new DeckGrid());
        var bars = Row().Spaced(Space.Tiny).Hug();
        var curve = new ManaCurveBarContainerViewModel { container = bars.Transform, template = CurveBar };
        var view = new DeckCardsAreaViewModel
        {
            deckCards = places.As(
                new DeckCardContainerViewModel { container = places.Transform, template = CollectionTiles.DeckCard }
            ),
            manaCurve = bars.With(curve).As(new ManaCurveDrawerViewModel { manaCurveBarContainer = curve }),
            deckSizeIndicator = DeckSize.Build(),
            dragTargetIndicator = Highlight().Hidden().SceneObject,
        };

        // The status takes the width that the hugging mana curve leaves over.
        var footer = Row(status.Grow(), bars);

        // A deck is one card short of filling the grid, and its size takes the last cell.
        view.container = Box(places, view.deckSizeIndicator, footer, view.dragTargetIndicator)
            .On(Surfaces.Panel)
            .ByColumns(
                (_, columns) =>
                {
                    var isTall = columns > 1;
                    // Has to come before the lines below, because Height, Scale and ToLastRow are
                    // computed from the row count set here. For a card height H and a gap S, two
                    // rows give a height of 2H + S, and four rows at double size give 8H + 6S.
                    places.IsLarge = isTall;
                    places.Dock(Anchor.Top, places.Height, Space.Medium);
                    footer.Dock(
                        Anchor.Bottom,
                        isTall ? TallStatusHeight : StatusHeight,
                        inset: Space.Tiny,
                        margin: Space.Medium
                    );
                    // ToLastRow is the distance from the top of the first row to the top of the
                    // last, so with the grid's own top margin added the indicator lines up with
                    // the last row.
                    view.deckSizeIndicator.Scaled(places.Scale)
                        .At(Anchor.TopRight, isTall ? Space.Medium : 18, Space.Medium + places.ToLastRow);
                }
            );
        // The whole panel accepts cards, footer and free cell included, not just the grid.
        view.dragTarget = view.container.As(new DragTarget());
        // The view model sits above everything in the panel; LeavesDeck looks for it among the
        // parents of what was hit to tell whether a card was dropped on the deck.
        return Part(view, view.container).Named("Edited deck");
    }

    static DeckRenameViewModel Status()
    {
        var view = new DeckRenameViewModel { deckErrorMapping = Issues };
        view.invalidDeckButton = IconButton(Icons.Warning, Surfaces.Danger).Size(84);
        view.validIcon = Icon(Icons.Tick, 54).Tint(Palette.Good).SceneObject;
        view.deckBoxHelper = DeckBoxes.Picture().Size(84);
        // Fills its parent so that the frame can be placed within it, and is lifted to the tooltip
        // layer. Pressing outside and going back both end in HideReason.
        view.invalidReasonContainer = Box(
                Column(view.invalidReasonLocText = Paragraph().Localised())
                    .Pad(Space.Large)
                    .On(Surfaces.Frame)
                    .Width(600)
                    .ByColumns(
                        (reason, columns) =>
                            reason.At(columns > 1 ? Anchor.BottomLeft : Anchor.TopLeft, y: StatusHeight)
                    )
                    .Pops()
            )
            .Fill()
            .Lifted(Layers.Tooltip)
            .With(new PressOutside(HideReason), new WayBack { close = HideReason })
            .Hidden();
        return Row(
                view.deckBoxHelper,
                view.validIcon,
                view.invalidDeckButton,
                Caption(Strings.DecksEditHint).Grow(),
                view.invalidReasonContainer
            )
            .Spaced(Space.Small)
            .As(view);

        // Raises a click on the warning button instead of hiding the container, so closing takes
        // the same path as a real press. This relies on that click toggling the explanation.
        void HideReason() => view.invalidDeckButton.RaiseClick();
    }

    /// <summary>The free place of a deck list, dressed as a button.</summary>
    static FrontendDeckSelectionViewModel OtherDecks(DeckSelectionDrawerViewModel drawer)
    {
        var tile = DeckBoxes.PlainTile.Build().Size(Sizes.Touch).Named("Other decks");
        // The parent has to be read before the old container is destroyed, since the replacement
        // is attached to it. The field is then set to the new stack, so that the tile's view model
        // does not keep hold of the destroyed one.
        var face = tile.emptySlotContainer!.Transform.Parent!;
        tile.emptySlotContainer.Destroy();
        face.WithChildren(tile.emptySlotContainer = Stack(Icon(Icons.Deck)).On(Surfaces.Secondary));
        return Stack(tile)
            .Size(Sizes.Touch)
            .As(new FrontendDeckSelectionViewModel { currentDeck = tile, deckSelectionDrawer = drawer });
    }

    static TooltipOpener Menu(CardCollectionScreenViewModel view)
    {
        var import = Entry(Icons.Paste, Heading(Strings.DecksPaste));
        // Added to a list and not assigned to a field, so this button can share its handling with
        // other import buttons.
        view.importDeckButtons.Add(import);
        (view.convertChronicleString, view.convertRankedString) = (Strings.DecksToChronicle, Strings.DecksToRanked);

        var outside = Scrim().As(new Button()).LeadsBack();
        // The menu field is still unset while this method runs, as Build assigns it from the
        // return value; it is therefore read at the time of the click. The result of closing is
        // not awaited.
        outside.Clicked.Subscribe(_ => view.deckEditMenu?.Close().Forget());
        var entries = Column(
                view.exportDeckButton = Entry(Icons.Share, Heading(Strings.DeckCodeExportTitle)),
                import,
                view.convertButton = Entry(Icons.Book, view.convertButtonText = Heading().Localised()),
                view.discardChangesButton = Entry(Icons.Undo, Heading(Strings.DecksDiscardTitle)),
                view.deleteDeckButton = Entry(Icons.Bin, Heading(Strings.DecksDeleteTitle).Tint(Palette.Bad)),
                view.deckEditCardCountLocText = Caption().Centred().Localised()
            )
            .Spaced(Space.Small)
            .Pad(Space.Medium)
            .On(Surfaces.Frame)
            .Width(720)
            .At(Anchor.TopRight, y: Sizes.Touch + Space.Small);
        var menu = Box(outside, entries).Fill().Lifted(Layers.Drawer).Fades().Hidden();
        // The opener animates through the DoTweenSetActive on the menu's own node, so the chain
        // above has to have added one before this lookup.
        return menu.As(new TooltipOpener { doTweenSetActive = menu.GetComponent<DoTweenSetActive>() });

        // The text grows to fill the row beside the icon, and the whole row is the button.
        static Button Entry(Sprite icon, ISceneNode text) =>
            ListRow(Icon(icon).Tint(Palette.Brass), text.Grow()).Clickable();
    }
}
