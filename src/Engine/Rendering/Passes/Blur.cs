using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>How far a blur spreads: each iteration, up to the greatest depth, doubles the radius.</summary>
public sealed class BlurConfig
{
    public float Radius { get; set; } = 4;
    public int Iterations { get; set; } = 4;
    public int MaxDepth { get; set; } = 6;

    /// <summary>The whole spread, in pixels of a picture whose shorter side is 1080.</summary>
    public float Strength
    {
        get => Radius * Doubling;
        set => Radius = value / Doubling;
    }

    int Doubling => 1 << Math.Clamp(Iterations, 0, MaxDepth);
}

/// <summary>Shrinks a picture into a texture and blurs it there.</summary>
public sealed class Blur
{
    const float ReferenceSide = 1080;
    const float SpreadInSigmas = 3;

    public BlurConfig Config { get; set; } = new();

    internal void Apply(SKImage source, RenderTexture destination)
    {
        var sigma = Config.Strength / SpreadInSigmas * Math.Min(destination.Width, destination.Height) / ReferenceSide;
        var area = SKRect.Create(destination.Width, destination.Height);
        using var filter = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp, null, area);
        using var paint = new SKPaint { ImageFilter = filter };
        destination.BeginDrawing().Canvas.DrawImage(source, area, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
