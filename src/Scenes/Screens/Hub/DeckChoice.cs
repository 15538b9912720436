/*
 * Builds the deck drawer and the small tile of the current deck that goes with it. Decks and
 * DecksToEdit both go through Drawer and differ only in the hint under the list. Current takes a
 * drawer that is already built, so a screen builds the drawer first, hands that same instance to
 * Current, and places both.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The deck beside the play button, and the drawer that it opens.</summary>
public static class DeckChoice
{
    const float CurrentScale = 0.66f;
    const float DrawerHeight = 1200;

    /// <summary>Of the decks' two rows, of which three decks need one.</summary>
    const float RowHeight = 408;

    /// <summary>Covers its parent, so it belongs at the root of a screen.</summary>
    public static Template<DeckSelectionDrawerViewModel> Decks => Drawer(Strings.HubEditDeckHint);

    /// <summary>For the editor, where a press is enough.</summary>
    public static Template<DeckSelectionDrawerViewModel> DecksToEdit => Drawer(null);

    /// <summary>
    /// A null hint leaves the caption out of the column; the rest is the same for both kinds of
    /// drawer.
    /// </summary>
    static Template<DeckSelectionDrawerViewModel> Drawer(LocalisedString? hint) =>
        new(view =>
        {
            // The scrim is made a button too, so that it can stand beside the close button in
            // closeButtons.
            var (scrim, close) = (Scrim().As(new Button()), CloseButton());
            view.deckSelectionContainerViewModel = DeckBoxes.List.Build();
            var panel = Column(
                    Header(Strings.HubChooseDeck, right: close),
                    Scroll(Column(view.deckSelectionContainerViewModel).Pad(0, Space.Small)),
                    hint is null ? null : Caption(hint).Centred()
                )
                .On(Surfaces.Frame)
                .Size(Sizes.ScreenWidth, DrawerHeight);

            view.closeButtons = [scrim, close];
            (view.blocker, view.blockingBehaviour) = (scrim.Hidden().SceneObject, BlockingBehaviour.Show);
            (view.containerToHide, view.drawerRectTransform) = (panel, panel.RectTransform);
            view.expandCurve = new(Pace.Normal);
            // The unexpanded size is what two rows leave of the drawer: 1200 - 2 * 408 = 384. Two
            // increments of 408 on top of that give 1200 again, which is ExpandedSize, so the base
            // count of 2 and the factor 2 must change together.
            view.verticalExpandValues = new()
            {
                UsedToExpand = true,
                UseDynamicItemExpansion = true,
                UnexpandedSize = DrawerHeight - 2 * RowHeight,
                ItemSizeIncrement = RowHeight,
                BaseItemCount = 2,
                ExpandedSize = DrawerHeight,
            };
            // Half the screen plus half the panel is the way down from the centre at which the
            // panel's upper edge meets the screen's lower edge.
            view.positionTweenDictionary = panel.As(
                new TweenRectPositionDictionary
                {
                    values =
                    [
                        new(DrawerContainerViewModel.VisibleTweenKey, Vector2.Zero, new(Pace.Normal)),
                        new(
                            DrawerContainerViewModel.HiddenTweenKey,
                            new(0, -(Sizes.ScreenHeight + DrawerHeight) / 2),
                            new(Pace.Normal)
                        ),
                    ],
                }
            );
            scrim.Sounding(Sounds.MenuOpen, Sounds.MenuClose);
            return Layer(Layers.Drawer, scrim, DrawerStage(panel.Hidden()));
        });

    /// <summary>The current deck's box, which has a size of its own.</summary>
    public static FrontendDeckSelectionViewModel Current(DeckSelectionDrawerViewModel drawer)
    {
        var deck = DeckBoxes.PlainTile.Build().Named("CurrentDeck");
        // Both sides take the same factor, so the tile keeps its proportions.
        return ScaleToFit(DeckBoxes.Width, DeckBoxes.Height, deck)
            .Size(DeckBoxes.Width * CurrentScale, DeckBoxes.Height * CurrentScale)
            .Tagged(Tags.Decks)
            .As(new FrontendDeckSelectionViewModel { currentDeck = deck, deckSelectionDrawer = drawer });
    }
}
