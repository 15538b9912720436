/*
 * Builds the views of a trait's reach, a deck row and a pack summary, each as a template whose
 * lambda fills a view model's fields and returns its object. Diagram calls Cell and Arrow for its
 * offsets, and both place their pieces by CellPitch, which keeps the arrows in the gaps between
 * cells. PackSummary hands PackSummaryTile to its view model as the template of its tiles.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.Gacha.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Views of cards, decks and packs that no scene uses.</summary>
public static class SpareCards
{
    /// <summary>
    /// Distance between the middles of neighbouring cells. Less CellSize it leaves a gap of 66 - 42
    /// = 24, which is also the size of an arrow, so a change to either constant resizes the arrows.
    /// </summary>
    const float CellPitch = 66;
    const float CellSize = 42;

    /// <summary>The cells that a trait reaches: those around its card, and the second one ahead.</summary>
    public static Template<DiagramViewModel> Diagram { get; } =
        new(view =>
        {
            // The remainder gives the column and the quotient the row, each from -1 to 1: i = 0 is
            // (-1, -1), i = 4 is the card's own cell (0, 0) and i = 5 is (1, 0). The list is read
            // twice below.
            var offsets = Enumerable
                .Range(0, 9)
                .Select(i => new Vector2Int(i % 3 - 1, i / 3 - 1))
                .Append(new(0, 2))
                .ToList();
            view.positions = [.. offsets.Select(offset => (offset, Cell(offset)))];
            // The card's own cell gets no arrow, as (0, 0) has no direction, so ten cells have
            // nine arrows.
            view.arrows = [.. offsets.Where(offset => offset != default).Select(offset => (offset, Arrow(offset)))];
            view.panel = Box([.. view.positions.Select(cell => cell.View), .. view.arrows.Select(arrow => arrow.View)])
                .On(Surfaces.Well);
            return Box(view.panel).Size(3 * CellPitch + Space.Small, 4 * CellPitch + Space.Small);
        });

    /// <summary>A deck as a row.</summary>
    public static Template<DeckSlotViewModel> DeckSlot { get; } =
        new(view =>
        {
            view.backupDeckName = Strings.DeckBoxDefaultName;
            // Both faces of the row are built at once. The empty one starts hidden, and whoever
            // shows it must hide the other.
            return view.button = ListRow(
                    view.activeContainer = Row(
                            (view.deckImage = Kit.Picture().Downloaded()).Size(84),
                            view.deckName = Heading().Plain().Grow(),
                            view.invalidIndicator = Icon(Icons.Warning).Tint(Palette.Bad).SceneObject
                        )
                        .Grow(),
                    view.emptyContainer = Row(Icon(Icons.Plus).Tint(Palette.Brass), Heading(Strings.DeckBoxNew))
                        .Grow()
                        .Hidden()
                )
                .Clickable();
        });

    /// <summary>All the cards of a pack, three to a row. Its tiles do take the pointer.</summary>
    public static Template<GachaRewardSummaryContainerViewModel> PackSummary { get; } =
        new(view =>
            (
                view.container = Grid(3, 288, 288 / CardTemplates.Aspect)
                    .Spaced(Space.Margin)
                    .Align(Anchor.Centre)
                    .Transform
            ).Also(_ => view.template = PackSummaryTile)
        );

    public static Template<GachaRewardSummaryCardViewModel> PackSummaryTile =>
        new(view =>
        {
            var card = view.gachaCardViewModel = Reveals.GachaCard.Build();
            view.onFullscreenPressedAudio = Sounds.CardPeek;
            // Both sets of tweens sit on the card, not on the box around it, so the area that
            // takes the pointer neither shrinks nor turns.
            view.spawnTweens =
            [
                card.As(
                    new TweenLocalScale
                    {
                        Start = Vector3.Zero,
                        End = Vector3.One,
                        curve = new(Pace.Normal),
                    }
                ),
            ];
            view.revealTweens =
            [
                card.As(
                    new TweenLocalRotation
                    {
                        Start = new(0, 180, 0),
                        End = Vector3.Zero,
                        curve = new(0.45f, direction: Curves.Direction.InOut),
                    }
                ),
            ];
            return view.inputHandler = Box(card).Solid().As(new UIInputHandler());
        });

    static DiagramPositionViewModel Cell(Vector2Int offset)
    {
        var view = new DiagramPositionViewModel();
        Part(
            view,
            Square(Palette.Raised),
            view.isContributingIcon = Square(Palette.Player).Hidden(),
            view.isAffectedIcon = Square(Palette.Brass).Hidden(),
            view.isSelfIcon = Icon(Icons.Person, 32).At(Anchor.Centre).Hidden().SceneObject
        );
        // Rows run from -1 to 2, whose middle is 0.5, so the shift centres them at -99, -33, 33
        // and 99. Columns are centred already.
        return view.Size(CellSize).At(Anchor.Centre, offset.X * CellPitch, (offset.Y - 0.5f) * CellPitch);

        static SceneObject Square(Colour colour) =>
            Shape(Shapes.Rounded, colour).Also(square => square.BorderScale = 0.4f).SceneObject;
    }

    /// <summary>It lies in the gap on the card's side of its cell.</summary>
    static DiagramArrowViewModel Arrow(Vector2Int offset)
    {
        var view = new DiagramArrowViewModel();
        Part(
            view,
            view.isOutwardIcon = Shape(Icons.Forward, Palette.BrassLight).Hidden().SceneObject,
            view.isInwardIcon = Shape(Icons.Back, Palette.Player).Hidden().SceneObject,
            view.isLongIcon = Shape(Icons.Forward, Palette.BrassLight)
                .Fill(new Padding(-Space.Tiny, 0, Space.Tiny, 0))
                .Hidden()
                .SceneObject
        );
        // Steps half a cell back towards the card on each axis that isn't zero, then shifts as
        // Cell does. For (1, 0) this gives (33, -33), midway between two cells; for (0, 2) it
        // gives (0, 66), midway between the rows at 33 and 99.
        var gap =
            new Vector2(offset.X - Math.Sign(offset.X) / 2f, offset.Y - Math.Sign(offset.Y) / 2f - 0.5f) * CellPitch;
        // An icon that isn't turned belongs to the offset (1, 0); (0, 2) turns it by 90 degrees
        // and (-1, 0) by 180.
        return view.Size(CellPitch - CellSize)
            .At(Anchor.Centre, gap.X, gap.Y)
            .Turned(float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
    }
}
