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

    /// <summary>This level or a smaller one: the smallest that still has a pixel for each of the screen's on some axis.</summary>
    public TextureLevel Reduced(Vector2 shownSize) =>
        Width >= 2 * MathF.Max(shownSize.X, 1) || Height >= 2 * MathF.Max(shownSize.Y, 1)
            ? (half ??= Halve()).Reduced(shownSize)
            : this;

    public void Dispose()
    {
        shader?.Dispose();
        half?.Dispose();
        if (ownsImage)
            image.Dispose();
    }

    TextureLevel Halve()
    {
        var format = Graphics.Format(Math.Max(1, Width / 2), Math.Max(1, Height / 2));
        using var surface = SKSurface.Create(format);
        surface.Canvas.DrawImage(image, format.Rect, Sampling);
        return new(surface.Snapshot(), mipmaps, wrap, ownsImage: true);
    }
}
