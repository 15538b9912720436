using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A texture's picture at one size, with the way to sample it.</summary>
sealed class TextureLevel(SKImage image, SKMipmapMode mipmaps, TextureWrap wrap, bool ownsImage) : IDisposable
{
    /// <summary>An edge so faint that nobody could see its steps.</summary>
    const float ClearAlpha = 0.04f;

    SKShader? clamped;
    SKShader? wrapped;
    TextureLevel? half;

    public SKImage Image => image;
    public SKSamplingOptions Sampling { get; } = new(SKFilterMode.Linear, mipmaps);

    /// <summary>Samples the picture by texture coordinates.</summary>
    public SKShader Shader =>
        wrap == TextureWrap.Clamp
            ? ClampedShader
            : wrapped ??= MakeShader(wrap == TextureWrap.Repeat ? SKShaderTileMode.Repeat : SKShaderTileMode.Mirror);

    /// <summary>The same for coordinates that lie within the picture, whose edges must not take in the opposite ones.</summary>
    public SKShader ClampedShader => clamped ??= MakeShader(SKShaderTileMode.Clamp);

    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;
    public bool IsOnDevice { get; } = image.IsTextureBacked;

    /// <summary>Whether the picture fades out before its edges, which then need no smoothing.</summary>
    public bool HasClearRim { get; init; } = IsClearAtRim(image);

    /// <summary>Whether half of a picture's size still has a pixel for each of the screen's on some axis.</summary>
    public static bool IsHalfEnough(int width, int height, Vector2 shownSize) =>
        width >= 2 * MathF.Max(shownSize.X, 1) || height >= 2 * MathF.Max(shownSize.Y, 1);

    /// <summary>False for a picture on the device, whose pixels are out of reach.</summary>
    public static bool IsClearAtRim(SKImage image)
    {
        using var pixels = image.PeekPixels();
        if (pixels is null)
            return false;

        var (right, bottom) = (pixels.Width - 1, pixels.Height - 1);
        return Enumerable.Range(0, pixels.Width).All(x => IsClear(x, 0) && IsClear(x, bottom))
            && Enumerable.Range(0, pixels.Height).All(y => IsClear(0, y) && IsClear(right, y));

        bool IsClear(int x, int y) => pixels.GetPixelAlpha(x, y) < ClearAlpha;
    }

    public static SKImage Halve(SKImage image) =>
        Resize(image, new(Math.Max(1, image.Width / 2), Math.Max(1, image.Height / 2)));

    public static SKImage Resize(SKImage image, SKSizeI size)
    {
        var format = Graphics.Format(size.Width, size.Height);
        using var surface = SKSurface.Create(format);
        surface.Canvas.DrawImage(image, format.Rect, new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>The texture coordinates of some pixels, corner for corner, and so with the top above the bottom.</summary>
    public SKRect UvOf(SKRect pixels) =>
        new(pixels.Left / Width, 1 - pixels.Top / Height, pixels.Right / Width, 1 - pixels.Bottom / Height);

    /// <summary>This level or the smallest below it that is enough.</summary>
    public TextureLevel Reduced(Vector2 shownSize) =>
        IsHalfEnough(Width, Height, shownSize)
            ? (half ??= new(Halve(image), mipmaps, wrap, ownsImage: true)).Reduced(shownSize)
            : this;

    public void Dispose()
    {
        clamped?.Dispose();
        wrapped?.Dispose();
        half?.Dispose();
        if (ownsImage)
            image.Dispose();
    }

    SKShader MakeShader(SKShaderTileMode tiling) =>
        image.ToShader(tiling, tiling, Sampling, SKMatrix.CreateScaleTranslation(1f / Width, -1f / Height, 0, 1));
}
