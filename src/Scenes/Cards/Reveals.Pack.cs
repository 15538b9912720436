/*
 * Builds the opening of a card pack, in which a wrapper swells, shakes, tears along a seam and
 * drops away. Three pictures of the pack lie on one another, one whole and two cut by the same
 * shader into flap and body, and at Tears the whole one gives way to the other two. A single
 * timeline drives pieces, lights, sparks and sounds, so its time constants depend on one another:
 * swell and shake have to end before Tears. PackPlace gives the wrapper and the light behind it
 * the same centre.
 */
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Reveals
{
    const float WrapperWidth = 768;
    const float WrapperHeight = 1152;

    /// <summary>It begins where a large picture of the pack has stood, and as large.</summary>
    const float PictureScale = FullscreenCards.CardWidth / WrapperHeight;
    /// <summary>
    /// Counted from Rise, where PackPlace already puts the wrapper; the timeline runs this offset
    /// down to 0 during the swell.
    /// </summary>
    const float PictureRise = FullscreenCards.CardRise - Rise;
    const float SwellTime = 0.45f;

    /// <summary>Where the wrapper tears, as a share of its height.</summary>
    const float Seam = 0.845f;
    /// <summary>
    /// Measured from the wrapper's centre, for parts anchored there: (0.845 - 0.5) * 1152 is about
    /// 397 units up. The shader takes Seam itself, so glow, sparks and tear move together when Seam
    /// changes.
    /// </summary>
    const float SeamHeight = (Seam - 0.5f) * WrapperHeight;
    /// <summary>
    /// Tears and Falls are moments on the timeline, FlapTime and FallTime are durations. The flap
    /// is gone at 0.8 + 0.5 = 1.3 seconds, but the body already falls from 1.15 to 1.6, so the two
    /// movements overlap.
    /// </summary>
    const float Tears = 0.8f;
    const float FlapTime = 0.5f;
    const float Falls = 1.15f;
    const float FallTime = 0.45f;

    /// <summary>
    /// _Flap turns the sign of the distance to the torn line: 1 keeps what is above it, 0 what is
    /// below. Both pieces compute the same teeth from uv.x, so their edges match. The far side
    /// becomes transparent, and a thin strip along the tear shows pale fibre before the picture
    /// begins.
    /// </summary>
    static readonly ShaderEffect TornEffect = new(
        """
        uniform shader _MainTex;
        uniform float _Flap;
        uniform float _Seam;

        half4 main(float2 uv) {
            float tooth = abs(fract(uv.x * 17) - 0.5) * 0.016 + 0.007 * sin(uv.x * 23) + 0.004 * sin(uv.x * 71);
            float above = (uv.y - _Seam - tooth) * mix(-1, 1, _Flap);
            half4 paper = _MainTex.eval(uv);
            half4 fibre = half4(half3(0.96, 0.93, 0.86), 1) * paper.a;
            return mix(fibre, paper, smoothstep(0.004, 0.007, above)) * smoothstep(0, 0.0015, above);
        }
        """
    )
    {
        HidesEdges = true,
    };

    /// <summary>A wrapper whose top is torn off, and which then falls away from what it held.</summary>
    public static Template<PackOpeningViewModel> Pack { get; } =
        new(view =>
        {
            view.rarityToColourMapping = new()
            {
                Rows = Enum.GetValues<CardRarity>().Select(rarity => (rarity, Palette.Of(rarity).Lighter(0.25f))),
            };
            // Each piece is a full picture of the pack at the same size, so flap and body together
            // look like the whole one until they move.
            var (flap, body) = (Piece(view, Torn(isFlap: true)), Piece(view, Torn(isFlap: false)));
            var whole = Piece(view, material: null);
            var halo = Glow(Colour.White, 1700);
            var rays = Sunburst(Colour.White, 1700);
            var seam = Shape(Shapes.Glow, Colour.White).Size(WrapperWidth, 150).At(Anchor.Centre, y: SeamHeight);
            view.lights = [halo, rays, seam];
            // The timeline only drives its opacity, and nothing here shows it again; that is left
            // to the holder of view.backlight.
            var lightBehind = view.backlight = PackPlace(Glory(rays, halo)).Opacity(0).Hidden();
            var lightInside = Box(seam).Opacity(0);
            // The light inside stands between body and flap, so that it seems to come out of the
            // opening.
            var wrapper = Box(body, lightInside, flap, whole);
            var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.5f)).At(Anchor.Centre, y: SeamHeight).Hidden();

            view.timeline = PackPlace(Box(wrapper, sparks))
                .As(
                    new TimelinePlayer([
                        Animate
                            .Scale.Of(wrapper)
                            .From(PictureScale)
                            .To(1, SwellTime, Ease.InOutBack)
                            .HoldUntil(Tears)
                            .To(1.06f, 0.1f),
                        Animate.Y.Of(wrapper).From(PictureRise).To(0, SwellTime, Ease.InOutQuad).Relative(),
                        Shake(wrapper),
                        Animate
                            .Alpha.Of(lightBehind)
                            .From(0.35f)
                            .To(0.5f, 0.7f)
                            .To(1, 0.15f)
                            .HoldUntil(Falls)
                            .To(0, FallTime),
                        Animate.Alpha.Of(lightInside).From(0).HoldUntil(0.35f).To(1, 0.4f).HoldUntil(Falls).To(0, 0.2f),
                        Cue.Show(whole, 0, Tears),
                        Cue.Show(flap, Tears, Tears + FlapTime),
                        Cue.Show(body, Tears, Falls + FallTime),
                        Animate.X.Of(flap).From(0).HoldUntil(Tears).To(-150, FlapTime, Ease.OutQuad).Relative(),
                        Animate.Y.Of(flap).From(0).HoldUntil(Tears).To(420, FlapTime, Ease.OutQuad).Relative(),
                        Animate.Angles.Of(flap).From(Vector3.Zero).HoldUntil(Tears).To(new(0, 0, -30), FlapTime),
                        Animate.Alpha.Of(flap).From(1).HoldUntil(Tears + FlapTime / 2).To(0, FlapTime / 2),
                        Animate.Y.Of(body).From(0).HoldUntil(Falls).To(-1800, FallTime, Ease.InQuad).Relative(),
                        Cue.Show(sparks, Tears, Tears + 1.4),
                        Cue.Sound(0.1, Sounds.CardMove),
                        Cue.Sound(Tears - 0.1, Sounds.PackOpen),
                        new FinishBlockingMarker { Time = Falls },
                    ])
                );
            return Box(lightBehind, view.timeline).Ghost();
        });

    /// <summary>Puts a part where the pack is opened.</summary>
    public static SceneObject PackPlace(SceneObject part) =>
        part.Size(WrapperWidth, WrapperHeight).At(Anchor.Centre, y: Rise);

    /// <summary>
    /// The swings alternate and grow, 0.6, -1.2, 1.8 and -2.4 degrees. From SwellTime they take 4 *
    /// 0.07 + 0.05 seconds and end at 0.78, just before the wrapper tears at 0.8; more or slower
    /// swings would run into the tear.
    /// </summary>
    static Channel Shake(SceneObject wrapper)
    {
        var angles = Animate.Angles.Of(wrapper).From(Vector3.Zero).HoldUntil(SwellTime);
        for (var swing = 1; swing <= 4; swing++)
            angles = angles.To(new(0, 0, swing % 2 == 0 ? -swing * 0.6f : swing * 0.6f), 0.07f);
        return angles.To(Vector3.Zero, 0.05f);
    }

    /// <summary>
    /// Makes a new material for each call, since flap and body need different values of _Flap at
    /// the same time.
    /// </summary>
    static Material Torn(bool isFlap) => new Material(TornEffect).With("_Flap", isFlap ? 1 : 0).With("_Seam", Seam);

    static SceneObject Piece(PackOpeningViewModel view, Material? material)
    {
        // No picture is set here. The piece is entered in view.pieces instead, through which the
        // view can reach all of them.
        var picture = Photo();
        picture.Material = material;
        view.pieces.Add(picture.As<DownloadedTexture>());
        return Box(picture);
    }
}
