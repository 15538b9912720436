/*
 * Builds a viewer in which one card hangs before a lamplit wall and turns as the player drags. The
 * card's container sits on a turntable, and the turntable inside an entrance node that scales it
 * in and out, so turning and scaling act on different transforms. Four corner points on the
 * turntable follow the card's turn and give the shadow on the wall its outline. The standby
 * container stays outside both nodes.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CardViewer;
using static QuillmoorGames.Velk.Scenes.CardTemplates;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>One card at a time in a pool of lamplight, to be turned by hand.</summary>
public static class CardViewerScene
{
    const float WallDistance = 3;

    /// <summary>The shadow's picture is a little larger than the card, for its soft edge.</summary>
    const float ShadowSpread = 0.56f;

    public static SceneTemplate Scene { get; } =
        new(SceneNames.CardViewer, scene => scene.Add(Workbench.Eye(height: 11, rise: -0.3f), Viewer()));

    static SceneObject Viewer()
    {
        var (active, standby) = (Node("On show"), Node("Standby"));
        // The points run round the edge: top right, top left, bottom left, bottom right. Swapping
        // two neighbours would make the outline cross itself.
        Transform[] corners = [Corner(1, 1), Corner(-1, 1), Corner(-1, -1), Corner(1, -1)];
        var turntable = Node("Turntable", [active, .. corners]);
        var entrance = Node(
            new CardAnimationController
            {
                enterTween = new TweenLocalScale
                {
                    Start = Vector3.Zero,
                    End = Vector3.One,
                    curve = new(Pace.Normal),
                },
                exitTween = new TweenLocalScale
                {
                    Start = Vector3.One,
                    End = Vector3.Zero,
                    curve = new(Pace.Quick),
                },
            },
            turntable
        );
        // The tweens were only assigned to the controller's fields so far; this also puts them on
        // its node as components.
        entrance.With(entrance.enterTween, entrance.exitTween);

        // The drag area is a box on a screen layer over everything, not the card, so a drag need
        // not start on the card to turn the turntable.
        var viewer = new CardViewer
        {
            activeContainer = active.Transform,
            standbyContainer = standby.Transform,
            cardAnimationController = entrance,
            dragRotator = Box()
                .Solid()
                .As(
                    new DragRotator
                    {
                        rotatingObject = turntable.Transform,
                        autoRotateType = DragRotator.RotateType.Half,
                        rotateCurve = new(4, Curves.Type.Quadratic, Curves.Direction.InOut),
                        dragRotateSpeedModifier = -180,
                    }
                ),
        };
        return Node(viewer, Wall(corners), entrance, standby, Layer(Layers.Screen, viewer.dragRotator).OverEverything())
            .With(new CardViewerPanel { viewer = viewer, cardTemplate = InWorld })
            .SceneObject;
    }

    /// <summary>
    /// A card's edge lies at half its size from the centre, so a factor of 0.56 puts the points 12
    /// per cent beyond it.
    /// </summary>
    static Transform Corner(int right, int up) =>
        Spot("Corner", new Vector3(right * WorldWidth, up * WorldHeight, 0) * ShadowSpread);

    /// <summary>
    /// The lamp stands to the left, above and in front of the card. A line from it through the
    /// origin meets the wall 0.4 to the right and 0.7 down, which is where the middle of a shadow
    /// belongs.
    /// </summary>
    static SceneObject Wall(Transform[] corners)
    {
        var shade = CardMaterials.Halo(Palette.Deep);
        // The corners turn with the card, so their winding can reverse as seen from the camera,
        // and culling would then drop the shadow.
        shade.Cull = CullMode.Off;
        var wall = Node("Wall", Upright(Shapes.Glow, Palette.Lamp.WithAlpha(0.55f), 18))
            .Placed(Vector3.Forward * WallDistance);
        var shadow = new CardDetailShadow
        {
            shadowSourcePoints = corners,
            shadowObject = Drawn(null, shade),
            shadowPlaneTransform = wall.Transform,
            lightPoint = Spot("Lamp", new(-4, 7, -30)),
        };
        return Node(shadow, wall, shadow.shadowObject, shadow.lightPoint)
            .With(new SortingGroup { SortingLayer = Layers.Background })
            .SceneObject;
    }
}
