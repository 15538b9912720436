/*
 * Assembles the match's scene in one pass and hands its views to the screen. Build first makes
 * what several builders share, such as the camera, the opponent's tray, the board and the gloom,
 * and then nests them with the rest under one root. The hands, the cards and the location are
 * given those same objects, so the order of these steps matters. The other methods set up the
 * cameras, the named spots that cards move to, and the container for cards on the board.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.UI;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The match's world: its cameras, the location, the board and both hands.</summary>
public sealed partial record MatchWorld(
    SceneObject Root,
    Camera Camera,
    LineEffectBuilderViewModel LineEffects,
    MatchDialogueSystem Dialogue,
    EnvironmentCentre Centre
)
{
    /// <summary>Builds the world, and gives the screen its views of it.</summary>
    public static MatchWorld Build(MatchScreenViewModel screen)
    {
        var camera = TableCamera();
        var lines = BoardLines.Builder();
        var dialogue = Node(
            new MatchDialogueSystem
            {
                speechTimingConfig = new()
                {
                    tweenWordsPerMinute = 600,
                    displayWordsPerMinute = 170,
                    minimumDurationSeconds = 2,
                },
            }
        );
        var centre = Node(new EnvironmentCentre());
        var tray = OpponentTray();
        // The CanvasGroup comes first because Location fades and scales the board through it.
        // Whatever is nested here is unveiled with it, the opponent's tray included; the cards and
        // both hands lie outside and are not.
        var board = Node(
            new CanvasGroup(),
            screen.matchBackgroundMesh = Table(),
            tray,
            screen.slotGrid = Slots(),
            screen.laneHiding = Fog()
        );
        var gloom = Gloom();
        var root = Node(
            "World",
            camera,
            Rig(),
            InterfaceCamera(),
            screen.matchBackground = Scenery(screen, gloom),
            board,
            screen.boardCards = Cards(camera),
            screen.playerHand = PlayerHand(screen, camera),
            screen.opponentHand = OpponentHand(camera, tray),
            screen.effectActivatedViewModel = Node(new EffectActivatedViewModel()),
            screen.effectConflictResultViewModel = Node(new EffectConflictResultViewModel()),
            PickPrompt(screen.pickPrompt = new()),
            Location(screen, board, gloom),
            lines,
            dialogue,
            centre
        );
        return new(root, camera, lines, dialogue, centre);
    }

    /// <summary>
    /// Draws the Game layer's canvases, while InterfaceCamera takes all other layers. Its
    /// PhysicsRaycaster lets presses reach colliders in the world, such as those of the hand's
    /// return zone.
    /// </summary>
    internal static Camera TableCamera() =>
        Node(new Camera { Background = Palette.Ground, FieldOfView = FieldOfView })
            .Placed(CameraPosition)
            .Flat()
            .Also(camera => camera.SceneObject.Tag = Camera.MainTag)
            .With(
                new RigDriver(),
                new PhysicsRaycaster(),
                new SetAsBaseCamera(),
                new SetAsCanvasCamera { layer = CameraLayers.Game }
            );

    /// <summary>
    /// Makes ScreenHeight, turned into units, just fill the view's height at a distance of
    /// CameraHeight. The arctangent gives half the angle: if half that height equalled
    /// CameraHeight, it would be 45 degrees and the field of view 90.
    /// </summary>
    static float FieldOfView =>
        float.RadiansToDegrees(2 * MathF.Atan(Sizes.ScreenHeight / 2 / PixelsPerUnit / CameraHeight));

    /// <summary>
    /// Keep its place and field of view equal to TableCamera's, so that the view is the same
    /// whichever of the two sets it.
    /// </summary>
    static CameraRig Rig() =>
        Node(new CameraRig { FieldOfView = FieldOfView, Priority = 100 })
            .Placed(CameraPosition)
            .Flat()
            .With(new TableLens(), new ImpulseListener());

    /// <summary>Stands above the table's camera with its back to the table, so that neither sees what the other draws.</summary>
    static Camera InterfaceCamera() =>
        Node(new Camera())
            .Named("Interface camera")
            .Placed(new Vector3(0, 5 * CameraHeight, CameraHeight))
            .With(new AddOverlayCamera())
            .With([
                .. Enum.GetValues<CameraLayers>()
                    .Except([CameraLayers.Game])
                    .Select(layer => new SetAsCanvasCamera { layer = layer }),
            ]);

    static CardSlotLocatorViewModel Slots()
    {
        var view = Node(new CardSlotLocatorViewModel { gameGrid = BoardSlots.Grid(), standardGridSize = new(4, 7) });

        // Only the places beyond a corner are out of sight in both wide and tall windows.
        view.player = Places(discard: Seen(760, 2140), hand: Seen(0, 1540), score: Seen(-120, 130));
        // The hand's spot shares its coordinates with OpponentHand, but lies at the table's height
        // and not at OpponentHandHeight.
        view.opponent = Places(
            discard: Seen(760, -220),
            hand: Seen(OpponentHandX, OpponentHandY),
            score: Seen(120, 130)
        );

        // As small as the cards of the rival's hand.
        view.opponent.FakeHandTransform.LocalScale = new(0.6f);
        return view.WithChildren(view.gameGrid);

        // Halving the position puts "Before discard" midway between the world's origin and the
        // discard spot. "Recall" and "Hand" coincide, yet are separate transforms, so one can be
        // scaled without the other.
        CardSlotLocatorViewModel.TeamTransforms Places(Vector3 discard, Vector3 hand, Vector3 score) =>
            new(
                Place("Discard", discard),
                Place("Before discard", discard / 2),
                Place("Recall", hand),
                Place("Hand", hand),
                Place("Score", score)
            );

        Transform Place(string name, Vector3 position) => Spot(name, position).Also(spot => view.WithChildren(spot));
    }

    static BoardCardsViewModel Cards(Camera camera)
    {
        var view = new BoardCardsViewModel
        {
            cardTemplate = MatchCards.OnBoard,
            worldCamera = camera,
            conflictStartAudio = Sounds.ConflictStart,
            conflictEndAudio = Sounds.CardPutDown,
            smallAmountOfCardsAudio = Sounds.FewSupports,
            midAmountOfCardsAudio = Sounds.SomeSupports,
            bigAmountOfCardsAudio = Sounds.ManySupports,
        };
        // At a height of 70, a revealed card is nearer to the camera than the player's hand at 34,
        // and so looks larger.
        return Node(
            view,
            view.container = Spot("Spare cards", Vector3.Zero),
            view.revealTransform = Spot("Reveal", Seen(0, CentreFromTop, height: 70))
        );
    }
}
