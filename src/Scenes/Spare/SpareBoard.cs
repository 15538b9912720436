/*
 * Builds the nodes for a hand card's preview, for damage, for board lines and for a draw pile, and
 * fills in the view models that go with them. The templates are handed their view, while Deck
 * creates its own. Both wire it alike: assignments inside the arguments of Node store a part in
 * the view as it joins the tree. Arguments are evaluated from left to right, so a part has to be
 * assigned before a later one reads it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Pieces for a match's table that no scene uses.</summary>
public static class SpareBoard
{
    public static Template<HandCardPreviewViewModel> HandPreview { get; } =
        new(view =>
        {
            view.baseColour = Palette.Lamp;
            // The line renderer starts disabled, so the target line stays unseen until something
            // enables it.
            return Node(
                    "Hand preview",
                    view.targetLine = Node(
                        new LineRenderer
                        {
                            Enabled = false,
                            WidthMultiplier = 0.4f,
                            SharedMaterial = BoardMaterials.Lit(Palette.Lamp),
                        }
                    ),
                    view.highlight = Drawn(MatchCards.Sheet, Paint(Colour.White, CardPictures.Halo.Texture)),
                    view.card = CardTemplates.InWorld.Build(),
                    view.bannedOverlay = MatchCards.Stamp(Icons.Lock, Palette.Muted),
                    view.selectedMulliganOverlay = MatchCards.Stamp(Icons.Refresh, Palette.Bad)
                )
                .InStratum(Strata.RaisedCard);
        });

    public static Template<DamageIndicatorViewModel> Damage { get; } =
        new(view =>
        {
            (view.cardDeathVFX, view.cardSurviveVFX, view.playerDamageVFX) = (
                [Spray(Palette.Blood)],
                [Spray(Palette.Lamp)],
                [Spray(Palette.Opponent)]
            );
            // The text is assigned first, as an argument, and root then takes the scene object of
            // the finished canvas.
            view.root = WorldCanvas(160, 160, 5, view.damageText = Display().Outlined().Tint(Palette.Bad))
                .Flat()
                .SceneObject;
            // The spreads read the arrays filled above, so those have to come first. The sprays
            // are siblings of root, not its children, so hiding or moving root leaves them alone.
            return Node("Damage", [.. view.cardDeathVFX, .. view.cardSurviveVFX, .. view.playerDamageVFX, view.root])
                .InStratum(Strata.Abilities);
        });

    public static Template<BoardLineViewModel> LongLine { get; } =
        new(view =>
        {
            // Lit is called once and the four fields share its result, so a change to that
            // material through one of them shows in all.
            view.boardLineMaterial =
                view.supportLineMaterial =
                view.standOffMaterial =
                view.brokenLineMaterial =
                    BoardMaterials.Lit(Colour.White);
            (view.boardLineWidth, view.supportLineWidth, view.standOffLineWidth) = (0.3f, 0.8f, 0.6f);
            (view.boardLineColour, view.brokenLineColour, view.sharedLineColour) = (
                Palette.Brass,
                Palette.Faint,
                Palette.Lamp
            );
            (view.playerLineColour, view.opponentLineColour) = (Palette.Player, Palette.Opponent);
            view.lineRenderer = Node(new LineRenderer());
            // The tween is attached through the line renderer, which therefore has to be in its
            // node already.
            view.tweenLineRendererColour = view.lineRenderer.As(
                new TweenLineColour { curve = new(0.6f) { Type = EasingUtils.CurveParams.TweenType.PingPong } }
            );
            return Node("Line", view.lineRenderer).InStratum(Strata.Lines);
        });

    /// <summary>A draw pile. Its discarded card needs the services of a match.</summary>
    public static DeckViewModel Deck()
    {
        var view = new DeckViewModel
        {
            maxDeckSize = 15,
            fullDeckLocalY = 3,
            drawCurve = new(0.3f),
            discardCurve = new(0.3f),
            shuffleAudio = Sounds.CardsCascade,
        };
        // Three backs, each a little further left and up than the last: (0, 0), (-0.15, 0.15) and
        // (-0.3, 0.3).
        view.deckObject = Node(
            "Pile",
            Enumerable.Range(0, 3).Select(layer => Back().Placed(layer * -0.15f, layer * 0.15f))
        );
        // The shake takes 0.1 + 0.15 + 0.1 = 0.35 and ends at the 0 it began from, so repeated
        // shuffles don't shift the pile. It sits on the pile alone, so the spots beside it hold
        // still.
        view.shuffleAnimComponent = view.deckObject.As(
            new ClipPlayer(new AnimationClip("Shuffle", Animate.X.From(0).To(0.6f, 0.1f).To(-0.6f, 0.15f).To(0, 0.1f)))
        );
        // The view goes in as the first part of the root node. The top spot reads fullDeckLocalY,
        // set above, and so lies 3 up. The discarded card is hidden itself, while the node around
        // it, whose transform is discardCardRoot, is not.
        return Node(
                view,
                view.deckObject,
                view.dummyCard = Back().Hidden(),
                view.drawStartTransform = Spot("Top", Vector3.Up * view.fullDeckLocalY),
                view.drawEndTransform = Spot("Towards the hand", new(-8, 20, -8)),
                view.discardCardTransform = Spot("Shown", new(-8, 20, 0)).Scaled(2),
                view.discardCardRoot = Node("Discard", view.discardCard = MatchCards.InHand.Build().Hidden()).Transform
            )
            .InStratum(Strata.Cards);

        // Builds a new card back at each call, since the pile needs three and the dummy card one
        // of its own.
        static SceneObject Back() =>
            Node(
                "Card back",
                Node(
                        "Face",
                        MatchCards.Around(CardPictures.Silhouette, Palette.Raised),
                        MatchCards.Around(CardPictures.Outline, Palette.Brass),
                        Upright(Icons.Lantern, Palette.Brass, 2)
                    )
                    .Flat()
            );
    }

    /// <summary>
    /// Nothing bursts when the node appears, because PlayOnEnable is off: a spray has to be played.
    /// Each call makes a separate system, so the three kinds of damage can go off independently.
    /// </summary>
    static ParticleSystem Spray(Colour colour) =>
        Node(
            new ParticleSystem
            {
                PlayOnEnable = false,
                Sprite = Shapes.Sparkle,
                Shape = new() { Kind = EmitterKind.Cone },
                StartColour = colour,
                StartLifetime = (0.25f, 0.5f),
                StartSpeed = (8, 18),
                StartSize = (0.4f, 0.9f),
            }
        );
}
