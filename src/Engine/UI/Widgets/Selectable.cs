namespace Games.Quillmoor.Engine.UI;

/// <summary>What a control should look like.</summary>
public enum ControlState
{
    Normal,
    Hovered,
    Pressed,
    Disabled,
}

/// <summary>The base of the controls: follows the pointer, takes the selection when pressed, and can be switched off.</summary>
public class Selectable
    : Component,
        IPointerDownHandler,
        IPointerUpHandler,
        IPointerEnterHandler,
        IPointerExitHandler,
        ISelectHandler,
        IDeselectHandler,
        ICanvasGroupListener
{
    readonly ReactiveProperty<ControlState> state = new(ControlState.Normal);
    readonly Subject<PointerEvent> pressed = new();
    readonly Subject<PointerEvent> released = new();
    readonly Subject<PointerEvent> exited = new();
    readonly Subject<Unit> deselected = new();
    bool isHovered;
    bool isPressed;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            RefreshState();
        }
    } = true;

    /// <summary>The graphic that stands for the control, for code that recolours it.</summary>
    public Graphic? TargetGraphic
    {
        get => field ?? this.GetComponent<Graphic>();
        set;
    }

    /// <summary>Whether it reacts now: enabled, interactable, and allowed by the canvas groups above.</summary>
    public bool IsUsable => Interactable && IsActiveAndEnabled && CanvasGroup.AllowsInteraction(this);

    /// <summary>Disabled reflects the control's own flag only, so a screen that blocks input for a moment does not flicker.</summary>
    public IReadOnlyReactiveProperty<ControlState> State => state;

    /// <summary>Every press on the control, usable or not.</summary>
    public IObservable<PointerEvent> Pressed => pressed;
    public IObservable<PointerEvent> Released => released;

    /// <summary>The pointer has left the control.</summary>
    public IObservable<PointerEvent> Exited => exited;
    public IObservable<Unit> Deselected => deselected;

    public void Select() => EventSystem.Current.Selected = SceneObject;

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (CanUse(pointer))
        {
            isPressed = true;
            Select();
            RefreshState();
        }

        pressed.OnNext(pointer);
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        isPressed &= pointer.Button != PointerButton.Left;
        RefreshState();
        released.OnNext(pointer);
    }

    public void OnPointerEnter(PointerEvent pointer) => SetHovered(true);

    public void OnPointerExit(PointerEvent pointer)
    {
        SetHovered(false);
        exited.OnNext(pointer);
    }

    public virtual void OnSelect() { }

    public virtual void OnDeselect() => deselected.OnNext(Unit.Default);

    public void OnCanvasGroupChanged() => RefreshState();

    protected bool CanUse(PointerEvent pointer) => pointer.Button == PointerButton.Left && IsUsable;

    protected override void OnDisabled()
    {
        isPressed = false;
        SetHovered(false);
    }

    void SetHovered(bool value)
    {
        isHovered = value;
        RefreshState();
    }

    void RefreshState() =>
        state.Value =
            !Interactable ? ControlState.Disabled
            : !IsUsable ? ControlState.Normal
            : isPressed ? ControlState.Pressed
            : isHovered ? ControlState.Hovered
            : ControlState.Normal;
}
