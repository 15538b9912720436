using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A part of a texture with a natural size, a pivot and, for nine-slice drawing, a border.</summary>
public sealed class Sprite(Texture texture) : IDestroyable
{
    public string Name { get; set; } = texture.Name;
    public Texture Texture { get; } = texture;

    /// <summary>The part of the texture that is shown, in texture coordinates.</summary>
    public Rect Uv { get; init; } = new(0, 0, 1, 1);

    public float PixelsPerUnit { get; init; } = 1;
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>The left, bottom, right and top edges that do not stretch, in units.</summary>
    public Vector4 Border { get; init; }

    public bool HasBorder => Border != Vector4.Zero;
    public Vector2 Size => Texture.Size * new Vector2(Uv.Width, Uv.Height) / PixelsPerUnit;

    public bool IsDestroyed
    {
        get => field || Texture.IsDestroyed;
        private set;
    }

    /// <summary>A sprite that is painted in units, with y pointing down, when it is drawn: perhaps again, and on any thread.</summary>
    public static Sprite Paint(
        float width,
        float height,
        Action<SKCanvas> paint,
        Vector4 border = default,
        float pixelsPerUnit = 1
    )
    {
        var texture = Texture.Paint(
            (int)MathF.Ceiling(width * pixelsPerUnit),
            (int)MathF.Ceiling(height * pixelsPerUnit),
            canvas =>
            {
                canvas.Scale(pixelsPerUnit);
                paint(canvas);
            },
            isRepeatable: true
        );
        return new Sprite(texture) { Border = border, PixelsPerUnit = pixelsPerUnit };
    }

    /// <summary>Ends the sprite; its texture, which others may share, lives on.</summary>
    public void Destroy() => IsDestroyed = true;
}
