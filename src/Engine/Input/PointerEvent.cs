namespace Games.Quillmoor.Engine.Input;

/// <summary>The state of one pointer button. The same object is reused for every event, and handlers may change it.</summary>
public sealed class PointerEvent
{
    public int PointerId { get; init; } = InputEvent.Mouse;
    public PointerButton Button { get; init; }

    /// <summary>In screen pixels from the bottom left.</summary>
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }
    public Vector2 Delta { get; set; }

    /// <summary>In wheel notches; y is positive away from the player.</summary>
    public Vector2 ScrollDelta { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public PointerHit Hit { get; set; }
    public PointerHit PressHit { get; set; }

    /// <summary>The object that took the press, and will hear of the release.</summary>
    public SceneObject? PressedObject { get; set; }

    /// <summary>The object that hears the drag. Clearing it stops the press from dragging anything.</summary>
    public SceneObject? DragObject { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>The screen has changed its size since the last drag event, so what was held is no longer under the pointer.</summary>
    public bool HasLostGrip { get; set; }
    public bool EligibleForClick { get; set; }
    public bool UseDragThreshold { get; set; } = true;

    /// <summary>The object under the pointer, unless it has been destroyed since.</summary>
    public SceneObject? HitObject => Hit.Object.Exists() ? Hit.Object : null;
    public Camera? PressCamera => PressHit.Raycaster?.EventCamera;

    internal bool IsPressed { get; set; }
    internal SceneObject? ClickObject { get; set; }
    internal double PressTime { get; set; }
}

/// <summary>Something found under a pointer, with what is needed to tell which of several is in front.</summary>
public readonly record struct PointerHit(SceneObject? Object, Raycaster? Raycaster)
{
    public Vector3 WorldPosition { get; init; }
    public Vector3 WorldNormal { get; init; }
    public float Distance { get; init; }
    public int SortingLayer { get; init; }
    public int SortingOrder { get; init; }

    /// <summary>The canvas that sorts the graphic that was hit.</summary>
    public Canvas? Canvas { get; init; }

    /// <summary>The place in the drawing order of that canvas; later is in front.</summary>
    public int Depth { get; init; }
}
