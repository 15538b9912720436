using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// Lights and sparks for the moments in which a card or a reward is presented, in canvas units. They belong behind the card
/// and its words, never over them.
/// </summary>
public static class Flourishes
{
    /// <summary>A burst to both sides, each time that it is activated. It spares the words above and below.</summary>
    public static ParticleSystem Sparks(Colour colour, Sprite? sprite = null, int count = 44) =>
        Emitter(
            new()
            {
                Sprite = sprite ?? Shapes.Sparkle,
                Bursts = [new(count)],
                Shape = new()
                {
                    Kind = EmitterKind.Circle,
                    Radius = 220,
                    Steepest = 50,
                },
                StartColour = colour,
                StartLifetime = (0.7f, 1.4f),
                StartSpeed = (500, 1500),
                StartSize = (36, 96),
                Spin = (-120, 120),
                Drag = 2.5f,
                SizeOverLifetime = Curve.Linear((0, 1), (0.6f, 0.8f), (1, 0)),
            }
        );

    /// <summary>Specks that drift upwards for as long as it is active, between the words above and below.</summary>
    public static ParticleSystem Motes(Colour colour, Sprite? sprite = null) =>
        Emitter(
            new()
            {
                Sprite = sprite ?? Shapes.Sparkle,
                Looping = true,
                Prewarm = true,
                EmissionRate = 8,
                Shape = new()
                {
                    Kind = EmitterKind.Box,
                    BoxSize = new(1000, 620, 0),
                    Position = new(0, 30, 0),
                },
                StartColour = colour,
                StartLifetime = (1.6f, 2.8f),
                StartSpeed = 0,
                StartSize = (24, 60),
                Gravity = new(0, 50, 0),
                SizeOverLifetime = Curve.Linear((0, 0), (0.3f, 1), (1, 0)),
            }
        );

    /// <summary>Streaks of light that are drawn in from all around, for as long as it is active.</summary>
    public static ParticleSystem Gathering() =>
        Emitter(
            new()
            {
                Looping = true,
                EmissionRate = 110,
                Shape = new()
                {
                    Kind = EmitterKind.Circle,
                    Radius = 1200,
                    Thickness = 0.5f,
                },
                StartLifetime = (0.4f, 0.7f),
                StartSpeed = (-1700, -1100),
                StartSize = (10, 26),
                Stretch = 0.08f,
                SizeOverLifetime = Curve.Linear((0, 0), (0.4f, 1), (1, 0.4f)),
            }
        );

    /// <summary>Rays in a clan's colour, and a burst of its signs at a given moment. It plays by itself.</summary>
    public static ITemplate<Component> OfClan(ClanLook clan, float burstAt) =>
        Fanfare(clan.Colour, clan.Colour.Lighter(0.3f), clan.Icon, burstAt);

    /// <summary>Rays, drifting specks, and a burst of pictures at a given moment. It plays by itself.</summary>
    public static ITemplate<Component> Fanfare(Colour light, Colour burstTint, Sprite burstSprite, float burstAt) =>
        new Template<CanvasGroup>(_ =>
        {
            var rays = Box(
                Glory(Glow(light.WithAlpha(0.55f), 1500), Sunburst(light.WithAlpha(0.6f), 1700)),
                Motes(light.Lighter(0.5f))
            );
            var burst = Sparks(burstTint, burstSprite, count: 26).Hidden();
            Timeline timeline =
            [
                Animate.Alpha.Of(rays).From(0).HoldUntil(burstAt).To(1, 0.3f),
                Animate.Scale.Of(rays).From(0.5f).HoldUntil(burstAt).To(1, 0.5f, Ease.OutCubic),
                Cue.Show(burst, burstAt, burstAt + 1.5),
                new FinishBlockingMarker { Time = burstAt + 0.3 },
            ];
            return Box(rays.Opacity(0), burst)
                .With(new TimelinePlayer(timeline) { PlayOnEnable = true, WrapMode = WrapMode.Hold });
        });

    static ParticleSystem Emitter(ParticleSystem particles) => Part(particles).Also(self => self.DrawnByCanvas = true);
}
