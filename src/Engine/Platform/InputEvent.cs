namespace Games.Quillmoor.Engine.Platform;

public enum InputEventKind
{
    PointerMove,
    PointerDown,
    PointerUp,
    PointerLeave,
    Wheel,
    KeyDown,
    KeyUp,
    Text,
}

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
}

public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Space,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    BackQuote,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
}

/// <summary>One raw event from the mouse, a finger or the keyboard.</summary>
public readonly record struct InputEvent(InputEventKind Kind)
{
    /// <summary>The pointer id of the mouse; fingers count from zero.</summary>
    public const int Mouse = -1;

    public int PointerId { get; init; } = Mouse;

    /// <summary>In pixels from the display's lower left corner.</summary>
    public Vector2 Position { get; init; }
    public PointerButton Button { get; init; }

    /// <summary>In notches; positive y is away from the player.</summary>
    public Vector2 Wheel { get; init; }
    public Key Key { get; init; }
    public KeyModifiers Modifiers { get; init; }
    public string? Text { get; init; }
}
