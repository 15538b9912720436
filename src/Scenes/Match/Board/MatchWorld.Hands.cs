using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

public sealed partial record MatchWorld
{
    /// <summary>The player's hand is held above the table, and so looks larger; the opponent's lies far below it.</summary>
    internal const float HandHeight = 34;
    const float OpponentHandHeight = -200;
    const float HandY = 1564;

    /// <summary>
    /// How much larger the opening hand is than in a tall window. It takes the window's width, as long as it leaves room for the
    /// controls above and below.
    /// </summary>
    internal static float OpeningHandSize => MathF.Min(1 + 2 * SideRoom.Now / Sizes.ScreenWidth, 1.5f);

    /// <summary>The middle of its cards, which are held the nearer to the player the larger they are.</summary>
    internal static Vector3 OpeningHandMiddle =>
        Seen(0, OpeningHandTop + 279 + 171 * OpeningHandSize, CameraHeight - 69 / OpeningHandSize);

    /// <summary>How far down its title stands, which makes way for larger cards.</summary>
    static float OpeningHandTop => 610 - 240 * OpeningHandSize;

    /// <summary>The middle of the fan.</summary>
    internal static readonly Vector3 HandMiddle = Seen(-6, HandY, HandHeight);
    const float OpponentHandX = -442;
    const float OpponentHandY = 330;

    const float HandWidth = 25.8f;

    /// <summary>Takes seven cards at their full size.</summary>
    const float WideHandWidth = 37.2f;

    static HandCardsContainerViewModel PlayerHand(MatchScreenViewModel screen, Camera camera)
    {
        var view = Hand(camera, HandMiddle, HandWidth, Strata.PlayerHand);
        view.playerHandCardsPositioner = Ends(view, camera);
        view.hideHandOffset = Vector3.Back * 0.3f;

        // Out of the window from the opening hand's row, too.
        view.newCardOffset = Vector3.Back * 28;
        view.dummyOpponentCards = screen.opponentDummyHandCards = OpponentStandIns();
        view.offscreenDummyCards = screen.offscreenDummyCardsContainer = Node(
                new OffscreenDummyCardsContainerViewModel { handCardTemplate = MatchCards.InHand }
            )
            .Also(piles => piles.container = piles.Flat().Transform);
        view.mulliganBackdrop = OpeningHand(view, IsSeen);

        // Before it is dealt, it is not seen either, or it would fade out beneath the rule.
        view.container.SceneObject.SeenWhile(() =>
            (view.HoldsCards || view.Model is { Phase: not (GamePhase.None or GamePhase.Mulligan) }) && IsSeen()
        );
        return view.WithChildren(
            view.mulliganBackdrop,
            ReturnZone(view),
            view.dummyOpponentCards,
            view.offscreenDummyCards
        );

        // An opening hand is there to be read, and so is the place's rule, which comes first.
        bool IsSeen() =>
            view.mulliganBackdrop is not { ActiveSelf: true }
            || !screen.boardReveal!.locationDescription.DoTweenIsActiveSelf();
    }

    /// <summary>Spreads the hand as far as the window has room for it.</summary>
    static PlayerHandCardsPositioner Ends(HandCardsContainerViewModel hand, Camera camera)
    {
        var (left, right) = (Box().Size(0).At(Anchor.Left), Box().Size(0).At(Anchor.Right));
        var line = WorldCanvas(HandWidth, 0, HandWidth, left, right).Flat().Placed(HandMiddle);
        hand.container.WithChildren(
            line.ByRoom(
                (_, room) =>
                {
                    line.Size(WideTable.Fits(room) ? WideHandWidth : HandWidth, 0);
                    foreach (var card in hand.SpawnedCards)
                        hand.Reseat(card);
                }
            )
        );
        return line.As(
            new PlayerHandCardsPositioner
            {
                leftPosition = left.RectTransform,
                rightPosition = right.RectTransform,
                canvasRectTransform = line.Transform,
                handStart = hand.handStart,
                handEnd = hand.handEnd,
                cam = camera,
            }
        );
    }

