/*
 * Draws the living particles, which are the first ParticleCount elements of the array, as one
 * batch of pixel triangles. For each particle Draw works out a centre and two edge vectors in
 * world space from its age, size and rotation or path. AddQuad projects the four corners and adds
 * two triangles, and the whole batch is then drawn with a single look.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class ParticleSystem
{
    /// <summary>
    /// The radius of 31 about the centre of a 64 pixel square lets the glow reach zero just inside
    /// the edges, so no square outline shows.
    /// </summary>
    static readonly Sprite SoftDot = Sprite.Paint(
        64,
        64,
        canvas =>
        {
            using var glow = SKShader.CreateRadialGradient(
                new SKPoint(32, 32),
                31,
                [SKColors.White, SKColors.White.WithAlpha(110), SKColors.White.WithAlpha(0)],
                [0.1f, 0.4f, 1],
                SKShaderTileMode.Clamp
            );
            using var paint = new SKPaint { Shader = glow };
            canvas.DrawPaint(paint);
        }
    );

    /// <summary>
    /// These serve both as positions in the quad and as shares of the sprite's rectangle. AddQuad's
    /// triangles rely on their going round in order.
    /// </summary>
    static readonly Vector2[] Corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    readonly TriangleBatch batch = new();

    /// <summary>The picture of a particle; without one, the material's main texture or a soft dot.</summary>
    public Sprite? Sprite { get; set; }

    public Curve? SizeOverLifetime { get; set; }
    public Gradient? ColourOverLifetime { get; set; }

    /// <summary>Above zero, a particle points along its path and is longer by this many seconds of travel.</summary>
    public float Stretch { get; set; }

    /// <summary>An axis above one half mirrors the picture along it.</summary>
    public Vector3 Flip { get; set; }

    /// <summary>Whether particles lie in the local XY plane rather than face the camera.</summary>
    public bool AlignToObject { get; set; }

    /// <summary>
    /// Left empty because IsSeenBy decides without bounds.
    /// </summary>
    protected override Bounds LocalBounds => default;

    public override bool IsSeenBy(Camera? camera) =>
        !DrawnByCanvas && ParticleCount > 0 && camera is not null && camera.Sees(SceneObject.Layer);

    public override void Draw(DrawContext context)
    {
        if (context.Camera is not { } camera)
            return;

        var look = LookIn(context, Colour.White);
        var sprite = Sprite ?? (look.MainTexture is null ? SoftDot : null);
        // Particles in world space were already transformed at birth, so the object's matrix must
        // not be applied again.
        var toWorld = WorldSpace ? Matrix4x4.Identity : Transform.LocalToWorld;
        var facing = Matrix4x4.CreateFromQuaternion((AlignToObject ? Transform : camera.Transform).Rotation);
        var (right, up, scale) = (facing.X.AsVector3(), facing.Y.AsVector3(), WorldScale);

        // Asks for room by the array's length rather than the living count, so the figure changes
        // only when Emit enlarges the array.
        batch.Clear(particles.Length * 6);
        foreach (ref var particle in particles.AsSpan(0, ParticleCount))
        {
            var age = particle.Age / particle.Lifetime;
            var size = new Vector2(particle.Size * scale * (SizeOverLifetime?.Evaluate(age) ?? 1));
            // A positive angle below turns from right towards up, so the minus makes positive
            // rotations clockwise.
            var angle = -float.DegreesToRadians(particle.Rotation);
            if (Stretch > 0)
            {
                var velocity = Vector3.TransformNormal(particle.Velocity, toWorld);
                // Only the part of the velocity within the picture's plane counts. If that is 4
                // units a second, a Stretch of 0.5 adds 2 units of length; a particle flying
                // straight at the viewer gains none.
                var seen = new Vector2(Vector3.Dot(velocity, right), Vector3.Dot(velocity, up));
                angle = MathF.Atan2(seen.Y, seen.X);
                size.X += seen.Length() * Stretch;
            }

            var (sin, cos) = MathF.SinCos(angle);
            AddQuad(
                context,
                Vector3.Transform(particle.Position, toWorld),
                (right * cos + up * sin) * (Flip.X > 0.5f ? -size.X : size.X),
                (up * cos - right * sin) * (Flip.Y > 0.5f ? -size.Y : size.Y),
                sprite?.Uv ?? Rect.Unit,
                (particle.Colour * (ColourOverLifetime?.Evaluate(age) ?? Colour.White)).ToSkia()
            );
        }

        context.DrawInPixels(batch, look with { Texture = sprite?.Texture }, isScattered: true);
    }

    /// <summary>
    /// All four corners are projected before any is added, so a particle with a corner that cannot
    /// be projected is left out whole.
    /// </summary>
    void AddQuad(DrawContext context, Vector3 centre, Vector3 across, Vector3 along, Rect uv, SKColor colour)
    {
        Span<Vector2> pixels = stackalloc Vector2[4];
        for (var i = 0; i < 4; i++)
        {
            if (
                !context.TryProject(
                    centre + across * (Corners[i].X - 0.5f) + along * (Corners[i].Y - 0.5f),
                    out pixels[i]
                )
            )
                return;
        }

        foreach (var i in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
            batch.Add(pixels[i], new Vector2(uv.X, uv.Y) + Corners[i] * new Vector2(uv.Width, uv.Height), colour);
    }
}
