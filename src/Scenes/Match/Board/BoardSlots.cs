/*
 * Builds the scene trees of the board's grid and its slots, and fills the view models that run
 * them. Grid hands over two templates: Seat makes the part of a slot that takes input, shows
 * highlights and holds cards, and Dressing makes its floor, signs, worth, support lines and
 * padlocks. Both assign view fields while the tree is being built, so a node and the field that
 * points to it come from one expression. Many renderers start hidden, or without mesh or material,
 * and wait for the view. Stances, Picker, Previews, Crosshair and PickedMark also serve the cards
 * in MatchCards.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rendering;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The board's grid and the two views of each slot.</summary>
public static class BoardSlots
{
    /// <summary>The Prince has three neighbours on each edge, and either side may have a line to each.</summary>
    const int LinesPerEdge = 2 * NeighboursPerEdge;
    /// <summary>
    /// Sizes the backup marks, three for each side, and through LinesPerEdge the lines, 2 * 3 = 6
    /// for an edge, so that a change here resizes both in step.
    /// </summary>
    const int NeighboursPerEdge = 3;
    /// <summary>
    /// Each side moves this far from the middle, so two cards that share a slot stand 4.2 apart,
    /// against 4.8 in a conflict.
    /// </summary>
    const float ShareOffset = 2.1f;

    /// <summary>Here two cards hardly cover each other, and still stay on the screen at a lieutenant's seat.</summary>
    const float ConflictOffset = 2.4f;

    /// <summary>Where a seat's worth lies, from its middle.</summary>
    internal static readonly Vector2 Coin = new(3.5f, -2.5f);

    /// <summary>
    /// Serves the pawn and rook signs; the knight and prince signs pass colours of their own in
    /// Emblem.
    /// </summary>
    static readonly Colour Engraved = Palette.Brass.WithAlpha(0.85f);
    static readonly Mesh GlowMesh = Mesh.Ground(15, 13);
    /// <summary>
    /// These materials are made once and handed to the view of every slot. A change to an input on
    /// one would show on all the lines that use it, so a single line is faded through its renderer
    /// instead.
    /// </summary>
    static readonly Material PlayerLine = BoardMaterials.Support(Palette.Player, isPlayer: true);
    static readonly Material OpponentLine = BoardMaterials.Support(Palette.Opponent, isPlayer: false);
    static readonly Material PlayerBackup = BoardMaterials.Support(Palette.Player.Lighter(0.6f), isPlayer: true);
    static readonly Material OpponentBackup = BoardMaterials.Support(Palette.Opponent.Lighter(0.55f), isPlayer: false);
    /// <summary>
    /// A mark takes the same lighter tint as its side's backup line, 0.6 for the player and 0.55
    /// for the opponent. The tints are written out twice, so change them together or mark and line
    /// no longer match.
    /// </summary>
    static readonly Material PlayerBackupMark = BoardMaterials.Backup(Palette.Player.Lighter(0.6f), isPlayer: true);
    static readonly Material OpponentBackupMark = BoardMaterials.Backup(
        Palette.Opponent.Lighter(0.55f),
        isPlayer: false
    );

    /// <summary>
    /// Reads the opacity in force on one renderer and writes it back as an override on that
    /// renderer, which lets lines with a common material fade at different times.
    /// </summary>
    static readonly AnimatedProperty<float> LineOpacity = Animate.Property<Renderer, float>(
        line => line.InputsWith(Material.OpacityInput).GetFloat(Material.OpacityInput),
        (line, value) => line.Override(Material.OpacityInput, value)
    );

    /// <summary>
    /// Each read makes a new template, and Grid reads it once. The lambda tunes the view before it
    /// makes the nodes, and the remaining fields are set as the arguments of Node are evaluated,
    /// from first to last.
    /// </summary>
    static Template<CardSlotViewModel> Seat =>
        new(view =>
        {
            // Both views of a slot get this same table, so that the highlights here and the floor
            // in Dressing agree in shape. The renderers made below with a null mesh have no shape
            // of their own.
            view.slotIdToSlotMeshMapping = SlotShapes.Table;
            view.hoveringAudio = Sounds.SlotHighlight;
            // Only the Prince and the Knight have sounds of their own here; other slot types are
            // left to the fallback, which is also the hovering sound.
            view.ftueHighlightSlotTypeToWwiseEventMapping = new()
            {
                FallbackData = Sounds.SlotHighlight,
                [SlotType.Prince] = Sounds.PrinceRaise,
                [SlotType.Knight] = Sounds.SeatHighlight,
            };
            view.slotHighlightMaterial = BoardMaterials.Lit(Colour.White);
            // This is the same material object, not a second one, so a change made to it in place
            // shows in both highlights. Only the two dragging materials tell a conflict apart.
            view.conflictSlotHighlightMaterial = view.slotHighlightMaterial;
            view.slotHighlightMaterialDragging = BoardMaterials.Underlay(Palette.Player.WithAlpha(0.6f));
            view.conflictSlotHighlightMaterialDragging = BoardMaterials.Beckoning(Palette.Lamp);
            (view.playerHighlightColour, view.opponentHighlightColour) = (
                Palette.Player.Lighter(0.5f),
                Palette.Opponent
            );
            view.colliderFtueScale = new(2, 1, 2);

            // The drop area reaches to the neighbours', so that a card let go between two slots still lands.
            view.collider = Node(new MeshCollider()).Also(area => area.Transform.LocalScale = new(1.32f, 1, 1.14f));
            // These two are components without a node yet. They are kept on the view here and put
            // on the slot's root by the With call that ends the tree.
            view.dragTarget = new();
            view.ftuePopupAnchor = new();
            return Node(
                    "Slot",
                    view.collider,
                    HoverArea(),
                    view.selectButton = Picker(new(8, 0.1f, 7)).Placed(Vector3.Up * 3).WithChildren(Crosshair()),
                    view.selectedMark = PickedMark(),
                    Node(
                            "Highlights",
                            view.slotDraggingHighlight = Drawn(null, null).Hidden(),
                            view.slotOutline = Drawn(null, BoardMaterials.Beckoning(Palette.BrassLight)).Hidden(),
                            view.slotHighlight = Drawn(null, null).Hidden(),
                            view.boardVisualViewModel = Buffs(),
                            view.preVisViewModel = Previews(Mesh.Rectangle(11, 10), Shapes.Glow).Flat(),
                            view.ftueSlotHighlight = Drawn(null, BoardMaterials.Beckoning(Palette.Lamp)).Hidden(),
                            view.ftueCardHighlight = Drawn(null, BoardMaterials.Beckoning(Palette.Lamp)).Hidden()
                        )
                        .InStratum(Strata.Highlights),
                    view.ftueDarkenShowAbove = Drawn(null, BoardMaterials.Beckoning(Palette.Lamp))
                        .With(new SortingGroup { SortingLayer = Layers.Tutorial, SortingOrder = Strata.Slots - 1 })
                        .As(new FtueDarkenShowAboveMesh()),
                    Stances(view.offsets),
                    view.cardContainer = Spot("Cards", Vector3.Zero)
                )
                .With(view.dragTarget, view.ftuePopupAnchor);
        });

    /// <summary>
    /// Gives the grid the second view of a slot. Nothing in it takes a press or a drop; the
    /// colliders and buttons are in Seat.
    /// </summary>
    static Template<BoardSlotViewModel> Dressing =>
        new(view =>
        {
            view.slotIdToSlotMeshMapping = SlotShapes.Table;
            // Scoring and ordinary support outlines share one material, so the difference between
            // sides has to come from the colours set below.
            view.supportLineMaterial = view.supportLineScoringMaterial = BoardMaterials.Outline;
            view.boardSetMaterialColour = view.supportSetMaterialColour = true;
            (view.boardLineColour, view.playerSupportColour, view.opponentSupportColour) = (
                Palette.Brass.Darker(0.15f),
                Palette.Player,
                Palette.Opponent
            );
            // At rest an owner's underlay is translucent, at 0.55, and while scoring it gets a
            // lamplight material in the full colour of the side. The underlay itself is drawn
            // without a material, so these four are its supply.
            view.playerSlotOwnerUnderlayMaterial = BoardMaterials.Underlay(Palette.Player.WithAlpha(0.55f));
            view.opponentSlotOwnerUnderlayMaterial = BoardMaterials.Underlay(Palette.Opponent.WithAlpha(0.55f));
            view.playerSlotOwnerScoringMaterial = BoardMaterials.Lamplight(Palette.Player);
            view.opponentSlotOwnerScoringMaterial = BoardMaterials.Lamplight(Palette.Opponent);
            // Lines and padlocks are siblings of the seat, not children, so the tutorial component
            // on the seat stands over the floor and the worth alone. Each group names its own
            // stratum, which settles what covers what; moving a node to another group changes that
            // too.
            return Node(
                "Dressing",
                Lines(view),
                Node(
                        "Seat",
                        Node(
                                "Floor",
                                view.knightLeftScoring = ScoringGlow(),
                                view.knightRightScoring = ScoringGlow(),
                                view.princeScoring = ScoringGlow(),
                                view.inlay = Drawn(null, BoardMaterials.Inlay),
                                view.slotOwnerUnderlayObject = Drawn(null, null),
                                view.supportOutline = Drawn(null, null),
                                Emblem(view),
                                SupportMarks(view)
                            )
                            .InStratum(Strata.Slots),
                        view.scoreContainer = Worth(view.scoreText = Figure(size: 64).Tint(Palette.Ink))
                            .Placed(Coin.X, Coin.Y)
                            .InStratum(Strata.Coins)
                    )
                    .With(view.ftueDarkenShowAbove = new FtueDarkenShowAboveGroups()),
                Padlocks(view)
            );
        });

    /// <summary>
    /// Makes the grid with both templates and the three owner colours. The spacing of the slots
    /// comes from SlotShapes, as their meshes do, and not from the sizes used in this class.
    /// </summary>
    public static CardGridViewModel Grid()
    {
        var grid = Node(
            new CardGridViewModel
            {
                cardSlotTemplate = Seat,
                boardSlotTemplate = Dressing,
                cardSlotSize = SlotShapes.Pitch,
                playerSlotColour = Palette.Player,
                opponentSlotColour = Palette.Opponent,
                unownedSlotColour = Palette.Brass,
                slotMovementCurve = new(Pace.Normal),
            }
        );
        // The grid is its own container. This has to wait until the node exists, since an object
        // initialiser cannot refer to the object it is making.
        grid.container = grid.Transform;
        return grid;
    }

    /// <summary>Where cards stand on a slot. The opponent's is on the left and on top, so that both powers show.</summary>
    internal static SceneObject Stances(BoardCardViewModel.Offsets offsets) =>
        Node(
            "Stances",
            offsets.defaultTransform = Spot("Alone", Vector3.Zero),
            offsets.usedSupport = Stance(0, 0, turn: 9),
            offsets.playerSharing = Stance(ShareOffset, 0, turn: 0),
            offsets.opponentSharing = Stance(-ShareOffset, 0.4f, turn: 0),
            offsets.playerConflicting = Stance(ConflictOffset, 0, turn: 6),
            offsets.opponentConflicting = Stance(-ConflictOffset, 0.4f, turn: -6)
        );

    /// <summary>An unseen button in the world, which is switched on while its owner can be picked.</summary>
    internal static Button Picker(Vector3 size) =>
        Node(new BoxCollider { Size = size }).Named("Pick").As(new Button()).Hidden();

    /// <summary>
    /// Makes one glow for each kind of preview, all with the mesh and picture of the caller: a slot
    /// passes a rectangle, and the cards pass their sheet. The glows start hidden, and each has its
    /// own material and its own LeansToSource.
    /// </summary>
    internal static PreVisViewModel Previews(Mesh mesh, Sprite picture)
    {
        var view = new PreVisViewModel { curve = new(Pace.Quick), maxAmount = 1 };
        view.vfxEntries =
        [
            Entry(PreVisVfxType.Positive, Palette.Good),
            Entry(PreVisVfxType.Negative, Palette.Lamp),
            Entry(PreVisVfxType.Generic, Palette.Lamp),
        ];
        // The renderers are read back from the entries to become children of the view, so the
        // entries must be filled before this point. An entry added above is placed in the tree
        // without further work.
        return Node(view, view.vfxEntries.Select(entry => entry.MeshRenderer));

        PreVisViewModel.VfxEntry Entry(PreVisVfxType type, Colour colour) =>
            new(type, Drawn(mesh, BoardMaterials.Leaning(picture, colour)).With(new LeansToSource()).Hidden());
    }

    /// <summary>Lies on something that can be picked, below its power.</summary>
    internal static SceneObject Crosshair() =>
        Node(
                "Crosshair",
                Decal(Shapes.Circle, Palette.Deep.WithAlpha(0.8f), 3),
                Decal(Icons.Target, Palette.Lamp, 2.5f)
            )
            .Placed(0, -1.6f)
            .Pulses(1.15f)
            .InStratum(Strata.Covers);

    /// <summary>Covers the crosshair of something that has been picked.</summary>
    internal static SceneObject PickedMark() =>
        Node("Picked", Decal(Shapes.Circle, Palette.BrassLight, 3.6f), Decal(Icons.Tick, Palette.Ink, 2.4f))
            .Placed(0, -1.6f)
            .InStratum(Strata.Covers + 1)
            .Hidden();

    /// <summary>Lies under the drop area, and notices a held card while that is switched off, so that the slot can say why.</summary>
    static BoxCollider HoverArea() => Node(new BoxCollider { Size = new(7, 0.1f, 6), Centre = Vector3.Down * 0.3f });

    /// <summary>
    /// Takes x sideways, height upwards and turn in degrees about the upright axis. For a conflict
    /// the opponent's stance is at (-2.4, 0.4, 0) turned by -6, and the player's at (2.4, 0, 0)
    /// turned by 6, so the cards tilt in opposite ways.
    /// </summary>
    static Transform Stance(float x, float height, float turn) =>
        Spot("Stance", new(x, height, 0)).Also(stance => stance.LocalEulerAngles = new(0, turn, 0));

    /// <summary>
    /// The two marks are 1.2 in size and lie 1.4 apart, one above the other, so both can show at
    /// once with a gap of 0.2 between them.
    /// </summary>
    static BoardVisualsViewModel Buffs()
    {
        var view = new BoardVisualsViewModel();
        return Node(
            view,
            view.positiveBuffVfx = Decal(Icons.Upgrade, Palette.Good, 1.2f).Placed(-3.1f, 0.7f).Hidden(),
            view.negativeBuffVfx = Decal(Icons.Down, Palette.Bad, 1.2f).Placed(-3.1f, -0.7f).Hidden()
        );
    }

    /// <summary>
    /// Makes all the renderers for one slot's edges in advance: 6 grooves, 6 top and 6 bottom
    /// lines, and 3 backup marks for each side, 24 in all. The arrays go both to the view and into
    /// the tree, so they hold the same objects.
    /// </summary>
    static SceneObject Lines(BoardSlotViewModel view)
    {
        (view.playerSupportLineMaterial, view.playerBackupLineMaterial) = (PlayerLine, PlayerBackup);
        (view.opponentSupportLineMaterial, view.opponentBackupLineMaterial) = (OpponentLine, OpponentBackup);
        view.onHoverCardSupportLineCreateAudio = Sounds.LineAppears;
        view.onHoverCardSupportLineBreakAudio = Sounds.LineVanishes;
        view.grooves = Several(() => Drawn(null, BoardMaterials.Groove));
        view.topLines = Several(Line);
        view.bottomLines = Several(Line);
        view.playerBackups = Several(() => Drawn(null, PlayerBackupMark), NeighboursPerEdge);
        view.opponentBackups = Several(() => Drawn(null, OpponentBackupMark), NeighboursPerEdge);
        // The three groups lie in different strata: lights over grooves would be lost if they
        // shared one, and the backup marks go with the covers.
        return Node(
            "Lines",
            Node("Grooves", view.grooves).InStratum(Strata.Grooves),
            Node("Lights", [.. view.topLines, .. view.bottomLines]).InStratum(Strata.Lines),
            Node("Backups", [.. view.playerBackups, .. view.opponentBackups]).InStratum(Strata.Covers)
        );

        // Calls make once for each place, so every renderer is a separate object. The result is an
        // array rather than a lazy sequence, because reading a lazy one twice would make a second
        // set for the tree.
        static MeshRenderer[] Several(Func<MeshRenderer> make, int count = LinesPerEdge) =>
            [.. Enumerable.Range(0, count).Select(_ => make())];
    }

    /// <summary>
    /// The line starts hidden, with neither mesh nor material. Support fades it in; NoSupport fades
    /// it out and carries a behaviour that switches it off. States go by string, so the compiler
    /// does not catch a name that no longer matches.
    /// </summary>
    static MeshRenderer Line() =>
        Drawn(null, null)
            .With(
                new Animator()
                    .WithState("Support", new("Light", LineOpacity.From(0).To(1, Pace.Normal)))
                    .WithState(
                        "NoSupport",
                        new("Darken", LineOpacity.From(1).To(0, Pace.Quick)),
                        new AnimationBehaviourDisableSelf()
                    )
            )
            .Hidden();

    /// <summary>
    /// The renderer is switched off before As, because from there on the chain carries the tween
    /// and no longer the renderer. Snap comes last, since it works with the input name and end
    /// value set just before it.
    /// </summary>
    static TweenMeshShaderFloat ScoringGlow() =>
        Drawn(GlowMesh, null)
            .Also(glow => glow.Enabled = false)
            .As(new TweenMeshShaderFloat { ValueName = Material.OpacityInput, End = 1 })
            .Also(fade => fade.Snap(false));

    /// <summary>
    /// Every slot gets the signs of all four kinds, lying on the same spot and none of them hidden
    /// here, so it is for the view to leave only the fitting one in sight. Pawn and rook have no
    /// halo; knight and prince have one for rest and one for each side.
    /// </summary>
    static SceneObject Emblem(BoardSlotViewModel view) =>
        Node(
            "Emblem",
            view.knightSlotVisual = Halo(Palette.Lamp.WithAlpha(0.16f)),
            view.knightSlotActivePlayer = Halo(Palette.Player),
            view.knightSlotActiveOpponent = Halo(Palette.Opponent),
            view.princeSlotVisual = Halo(Palette.Lamp),
            view.princeSlotActivePlayer = Halo(Palette.Player),
            view.princeSlotActiveOpponent = Halo(Palette.Opponent),
            view.pawnSlotIconVisual = Engraving(Icons.Lantern, Strings.BoardGrunt, Engraved),
            view.rookSlotIconVisual = Engraving(Icons.Flag, Strings.BoardOfficer, Engraved),
            view.knightSlotIconVisual = Engraving(Icons.Shield, Strings.BoardLieutenant, Palette.Brass, 2.9f),
            view.princeSlotIconVisual = Node(
                "Crown",
                Decal(Shapes.Rays, Palette.Lamp.WithAlpha(0.3f), 9.4f, 7.6f),
                Halo(Palette.Lamp.WithAlpha(0.3f)),
                Engraving(Icons.Crown, Strings.BoardPrince, Palette.BrassLight, 3.6f)
            )
        );

    /// <summary>A slot's sign, over the name by which cards and locations speak of it.</summary>
    static SceneObject Engraving(Sprite icon, LocalisedString name, Colour colour, float size = 2.4f)
    {
        // Counted in world units. The canvas is this many times PixelsPerUnit wide, so a canvas
        // pixel measures 1 / PixelsPerUnit in the world.
        const float Width = 5;
        var caption = WorldCanvas(Width * PixelsPerUnit, 42, Width, Figure(name, 30).Tint(colour)).Flat();
        // Only the caption is put under Unmirrored. The icon is left to turn over with the slot.
        return Node(
            "Engraving",
            Decal(icon, colour, size).Placed(0, 0.8f),
            Node(new Unmirrored(), caption).Placed(0, -1.4f)
        );
    }

    static SceneObject Halo(Colour colour) => Decal(Shapes.Glow, colour, 8, 6.4f);

    /// <summary>
    /// The player's half has negative offsets and the opponent's positive ones. The two glows are 4
    /// deep with middles at -1.8 and 1.8, so they overlap by 0.4 around the centre. The small
    /// arrows take the colour of the half they lie on and point towards the other one.
    /// </summary>
    static SceneObject SupportMarks(BoardSlotViewModel view) =>
        Node(
            "Support",
            view.baseSupportPlayer = Decal(Shapes.Band, Palette.Player, 7.2f, 0.24f).Placed(0, -3.95f),
            view.baseSupportOpponent = Decal(Shapes.Band, Palette.Opponent, 7.2f, 0.24f).Placed(0, 3.95f),
            view.supportedByPlayer = Decal(Shapes.Glow, Palette.Player.WithAlpha(0.6f), 9, 4).Placed(0, -1.8f),
            view.supportedByOpponent = Decal(Shapes.Glow, Palette.Opponent.WithAlpha(0.6f), 9, 4).Placed(0, 1.8f),
            view.supportEdgePlayer = Decal(Icons.Down, Palette.Opponent, 1).Placed(-3.1f, 1.6f),
            view.supportEdgeOpponent = Decal(Icons.Up, Palette.Player, 1).Placed(-3.1f, -1.6f)
        );

    /// <summary>Each side's padlock is beside its card, and lies on that card when a second one stands in the slot.</summary>
    static SceneObject Padlocks(BoardSlotViewModel view) =>
        Node(
                "Padlocks",
                view.supportBlockedPlayer = Padlock().Placed(3.9f, 0),
                view.supportBlockedOpponent = Padlock().Placed(-3.9f, 0)
            )
            .InStratum(Strata.Covers);

    /// <summary>
    /// The sound hangs on the node being enabled, so showing the padlock is enough to make it
    /// heard. It is built hidden for the same reason.
    /// </summary>
    static SceneObject Padlock() =>
        Node("Padlock", Decal(Shapes.Circle, Palette.Deep.WithAlpha(0.8f), 2.5f), Decal(Icons.Lock, Palette.Lamp, 1.8f))
            .With(new AudioEventOnEnable { audioEvent = Sounds.Padlock })
            .Hidden();

    /// <summary>
    /// Draws 84 canvas pixels across 1.8 world units. The figure comes after the disc and the ring
    /// so that it is drawn over them.
    /// </summary>
    static SceneObject Worth(Label figure) =>
        Node(
            "Worth",
            WorldCanvas(
                    84,
                    84,
                    1.8f,
                    Shape(Shapes.Circle, Palette.BrassLight),
                    Shape(Shapes.Ring, Palette.BrassDark),
                    figure
                )
                .Flat()
        );

    /// <summary>Keeps a word legible on a sign that its slot mirrors.</summary>
    sealed class Unmirrored : Component
    {
        /// <summary>
        /// A parent scale of -1 gives -1 here, and the two cancel out. Only the direct parent is
        /// looked at, so the caption must stay right under the node that gets mirrored. It runs
        /// late to catch a change made in the same frame.
        /// </summary>
        protected override void OnLateUpdate() =>
            Transform.LocalScale = new(MathF.Sign(Transform.Parent!.LocalScale.X), 1, 1);
    }

    /// <summary>Turns where a preview's effect comes from into a direction on its glow.</summary>
    sealed class LeansToSource : Component
    {
        protected override void OnLateUpdate()
        {
            // Needs a mesh renderer on the same node, which Entry provides by adding this
            // component to a drawn mesh.
            var glow = this.GetComponent<MeshRenderer>()!;
            var source = glow.InputsWith("_SourcePosition").GetVector("_SourcePosition");
            // The source is given in world space, so it is brought into the glow's own space anew
            // each frame; the glow may move or turn while its source stays.
            var way = Transform.InverseTransformPoint(new(source.X, source.Y, source.Z));
            var towards = new Vector2(way.X, way.Y);
            // Caps the length at 1 and keeps shorter vectors as they are: (3, 4) has length 5 and
            // becomes (0.6, 0.8), while (0.3, 0.4) passes unchanged. The floor of 1 also avoids a
            // division by zero when the source is at the glow's middle.
            glow.Override(BoardMaterials.LeaningInput, new Vector4(towards / MathF.Max(1, towards.Length()), 0, 0));
        }
    }
}