    /// <summary>Covers the board behind the opening hand, and says what to do with it.</summary>
    static SceneObject OpeningHand(HandCardsContainerViewModel view, Func<bool> isSeen)
    {
        var words = Column(
                Title(Strings.BoardOpeningHand).Centred(),
                Ornament(),
                view.mulliganHint = Paragraph(Strings.BoardRedraw).Centred().Fades().Hidden().SceneObject
            )
            .FitContent(Axis.Vertical)
            .At(Anchor.Top);
        return Node(
                "Opening hand",
                Node(
                        "Page",
                        Drawn(Mesh.Ground(300, 200), Paint(Palette.Frost)),
                        // Nothing that is written on the board must be read between the lines.
                        WorldCanvas(
                                TableWidth * PixelsPerUnit,
                                0,
                                TableWidth,
                                Shape(Shapes.Band, Palette.Deep.WithAlpha(0.87f)).Fill()
                            )
                            .Flat()
                            .Stands(tall: page => Surround(page, SideRoom.Now), wide: page => Surround(page, 0)),
                        WorldCanvas(Sizes.ContentWidth, 0, Sizes.ContentWidth / PixelsPerUnit, words)
                            .Flat()
                            .ByRoom((text, _) => text.Placed(Seen(0, OpeningHandTop)))
                    )
                    .SeenWhile(isSeen)
            )
            .With(new CanvasGroup(), new EvenNotes(view), new OpeningDeal(view, isSeen))
            .InStratum(Strata.PlayerHand - 1)
            .ComesAndGoes([GroupAlpha.From(0).To(1, Pace.Normal)], [GroupAlpha.From(1).To(0, Pace.Normal)])
            .Hidden();

        // Half of it is solid, and it fades out at both sides. Above and below, it goes on beyond the window.
        static void Surround(Canvas page, float margin) =>
            page.Size(2 * (TableWidth * PixelsPerUnit + 2 * margin), 3 * TableDepth * PixelsPerUnit);
    }

    static HandCardsContainerViewModel OpponentHand(Camera camera, SceneObject tray) =>
        Hand(camera, Seen(OpponentHandX, OpponentHandY, OpponentHandHeight), width: 6.4f, Strata.OpponentHand)
            .Named(nameof(OpponentHand))
            .Also(view =>
            {
                (view.tray, view.steadyScale, view.newCardOffset) = (tray, 1.8f, new(-24, 0, 0));

                // The round waits whenever this fan closes a gap.
                view.moveCurve = new(0.1f, Curves.Type.Cubic);
            });

    /// <summary>Where the rival's cards lie, so that nothing of the place peeps out between them.</summary>
    static SceneObject OpponentTray()
    {
        const float Width = 160;
        return WorldCanvas(
                Width,
                138,
                Width / PixelsPerUnit,
                Shape(Shapes.Rounded, Palette.Deep.WithAlpha(0.94f)),
                Shape(Shapes.RoundedOutline, Palette.Brass.WithAlpha(0.7f))
            )
            .Flat()
            .Placed(Seen(OpponentHandX, OpponentHandY))
            .InStratum(Strata.Grooves)
            .Ghost()
            .Hidden()
            .SceneObject;
    }

    static HandCardsContainerViewModel Hand(Camera camera, Vector3 middle, float width, int stratum)
    {
        var view = new HandCardsContainerViewModel
        {
            cardTemplate = MatchCards.InHand,
            worldCamera = camera,
            startingOrderInLayer = stratum,
            handCurvature = new([new(0, -0.5f, OutSlope: 3.2f), new(0.5f, 0.3f), new(1, -0.5f, InSlope: -3.2f)]),
            moveCurve = new(0.22f, Curves.Type.Cubic),
            removeCurve = new(0.32f, direction: Curves.Direction.InOut),
            drawAudio = Sounds.CardDeal,
            cardSummonedIdToWwiseEventMapping = new() { FallbackData = Sounds.CardDeal },
        };
        view.container = Node(
            "Cards",
            view.handStart = Spot("Left end", middle + Vector3.Left * width / 2),
            view.handEnd = Spot("Right end", middle + Vector3.Right * width / 2),
            view.handRotationPivot = Spot("Pivot", middle + Vector3.Back * 110)
        ).Transform;
        return Node(view, view.container, view.cardPlayPreviewTransform = Spot("Shown", middle));
    }

    /// <summary>Says what to pick, on the edge between the board and the hand.</summary>
    static Canvas PickPrompt(ActiveCardSelectionViewModel view)
    {
        const float EdgeHeight = -490;
        (view.cardPromptLocString, view.cardOptionalPromptLocString) = (
            Strings.BoardPickCards,
            Strings.BoardMayPickCards
        );
        (view.slotPromptLocString, view.slotOptionalPromptLocString) = (
            Strings.BoardPickSlots,
            Strings.BoardMayPickSlots
        );
        view.panel = Column(
                Row(Icon(Icons.Target).Tint(Palette.Lamp), view.promptLocText = Heading().Localised())
                    .Align(Anchor.Centre),
                view.purposeText = Caption().Centred().Tint(Palette.Text).FromServer()
            )
            .Spaced(0)
            .Align(Anchor.Centre)
            .On(Surfaces.Featured)
            .Size(840, 132)
            .ByCloseness((panel, closeness) => panel.At(Anchor.Centre, y: EdgeHeight * closeness))
            .Ghost()
            .Pops()
            .Hidden();
        return Layer(Layers.Screen, view.panel).With(view);
    }

