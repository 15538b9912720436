namespace Games.Quillmoor.Engine.Text;

/// <summary>What the tags in force make of a character. Its size is the text's times the scale, plus the extra.</summary>
sealed record RunStyle(
    Colour? Colour = null,
    bool Bold = false,
    bool Italic = false,
    bool Underline = false,
    bool Strikethrough = false,
    bool NoBreak = false,
    float Scale = 1,
    float ExtraSize = 0,
    string? Link = null
)
{
    public static RunStyle Plain { get; } = new();
}

/// <summary>A character on its way through parsing, shaping and placing.</summary>
struct StyledCharacter(char value, RunStyle style)
{
    public const char SpriteMark = '\uFFFC';

    public readonly char Value = value;
    public readonly RunStyle Style = style;
    public InlineSprite? Sprite;
    public Font? Face;
    public bool IsRightToLeft;

    /// <summary>What is drawn in its place.</summary>
    public char? StandIn;

    /// <summary>In ems.</summary>
    public float Advance;

    /// <summary>The start of its baseline, in local units.</summary>
    public Vector2 Origin;

    public float Size;
    public int Line;
    public bool IsCut;

    public readonly bool IsSpace => char.IsWhiteSpace(Value);
    public readonly Rect Quad =>
        new(Origin.X, Origin.Y - Font.Descent * Size, Advance * Size, (Font.Ascent + Font.Descent) * Size);
}
