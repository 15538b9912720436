using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The scene of the collection and the deck editor.</summary>
public static class CollectionScreen
{
    const float DeckScale = 0.66f;
    const float ShelfHeight = DeckBoxes.Height * DeckScale;
    const float OverviewHeight = 2 * Sizes.Touch + ShelfHeight;
    const float ShelfButtonsWidth = 276;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.CardCollection,
            scene =>
            {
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

        var drawer = DeckChoice.DecksToEdit.Build();
        var (overview, editor) = (
            Overview(view, topBar),
            DeckEditor.Build(view, drawer).With(new AudioEventOnEnable { audioEvent = Sounds.DeckBox }).Hidden()
        );
        var upper = Box(overview.Dock(Anchor.Top, OverviewHeight), editor.Dock(Anchor.Top, DeckEditor.Height))
            .Height(OverviewHeight);
        var fading = overview.As<CanvasGroup>();
        view.editDeckTweens =
        [
            upper.As(
                new TweenPlayer(
                    Animate
                        .Value(height => upper.Height(height))
                        .From(OverviewHeight)
                        .To(DeckEditor.Height, Pace.Normal, Ease.InOutCubic),
                    Animate.Alpha.From(1).To(0, Pace.Normal / 2).To(1, Pace.Normal / 2),
                    Swap(overview, false),
                    Swap(editor, true),
                    // A way back that is fading out must not lead out of the collection.
                    Animate.Value(gone => fading.Interactable = gone < 1).From(0).SetAt(0.01f, 1)
                )
            ),
        ];

        var page = PageColumn(
            Column(
                    upper,
                    view.filterArea = CardFilters.Area(view.deckEditingButtonBar).Pad(0, Space.Small),
                    Box(
                            view.cardList = CollectionTiles.TileGrid.Build(),
                            view.noCardsNotice = EmptyState(Icons.Search, Strings.CardsNoneTitle, Strings.CardsNoneText)
                                .Hidden()
                        )
                        .Grow(),
                    Bars.NavigationSpace()
                )
                .Spaced(0)
                .Grow()
        );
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

        static Channel Swap(ISceneNode part, bool whileEditing) =>
            Animate.Active.Of(part).From(!whileEditing).SetAt(Pace.Normal / 2, whileEditing);
    }

    static SceneObject Overview(CardCollectionScreenViewModel view, ISceneNode topBar)
    {
        var import = SecondaryButton(Strings.DeckCodeImport, Icons.Paste);
        view.importDeckButtons.Add(import);
        view.newDeckButton = PrimaryButton(Strings.DeckBoxNew, Icons.Plus);

        var header = Bars.TabHeader(
            Column(Bars.TabTitle(Strings.CardsTitle), view.cardCountLocText = Caption().OneLine().Localised())
                .Spaced(0),
            topBar
        );
        var decks = Column(
            Row(
                view.titleLocText = Heading().Tint(Palette.BrassLight).Grow().Localised(),
                view.switchModeButton = LinkButton(
                    Amount(
                        Icon(Icons.Refresh, 42).Tint(Palette.BrassLight),
                        Figure(Strings.DecksSwitch, TypeSize.Body).Tint(Palette.BrassLight)
                    )
                )
            ),
            Row(
                Column(view.newDeckButton.Height(120), import.Height(120)).Spaced(Space.Small).Width(ShelfButtonsWidth),
                Shelf(view)
            )
        );
        return Column(header, decks.Spaced(0).Tagged(Tags.Decks)).Spaced(0);
    }

    static SceneObject Shelf(CardCollectionScreenViewModel view)
    {
        const float Width = Sizes.ContentWidth - ShelfButtonsWidth - Space.Medium;
        var boxes = Row();
        view.deckSelectionContainer = boxes.As(
            new DeckSelectionContainerViewModel { container = boxes.Transform, template = DeckBoxes.Tile }
        );
        view.noDecksNotice = Well(view.noDecksLocText = Paragraph().Tint(Palette.Muted).Localised())
            .Align(Anchor.Centre)
            .Hidden();
        return Box(ScaleToFit(Width / DeckScale, DeckBoxes.Height, ScrollSideways(boxes)), view.noDecksNotice)
            .Size(Width, ShelfHeight);
    }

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
