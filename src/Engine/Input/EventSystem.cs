namespace Games.Quillmoor.Engine.Input;

/// <summary>Reads the platform's input at the start of each frame and delivers it to the objects under the pointers.</summary>
public sealed partial class EventSystem : EngineSystem
{
    /// <summary>How long a player needs to see what has come under a pointer that clicks on.</summary>
    public const float SecondsToSee = 0.5f;

    /// <summary>How long a player pauses who means the next press too. See <see cref="FinalPress"/>.</summary>
    public const float SecondsToMean = 0.6f;

    const float SameDistance = 0.001f;

    readonly PointerInputModule standardModule = new();
    readonly List<PointerHit> hits = [];
    SceneObject? selected;

    /// <summary>Nobody reports a button that comes up while the window is out of sight.</summary>
    public EventSystem() => Application.Current.Paused.Where(paused => paused).Subscribe(_ => LetGo());

    public static EventSystem Current => Application.Current.GetSystem<EventSystem>();

    public override FramePhase Phase => FramePhase.Input;

    /// <summary>How many pixels a press must move before it is a drag.</summary>
    public int DragThreshold { get; set; } = 10;

    /// <summary>Whether a screen wants a second finger to count. A mouse is one pointer either way.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>The object that was last pressed, if it takes the selection; it gets the keyboard.</summary>
    public SceneObject? Selected
    {
        get => selected.OrNull();
        set
        {
            if (value == selected)
                return;

            (var former, selected) = (selected, value);
            HandlerSearch.Deliver<IDeselectHandler, Unit>(former, default, static (handler, _) => handler.OnDeselect());
            HandlerSearch.Deliver<ISelectHandler, Unit>(selected, default, static (handler, _) => handler.OnSelect());
        }
    }

    internal LastClick LastClick { get; } = new();
    internal List<Raycaster> Raycasters { get; } = [];
    internal List<Collider> Colliders { get; } = [];
    internal List<PointerInputModule> Modules { get; } = [];

    PointerInputModule Module => Modules.Count > 0 ? Modules[^1] : standardModule;

    /// <summary>The frontmost thing that a pointer would hit at a point of the screen.</summary>
    public PointerHit Raycast(Vector2 position) => Raycast(new PointerEvent { Position = position });

    public PointerHit Raycast(PointerEvent pointer)
    {
        hits.Clear();
        for (var i = 0; i < Raycasters.Count; i++)
            Raycasters[i].Raycast(pointer, hits);

        PointerHit front = default;
        foreach (var hit in hits)
            if (front.Raycaster is null || !IsBehind(hit, front))
                front = hit;
        return front;
    }

    /// <summary>Has what now goes by itself uncover things as if the player had clicked it away: a late click may be under way.</summary>
    public void ExpectLateClick() => LastClick.Press(LastPosition);

    protected internal override void Tick()
    {
        BeginPointerFrame();
        KeysPressed.Clear();

        // A fast mouse reports many moves a frame; only the last of each run is worth a raycast.
        InputEvent? move = null;
        while (Application.Current.Platform.TryDequeueInput(out var input))
        {
            if (
                move is { } earlier
                && (input.Kind != InputEventKind.PointerMove || input.PointerId != earlier.PointerId)
            )
                Move(earlier);

            move = input.Kind == InputEventKind.PointerMove ? input : null;
            if (move is null)
                Handle(input);
        }

        if (move is { } last)
            Move(last);
        RefreshRestingPointers();
        LastClick.Look();
    }

    static bool IsBehind(in PointerHit hit, in PointerHit other)
    {
        var order = Rank(hit).CompareTo(Rank(other));
        if (order != 0)
            return order < 0;

        return hit.Canvas is not null && hit.Canvas == other.Canvas
            ? hit.Depth < other.Depth
            : hit.Distance > other.Distance + SameDistance;
    }

    /// <summary>Follows the order of drawing, in which the outermost sorting group stands for everything in it.</summary>
    static (int Priority, int Camera, (int Layer, int Order) Outer, (int Layer, int Order) Own) Rank(in PointerHit hit)
    {
        var own = (hit.SortingLayer, hit.SortingOrder);
        var outer = own;
        for (var node = hit.Object?.Transform; node is not null; node = node.Parent)
            if (node.GetComponent<SortingGroup>() is { Enabled: true } group)
                outer = (SortingLayers.IndexOf(group.SortingLayer), group.SortingOrder);

        return (hit.Raycaster!.Priority, hit.Raycaster.EventCamera?.DrawOrder ?? int.MaxValue, outer, own);
    }

    void Handle(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputEventKind.PointerDown:
                Press(input);
                break;
            case InputEventKind.PointerUp:
                Release(input);
                break;
            case InputEventKind.PointerLeave:
                Leave(input.PointerId);
                break;
            case InputEventKind.Wheel:
                Scroll(input);
                break;
            case InputEventKind.KeyDown:
                PressKey(input);
                break;
            case InputEventKind.KeyUp:
                KeysHeld.Remove(input.Key);
                break;
            case InputEventKind.Text:
                Typist?.OnText(input.Text ?? "");
                break;
        }
    }
}
