/*
 * Translates SDL events into engine input events and queues them for the game to take out in order
 * of arrival. Handle passes each event to Translate, whose helpers deal with buttons, fingers and
 * keys and return null for what the engine has no use for. The fingers that are down and the
 * mouse's slip carry over from one event to the next, so events must come in the order in which
 * SDL reports them. FindMouse belongs after a move or resize of the window, and queues a pointer
 * move of its own.
 */
using SDL;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Turns SDL's mouse, finger and keyboard events into the engine's.</summary>
sealed unsafe class SdlInput(GameWindow window)
{
    readonly Queue<InputEvent> queue = new();

    /// <summary>The fingers that are down, each at the index that is its pointer id.</summary>
    readonly List<SDL_FingerID?> fingers = [];

    /// <summary>How far the window has moved under a mouse that rests. SDL learns of it only once the mouse moves.</summary>
    Vector2 slip;

    public bool TryDequeue(out InputEvent next) => queue.TryDequeue(out next);

    public void Handle(in SDL_Event next)
    {
        // A motion event brings a position that is right for the window as it now lies, so the
        // slip must be gone before Translate adds it. Button and wheel events leave it in force.
        if (next.Type == SDL_EventType.SDL_EVENT_MOUSE_MOTION)
            slip = Vector2.Zero;
        if (Translate(next) is { } input)
            queue.Enqueue(input);
    }

    /// <summary>Tells where the mouse is in a window that has changed its place or size.</summary>
    public void FindMouse()
    {
        // Without the mouse over this window there is no position in it to correct.
        if (SDL_GetMouseFocus() != window.Handle)
            return;

        Vector2 known,
            actual;
        int left,
            top;
        SDL_GetMouseState(&known.X, &known.Y);
        SDL_GetGlobalMouseState(&actual.X, &actual.Y);
        SDL_GetWindowPosition(window.Handle, &left, &top);
        // SDL's known position leaves out any earlier slip, so this replaces the old value and
        // does not add to it. With the mouse at 400 on the desktop and known at 300, a window
        // moved from 100 to 120 gives 400 - 120 - 300 = -20, and the mouse is found at 280.
        slip = actual - new Vector2(left, top) - known;
        // FromMouse reads the slip, which must therefore be set by now.
        queue.Enqueue(new(InputEventKind.PointerMove) { Position = FromMouse(known.X, known.Y) });
    }

    Vector2 FromMouse(float x, float y) => window.FromMouse(x + slip.X, y + slip.Y);

    /// <summary>
    /// A cancelled finger counts as lifted, or its place in the list would stay taken.
    /// </summary>
    InputEvent? Translate(in SDL_Event next) =>
        next.Type switch
        {
            SDL_EventType.SDL_EVENT_MOUSE_MOTION => new(InputEventKind.PointerMove)
            {
                Position = FromMouse(next.motion.x, next.motion.y),
            },
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => FromButton(InputEventKind.PointerDown, next.button),
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => FromButton(InputEventKind.PointerUp, next.button),
            SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE => new(InputEventKind.PointerLeave),
            SDL_EventType.SDL_EVENT_MOUSE_WHEEL => new(InputEventKind.Wheel)
            {
                Position = FromMouse(next.wheel.mouse_x, next.wheel.mouse_y),
                Wheel = new Vector2(next.wheel.x, next.wheel.y),
            },
            SDL_EventType.SDL_EVENT_FINGER_DOWN => FromFinger(InputEventKind.PointerDown, next.tfinger),
            SDL_EventType.SDL_EVENT_FINGER_MOTION => FromFinger(InputEventKind.PointerMove, next.tfinger),
            SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED => FromFinger(
                InputEventKind.PointerUp,
                next.tfinger
            ),
            SDL_EventType.SDL_EVENT_KEY_DOWN => FromKey(InputEventKind.KeyDown, next.key),
            SDL_EventType.SDL_EVENT_KEY_UP => FromKey(InputEventKind.KeyUp, next.key),
            SDL_EventType.SDL_EVENT_TEXT_INPUT => new(InputEventKind.Text) { Text = next.text.GetText() },
            _ => null,
        };

    InputEvent? FromButton(InputEventKind kind, in SDL_MouseButtonEvent mouse)
    {
        PointerButton? pressed = mouse.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            _ => null,
        };
        // Buttons other than these three yield no event.
        return pressed is { } button ? new(kind) { Button = button, Position = FromMouse(mouse.x, mouse.y) } : null;
    }

    InputEvent? FromFinger(InputEventKind kind, in SDL_TouchFingerEvent finger)
    {
        // A touchpad reports fingers too, but they are not on the screen.
        if (SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return null;

        if (kind == InputEventKind.PointerDown)
        {
            // A new finger takes the lowest free index, and the list grows only when none is free.
            // With fingers at 0 and 1, lifting the first and putting down another gives the new
            // one 0, while the second keeps 1.
            if (!fingers.Contains(null))
                fingers.Add(null);
            fingers[fingers.IndexOf(null)] = finger.fingerID;
        }

        var id = fingers.IndexOf(finger.fingerID);
        // A finger whose press was not recorded here has no pointer id, so its moves and its
        // release are dropped.
        if (id < 0)
            return null;

        // The index is freed only after it was looked up, so the release still carries the id of
        // its press.
        if (kind == InputEventKind.PointerUp)
            fingers[id] = null;
        return new(kind) { PointerId = id, Position = window.FromFinger(finger.x, finger.y) };
    }

    static InputEvent? FromKey(InputEventKind kind, in SDL_KeyboardEvent keyboard)
    {
        // Holding a key repeats it for editing text, but must not go back through one screen after another.
        var key = KeyOf(keyboard.key);
        if (key == Key.None || (keyboard.repeat && key is Key.Escape or Key.Enter))
            return null;

        var held = keyboard.mod;
        // Control stands for the Ctrl key and for the Command or Windows key alike.
        var modifiers =
            ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
            | ((held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 ? KeyModifiers.Control : 0)
            | ((held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0);
        return new(kind) { Key = key, Modifiers = modifiers };
    }

    /// <summary>
    /// The two ranges map by distance from their first key, so F3 is Key.F1 + 2. This needs F1 to
    /// F12 and A to Z to be consecutive in Key. A key that is not listed becomes None, which
    /// FromKey drops; typed characters arrive separately as text events.
    /// </summary>
    static Key KeyOf(SDL_Keycode code) =>
        code switch
        {
            SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_TAB => Key.Tab,
            SDL_Keycode.SDLK_SPACE => Key.Space,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_UP => Key.Up,
            SDL_Keycode.SDLK_DOWN => Key.Down,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_GRAVE => Key.BackQuote,
            >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
            >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
            _ => Key.None,
        };
}
