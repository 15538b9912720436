namespace Games.Quillmoor.Engine.Input;

/// <summary>The keys, as of this frame. Keys typed into an input field are not reported.</summary>
public static class Keyboard
{
    public static bool WasPressed(Key key) => EventSystem.Current.KeysPressed.Contains(key);
}

/// <summary>A finger on the screen, and how far it moved in this frame.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta);

/// <summary>The mouse and the fingers as of this frame, whatever they point at. Positions are pixels from the bottom left.</summary>
public static class Pointers
{
    /// <summary>Where the mouse or a finger was last seen.</summary>
    public static Vector2 Position => EventSystem.Current.LastPosition;

    /// <summary>Whether a button or a finger went down in this frame.</summary>
    public static bool WasPressed => EventSystem.Current.PressBegan;

    /// <summary>Whether the left button or a finger came up in this frame.</summary>
    public static bool WasReleased => EventSystem.Current.PressEnded;

    /// <summary>Each later frame in which the left button or a finger comes up.</summary>
    public static IObservable<Unit> Releases =>
        Observable.Defer(() =>
        {
            var subscribed = Time.Frame;
            return Streams.EveryFrame().Where(_ => WasReleased && Time.Frame > subscribed).AsUnit();
        });

    /// <summary>Whether the left button or any finger is down.</summary>
    public static bool IsPressed => EventSystem.Current.Tracked.Exists(static pointer => pointer.Main.IsPressed);

    /// <summary>The fingers that are down; the mouse is not one.</summary>
    public static int TouchCount
    {
        get
        {
            var count = 0;
            foreach (var pointer in EventSystem.Current.Tracked)
                count += pointer.IsFinger ? 1 : 0;
            return count;
        }
    }

    public static Touch GetTouch(int index)
    {
        foreach (var pointer in EventSystem.Current.Tracked)
            if (pointer.IsFinger && index-- == 0)
                return new Touch(pointer.Main.PointerId, pointer.Main.Position, pointer.FrameDelta ?? Vector2.Zero);
        throw new ArgumentOutOfRangeException(nameof(index));
    }
}
