using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

enum DrawCallKind
{
    Clear,
    Rectangle,
    Image,
    Triangles,
    Glyphs,
    BeginLayer,
    EndLayer,
}

/// <summary>What a shape is coloured with: a plain colour, or a picture or an effect that the colour tints.</summary>
readonly record struct Ink(SKColor Colour, SKBlendMode Blend = SKBlendMode.SrcOver, bool SmoothEdges = false)
{
    public TextureLevel? Picture { get; init; }
    public BoundEffect Effect { get; init; }

    public int Signature => HashCode.Combine((uint)Colour, (int)Blend, SmoothEdges, Picture, Effect.Signature);
}

/// <summary>One entry of a <see cref="DisplayList"/>.</summary>
struct DrawCall
{
    public DrawCallKind Kind;
    public SKMatrix Matrix;
    public Ink Ink;

    /// <summary>What is filled, or holds all that is drawn, before the matrix is applied.</summary>
    public SKRect Area;

    /// <summary>What is stretched over the area: an image's pixels, or the texture coordinates of a rectangle's ink.</summary>
    public SKRect Source;

    public TextPainter? Text;

    /// <summary>The place of triangles' corners in the list's store.</summary>
    public (int First, int Count) Corners;

    /// <summary>Whether the triangles are in pixels, and may lie far apart with nothing between them.</summary>
    public bool IsScattered;

    /// <summary>Whether nothing shows any more of what was drawn before, unless the call is in a layer.</summary>
    public bool HidesAll;

    /// <summary>The index of the innermost clip.</summary>
    public int Clip;

    /// <summary>The pixels that the call may touch.</summary>
    public SKRectI Bounds;

    /// <summary>The same for calls that give the same pixels, whichever frame they are in.</summary>
    public int Signature;
}
