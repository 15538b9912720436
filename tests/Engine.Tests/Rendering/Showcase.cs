/*
 * Builds a scene in two stages. The constructor makes the camera, card, slot and list and exposes
 * them so that a test can reach them; Compose then adds those same instances to a scene, together
 * with the floor, banner and canvas. At run time Dragger moves the card under the pointer, and
 * Receiver on the slot answers a drop with sparks and a timeline that pulls the card into place.
 * Pointers find the card and slot through their box colliders and the camera's PhysicsRaycaster,
 * and the list through the canvas's GraphicRaycaster.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Tests.Rendering;

/// <summary>A scene that uses most of the engine at once: a card to drag onto a slot, beneath a scrolling list.</summary>
sealed class Showcase
{
    static readonly Colour Brass = Colour.Hex("#C9A25A");
    static readonly Colour Parchment = Colour.Hex("#F3EBD9");
    /// <summary>
    /// Painted white so that each image can tint it with its own Colour. The rounded corners end 1
    /// + 24 = 25 pixels in, inside the border of 28, which leaves 64 - 2 * 28 = 8 pixels in the
    /// middle to stretch without distorting them.
    /// </summary>
    static readonly Sprite Rounded = Sprite.Paint(
        64,
        64,
        canvas => FillRounded(canvas, new SKRect(1, 1, 63, 63), 24, SKColors.White),
        new Vector4(28)
    );

    public Showcase()
    {
        // The name must match the sprite tag in the row text that BuildList writes.
        RichText.DefineSprite(
            "lamp",
            Sprite.Paint(64, 64, canvas => FillRounded(canvas, new SKRect(8, 8, 56, 56), 24, SKColors.Gold))
        );
        Camera = new Camera { FieldOfView = 40, Background = Colour.Hex("#0B1020") };
        // The BlurSource added here is the one Compose looks up for the banner, so the camera has
        // to carry it before Compose runs.
        new SceneObject("Camera", Camera, new PhysicsRaycaster(), new BlurSource()).Transform.SetPositionAndRotation(
            new(0, 34, -14),
            Quaternion.Euler(65, 0, 0)
        );
        Card = BuildCard();
        Slot = BuildSlot();
        List = BuildList();
    }

    public Camera Camera { get; }
    public SceneObject Card { get; }
    public SceneObject Slot { get; }
    public ScrollView List { get; }

    public void Compose(Scene scene)
    {
        var banner = Placed(
            SceneObject.CreateRect(
                "Banner",
                new TranslucentImage
                {
                    Source = Camera.GetComponent<BlurSource>(),
                    Sprite = Rounded,
                    Colour = Colour.Hex("#B0B8E040"),
                }
            ),
            new Rect(20, 20, 500, 90)
        );
        // Becomes a child of the banner, so its area is relative to the banner's corner and covers
        // it exactly.
        var hint = Placed(
            SceneObject.CreateRect(
                "Hint",
                new Label
                {
                    Text = "Drag the card onto the slot",
                    FontSize = 26,
                    Alignment = TextAlignment.Centre,
                }
            ),
            new Rect(0, 0, 500, 90)
        );
        scene.Add(
            Camera,
            BuildFloor(),
            Slot,
            Card,
            SceneObject
                .CreateRect("Canvas", new Canvas(), new GraphicRaycaster())
                .WithChildren(List, banner.WithChildren(hint))
        );
    }

    static void FillRounded(SKCanvas canvas, SKRect area, float radius, SKColor colour)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>
    /// Puts a node at a fixed rectangle measured from its parent's lower left corner. With both
    /// anchors and the pivot at zero, the anchored position is simply the rectangle's minimum and
    /// the size delta its full size, whatever size the parent has.
    /// </summary>
    static SceneObject Placed(SceneObject node, Rect area)
    {
        var rect = node.RectTransform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.AnchoredPosition, rect.SizeDelta) = (area.Min, area.Size);
        return node;
    }

    static SceneObject BuildFloor()
    {
        // In each cell the distance from the middle runs from 0 to 0.5 at the edge, and the larger
        // of the two axes decides the colour. Up to 0.44 it is the dark tone, at 0.47 an even mix
        // and at 0.5 the light one, which draws grid lines.
        var tiles = new ShaderEffect(
            """
            half4 main(float2 uv) {
                float2 cell = abs(fract(uv * 12) - 0.5);
                return half4(mix(half3(0.09, 0.12, 0.21), half3(0.2, 0.26, 0.45), smoothstep(0.44, 0.5, max(cell.x, cell.y))), 1);
            }
            """
        );
        // The slot's outline lies at the same height as the floor, so sorting order, -2 here
        // against -1 there, puts the outline on top.
        return new SceneObject(
            "Floor",
            new MeshRenderer
            {
                Mesh = Mesh.Ground(30, 30),
                SharedMaterial = new Material(tiles),
                SortingOrder = -2,
            }
        );
    }

    static SceneObject BuildCard()
    {
        var art = Texture.Paint(
            256,
            360,
            canvas =>
            {
                // Painted from back to front: the second shape is 8 pixels further in, so the
                // brass stays visible as a rim. The last one is 120 pixels square with a radius of
                // 60, which makes it a circle.
                FillRounded(canvas, new SKRect(2, 2, 254, 358), 22, Brass.ToSkia());
                FillRounded(canvas, new SKRect(10, 10, 246, 350), 16, new SKColor(0xFF7A2E1A));
                FillRounded(canvas, new SKRect(68, 60, 188, 180), 60, new SKColor(0xFFE8692E));
            }
        );
        var title = new SceneObject(
            "Title",
            new TextRenderer
            {
                Text = "Lamplighter",
                Area = new(3.4f, 1.2f),
                Layout =
                {
                    Font = Font.Condensed,
                    MinSize = 0.4f,
                    Style = new() { OutlineWidth = 0.05f },
                },
            }
        );
        // Turned 90 degrees to lie flat like the card's ground mesh, and moved along z to the half
        // of the card away from the circle.
        title.Transform.SetPositionAndRotation(new Vector3(0, 0, -1.6f), Quaternion.Euler(90, 0, 0));

        var face = new MeshRenderer
        {
            Mesh = Mesh.Ground(4, 5.6f),
            SharedMaterial = new Material { MainTexture = art },
        };
        // The collider matches the 4 by 5.6 face, so the card can be grabbed anywhere on it.
        var card = new SceneObject(
            "Card",
            new SortingGroup(),
            face,
            new BoxCollider { Size = new(4, 0.1f, 5.6f) },
            new Dragger()
        ).WithChildren(title);
        card.Transform.SetPositionAndRotation(new Vector3(-2, 1, -7), Quaternion.Euler(-20, 12, 14));
        return card;
    }

    static SceneObject BuildSlot()
    {
        // The corners are relative to the slot, so the outline follows when the slot is positioned
        // below. It leaves 0.4 around the 4 by 5.6 card on every side. The gradient starts and
        // ends in the same colour, so the closed loop shows no seam.
        var outline = new LineRenderer
        {
            Positions = [new(-2.4f, 0, -3.2f), new(-2.4f, 0, 3.2f), new(2.4f, 0, 3.2f), new(2.4f, 0, -3.2f)],
            Loop = true,
            UseWorldSpace = false,
            WidthMultiplier = 0.2f,
            Gradient = new Gradient((0, Brass), (0.5f, Colour.Hex("#4DA8FF")), (1, Brass)),
            SortingOrder = -1,
        };
        // Stays quiet until Receiver plays it on a drop. The circle is turned 90 degrees so that
        // the sparks spread across the floor.
        var sparks = new ParticleSystem
        {
            PlayOnEnable = false,
            Bursts = [new(120)],
            Shape =
            {
                Kind = EmitterKind.Circle,
                Radius = 2.5f,
                Thickness = 0.2f,
                Rotation = Quaternion.Euler(90, 0, 0),
            },
            StartSpeed = (2, 9),
            StartSize = (0.3f, 0.7f),
            Drag = 2,
            Stretch = 0.15f,
            ColourOverLifetime = new Gradient(Brass, Brass.WithAlpha(0)),
            SharedMaterial = new Material { Blend = BlendMode.Additive },
            SortingOrder = 1,
        };
        var slot = new SceneObject(
            "Slot",
            outline,
            sparks,
            new BoxCollider { Size = new(4.8f, 0.1f, 6.4f) },
            new TimelinePlayer(),
            new Receiver()
        );
        slot.Transform.Position = new Vector3(1.5f, 0, 0);
        return slot;
    }

    static ScrollView BuildList()
    {
        // This query is lazy: the rows are created when WithChildren enumerates it, and
        // enumerating it again would create a second set.
        var rows = Enumerable
            .Range(1, 12)
            .Select(index =>
                SceneObject
                    .CreateRect(
                        "Row",
                        new Image
                        {
                            Sprite = Rounded,
                            BorderScale = 0.5f,
                            Colour = Colour.Hex("#212C4D"),
                        },
                        new VerticalLayoutGroup { Padding = 12, StretchChildren = true }
                    )
                    .WithChildren(
                        SceneObject.CreateRect(
                            "Text",
                            new Label
                            {
                                Text =
                                    $"<b>Lamp {index}</b> costs <color=#E3B94E>{index * 5}</color><sprite name=\"lamp\"> and <i>lights</i> every quay <size=130%>within</size> <u>reach</u> of the harbour.",
                                FontSize = 20,
                                Colour = Parchment,
                            }
                        )
                    )
            );
        var layout = new VerticalLayoutGroup
        {
            Padding = 12,
            Spacing = 12,
            StretchChildren = true,
        };
        // Starts with no height at the top edge of the 280-high list; the size fitter then sets
        // the height from the rows.
        var content = Placed(
                SceneObject.CreateRect("Rows", layout, new ContentSizeFitter { VerticalFit = FitMode.PreferredSize }),
                new Rect(0, 280, 500, 0)
            )
            .WithChildren(rows);
        // Must come after Placed, which resets the pivot to zero. With the pivot at the top, the
        // content grows downwards from the list's top edge as it gets its height.
        content.RectTransform.Pivot = Vector2.Up;

        var list = new ScrollView { Content = content.RectTransform, Horizontal = false };
        Placed(
                SceneObject.CreateRect(
                    "List",
                    new Image { Sprite = Rounded, Colour = Colour.Hex("#161E36") },
                    new RectMask(),
                    list
                ),
                new Rect(20, 660, 500, 280)
            )
            .WithChildren(content);
        return list;
    }

    sealed class Dragger : Component, IDragHandler
    {
        public void OnDrag(PointerEvent pointer)
        {
            // The card lies between the pointer and the slot, so its collider has to be out of the
            // way for the drop to reach Receiver.
            this.GetComponent<BoxCollider>()!.Enabled = false;
            var ray = pointer.PressCamera!.ScreenPointToRay(pointer.Position);
            // Moves the card within the horizontal plane at its current height, so dragging never
            // raises or lowers it. Its centre goes to the point under the pointer; if the ray
            // misses the plane, the card stays where it is.
            if (ray.Hits(Plane.Through(Transform.Position, Vector3.Up), out var distance))
                Transform.Position = ray.GetPoint(distance);
        }
    }

    sealed class Receiver : Component, IDropHandler
    {
        public void OnDrop(PointerEvent pointer)
        {
            var card = pointer.DragObject!;
            this.GetComponent<ParticleSystem>()!.Play();
            // The slot's position is read at the moment of the drop. Turning to the identity
            // rotation takes out the tilt that BuildCard gave the card.
            this.GetComponent<TimelinePlayer>()!
                .Play(
                    new Timeline
                    {
                        Animate.Position.To(Transform.Position, 0.6f).Of(card),
                        Animate.Rotation.To(Quaternion.Identity, 0.6f).Of(card),
                    }
                );
        }
    }
}
