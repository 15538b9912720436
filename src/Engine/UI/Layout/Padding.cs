/*
 * Holds four edge widths and answers for one axis at a time, so that layout code can treat rows
 * and columns alike.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>Space inside the four edges of a rect.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all)
        : this(all, all, all, all) { }

    public Padding(float horizontal, float vertical)
        : this(horizontal, vertical, horizontal, vertical) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;

    public static implicit operator Padding(float all) => new(all);

    public float Total(Axis axis) => axis == Axis.Horizontal ? Horizontal : Vertical;

    /// <summary>The left or the top, where layouts start.</summary>
    public float Leading(Axis axis) => axis == Axis.Horizontal ? Left : Top;

    /// <summary>
    /// Y grows upwards, so the origin moves by the bottom edge. Padding of 10, 5, 20, 15 turns 100
    /// by 50 at (0, 0) into 70 by 30 at (10, 15).
    /// </summary>
    public Rect Shrink(Rect rect) =>
        new(rect.X + Left, rect.Y + Bottom, rect.Width - Horizontal, rect.Height - Vertical);

    public Rect Grow(Rect rect) => new(rect.X - Left, rect.Y - Bottom, rect.Width + Horizontal, rect.Height + Vertical);
}