    static DummyHandCardsContainerViewModel OpponentStandIns() =>
        Node(new DummyHandCardsContainerViewModel { handCard = MatchCards.InHand, spread = Vector3.Right * 2 })
            .Placed(Seen(-900, -220))
            .Flat()
            .Also(row => row.container = row.Transform);

    /// <summary>Lies over the hand while a card that can be taken back is being dragged.</summary>
    static SceneObject ReturnZone(HandCardsContainerViewModel hand)
    {
        const float Height = 330;
        const float WideReturnWidth = 1600;
        var hint = Row(Icon(Icons.Undo).Tint(Palette.BrassLight), Heading(Strings.BoardTakeBack))
            .Align(Anchor.Top)
            .Pad(Space.Tiny)
            .On(Shapes.Rounded, Palette.Deep.WithAlpha(0.85f))
            .Ghost();
        hand.dummyCardObject = WorldCanvas(
                Sizes.ContentWidth,
                Height,
                Sizes.ContentWidth / PixelsPerUnit,
                hint,
                Shape(Shapes.RoundedOutline, Palette.Brass)
            )
            .Flat()
            .InStratum(Strata.RaisedCard - 1)
            .Hidden()
            .SceneObject;
        var area = new BoxCollider { Centre = Vector3.Back * Space.Huge / PixelsPerUnit };
        hand.handAreaCollider = Node(area).Hidden();

        // Nearer the camera than the hand, whose cards would otherwise catch the drop.
        const float Lift = HandHeight + 12;
        var zone = Node("Take back", hand.dummyCardObject, hand.handAreaCollider)
            .Placed(Seen(0, HandY, Lift))
            .Scaled(1 - Lift / CameraHeight);
        var target = zone.Add(new BoxCollider { Enabled = false });
        (hand.dragTargetCollider, hand.dragTarget) = (target, zone.Add(new DragTarget()));
        return zone.Stands(tall: _ => Reach(Sizes.ScreenWidth), wide: _ => Reach(WideReturnWidth));

        void Reach(float width)
        {
            hand.dummyCardObject.Size(width - 2 * Space.Margin, Height);
            area.Size = new Vector3(width, 1, Height + 2 * Space.Huge) / PixelsPerUnit;
            target.Size = area.Size with { Z = Height / PixelsPerUnit };
        }
    }

    /// <summary>
    /// Deals the opening hand to the player's eyes, one card after another, when the place's rule no longer hides it. Meanwhile the
    /// cards can be pressed where they will lie.
    /// </summary>
    sealed class OpeningDeal(HandCardsContainerViewModel hand, Func<bool> isSeen) : Component
    {
        const float Interval = 0.08f;

        bool isDue;

        protected override void OnLateUpdate()
        {
            // A hand that was there before the rule has been seen.
            if (!isSeen())
                isDue |= hand.Model is not { CardModels.Count: > 0 };
            else if (isDue)
            {
                isDue = false;
                foreach (var card in hand.SpawnedCards)
                    Deal(card.handCardPreviewController!, card.IndexInHand * Interval);
            }
        }

        void Deal(Component card, float delay)
        {
            card.Transform.Position += hand.newCardOffset;
            Tween
                .Sequence()
                .WithTarget(card)
                .AppendPause(delay)
                .AppendCallback(() => Sounds.OpeningCardDeal.Post(card))
                .Append(card.TweenTo(Animate.LocalPosition, Vector3.Zero, Pace.Normal).WithEase(Ease.OutCubic));
        }
    }

    /// <summary>Has all notes under the opening hand be as tall as the longest, and grow with it as a card is swapped.</summary>
    sealed class EvenNotes(HandCardsContainerViewModel hand) : Component
    {
        const float Speed = 1200;

        float height;

        protected override void OnLateUpdate()
        {
            var longest = hand
                .SpawnedCards.Select(card => card.mulliganAbilityText!.text!.PreferredHeight)
                .DefaultIfEmpty()
                .Max();
            height = Maths.MoveTowards(height, longest + 2 * Space.Small, Speed * Time.Delta);
            foreach (var card in hand.SpawnedCards)
            {
                card.mulliganNote!.MinHeight(height);
                card.mulliganPlainText!.MinHeight(height);
            }
        }
    }
}
