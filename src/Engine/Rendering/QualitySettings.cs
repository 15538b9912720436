namespace Games.Quillmoor.Engine.Rendering;

/// <summary>How much effort goes into drawing.</summary>
public sealed class QualitySettings
{
    /// <summary>The quality levels, from the cheapest.</summary>
    public static IReadOnlyList<string> Names { get; } = ["Low", "Medium", "High"];

    /// <summary>An index into <see cref="Names"/>.</summary>
    public int Level { get; set; } = Names.Count - 1;

    /// <summary>The share of the screen's pixels, on each axis, that is drawn; the picture is stretched to fit.</summary>
    public float ResolutionScale { get; set; } = 1;
}
