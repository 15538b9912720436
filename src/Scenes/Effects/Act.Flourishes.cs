/*
 * Supplies the pictures, particles and bolts that effects are written with, each adding its
 * objects and their animation to the Act's timeline. Nearly all of it rests on two helpers: Show
 * keeps a node inactive until its cue, and Blink adds a fade to that. Picture and Particles make
 * the renderers with the shared layer and order, and the public methods then time them. Seal and
 * Trail add no cue of their own, so a caller who wants them timed passes the result to Show.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.VFX.Tracks;

namespace QuillmoorGames.Velk.Scenes.Effects;

sealed partial class Act
{
    /// <summary>
    /// Turns picture pixels into card units: a shape CardPictures.Width pixels wide comes out
    /// CardTemplates.WorldWidth wide, so silhouette and outline fit the card exactly.
    /// </summary>
    const float CardUnitsPerPixel = CardTemplates.WorldWidth / CardPictures.Width;

    /// <summary>
    /// One instance serves the glowing pictures and the particles, so tint the renderer and not
    /// this material, or they would all change.
    /// </summary>
    static readonly Material Light = new() { Blend = BlendMode.Additive };
    /// <summary>
    /// Size over a particle's life: full at birth, still 0.8 after 60 percent of it, and nothing at
    /// the end, so particles shrink away instead of popping out.
    /// </summary>
    static readonly Curve Dwindling = Curve.Linear((0, 1), (0.6f, 0.8f), (1, 0));

    /// <summary>A line whose bright head runs from its start to its end as "_Factor" falls from 1 to 0.</summary>
    static readonly ShaderEffect Streak = new(
        """
        uniform float _Factor;
        half4 main(float2 uv) {
            float behind = (1 - _Factor) * 1.04 - uv.x;
            float along = smoothstep(0, 0.03, behind) * (1 - smoothstep(0, 0.9, behind));
            float across = 1 - abs(uv.y * 2 - 1);
            return half4(along * across * across);
        }
        """
    );

    /// <summary>
    /// Makes a new material per bolt because the colour is stored in it. In the shader, _Factor 1
    /// puts the head at the very start, where nothing is lit yet. At 0 the head has run to 1.04,
    /// far enough for its 0.03 wide front edge to clear the end of the line. Culling is off so that
    /// the ribbon shows from both sides.
    /// </summary>
    public static Material Bolt(Colour colour) =>
        new(Streak)
        {
            Colour = colour,
            Blend = BlendMode.Additive,
            Cull = CullMode.Off,
        };

    /// <summary>
    /// A square picture of the given size. Glowing ones add their colour to what is behind them, so
    /// dark colours need glows left false to be seen.
    /// </summary>
    public SpriteRenderer Picture(
        Transform parent,
        Sprite sprite,
        float size,
        Colour colour,
        bool glows = false,
        int order = OverlayOrder
    ) =>
        Node("Picture", parent)
            .As(
                new SpriteRenderer
                {
                    Sprite = sprite,
                    Size = new(size),
                    Colour = colour,
                    SharedMaterial = glows ? Light : null,
                    SortingLayer = Layers.Background,
                    SortingOrder = order,
                }
            );

    /// <summary>One of the card-shaped pictures, at the size of a card.</summary>
    public SpriteRenderer CardShape(Transform parent, Sprite shape, Colour colour, bool glows = true) =>
        Picture(parent, shape, 1, colour, glows).Also(picture => picture.Size = shape.Size * CardUnitsPerPixel);

    /// <summary>Washes a card with a colour and lights its edge.</summary>
    public void Flash(Transform card, float at, Colour colour, float seconds = 0.4f)
    {
        // The wash stops at 0.4 of the colour's own alpha, which leaves the card's picture
        // readable beneath it. The edge from Flare goes to full strength.
        Blink(CardShape(card, CardPictures.Silhouette, colour), at, seconds, peak: 0.4f);
        Flare(card, at, colour, seconds);
    }

    /// <summary>Lights a card's edge.</summary>
    public void Flare(Transform card, float at, Colour colour, float seconds = 0.4f)
    {
        var edge = CardShape(card, CardPictures.Outline, colour);
        Blink(edge, at, seconds);
        // The edge grows for exactly as long as Blink shows it, so it reaches 1.18 just as it has
        // faded out.
        Play(Animate.Scale.Of(edge).From(1).HoldUntil(at).To(1.18f, seconds));
    }

    public void Ripple(Transform place, float at, Colour colour, float size = 10, float seconds = 0.4f)
    {
        var ring = Picture(place, Shapes.Ring, size, colour, glows: true, UnderlayOrder);
        Blink(ring, at, seconds);
        // The size passed in is the final one: a ring of 10 starts 3.5 wide and spreads to 10.
        Play(Animate.Scale.Of(ring).From(0.35f).HoldUntil(at).To(1, seconds, Ease.OutCubic));
    }

    /// <summary>
    /// The rise is the share of the time after which fading begins: 0.8 keeps the light up for most
    /// of its life, where the default 0.2 starts it fading early.
    /// </summary>
    public void Glow(
        Transform place,
        float at,
        Colour colour,
        float size,
        float seconds,
        Sprite? shape = null,
        float rise = 0.2f
    ) => Blink(Picture(place, shape ?? Shapes.Glow, size, colour, glows: true, UnderlayOrder), at, seconds, rise: rise);

    /// <summary>A sign on a dark seal that pops up, drifts and fades: it says what happened to the card beneath.</summary>
    public void Sign(Transform place, float at, Sprite icon, Colour colour, float seconds = 0.6f, float drift = 0.8f)
    {
        var seal = Seal(place, icon, colour);
        Show(seal, at, seconds);
        // With at 0.24 and seconds 0.6 the seal pops up until 0.40, stands until 0.72 and is gone
        // at 0.84. Popping in and out take 0.28 s together, so seconds must be longer than that.
        // The drift runs over the whole time on a separate channel.
        Play(
            Animate
                .Scale.Of(seal)
                .From(0)
                .HoldUntil(at)
                .To(1, 0.16f, Ease.OutBack)
                .HoldUntil(at + seconds - 0.12f)
                .To(0, 0.12f, Ease.InQuad),
            Animate.Y.Of(seal).From(0).HoldUntil(at).To(drift, seconds)
        );
    }

    /// <summary>
    /// Only builds the seal: it is visible from the start unless the caller times it, as Sign does.
    /// A null icon leaves the disc and ring blank. The icon takes 0.62 of the size so that it stays
    /// inside the ring.
    /// </summary>
    public Transform Seal(Transform place, Sprite? icon, Colour colour, float size = 3)
    {
        // One step above OverlayOrder, so a sign is not lost under the flashes and bolts that play
        // on the same card.
        var seal = Node("Seal", place).InStratum(OverlayOrder + 1);
        Picture(seal, Shapes.Glow, size * 2, colour.WithAlpha(0.7f), glows: true, order: 0);
        Picture(seal, Shapes.Circle, size, Palette.Deep.WithAlpha(0.92f), order: 0);
        Picture(seal, Shapes.ThickRing, size, colour, order: 0);
        if (icon is not null)
            Picture(seal, icon, size * 0.62f, colour.Lighter(0.45f), order: 0);
        return seal;
    }

    /// <summary>
    /// Speeds spread from 0.4 of the given speed up to all of it, so the default 14 throws sparks
    /// at 5.6 to 14, and the drag then slows them.
    /// </summary>
    public void Sparks(Transform place, float at, Colour colour, int count = 16, float speed = 14)
    {
        var sparks = Particles(place, colour);
        (sparks.Bursts, sparks.StartSpeed, sparks.Drag) = ([new(count)], (speed * 0.4f, speed), 5);
        // Shown for the longest lifetime a particle can have, 0.45 s, so the system is not
        // switched off while sparks are still alive.
        Show(sparks, at, sparks.StartLifetime.Max);
    }

    /// <summary>Scraps of a card, thrown outwards.</summary>
    public void Shards(Transform place, float at, Colour colour)
    {
        // Starts from the common particles and drops the additive material, since scraps in a dark
        // colour such as ash would hardly show when added to the board.
        var shards = Particles(place, colour);
        (shards.Sprite, shards.SharedMaterial, shards.Spin) = (Shapes.Diamond, null, (-400, 400));
        (shards.Bursts, shards.StartSpeed, shards.Drag) = ([new(22)], (4, 12), 4);
        Show(shards, at, shards.StartLifetime.Max);
    }

    /// <summary>Specks of light that are left behind wherever the place goes.</summary>
    public ParticleSystem Trail(Transform place, Colour colour, float radius = 1.8f, float rate = 50)
    {
        // Loops without an end of its own, so the caller has to bound it with Show, as a card's
        // journey does.
        var trail = Particles(place, colour);
        (trail.Looping, trail.WorldSpace, trail.EmissionRate, trail.Shape.Radius) = (true, true, rate, radius);
        return trail;
    }

    /// <summary>A streak with a bright head that curves from one place to another.</summary>
    public void Bolt(Transform from, Transform to, float at, float seconds, Colour colour, float width = 1.1f)
    {
        var line = Node("Streak")
            .As(
                new LineRenderer
                {
                    WidthMultiplier = width,
                    SortingLayer = Layers.Background,
                    SortingOrder = OverlayOrder,
                    SharedMaterial = Bolt(colour),
                }
            );
        // The head is handed to the clip below as its followEffect. The pictures hang on a flat
        // frame inside it, so they lie on the table however the head is turned.
        var head = Node("Head").Hidden();
        var face = Flat(head);
        // Outlives the streak by 0.08 s. For a flight of 0.24 s that makes 0.32 s, of which the
        // first 80 percent, 0.256 s, is at full strength, so the head starts to fade only just
        // after it lands.
        Blink(Picture(face, Shapes.Glow, width * 3.6f, colour, glows: true), at, seconds + 0.08f, rise: 0.8f);
        Blink(
            Picture(face, Shapes.Sparkle, width * 1.8f, colour.Lighter(0.7f), glows: true),
            at,
            seconds + 0.08f,
            rise: 0.8f
        );
        // The shape is 0 at both ends and 1 halfway, so the line meets both places exactly and
        // bows by at most 1.2 between them.
        Timeline.Add(
            new LineRendererTrack { Binding = line }.With(
                new LineRendererPlayableAsset
                {
                    Start = at,
                    Duration = seconds,
                    startTransform = from,
                    endTransform = to,
                    offset = new(0, 0.3f, 0),
                    lineShape = Curve.Smooth((0, 0), (0.5f, 1), (1, 0)),
                    maxOffset = 1.2f,
                    followEffect = head.SceneObject,
                    curve = new() { Curve = Curves.Type.Sine, Direction = Curves.Direction.InOut },
                }
            )
        );
    }

    public void Show(ISceneNode node, float at, float seconds)
    {
        // Switched off while the effect is being built, because a queued effect already shows its
        // first frame and the cue would come too late to hide it.
        node.SetActive(false);
        Timeline.Add(Cue.Show(node, at, at + seconds));
    }

    /// <summary>Shows a picture that brightens at once, stays for a share of its time, and fades.</summary>
    void Blink(SpriteRenderer picture, float at, float seconds, float peak = 1, float rise = 0.2f)
    {
        // With seconds 0.4 and rise 0.2 the picture is full after 0.05 s, holds until 0.08 and
        // fades over the remaining 0.32. The peak is multiplied by the colour's alpha, so a
        // translucent colour stays translucent.
        Show(picture, at, seconds);
        Play(
            Animate
                .Alpha.Of(picture)
                .From(0)
                .HoldUntil(at)
                .To(peak * picture.Colour.A, 0.05f)
                .HoldUntil(at + seconds * rise)
                .To(0, seconds * (1 - rise), Ease.InOutSine)
        );
    }

    /// <summary>
    /// Sets the look but no emission: callers add bursts or a rate, and may replace sprite, speed
    /// or material before the system is shown.
    /// </summary>
    ParticleSystem Particles(Transform place, Colour colour) =>
        Node("Particles", place)
            .As(
                new ParticleSystem
                {
                    Sprite = Shapes.Sparkle,
                    SharedMaterial = Light,
                    SortingLayer = Layers.Background,
                    SortingOrder = OverlayOrder,
                    Shape = new() { Kind = EmitterKind.Circle, Radius = 1.2f },
                    StartLifetime = (0.25f, 0.45f),
                    StartSpeed = 0.6f,
                    StartSize = (0.4f, 0.9f),
                    ColourVariety = new(colour, colour.Lighter(0.25f)),
                    SizeOverLifetime = Dwindling,
                }
            );
}
