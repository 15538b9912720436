namespace Games.Quillmoor.Engine.Input;

public sealed partial class EventSystem
{
    Vector2 screenSize;
    bool isResized;

    /// <summary>The mouse while it is in the window, and the fingers that are down.</summary>
    internal List<TrackedPointer> Tracked { get; } = [];
    internal Vector2 LastPosition { get; private set; }
    internal bool PressBegan { get; private set; }
    internal bool PressEnded { get; private set; }

    void BeginPointerFrame()
    {
        (isResized, screenSize) = (Screen.Size != screenSize, Screen.Size);
        PressBegan = PressEnded = false;
        foreach (var pointer in Tracked)
            pointer.FrameDelta = null;
    }

    TrackedPointer Move(InputEvent input)
    {
        if (Find(input.PointerId) is not { } pointer)
        {
            Tracked.Add(pointer = new TrackedPointer(input.PointerId));
            pointer.Main.Position = input.Position;
        }

        LastPosition = input.Position;

        // A press that slips before its release is still the same click.
        if (!pointer.Main.IsPressed)
            LastClick.Follow(input.Position);
        Track(pointer, input.Position);
        return pointer;
    }

    void Press(InputEvent input)
    {
        var button = Move(input).Buttons[(int)input.Button];

        // A release outside the window can go unreported.
        if (button.IsPressed)
            PointerInputModule.Abandon(button);

        PressBegan = true;
        PointerInputModule.Press(button);
    }

    void Release(InputEvent input)
    {
        var button = Move(input).Buttons[(int)input.Button];
        PressEnded |= input.Button == PointerButton.Left;
        if (button.IsPressed)
            PointerInputModule.Release(button);
        if (input.PointerId != InputEvent.Mouse)
            Leave(input.PointerId);
    }

    void LetGo()
    {
        foreach (
            var button in Tracked.SelectMany(pointer => pointer.Buttons).Where(button => button.IsPressed).ToList()
        )
            PointerInputModule.Abandon(button);
    }

    void Leave(int id)
    {
        if (Find(id) is not { } pointer || pointer.Buttons.Any(button => button.IsPressed))
            return;

        pointer.Hover(null);
        Tracked.Remove(pointer);
    }

    void Scroll(InputEvent input)
    {
        var pointer = Move(input).Main;
        LastClick.Forget();
        pointer.ScrollDelta = input.Wheel;
        if (PointerMessages.Scroll.Bubble(pointer.HitObject, pointer) is null)
            ScrollMiddle(pointer);
        pointer.ScrollDelta = Vector2.Zero;
    }

    /// <summary>Beside a page that stands in the middle of a wide window, the wheel is still meant for the page.</summary>
    void ScrollMiddle(PointerEvent pointer)
    {
        var (position, hit) = (pointer.Position, pointer.Hit);
        pointer.Position = position with { X = Screen.Width / 2f };
        pointer.Hit = Raycast(pointer);
        PointerMessages.Scroll.Bubble(pointer.HitObject, pointer);
        (pointer.Position, pointer.Hit) = (position, hit);
    }

    /// <summary>Things move under a pointer that stands still.</summary>
    void RefreshRestingPointers()
    {
        foreach (var pointer in Tracked)
            if (pointer.FrameDelta is null)
                Track(pointer, pointer.Main.Position);
    }

    void Track(TrackedPointer pointer, Vector2 position)
    {
        pointer.MoveTo(position, this);
        foreach (var button in pointer.Buttons)
            if (button.IsPressed && isResized)
                LoseGrip(button);
            else if (button.IsPressed)
                Module.ProcessDrag(button);
    }

    /// <summary>A resize moves the pointer across the screen, but not by the player's hand. The drag goes on once all is in place.</summary>
    static void LoseGrip(PointerEvent pointer)
    {
        pointer.PressPosition = pointer.Position;
        pointer.HasLostGrip = pointer.IsDragging;
    }

    TrackedPointer? Find(int id)
    {
        foreach (var pointer in Tracked)
            if (pointer.Main.PointerId == id)
                return pointer;
        return null;
    }
}
