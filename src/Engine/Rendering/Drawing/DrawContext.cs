using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>What a drawable paints with. Shapes are given in the local space set by <see cref="SetTransform"/>, y up.</summary>
public sealed partial class DrawContext : IDisposable
{
    /// <summary>Points with a smaller w are at or behind the camera.</summary>
    internal const float NearestW = 0.01f;

    Matrix4x4 localToWorld;
    Matrix4x4 localToPixels;
    SKMatrix plane;

    internal DrawContext() { }

    /// <summary>The camera being drawn; none in the overlay pass, where world units are screen pixels.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Multiplies the alpha of everything drawn.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>Whether the local XY plane is seen from its front, with x to the right of y.</summary>
    public bool FacesCamera => ShowsUpright(plane) != IsMirrored;

    internal DisplayList List { get; } = new();
    internal SKSurface Surface { get; private set; } = null!;
    internal SKCanvas Canvas { get; private set; } = null!;
    internal SKRectI Viewport => List.Area;
    internal Matrix4x4 WorldToPixels { get; private set; }

    /// <summary>Whether some calls have reached the canvas since it was opened, and so are no longer in the list.</summary>
    internal bool HasFlushed { get; private set; }

    /// <summary>Whether to wait for pictures that are being made again, as a still must, where a frame shows them soft.</summary>
    internal bool IsExact { get; set; }

    /// <summary>Replaces every renderer's material while a pass draws them again.</summary>
    internal Material? OverrideMaterial { get; set; }

    /// <summary>Whether the local plane recedes, so that its scale on screen varies.</summary>
    internal bool HasPerspective => plane.Persp0 != 0 || plane.Persp1 != 0;

    /// <summary>How the local plane is scaled and turned on screen, wherever it is.</summary>
    internal Vector4 PlaneShape => new(plane.ScaleX, plane.SkewX, plane.SkewY, plane.ScaleY);

    /// <summary>Screen pixels to a local unit, at the local origin.</summary>
    internal float PixelScale
    {
        get
        {
            var unit = ShownSize(Rect.Centred(Vector2.Zero, Vector2.One), Rect.Unit, plane);
            return MathF.Max(unit.X, unit.Y);
        }
    }

    bool IsMirrored => localToWorld.GetDeterminant() < 0;

    public void SetTransform(in Matrix4x4 localToWorld)
    {
        this.localToWorld = localToWorld;
        localToPixels = localToWorld * WorldToPixels;
        plane = Flatten(localToPixels);
    }

    /// <summary>False when a local rectangle is certainly outside the screen or the clip.</summary>
    public bool IsVisible(Rect rect) => List.BoundsOf(Flip(rect), plane).Width > 0;

    /// <summary>Cuts what follows to a local rectangle, until <see cref="PopClip"/>.</summary>
    public void PushClip(Rect rect) => List.PushClip(plane, Flip(rect));

    public void PopClip() => List.PopClip();

    public void Dispose() => List.Dispose();

    /// <summary>Starts a picture in an area of a surface. Its calls go to the surface's own canvas, unless another is given.</summary>
    internal void Open(SKSurface surface, SKRectI viewport, SKCanvas? canvas = null)
    {
        (Surface, Canvas, HasFlushed) = (surface, canvas ?? surface.Canvas, false);
        List.Begin(viewport);
    }

    /// <summary>Makes every call so far: at the end of a picture, or for a step that works on what has been drawn.</summary>
    internal void Flush()
    {
        List.Play(Canvas, Viewport, ..);
        List.Forget();
        HasFlushed = true;
    }

    internal void LookThrough(Camera? camera, float resolutionScale = 1)
    {
        var viewport = Viewport;
        (Camera, Opacity) = (camera, 1);

        var toUnitSquare = camera is null
            ? Matrix4x4.CreateScale(resolutionScale / viewport.Width, resolutionScale / viewport.Height, 1)
            : camera.WorldToViewport;
        WorldToPixels =
            toUnitSquare
            * Matrix4x4.CreateScale(viewport.Width, -viewport.Height, 1)
            * Matrix4x4.CreateTranslation(viewport.Left, viewport.Bottom, 0);
        SetTransform(Matrix4x4.Identity);
    }

    /// <summary>Draws all calls from one on as a single picture.</summary>
    internal void FadeAsOne(int first, float opacity) =>
        List.Gather(first, new Ink(Colour.White.WithAlpha(opacity).ToSkia()));

    internal void Clear(Colour colour) => AddAllOver(DrawCallKind.Clear, new Ink(colour.ToSkia()));

    /// <summary>Skia's y points down: this is where local rectangles are turned over to match <see cref="Flatten"/>.</summary>
    internal static SKRect Flip(Rect rect) =>
        new SKRect(rect.X, -rect.Y - rect.Height, rect.X + rect.Width, -rect.Y).Standardized;

    /// <summary>The map from the plane z = 0, with y turned over, to pixels.</summary>
    static SKMatrix Flatten(in Matrix4x4 m)
    {
        // A plane square to the camera keeps a trace of rounding error, which would cost it Skia's fast paths.
        var scale = (MathF.Abs(m.M11) + MathF.Abs(m.M12) + MathF.Abs(m.M21) + MathF.Abs(m.M22)) * 1e-8f;
        if (m.M44 < NearestW || MathF.Abs(m.M14) > scale || MathF.Abs(m.M24) > scale)
            return new SKMatrix(m.M11, -m.M21, m.M41, m.M12, -m.M22, m.M42, m.M14, -m.M24, m.M44);

        var w = 1 / m.M44;
        var isSquare = MathF.Abs(m.M21) + MathF.Abs(m.M12) < scale * 1e3f;
        return new SKMatrix(
            m.M11 * w,
            isSquare ? 0 : -m.M21 * w,
            m.M41 * w,
            isSquare ? 0 : m.M12 * w,
            -m.M22 * w,
            m.M42 * w,
            0,
            0,
            1
        );
    }

    static bool ShowsUpright(in SKMatrix m) =>
        m.ScaleX * (m.ScaleY * m.Persp2 - m.TransY * m.Persp1)
            - m.SkewX * (m.SkewY * m.Persp2 - m.TransY * m.Persp0)
            + m.TransX * (m.SkewY * m.Persp1 - m.ScaleY * m.Persp0)
        > 0;

    void AddAllOver(DrawCallKind kind, in Ink ink = default) =>
        List.Add(
            new DrawCall
            {
                Kind = kind,
                Matrix = SKMatrix.Identity,
                Ink = ink,
                Area = Viewport,
            }
        );

    /// <summary>The colour and the blend of a look; false when nothing would show.</summary>
    bool TryTint(in Look look, bool smoothEdges, out Ink ink)
    {
        var tint = look.Tint;
        ink = new Ink(tint.WithAlpha(tint.A * Opacity).ToSkia(), look.Blend, smoothEdges);
        return ink.Colour.Alpha > 0 && !look.IsDestroyed;
    }

    /// <summary>Adds the look's effect or picture, for a shape that is coloured by texture coordinates.</summary>
    Ink Shade(in Ink ink, in Look look, Vector2? shownSize) =>
        look.Effect is { } effect
            ? ink with
            {
                Effect = List.Effects.Bind(effect, look, shownSize, IsExact),
            }
            : ink with
            {
                Picture = look.MainTexture?.LevelFor(shownSize, IsExact, ink.Colour.Alpha / 255f),
            };
}
