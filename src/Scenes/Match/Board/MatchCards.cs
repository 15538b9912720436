/*
 * Builds the two templates for a card in a match, OnBoard and InHand, and tunes their view models.
 * In both, a drag moves a follower, and a smoothed node carrying the visible card trails it, while
 * the collider and the pick button hang outside that node. Each template calls its Tune method
 * first and then builds from the inside out, because outer nodes and controllers need references
 * to inner ones. BoardFace and HandFace stack the overlays around the card, using Around, Overlay
 * and Stamp. The small components at the end correct position, legibility or sound as the state of
 * a parent changes.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Cards as the match holds them: on the board and in a hand. Their empty timeline players are for effects to load.</summary>
public static class MatchCards
{
    /// <summary>
    /// The card's pictures have a bleed on both sides, so a sheet that is to line up with the card
    /// must be larger by the same share. Were the bleed a tenth of the picture's width, the sheet
    /// would be 1.2 card widths.
    /// </summary>
    const float SheetWidth = CardTemplates.WorldWidth * (1 + 2 * CardPictures.Bleed / CardPictures.Width);
    /// <summary>
    /// Reckoned apart from the width, because the same bleed is a different share of the height.
    /// </summary>
    const float SheetHeight = CardTemplates.WorldHeight * (1 + 2 * CardPictures.Bleed / CardPictures.Height);

    /// <summary>
    /// Used for both coming and going, so an overlay that replaces another brightens as fast as the
    /// other fades.
    /// </summary>
    const float OverlayFade = 0.5f;

    /// <summary>Any press that does not move opens the card, however long it lasts.</summary>
    const float LongestPress = 60;

    internal static readonly Mesh Sheet = Mesh.Rectangle(SheetWidth, SheetHeight);
    static readonly AnimatedProperty<float> Opacity = Animate.MaterialFloat(Material.OpacityInput);
    static readonly Vector3 CardBox = new(CardTemplates.WorldWidth, CardTemplates.WorldHeight, 0.1f);
    /// <summary>
    /// A card on the board lies flat, so height and thickness change places: (width, 0.1, height),
    /// times CardScale. It must stay below CardBox, since static fields are set in the order they
    /// are written, and it would otherwise be reckoned from zeros.
    /// </summary>
    static readonly Vector3 BoardCardBox = new Vector3(CardBox.X, CardBox.Z, CardBox.Y) * CardScale;

    /// <summary>
    /// Has CardScale worked in already and lies on the ground, for things drawn outside the scaled
    /// face. Sheet is upright and unscaled, for things inside it.
    /// </summary>
    internal static Mesh BoardSheet { get; } = Mesh.Ground(SheetWidth * CardScale, SheetHeight * CardScale);

    /// <summary>
    /// Makes the template for a card that lies in a slot. Only the card and its effects hang under
    /// the smoothed node; light, stances, dust and speech are fixed to the root and do not trail
    /// the drag.
    /// </summary>
    internal static Template<BoardCardViewModel> OnBoard =>
        new(view =>
        {
            // Has to come first: it makes the placement bursts, which are put into the tree under
            // Dust further down.
            TuneBoardCard(view);
            var touch = new BoxCollider { Size = BoardCardBox, Centre = Vector3.Up * 0.3f };
            // Holding would start a drag after holdDelay. With a minute's delay that hardly
            // happens, which leaves movement to start it.
            view.draggableElement = new()
            {
                dragCollider = touch,
                activateOnHold = true,
                holdDelay = LongestPress,
            };
            // Lifts the plane of movement 12 above the table, so that a held card passes over the
            // others. The hand's follower goes the other way.
            view.dragFollower = Node(
                new DragFollower { draggableElement = view.draggableElement, movementPlaneOffset = Vector3.Up * 12 }
            );
            view.card = Node(new ActiveCardViewModel())
                .InStratum(Strata.Cards)
                .With(new SetSortingOrderInChildrenTarget(), new TimelinePlayer());
            // The face is added in a second step because BoardFace writes to view.card.fullCard
            // and view.card.wasHitContainer, so view.card must be assigned by then.
            view.card.WithChildren(BoardFace(view).Flat().Scaled(CardScale));
            view.smoothFollowTransform = Trailing(
                view.dragFollower.Transform,
                view.card,
                view.effectOverlayTransform = Spot("Effects", Vector3.Zero)
            );
            // The shadow is a sibling of the moving part and finds the card through its transform.
            // The collider and the drag element sit on the root itself, so the area that takes the
            // press is not carried along by the smoothing.
            return Node(
                    "Board card",
                    view.dragFollower,
                    view.shadow = Shadow(view.card.Transform),
                    view.light = Light().InStratum(Strata.Lights),
                    view.smoothFollowTransform,
                    view.selectButton = BoardSlots.Picker(BoardCardBox).WithChildren(BoardSlots.Crosshair()),
                    view.selectedOverlay = BoardSlots.PickedMark(),
                    view.replacementNote = ReplacementNote(),
                    BoardSlots.Stances(view.offsets),
                    Node(
                            "Dust",
                            [
                                view.impactVfx = Dust(Palette.Lamp, 24),
                                .. view.placementParticleSystems.Select(burst => burst.ParticleSystem),
                            ]
                        )
                        .InStratum(Strata.Shadows),
                    Node("Speech", view.matchSpeechViewModel = CardBubble.Build(16, rise: 2.9f)).Flat()
                )
                .With(
                    touch,
                    new TimelinePlayer(),
                    view.draggableElement,
                    view.setSortingOrderInChildren = new() { OrderInLayer = Strata.Cards }
                );
        });

    /// <summary>Tells of the card beneath the held one, and so lies over both.</summary>
    static SceneObject ReplacementNote()
    {
        // Counted in canvas pixels, and divided by PixelsPerUnit for the world, so that text here
        // keeps the common scale.
        const float Width = 280;
        return Node(
                "Replacement",
                WorldCanvas(
                        Width,
                        50,
                        Width / PixelsPerUnit,
                        Row(Caption(Strings.BoardReplaces).Tint(Palette.Text))
                            .Pad(Space.Small, Space.Tiny)
                            .On(Shapes.Rounded, Palette.Deep.WithAlpha(0.85f))
                            .Hug()
                    )
                    .Flat()
            )
            .Placed(0, 3.9f)
            .InStratum(Strata.Speech)
            .Hidden();
    }

    /// <summary>
    /// Makes the template for a card in the hand. From the root inwards come the mulligan tween,
    /// StandsInRow, the preview controller, the smoothed node, the mover and the face. StandsInRow
    /// reads its parent and its parent's parent, so a node put between those three levels would
    /// break it.
    /// </summary>
    internal static Template<HandCardViewModel> InHand =>
        new(view =>
        {
            TuneHandCard(view);
            var touch = new BoxCollider { Size = CardBox };
            var draggable = view.draggableElement = new()
            {
                dragCollider = touch,
                activateOnHold = true,
                holdDelay = LongestPress,
            };

            // A dragged card sinks towards the table, where it is small enough to leave its slot in sight.
            var follower = Node(
                new DragFollower { draggableElement = draggable, movementPlaneOffset = Vector3.Down * 14 }
            );
            // HandFace also sets view.visuals, so the view and the preview controller point to the
            // same transform.
            var face = HandFace(view);
            // The name matters: the place animation in TuneHandCard looks for a node called
            // Preview and scales it. Rename both together.
            var mover = Node("Preview", face).Transform;
            view.smoothFollowTransform = Trailing(follower.Transform, mover);
            view.handCardInputController = new()
            {
                draggableElement = draggable,
                dragFollower = follower,
                endPreviewSeconds = 2,
            };
            // Enlarges the mover to 1.6 for a closer look. The mulligan note is a child of the
            // controller and not of the mover, and so keeps its size during a preview.
            view.handCardPreviewController = Node(
                new HandCardPreviewController
                {
                    fullCardTransform = face,
                    previewMover = mover,
                    boxCollider = touch,
                    previewScale = new(1.6f),
                    previewRelativePosition = Vector3.Forward * 6,
                    previewCurve = new(Pace.Quick),
                    startPreviewAudio = Sounds.CardPeek,
                    stopPreviewAudio = Sounds.CardPutDown,
                },
                follower,
                view.smoothFollowTransform,
                MulliganNote(view)
            );
            // The tween's end must be exactly 1 upwards, as StandsInRow reads the height as a
            // share from 0 to 1. The movement itself is not seen, because StandsInRow then sets
            // the world position of everything below. The collider has a node of its own, where
            // its size can shrink to 0.01 without touching the card.
            view.mulliganTween = Node(
                new TweenLocalPosition { End = Vector3.Up, curve = new(0.35f, direction: Curves.Direction.InOut) },
                Node(
                    new StandsInRow(),
                    Node(touch)
                        .With(
                            new HandCardColliderAdjustment
                            {
                                boxCollider = touch,
                                dragElement = draggable,
                                normalSize = CardBox,
                                adjustedSize = new(0.01f),
                            }
                        ),
                    view.handCardPreviewController,
                    view.selectButton = BoardSlots
                        .Picker(CardBox)
                        .Sounding(Sounds.CardMarked)
                        .Placed(Vector3.Back * 0.2f),
                    view.matchSpeechViewModel = CardBubble.Build(11, rise: 2.4f)
                )
            );
            // The components that concern the whole card sit on the root, above the tween, so they
            // are unaffected by where StandsInRow puts the rest.
            return Node("Hand card", view.mulliganTween)
                .With(
                    draggable,
                    new TimelinePlayer(),
                    view.handCardInputController,
                    view.animComponent = new(),
                    view.setSortingOrderInChildren = new()
                );
        });

    /// <summary>Hangs under the card, no wider than its place in the row. A larger card has room for longer lines.</summary>
    static SceneObject MulliganNote(HandCardViewModel view)
    {
        const float Width = 230;
        var ability = Text();
        // The view keeps the wrapper for server text, while the label inside it goes on to be laid
        // out in the note.
        view.mulliganAbilityText = ability.FromServer();
        // Both notes must be assigned before the canvas is made below, because Fit reaches them
        // through the view. They hang from the same anchor and would cover each other if shown
        // together, so both start hidden.
        view.mulliganNote = Note(ability, Palette.Panel.Darker(0.4f));
        view.mulliganPlainText = Note(Text(Strings.BoardNoAbility).Tint(Palette.Muted), Palette.Panel.Darker(0.75f));
        return WorldCanvas(Width, 0, CardTemplates.WorldWidth, view.mulliganNote, view.mulliganPlainText)
            .InStratum(Strata.PlayerHand)
            .ByRoom((canvas, _) => Fit(canvas, MatchWorld.OpeningHandSize))
            .SceneObject;

        // Keeps the note 1.015 card widths wide whatever the card's size. At cardSize 1.5 the note
        // is 345 pixels instead of 230, and the scale is divided by 1.5 to match. On a card drawn
        // 1.5 times as large the letters then keep their size, and each line has room for half as
        // many again. The gap of 0.35 under the card is divided in the same way.
        void Fit(Canvas canvas, float cardSize)
        {
            canvas
                .Scaled(CardTemplates.WorldWidth * 1.015f / (Width * cardSize))
                .Placed(Vector3.Down * (CardTemplates.WorldHeight / 2 + 0.35f / cardSize));
            view.mulliganNote.Width(Width * cardSize);
            view.mulliganPlainText.Width(Width * cardSize);
        }

        static Label Text(Words words = default) => Paragraph(words).FontSized(26).AlignText(TextAlignment.Top);

        static SceneObject Note(Label text, Colour ground) =>
            Column(text).Pad(Space.Small).On(Shapes.Rounded, ground).At(Anchor.Top).Ghost().Fades().Hidden();
    }

    /// <summary>A card-shaped picture in the plane of a card's face.</summary>
    internal static SceneObject Around(Sprite sheet, Colour colour, float scale = 1) =>
        Upright(sheet, colour, SheetWidth * scale, SheetHeight * scale);

    /// <summary>
    /// Darkens the whole card, outlines it and sets an icon in the middle. Extra nodes come last,
    /// over the icon; the banned stamp uses this for its number. It starts hidden, so callers show
    /// it by switching it on.
    /// </summary>
    internal static SceneObject Stamp(Sprite icon, Colour colour, params IEnumerable<ISceneNode?> more) =>
        Node(
                "Stamp",
                [
                    Around(CardPictures.Silhouette, Palette.Deep.WithAlpha(0.6f)),
                    Around(CardPictures.Outline, colour),
                    Upright(icon, colour, 2.2f),
                    .. more,
                ]
            )
            .Hidden();

    /// <summary>
    /// The sounds must be on the mark's own node, as they follow its being switched on and off.
    /// </summary>
    static SceneObject Chosen(SceneObject mark) => mark.With(new ChoiceSounds());

    /// <summary>
    /// Goes from 1 to 0.55 and back in 1.4 seconds. It ends on the value it began with, so the loop
    /// has no visible jump.
    /// </summary>
    static SceneObject Breathing(SceneObject light) =>
        light.With(
            TweenPlayer.Looping(Animate.Alpha.From(1).To(0.55f, 0.7f, Ease.InOutSine).To(1, 0.7f, Ease.InOutSine))
        );

    /// <summary>Marks a card as new when it has reached its place.</summary>
    static SceneObject Flash(SceneObject light) =>
        light
            .With(
                TweenPlayer.OnEnable(
                    Animate.Alpha.From(0).HoldUntil(0.3f).To(1, Pace.Quick).HoldUntil(0.9f).To(0, 0.6f)
                )
            )
            .Hidden();

    /// <summary>
    /// The leader is only followed and is never the parent of the children; under it they would
    /// move stiffly, and the smoothing would show nothing.
    /// </summary>
    static SmoothFollowTransform Trailing(Transform leader, params IEnumerable<ISceneNode?> children) =>
        Node(new SmoothFollowTransform { transformToFollow = leader, smoothTime = 0.04f }, children);

    /// <summary>
    /// Halos and rims are larger than the card and come before it, so they show around its edge,
    /// while shade, hit mark and stamps come after it. The field for a doomed card holds a timeline
    /// player rather than a plain node: its stamp shrinks from 1.3 to 1 as it plays.
    /// </summary>
    static SceneObject BoardFace(BoardCardViewModel view) =>
        Node(
            "Face",
            view.highlight = Drawn(Sheet, Paint(Colour.White, CardPictures.Halo.Texture)).Scaled(1.12f),
            view.playerInConflictOverlay = Breathing(Overlay(CardPictures.Halo, Palette.Player.Lighter(0.4f), 1.2f)),
            view.opponentInConflictOverlay = Breathing(
                Overlay(CardPictures.Halo, Palette.Opponent.Lighter(0.3f), 1.2f)
            ),
            view.playerRim = Rim(Palette.Player),
            view.opponentRim = Rim(Palette.Opponent),
            view.card.fullCard = CardTemplates.InWorld.Build().With(new TimelinePlayer()),
            view.playerPendingOverlay = Overlay(CardPictures.Silhouette, Palette.Player.WithAlpha(0.08f)),
            view.opponentPendingOverlay = Overlay(CardPictures.Silhouette, Palette.Opponent.WithAlpha(0.1f)),
            view.guardedSign = Sign(Icons.Shield),
            view.shade = Overlay(CardPictures.Silhouette, Palette.Deep.WithAlpha(0.6f), 1.12f),
            view.preVisViewModel = BoardSlots.Previews(Sheet, CardPictures.Outline).Scaled(1.08f),
            view.card.wasHitContainer = Around(CardPictures.Silhouette, Palette.Blood.WithAlpha(0.5f)).Hidden(),
            view.revealedEarly = Stamp(Icons.Eye, Palette.Lamp),
            view.willDieOverlay = Stamp(Icons.Skull, Palette.Bad)
                .As(new TimelinePlayer([Animate.Scale.From(1.3f).To(1, Pace.Normal, Ease.OutBack)]))
        );

    /// <summary>Lies in the corner opposite the card's influence.</summary>
    static SceneObject Sign(Sprite icon)
    {
        // Sets the middle of the sign half its size in from the left and top edges, so it just
        // touches both. On a card 4 wide, x is (1.3 - 4) / 2 = -1.35, and the sign reaches from
        // -2, the card's edge, to -0.7.
        const float Size = 1.3f;
        return Node(
                "Sign",
                Upright(Shapes.Circle, Palette.Deep.WithAlpha(0.85f), Size),
                Upright(icon, Palette.BrassLight, 0.7f * Size)
            )
            .Placed(new Vector3(Size - CardTemplates.WorldWidth, CardTemplates.WorldHeight - Size, 0) / 2)
            .Hidden();
    }

    /// <summary>Tells of a board card's state, and fades with it.</summary>
    static SceneObject Overlay(Sprite sheet, Colour colour, float scale = 1) =>
        Around(sheet, colour, scale).ComesAndGoes([Brightening], [Opacity.From(1).To(0, OverlayFade)]).Hidden();

    /// <summary>
    /// Shared by the overlays and by the inner halo of Light, which plays it by itself when
    /// enabled, so that both layers of the light brighten together.
    /// </summary>
    static Channel<float> Brightening => Opacity.From(0).To(1, OverlayFade);

    /// <summary>Falls on the table around a card, and hardly as far as the next one.</summary>
    static SceneObject Light() =>
        Overlay(Shapes.Glow, Palette.Lamp, 2.5f * CardScale)
            .WithChildren(
                Around(CardPictures.Halo, Palette.Lamp.WithAlpha(0.6f), 1.3f * CardScale)
                    .With(TweenPlayer.OnEnable(Brightening))
            )
            .Flat();

    /// <summary>
    /// One factor for both directions would make the rim thicker along the longer side. These add
    /// 0.07 of the width at left and right and 0.05 of the height above and below, which are equal
    /// when the height is 1.4 times the width.
    /// </summary>
    static SceneObject Rim(Colour colour) =>
        Around(CardPictures.Silhouette, colour).Also(rim => rim.Transform.LocalScale = new(1.14f, 1.1f, 1));

    /// <summary>
    /// The pending and playable marks here are plain sheets without the fades of Overlay, so they
    /// change at once. The number on the banned stamp has SeenFromBehind above it, because that
    /// card may lie with its back up.
    /// </summary>
    static Transform HandFace(HandCardViewModel view) =>
        Node(
                "Face",
                view.playableOverlay = Breathing(Around(CardPictures.Halo, Palette.Lamp, 1.05f)),
                view.playerPendingOverlay = Around(CardPictures.Halo, Palette.Player, 1.12f),
                view.opponentPendingOverlay = Around(CardPictures.Halo, Palette.Opponent, 1.12f),
                view.exchangedOverlay = Flash(Around(CardPictures.Halo, Palette.BrassLight, 1.12f)),
                view.card = CardTemplates.InWorld.Build().With(new TimelinePlayer()),
                view.preVisViewModel = BoardSlots.Previews(Sheet, CardPictures.Outline),
                view.discardOverlay = Stamp(Icons.Bin, Palette.Bad),
                view.bannedOverlay = Stamp(
                    Icons.Lock,
                    Palette.Muted,
                    Node(
                            new SeenFromBehind(),
                            WorldCanvas(120, 120, 1.4f, view.bannedNumberText = Figure(size: 96).Outlined())
                        )
                        .Placed(Vector3.Down * 1.7f)
                ),
                view.selectedOverlay = Chosen(Stamp(Icons.Tick, Palette.BrassLight)),
                view.selectedMulliganOverlay = Chosen(Stamp(Icons.Refresh, Palette.Bad))
            )
            .InStratum(Strata.PlayerHand)
            .With(new SetSortingOrderInChildrenTarget(), new TimelinePlayer())
            .Also(face => view.visuals = face.Transform)
            .Transform;

    /// <summary>
    /// Takes both place and rotation from the card, though it is not its child. It stands outside
    /// the scaled face, so it needs the mesh with CardScale worked in; 1.12 matches the highlight's
    /// halo.
    /// </summary>
    static CardShadow Shadow(Transform card)
    {
        var shadow = new CardShadow
        {
            locationParent = card,
            rotationParent = card,
            maxDistance = 30,
        };
        return Node(
                shadow,
                shadow.shadowRenderer = Drawn(BoardSheet, Paint(Colour.Black, CardPictures.Halo.Texture)).Scaled(1.12f)
            )
            .InStratum(Strata.Shadows);
    }

    /// <summary>
    /// Throws one burst outwards from the rim of a circle, as the thickness is 0, and drag slows it
    /// soon after. It does not play by itself and has to be started. The white in the fade leaves
    /// the start colour as it is and lowers only its opacity.
    /// </summary>
    static ParticleSystem Dust(Colour colour, int count) =>
        Node(
            new ParticleSystem
            {
                PlayOnEnable = false,
                Sprite = Shapes.Glow,
                Bursts = [new(count)],
                Shape = new()
                {
                    Kind = EmitterKind.Circle,
                    Radius = 2.8f,
                    Thickness = 0,
                    Rotation = LyingFlat,
                },
                StartColour = colour,
                StartLifetime = (0.3f, 0.55f),
                StartSpeed = (4, 9),
                StartSize = (0.6f, 1.4f),
                Drag = 4,
                ColourOverLifetime = new(Colour.White, Colour.White.WithAlpha(0)),
            }
        );

    /// <summary>
    /// Sets the values of a board card that do not depend on its nodes. Curves assigned in one
    /// statement are the same for both fields, so split the statement to change just one.
    /// </summary>
    static void TuneBoardCard(BoardCardViewModel view)
    {
        (view.normalOrderInLayer, view.aboveOrderInLayer) = (Strata.Cards, Strata.RaisedCard);
        view.interactiveColour = Palette.BrassLight;
        view.removeCurve = view.discardCurve = new(0.3f);
        view.swapCurve = view.attackCurve = new(Pace.Quick);
        view.revealCurve = new(Pace.Normal, direction: Curves.Direction.InOut);
        (view.placementDelay, view.opponentPlacementOffset, view.revealedEarlyDisplayTime) = (0.08f, 0.05f, 0.5f);
        // The first values rise, 0, 3, 5, and the bursts grow with them, 14, 24, 40. OnBoard takes
        // its dust nodes from this list, so a new entry also gets into the tree.
        view.placementParticleSystems =
        [
            new(0, Dust(Palette.Muted, 14)),
            new(3, Dust(Palette.Brass, 24)),
            new(5, Dust(Palette.Lamp, 40)),
        ];
        (view.playerPlacedAudio, view.opponentPlacedAudio) = (Sounds.CardPlace, Sounds.CardPlaceOpponent);
        view.supportGainedAudio = Sounds.Supported;
        view.genericDiscardAudio = Sounds.CardDiscard;
        view.onPowerDecreaseAudio = Sounds.ConflictDrain;
        // With a fallback and no entries, every card sounds alike; an entry for an id would set
        // that card apart.
        view.cardMovedIdToWwiseEventMapping = new() { FallbackData = Sounds.CardMove };
        view.cardSummonedIdToWwiseEventMapping = new() { FallbackData = Sounds.CardPlace };
    }

    static void TuneHandCard(HandCardViewModel view)
    {
        (view.grabbedAudio, view.droppedAudio) = (Sounds.CardPickUp, Sounds.CardPutDown);
        view.previewCurve = new(Pace.Normal);
        view.placeCurve = new(0.12f);
        // Swells the card to 1.06 and back within 0.16 seconds. It ends at 1 so that the card is
        // left at its own size.
        view.placeAnimation = new("Place", Animate.Scale.Of("Preview").From(1).To(1.06f, 0.06f).To(1, 0.1f));
        view.cardPlacedIdAudioMapping = new() { FallbackData = new SoundEvent("") };
        // Only legendary cards are singled out; other rarities are left to the fallback.
        view.cardPlacedRarityAudioMapping = new()
        {
            FallbackData = Sounds.CardPlace,
            [CardRarity.Legendary] = Sounds.CardPlaceLegendary,
        };
    }

    /// <summary>
    /// Takes a card out of the fan, as far as its parent has moved from 0 to 1, and into the straight row of the opening hand,
    /// which it enters and leaves from below, as it does the fan.
    /// </summary>
    sealed class StandsInRow : Component
    {
        /// <summary>How far the ends of the fan hang down.</summary>
        const float FanDepth = 0.5f;

        /// <summary>
        /// Remembers that the last frame placed the card outside the fan, so that one more pass
        /// runs after the share has returned to 0.
        /// </summary>
        bool isOut;

        protected override void OnLateUpdate()
        {
            var (mover, card) = (Transform.Parent!, Transform.Parent!.Parent!);
            var share = mover.LocalPosition.Y;
            // At rest in the fan nothing is written, and the node stays where its parent carries
            // it. The frame in which the share gets back to 0 still goes on, or the card would be
            // left a little short of its place.
            if (share == 0 && !isOut)
                return;

            isOut = share > 0;
            var fromMiddle = card.Position - MatchWorld.HandMiddle;
            // Keeps the sideways place and flattens the fan: a card hanging 0.2 or 0.5 below the
            // middle gets 0, in line with the row. One still 3 below gets -2.5, so a card that
            // enters or leaves from below does so in the row as well.
            var place =
                MatchWorld.OpeningHandMiddle + new Vector3(fromMiddle.X, 0, MathF.Min(0, fromMiddle.Z + FanDepth));
            // A share of 0 gives the card's own position and rotation, and 1 gives the row, lying
            // flat. Both ends are read anew each frame, so the blend holds while the fan itself is
            // moving.
            Transform.SetPositionAndRotation(
                Maths.Lerp(card.Position, place, share),
                Maths.Lerp(card.Rotation, LyingFlat, share)
            );
        }
    }

    /// <summary>Keeps a number legible on a card that lies face down.</summary>
    sealed class SeenFromBehind : Component
    {
        /// <summary>
        /// Mirrors the number when the parent's forward direction points upwards at all, and
        /// otherwise sets it back to 1. It goes by how the card lies at the moment, so the number
        /// turns over in the middle of a flip.
        /// </summary>
        protected override void OnLateUpdate() =>
            Transform.LocalScale = new(Transform.Parent!.Forward.Y > 0 ? -1 : 1, 1, 1);
    }

    /// <summary>A choice is heard as it is made and as it is taken back, but not as the card leaves with its mark.</summary>
    sealed class ChoiceSounds : Component
    {
        /// <summary>
        /// The mark is built hidden, so this is heard when the view shows it.
        /// </summary>
        protected override void OnEnabled() => Sounds.CardChosen.Post(this);

        protected override void OnDisabled()
        {
            // If the mark alone is switched off, its parent is still active and the choice was
            // taken back. If the whole card goes, the parent is inactive too and nothing is heard.
            // A missing parent compares as null with true, which is false, and is silent as well.
            if (Transform.Parent?.SceneObject.ActiveInHierarchy == true)
                Sounds.CardUnchosen.Post(this);
        }
    }
}
