namespace Games.Quillmoor.Engine.UI;

/// <summary>How a canvas's units relate to pixels.</summary>
public enum CanvasScaleMode
{
    ConstantPixelSize,
    ScaleWithScreenSize,
}

/// <summary>What gives way when the screen is not the shape of the reference resolution.</summary>
public enum ScreenMatchMode
{
    MatchWidthOrHeight,

    /// <summary>The canvas is never smaller than the reference.</summary>
    Expand,

    /// <summary>The canvas is never larger than the reference.</summary>
    Shrink,
}

/// <summary>Scales the root canvas on its object with the screen.</summary>
public sealed class CanvasScaler : Component
{
    public CanvasScaleMode ScaleMode { get; set; } = CanvasScaleMode.ScaleWithScreenSize;
    public float ScaleFactor { get; set; } = 1;
    public Vector2 ReferenceResolution { get; set; } = new(1080, 1920);
    public ScreenMatchMode MatchMode { get; set; } = ScreenMatchMode.Expand;

    /// <summary>0 follows the width, 1 the height.</summary>
    public float MatchWidthOrHeight { get; set; }

    public void CopyFrom(CanvasScaler other) =>
        (ScaleMode, ScaleFactor, ReferenceResolution, MatchMode, MatchWidthOrHeight) = (
            other.ScaleMode,
            other.ScaleFactor,
            other.ReferenceResolution,
            other.MatchMode,
            other.MatchWidthOrHeight
        );

    internal float ScaleFor(Vector2 pixels)
    {
        if (ScaleMode == CanvasScaleMode.ConstantPixelSize)
            return ScaleFactor;

        var ratio = Vector2.Max(pixels, Vector2.One) / ReferenceResolution;
        return MatchMode switch
        {
            ScreenMatchMode.Expand => MathF.Min(ratio.X, ratio.Y),
            ScreenMatchMode.Shrink => MathF.Max(ratio.X, ratio.Y),
            _ => MathF.Pow(ratio.X, 1 - MatchWidthOrHeight) * MathF.Pow(ratio.Y, MatchWidthOrHeight),
        };
    }
}
