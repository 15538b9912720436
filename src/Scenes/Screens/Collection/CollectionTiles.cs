/*
 * Builds the view trees for cards in the collection's scrolling grid and for cards in the edited
 * deck. TileGrid repeats TileRow, which repeats Tile, while DeckCard is the template that the deck
 * editor's container uses. Both kinds of card are wrapped by Carried, which ties a
 * DraggableElement to a follower and lifts the card above the screen during a drag. A card dragged
 * out of the deck reaches the grid's drag target either directly or through LeavesDeck. The view
 * models receive their nodes, tweens and input handlers here, and many overlays start hidden.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The small cards of the collection's grid and of the edited deck.</summary>
public static class CollectionTiles
{
    /// <summary>
    /// Also the unscaled cell size of DeckGrid and the size of the deck size indicator, so a change
    /// here moves all of them. It is half of CardWidth: at DeckGrid's scale of 2 a deck card is 216
    /// wide, like a tile in the grid.
    /// </summary>
    public const float DeckCardWidth = 108;
    public const float DeckCardHeight = DeckCardWidth / CardTemplates.Aspect;

    const int Columns = 4;
    const float CardWidth = 216;
    const float CardHeight = CardWidth / CardTemplates.Aspect;
    /// <summary>
    /// Shared by the grid's tiles and the deck's cards, so that holding takes equally long on both.
    /// </summary>
    const float HoldSeconds = 0.35f;

    /// <summary>
    /// The room for one card in the grid, gap included: a quarter of the content width, and the
    /// card's height plus Space.Large.
    /// </summary>
    static readonly Vector2 Cell = new(Sizes.ContentWidth / Columns, CardHeight + Space.Large);

    public static Template<CardCollectionCardViewModel> Tile =>
        new(view =>
        {
            var card = Box(
                view.cardLighting = Around(CardPictures.Halo, Palette.Lamp.WithAlpha(0.3f)),
                view.unownedCardLighting = Around(CardPictures.Halo, Palette.Muted.WithAlpha(0.2f)),
                view.cardBaseController = CardTemplates.Thumbnail.Build(),
                view.unownedIndicator = Unowned(72),
                view.addToDeckOutline = Box(
                        Shade(),
                        CardTemplates.Around(CardPictures.Outline, Palette.Brass),
                        Mark(Icons.Tick, Palette.Brass, 84).At(Anchor.Centre)
                    )
                    .Hidden(),
                view.newIndicator = Chip(Strings.CardsNew, Palette.Good).At(Anchor.Top).Hidden(),
                // Below the name, where it hides nothing of the picture.
                view.upgradeableIndicator = Mark(Icons.Upgrade, Palette.Good, 48)
                    .At(Anchor.Bottom, y: -27)
                    .Pulses(1.15f)
                    .Hidden()
            );
            // The hover tween needs a node of its own. Hovering scales this box, the bumps scale
            // the card inside it and the entry tween scales the tile around it, so tweens running
            // together multiply instead of overwriting one another: a bump to 0.88 while hovered
            // at 1.05 shows about 0.92.
            var hovered = Box(card);
            view.hoveringTween = hovered.As(
                new TweenLocalScale
                {
                    Start = Vector3.One,
                    End = new(1.05f),
                    curve = new(Pace.Quick),
                }
            );
            view.addToDeckTweenTimeline = card.As(Bump(0.88f));
            view.removeFromDeckTweenTimeline = card.As(Bump(1.1f));

            // An empty solid box takes the pointer for the whole tile, and the tutorial button
            // sits on the same node with this handler as its alternative input.
            view.uiInputHandler = Box().Solid().As(new UIInputHandler { holdDelay = HoldSeconds });
            view.ftueButton = view.uiInputHandler.As(new FtueButton { alternativeInputHandler = view.uiInputHandler });
            view.onFullscreenPressedAudio = Sounds.Click;

            // A drag towards the deck picks the card up; one downwards scrolls the grid.
            var pickUp = new DraggableElement { passThroughAngle = 90, passThroughAngleMaxDelta = 110 };
            // The same DraggableElement goes on the tile and into Carried: the tile detects the
            // drag, and the follower inside it moves. The input handler stays outside the
            // follower, so it keeps its place while the card is carried.
            var tile = Part(pickUp, view.uiInputHandler, view.dragFollower = Carried(hovered, pickUp));
            view.entryTweenTimeline = tile.As(
                new TweenPlayer(Transitions.FadeIn, Animate.Scale.From(0.8f).To(1, Pace.Normal, Ease.OutBack))
            );
            return tile.Size(CardWidth, CardHeight).Named(nameof(Tile));
        });

    public static Template<CardCollectionCardContainerViewModel> TileRow =>
        new(view =>
        {
            (view.template, view.tweenCascading) = (Tile, 0.015f);
            // Half a gap at either end and three gaps between four cards add up to four cells,
            // which is exactly the content width.
            var gap = Cell.X - CardWidth;
            return view.container = Row().Spaced(gap).Pad(gap / 2, 0).Transform;
        });

    public static Template<CardCollectionCardGroupContainerViewModel> TileGrid =>
        new(view =>
        {
            (view.template, view.direction, view.sizePerCard) = (TileRow, ListDirection.Vertical, Cell);
            view.fillsLines = true;
            (view.contentBufferBefore, view.onTweenAudio) = (Space.Tiny, Sounds.CardsCascade);
            view.scrollRect = Scroll(view.contentContainer = Box().RectTransform);
            view.RustleWhenScrolled();
            // Beside the cards there may be a deck, as near as one column is to the next.
            view.scrollRect.VerticalScrollbar?.ByColumns(
                (bar, columns) => bar.Dock(Anchor.Right, 36, inset: columns > 1 ? -30 : -36)
            );
            view.viewportContainer = view.scrollRect.Viewport;
            // LeavesDeck passes cards dropped outside the deck to this same target, so it has to
            // stay reachable through the screen's cardList.
            view.dragTarget = view.scrollRect.As(new DragTarget());
            // A sibling of the scroll rect and not part of its content, so the highlight stays in
            // place while the cards scroll.
            view.dragTargetIndicator = Highlight().Hidden().SceneObject;
            return Box(view.scrollRect.Fill(), view.dragTargetIndicator);
        });

    public static Template<DeckCardViewModel> DeckCard =>
        new(view =>
        {
            view.addCardObject = Box(Icon(Icons.Plus, 42).Tint(Palette.Faint).At(Anchor.Centre))
                .On(Shapes.RoundedOutline, Palette.Slate);
            view.button = Box().Solid().As(new Button());
            view.inputHandler = view.button.As(new DeckCardInputHandler { holdDelay = HoldSeconds });
            view.ftueButton = view.button.As(new FtueButton { alternativeInputHandler = view.inputHandler });

            // Unlike in Tile, no pass-through angle is set, as there is no scrolling set up here
            // to share the drag with.
            var pickUp = new DraggableElement();
            view.dragFollower = Carried(
                Box(
                    view.cardBaseController = CardTemplates.Miniature.Build(),
                    view.unownedIndicator = Unowned(Space.Large)
                ),
                pickUp
            );
            return Part(pickUp, view.addCardObject, view.button, view.dragFollower)
                .With(new LeavesDeck())
                .Size(DeckCardWidth, DeckCardHeight)
                .Named(nameof(DeckCard));
        });

    /// <summary>Gives a card of the deck to the collection wherever it is dropped, except on the deck.</summary>
    sealed class LeavesDeck : Component, IEndDragHandler
    {
        /// <summary>
        /// Forwards the drop only if something was hit, no drop handler is found for it and it is
        /// not inside the deck area. Without the handler check, a target that takes the drop itself
        /// would be followed by a second drop on the collection. If the screen, its list or the
        /// target is missing, nothing happens.
        /// </summary>
        public void OnEndDrag(PointerEvent pointer)
        {
            if (
                pointer.HitObject is { } under
                && PointerMessages.Drop.FindHandler(under) is null
                && under.GetComponentInParent<DeckCardsAreaViewModel>() is null
            )
                this.GetComponentInParent<CardCollectionScreenViewModel>()?.cardList?.dragTarget?.OnDrop(pointer);
        }
    }

    /// <summary>While it follows the pointer, the card is drawn over the screen, clear of the list that clips it.</summary>
    static DragFollower Carried(ISceneNode card, DraggableElement pickUp)
    {
        var follower = new DragFollower
        {
            draggableElement = pickUp,
            movementNormal = Vector3.Forward,
            movementPlaneOffset = Vector3.Zero,
        };
        // The canvas has its sorting layer from the start, but the layer counts only while
        // OverrideSorting is on, which the subscription below switches with the drag. At rest the
        // card is therefore sorted and clipped with its list.
        var lift = Part(follower, card).As(new Canvas { SortingLayer = Layers.Tooltip });
        pickUp.Dragging.Subscribe(dragging => lift.OverrideSorting = dragging);
        return follower.Ghost();
    }

    static SceneObject Around(Sprite sheet, Colour colour) => CardTemplates.Around(sheet, colour).Hidden().SceneObject;

    static Image Shade() => CardTemplates.Around(CardPictures.Silhouette, Palette.Deep.WithAlpha(0.55f));

    /// <summary>
    /// The size is that of the lock alone; the shade follows the card's silhouette.
    /// </summary>
    static SceneObject Unowned(float size) => Box(Shade(), Icon(Icons.Lock, size).At(Anchor.Centre)).Hidden();

    static SceneObject Mark(Sprite icon, Colour colour, float size) =>
        Box(Shape(Shapes.Circle, colour), Icon(icon, size * 0.66f).Tint(Palette.Ink).At(Anchor.Centre)).Size(size);

    /// <summary>
    /// Starts and ends at 1, so a finished bump leaves no scale behind. A value below 1 presses the
    /// card in, as on adding, and one above 1 makes it swell, as on removing.
    /// </summary>
    static TweenPlayer Bump(float scale) =>
        new(Animate.Scale.From(1).To(scale, 0.08f, Ease.OutQuad).To(1, Pace.Quick, Ease.OutBack));
}
