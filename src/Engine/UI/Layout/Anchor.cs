namespace Games.Quillmoor.Engine.UI;

/// <summary>One of the nine places in a rect, row by row from the top left.</summary>
public enum Anchor
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

/// <summary>Anchors as fractions of a rect.</summary>
public static class AnchorExtensions
{
    /// <summary>0, a half or 1, counted from the left or from the top.</summary>
    public static float Along(this Anchor anchor, Axis axis) =>
        (axis == Axis.Horizontal ? (int)anchor % 3 : (int)anchor / 3) * 0.5f;

    /// <summary>As an anchor or pivot of a rect transform, where y grows upwards.</summary>
    public static Vector2 ToPoint(this Anchor anchor) =>
        new(anchor.Along(Axis.Horizontal), 1 - anchor.Along(Axis.Vertical));
}
