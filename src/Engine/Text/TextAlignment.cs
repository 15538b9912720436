namespace Games.Quillmoor.Engine.Text;

/// <summary>Where a text sits in its rectangle.</summary>
public enum TextAlignment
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

/// <summary>What becomes of text that does not fit its rectangle.</summary>
public enum TextOverflow
{
    Overflow,
    Ellipsis,
    Truncate,
}

/// <summary>A character as laid out. It is not visible when it is a space or was cut off.</summary>
public readonly record struct TextCharacter(char Character, Rect Quad, bool IsVisible, int Line);
