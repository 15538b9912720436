/*
 * Copies a colour with another alpha, which is not clamped.
 */
namespace Games.Quillmoor.Engine.Mathematics;

/// <summary>Variations of a colour.</summary>
public static class ColorUtils
{
    public static Colour WithAlpha(this Colour colour, float alpha) => colour with { A = alpha };
}
