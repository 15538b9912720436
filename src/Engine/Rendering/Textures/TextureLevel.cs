using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A texture's picture at one size, with the way to sample it.</summary>
sealed class TextureLevel(SKImage image, SKMipmapMode mipmaps, TextureWrap wrap, bool ownsImage) : IDisposable
{
    SKShader? shader;
    TextureLevel? half;

    public SKImage Image => image;
    public SKSamplingOptions Sampling { get; } = new(SKFilterMode.Linear, mipmaps);

    /// <summary>Samples the picture by texture coordinates.</summary>
    public SKShader Shader =>
        shader ??= image.ToShader(
            TileMode,
            TileMode,
            Sampling,
            SKMatrix.CreateScaleTranslation(1f / Width, -1f / Height, 0, 1)
        );

    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;

    SKShaderTileMode TileMode =>
        wrap switch
        {
            TextureWrap.Repeat => SKShaderTileMode.Repeat,
            TextureWrap.Mirror => SKShaderTileMode.Mirror,
            _ => SKShaderTileMode.Clamp,
        };

    /// <summary>Whether half of a picture's size still has a pixel for each of the screen's on some axis.</summary>
    public static bool IsHalfEnough(int width, int height, Vector2 shownSize) =>
        width >= 2 * MathF.Max(shownSize.X, 1) || height >= 2 * MathF.Max(shownSize.Y, 1);

    public static SKImage Halve(SKImage image)
    {
        var format = Graphics.Format(Math.Max(1, image.Width / 2), Math.Max(1, image.Height / 2));
        using var surface = SKSurface.Create(format);
        surface.Canvas.DrawImage(image, format.Rect, new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>This level or the smallest below it that is enough.</summary>
    public TextureLevel Reduced(Vector2 shownSize) =>
        IsHalfEnough(Width, Height, shownSize)
            ? (half ??= new(Halve(image), mipmaps, wrap, ownsImage: true)).Reduced(shownSize)
            : this;

    public void Dispose()
    {
        shader?.Dispose();
        half?.Dispose();
        if (ownsImage)
            image.Dispose();
    }
}
