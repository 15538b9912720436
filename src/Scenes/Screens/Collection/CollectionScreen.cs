/*
 * Composes the collection scene: the decks, the cards with their filters, the deck editor and the
 * dialogs around them. The Scene property creates the loader with its texts, sounds and notices,
 * then has View build the screen and CollectionCard.Build add the large card. Within View, the
 * number of columns and the progress of deck editing are two shared variables, and MakeRoom turns
 * them into the space left for the cards. Overview and Shelf each rearrange their own parts
 * through ByColumns when the number of columns changes.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The scene of the collection and the deck editor.</summary>
public static class CollectionScreen
{
    /// <summary>
    /// The size of the deck boxes in the single line above the cards, relative to their size beside
    /// the cards.
    /// </summary>
    const float DeckScale = 0.66f;
    const float ShelfHeight = DeckBoxes.Height * DeckScale;
    const float HeaderHeight = Sizes.Touch;
    const float WideHeaderHeight = HeaderHeight + Space.Small;
    /// <summary>
    /// The header, the title row and one line of small boxes, stacked. The cards start below this
    /// height when the decks are above them, so a change to any of these parts must be reflected
    /// here.
    /// </summary>
    const float OverviewHeight = HeaderHeight + Sizes.Touch + ShelfHeight;
    const float ShelfButtonsWidth = 276;
    const float ShelfButtonHeight = 120;
    /// <summary>
    /// Two of these and the gap of Space.Medium between them fill one content width exactly.
    /// </summary>
    const float WidthOfHalf = (Sizes.ContentWidth - Space.Medium) / 2;

    /// <summary>
    /// SceneCatalogue finds this by reflection, so it must stay a public static property of type
    /// SceneTemplate to be part of the game.
    /// </summary>
    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.CardCollection,
            scene =>
            {
                // The same bar is handed to the loader and placed in the layout by View.
                var topBar = Bars.Top();
                var loader = new CardCollectionLocationLoader
                {
                    changeModelType = ChangeModelType.Transition,
                    topBarLocationLoaders = [topBar],
                    defaultConfig = Bars.TopConfig(),
                    chroniclesConfig = Bars.TopConfig("PRESTIGE_1"),
                    cardAddedToDeckAudio = Sounds.DeckAdd,
                    cardRemovedFromDeckAudio = Sounds.DeckRemove,
                    deleteDeckSettings = Question(
                        Strings.DecksDeleteTitle,
                        Strings.DecksDeleteText,
                        Strings.DecksDelete
                    ),
                    deletingDeckSettings = Question(
                        Strings.DecksDeleteTitle,
                        Strings.DecksDeleteText,
                        Strings.DecksDeleting,
                        showCancel: false
                    ),
                    discardChangesSettings = Question(
                        Strings.DecksDiscardTitle,
                        Strings.DecksDiscardText,
                        Strings.DecksDiscard
                    ),
                    confirmOverwriteSettings = Question(
                        Strings.DecksOverwriteTitle,
                        Strings.DecksOverwriteText,
                        Strings.DecksOverwrite
                    ),
                    noDeckCodePopup = Widgets.Notice(Icons.Paste, Strings.DecksNoCode),
                    deckFullPopup = Widgets.Notice(Icons.Warning, Strings.DecksFull),
                    deckEmptyPopup = Widgets.Notice(Icons.Warning, Strings.DecksEmpty),
                    deckCodeCopiedPopup = Widgets.Notice(Icons.Tick, Strings.DecksCodeCopied),
                };
                // Build receives the loader created above and stores the large card's parts in it.
                // The notices sit on the tooltip layer, apart from the screen's own layer.
                scene.Add(
                    View(topBar)
                        .LoadedBy(loader)
                        .Scored(AudioSection.Collection)
                        .WithChildren(
                            CollectionCard.Build(loader),
                            Layer(
                                Layers.Tooltip,
                                loader.noDeckCodePopup,
                                loader.deckFullPopup,
                                loader.deckEmptyPopup,
                                loader.deckCodeCopiedPopup
                            )
                        )
                );
            }
        );

    static CardCollectionScreenViewModel View(ISceneNode topBar)
    {
        var view = new CardCollectionScreenViewModel
        {
            rankedModeLocString = Strings.DecksRanked,
            chronicleModeLocString = Strings.DecksChronicle,
            noRankedDecksLocString = Strings.DecksNone,
            noChronicleDecksLocString = Strings.DecksNoneChronicle,
            cardCollectionCountLocString = Strings.CardsCount,
        };
        (view.deckEditingButtonBar, view.filterOptionsPopup, view.sortOptionsPopup) = CardFilters.Panels();

        // Made before the editor, which takes it as an argument, but placed at the root of the
        // screen further down.
        var drawer = DeckChoice.DecksToEdit.Build();
        // The overview and the editor occupy the same box in turn. The editor starts hidden, and
        // the tweens below swap the two.
        var (overview, editor) = (
            Overview(view, topBar),
            DeckEditor.Build(view, drawer).With(new AudioEventOnEnable { audioEvent = Sounds.DeckBox }).Hidden()
        );
        // With three columns the overview fills the page and places its decks at the right itself.
        // The editor needs only two columns to move to the right, where the negative left padding
        // makes it one content width wide. With one column it is docked at the top.
        var decks = Box(
            overview.ByColumns(
                (part, count) => _ = AreBeside(count) ? part.Fill() : part.Dock(Anchor.Top, OverviewHeight)
            ),
            editor.ByColumns(
                (part, count) =>
                    _ =
                        count == 1
                            ? part.Dock(Anchor.Top, DeckEditor.Height)
                            : part.Span(1, 0, 1, 1, new Padding(-Sizes.ContentWidth, 0, 0, Space.Medium))
            )
        );
        // Uses the button bar that CardFilters.Panels stored in the view, so it must follow that
        // call. The notice shares the box with the list and starts hidden.
        var cards = Column(
                view.filterArea = CardFilters.Area(view.deckEditingButtonBar),
                Box(
                        view.cardList = CollectionTiles.TileGrid.Build(),
                        view.noCardsNotice = EmptyState(Icons.Search, Strings.CardsNoneTitle, Strings.CardsNoneText)
                            .Hidden()
                    )
                    .Grow()
            )
            .Spaced(0);
        // The state that MakeRoom reads. The layout callback writes the first and the tween writes
        // the second, and each calls MakeRoom at once, so resizing the window in the middle of an
        // animation still gives the right space.
        var (columns, editing) = (1, 0f);
        cards.ByColumns(
            (_, count) =>
            {
                columns = count;
                MakeRoom();
            }
        );

        var fading = overview.As<CanvasGroup>();
        // One player runs the whole change to editing. The decks fade out and in again over
        // Pace.Normal, and the overview and editor are swapped at half of that time, when nothing
        // of them can be seen.
        view.editDeckTweens =
        [
            decks.As(
                new TweenPlayer(
                    Animate
                        .Value(amount =>
                        {
                            // Runs from 0 with the overview shown to 1 with the editor open, and
                            // moves the cards along with it.
                            editing = amount;
                            MakeRoom();
                        })
                        .From(0)
                        .To(1, Pace.Normal, Ease.InOutCubic),
                    Animate.Alpha.From(1).To(0, Pace.Normal / 2).To(1, Pace.Normal / 2),
                    Swap(overview, false),
                    Swap(editor, true),
                    // A way back that is fading out must not lead out of the collection.
                    Animate.Value(gone => fading.Interactable = gone < 1).From(0).SetAt(0.01f, 1)
                )
            ),
        ];

        var page = WidePageColumn(Box(decks, cards).Grow(), Bars.NavigationSpace());
        return Layer(
                Layers.Screen,
                Backdrop(),
                page,
                drawer,
                view.filterOptionsPopup,
                view.sortOptionsPopup,
                view.exportDeckCodePopup = DeckDialogs.Export.Build().Hidden(),
                view.importDeckCodePopup = DeckDialogs.Import.Build().Hidden(),
                view.deleteDeckPopup = ConfirmDialogs.Danger.Build().Hidden(),
                view.discardChangesPopup = ConfirmDialogs.Danger.Build().Hidden(),
                view.confirmOverwritePopup = ConfirmDialogs.Danger.Build().Hidden()
            )
            .LockedByTutorial()
            .As(view);

        // Sets the top and right padding of the cards by blending the space for the overview with
        // that for the editor. With one column only the top changes, from OverviewHeight to
        // DeckEditor.Height. With two the top goes to 0 while the right grows to the deck column.
        // With three the right stays as it is and only the header's height is given up.
        void MakeRoom()
        {
            const float deck = Sizes.ContentWidth + Space.Medium;
            var (top, right) = AreBeside(columns) ? (WideHeaderHeight, deck) : (OverviewHeight, 0);
            // Tests for more than one column rather than calling AreBeside, because the editor
            // moves to the side one step earlier than the overview does.
            var (editorTop, editorRight) = columns > 1 ? (0f, deck) : (DeckEditor.Height, 0f);
            cards.Fill(new Padding(0, Maths.Lerp(top, editorTop, editing), Maths.Lerp(right, editorRight, editing), 0));
        }

        // Starts the part in the opposite state and switches it at the midpoint, in step with the
        // fade.
        static Channel Swap(ISceneNode part, bool whileEditing) =>
            Animate.Active.Of(part).From(!whileEditing).SetAt(Pace.Normal / 2, whileEditing);
    }

    /// <summary>Whether the decks have a column of their own. The edited deck already has one where there are two.</summary>
    static bool AreBeside(int columns) => columns > 2;

    /// <summary>
    /// Builds the header, the title with the mode switch, the two deck buttons and the shelf, and
    /// stores the controls in the view.
    /// </summary>
    static SceneObject Overview(CardCollectionScreenViewModel view, ISceneNode topBar)
    {
        var import = SecondaryButton(Strings.DeckCodeImport, Icons.Paste);
        // The view keeps a list of import buttons, and this one joins it.
        view.importDeckButtons.Add(import);
        view.newDeckButton = PrimaryButton(Strings.DeckBoxNew, Icons.Plus);

        var header = Bars.TabHeader(
            Column(Bars.TabTitle(Strings.CardsTitle), view.cardCountLocText = Caption().OneLine().Localised())
                .Spaced(0),
            topBar
        );
        var title = Row(
            view.titleLocText = Heading().Tint(Palette.BrassLight).Grow().Localised(),
            view.switchModeButton = LinkButton(
                Amount(
                    Icon(Icons.Refresh, 42).Tint(Palette.BrassLight),
                    Figure(Strings.DecksSwitch, TypeSize.Body).Tint(Palette.BrassLight)
                )
            )
        );
        // Starts as a single column of buttons; Arrange changes the grid for each layout.
        var buttons = Grid(1, ShelfButtonsWidth, ShelfButtonHeight, view.newDeckButton, import).Align(Anchor.Left);
        var shelf = Shelf(view);
        return Box(
            header.Dock(Anchor.Top, HeaderHeight),
            Box(title.Dock(Anchor.Top, Sizes.Touch), buttons, shelf).Tagged(Tags.Decks).ByColumns(Arrange)
        );

        // Places the same parts in two ways. Everything that one branch sets is also set by the
        // other, so that switching back and forth leaves nothing behind.
        void Arrange(SceneObject decks, int columns)
        {
            var (areBeside, grid) = (AreBeside(columns), buttons.GetComponent<GridLayoutGroup>()!);
            grid.ConstraintCount = areBeside ? 2 : 1;
            grid.Spacing = new Vector2(areBeside ? Space.Medium : Space.Small);
            // Only the width changes; the height stays at ShelfButtonHeight, which the wide layout
            // counts on below.
            grid.CellSize = grid.CellSize with { X = areBeside ? WidthOfHalf : ShelfButtonsWidth };
            if (!areBeside)
            {
                // Decks above the cards: the buttons form a strip of ShelfButtonsWidth at the
                // left, below the title, and the shelf takes the rest of the width.
                decks.Fill(new Padding(0, HeaderHeight, 0, 0));
                buttons.Span(0, 0, 0, 1, new Padding(0, Sizes.Touch, -ShelfButtonsWidth, 0));
                shelf.Fill(new Padding(ShelfButtonsWidth + Space.Medium, Sizes.Touch, 0, 0));
            }
            else
            {
                // Decks beside the cards: a column one content width wide at the right edge, with
                // title, buttons and shelf one below the other. The shelf's top padding is the sum
                // of the two parts above it and the gap.
                decks.Span(1, 0, 1, 1, new Padding(-Sizes.ContentWidth, WideHeaderHeight, 0, 0));
                buttons.Dock(Anchor.Top, ShelfButtonHeight, inset: Sizes.Touch);
                shelf.Fill(new Padding(0, Sizes.Touch + ShelfButtonHeight + Space.Medium, 0, 0));
            }
        }
    }

    /// <summary>The deck boxes: a line of small ones above the cards, or rows of them beside the cards.</summary>
    static SceneObject Shelf(CardCollectionScreenViewModel view)
    {
        // The boxes are always laid out at full size; the line above the cards is made small by
        // scaling the whole list.
        var boxes = Grid(DeckBoxes.PerRow, DeckBoxes.Width, DeckBoxes.Height);
        view.deckSelectionContainer = boxes.As(
            new DeckSelectionContainerViewModel { container = boxes.Transform, template = DeckBoxes.Tile }
        );
        // Lies in the same box as the list and stays hidden until it is needed.
        var notice = view.noDecksNotice = Well(view.noDecksLocText = Paragraph().Tint(Palette.Muted).Localised())
            .Align(Anchor.Centre)
            .Hidden();
        var list = ScrollSideways(boxes);
        // Scaling happens around the pivot. With it in the bottom left corner, the list stays
        // anchored there while its size changes.
        list.RectTransform.Pivot = Vector2.Zero;
        return Box(list.ByColumns(Arrange), notice);

        void Arrange(ScrollView _, int columns)
        {
            // As a line the grid is fixed to one row and grows sideways; beside the cards it is
            // fixed to DeckBoxes.PerRow columns and grows downwards.
            var (isLine, grid) = (!AreBeside(columns), boxes.GetComponent<GridLayoutGroup>()!);
            (grid.Constraint, grid.ConstraintCount) = isLine
                ? (GridConstraint.FixedRowCount, 1)
                : (GridConstraint.FixedColumnCount, DeckBoxes.PerRow);
            var scale = isLine ? DeckScale : 1;
            // The list is stretched by the inverse of its scale, so that it still covers its area
            // once shrunk. At 0.66 it spans about 1.515 times the parent, and 1.515 times 0.66
            // gives 1 again.
            list.Scaled(scale).Span(0, 0, 1 / scale, 1 / scale);
            // The scroll direction must follow the direction in which the grid grows, or the boxes
            // beyond the edge could not be reached.
            list.Turn(isLine ? Axis.Horizontal : Axis.Vertical);
            if (isLine)
                notice.Fill();
            else
                notice.Dock(Anchor.Top, DeckBoxes.Height);
        }
    }

    /// <summary>
    /// The texts of a confirmation styled as dangerous. Cancelling is offered unless the caller
    /// turns it off, as the text shown for a deletion in progress does.
    /// </summary>
    static ConfirmDialogSettings Question(
        LocalisedString title,
        LocalisedString text,
        LocalisedString confirm,
        bool showCancel = true
    ) =>
        new()
        {
            Danger = true,
            ShowCancel = showCancel,
            TitleLocString = title,
            DescriptionLocString = text,
            ConfirmLocString = confirm,
        };
}
