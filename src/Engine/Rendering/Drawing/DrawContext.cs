using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>What a drawable paints with. Shapes are given in the local space set by <see cref="SetTransform"/>, y up.</summary>
public sealed partial class DrawContext : IDisposable
{
    /// <summary>Points with a smaller w are at or behind the camera.</summary>
    internal const float NearestW = 0.01f;

    const int MostTints = 1024;

    readonly SKPaint paint = new();
    readonly SKRoundRect roundedClip = new();
    readonly Dictionary<uint, SKColorFilter> tints = [];
    Matrix4x4 localToWorld;
    Matrix4x4 localToPixels;
    SKMatrix plane;
    Ink ink;

    internal DrawContext() { }

    /// <summary>The camera being drawn; none in the overlay pass, where world units are screen pixels.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Multiplies the alpha of everything drawn.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>Whether the local XY plane is seen from its front, with x to the right of y.</summary>
    public bool FacesCamera => ShowsUpright(plane) != IsMirrored;

    internal SKSurface Surface { get; private set; } = null!;
    internal SKCanvas Canvas { get; private set; } = null!;
    internal SKRectI Viewport { get; private set; }
    internal Matrix4x4 WorldToPixels { get; private set; }

    /// <summary>Set while the window is drawn, and told of every call.</summary>
    internal StillLayer? Still { get; set; }

    /// <summary>Replaces every renderer's material while a pass draws them again.</summary>
    internal Material? OverrideMaterial { get; set; }

    /// <summary>Whether the local plane recedes, so that its scale on screen varies.</summary>
    internal bool HasPerspective => plane.Persp0 != 0 || plane.Persp1 != 0;

    /// <summary>Screen pixels to a local unit, at the local origin.</summary>
    internal float PixelScale =>
        MathF.Max(float.Hypot(plane.ScaleX, plane.SkewY), float.Hypot(plane.SkewX, plane.ScaleY))
        / MathF.Abs(plane.Persp2);

    bool IsMirrored => localToWorld.GetDeterminant() < 0;

    public void SetTransform(in Matrix4x4 localToWorld)
    {
        this.localToWorld = localToWorld;
        localToPixels = localToWorld * WorldToPixels;
        plane = Flatten(localToPixels);
        Canvas.SetMatrix(in plane);
    }

    /// <summary>False when a local rectangle is certainly outside the screen or the clip.</summary>
    public bool IsVisible(Rect rect) => !Canvas.QuickReject(Flip(rect));

    /// <summary>Cuts what follows to a local rectangle, until <see cref="PopClip"/>.</summary>
    public void PushClip(Rect rect, float cornerRadius = 0)
    {
        Still?.Mix(HashCode.Combine(plane, rect, cornerRadius));
        Canvas.Save();
        if (cornerRadius <= 0)
        {
            Canvas.ClipRect(Flip(rect));
            return;
        }

        roundedClip.SetRect(Flip(rect), cornerRadius, cornerRadius);
        Canvas.ClipRoundRect(roundedClip, antialias: true);
    }

    public void PopClip()
    {
        Still?.Mix(0);
        Canvas.Restore();
        Canvas.SetMatrix(in plane);
    }

    public void Dispose()
    {
        paint.Dispose();
        roundedClip.Dispose();
        ForgetTints();
    }

    /// <summary>Sends what is meant for a surface to another canvas; with none, back to the surface's own.</summary>
    internal void Divert(SKSurface surface, SKCanvas? canvas) =>
        (Surface, Canvas) = (surface, canvas ?? surface.Canvas);

    internal void Begin(SKSurface surface, SKRectI viewport, Camera? camera, float resolutionScale = 1)
    {
        if (Surface != surface)
            (Surface, Canvas) = (surface, surface.Canvas);
        (Viewport, Camera, Opacity) = (viewport, camera, 1);

        var toUnitSquare = camera is null
            ? Matrix4x4.CreateScale(resolutionScale / viewport.Width, resolutionScale / viewport.Height, 1)
            : camera.WorldToViewport;
        WorldToPixels =
            toUnitSquare
            * Matrix4x4.CreateScale(viewport.Width, -viewport.Height, 1)
            * Matrix4x4.CreateTranslation(viewport.Left, viewport.Bottom, 0);
        SetTransform(Matrix4x4.Identity);
    }

    /// <summary>Whether a call in the local plane has to be made. Its signature covers all else that affects its pixels.</summary>
    internal bool Needs(int signature) => Still?.Needs(HashCode.Combine(plane, Opacity, signature)) ?? true;

    /// <summary>The same for a step that works on what has been drawn, and so can never be kept.</summary>
    internal bool NeedsAfresh() => Needs(Random.Shared.Next());

    internal void Clear(Colour colour)
    {
        if (Still?.Needs(colour.GetHashCode()) ?? true)
            Canvas.Clear(colour.ToSkia());
    }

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

    /// <summary>Chooses the ink for a look; false when nothing would show.</summary>
    bool Prepare(in Look look, bool asImage, bool smoothEdges, Vector2? shownSize = null)
    {
        var tint = look.Tint;
        var colour = tint.WithAlpha(tint.A * Opacity).ToSkia();
        if (colour.Alpha == 0 || look.IsDestroyed)
            return false;

        var shader = asImage ? null : look.ShaderFor(shownSize);
        ink = new Ink(shader, colour, asImage || shader is not null, look.Blend, smoothEdges);
        return true;
    }

    /// <summary>Puts the ink on the paint; false when the shape with this signature need not be drawn.</summary>
    bool Dip(int shape)
    {
        if (Still?.Needs(HashCode.Combine(ink, shape)) == false)
            return false;

        paint.Shader = ink.Shader;
        paint.Color = ink.Colour;
        paint.ColorFilter = ink.IsTint ? TintFilter(ink.Colour) : null;
        paint.BlendMode = ink.Blend;
        paint.IsAntialias = ink.SmoothEdges;
        return true;
    }

    SKColorFilter? TintFilter(SKColor colour)
    {
        var opaque = colour.WithAlpha(255);
        if (opaque == SKColors.White)
            return null;
        if (tints.TryGetValue((uint)opaque, out var filter))
            return filter;

        if (tints.Count == MostTints)
            ForgetTints();
        return tints[(uint)opaque] = SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
    }

    void ForgetTints()
    {
        foreach (var filter in tints.Values)
            filter.Dispose();
        tints.Clear();
    }

    readonly record struct Ink(SKShader? Shader, SKColor Colour, bool IsTint, SKBlendMode Blend, bool SmoothEdges);
}
