namespace Games.Quillmoor.Engine.Input;

/// <summary>Hears the pointer come onto its object or a descendant, also during a drag.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent pointer);
}

/// <summary>Hears the pointer leave its object and all descendants.</summary>
public interface IPointerExitHandler
{
    void OnPointerExit(PointerEvent pointer);
}

/// <summary>Hears a press.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Hears the end of a press that it took, wherever the pointer is by then.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Hears a press that ends on the object where it began.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>Hears a press that may turn into a drag of its object.</summary>
public interface IPotentialDragHandler
{
    void OnPotentialDrag(PointerEvent pointer);
}

/// <summary>Hears a press move past the drag threshold. Its object needs an <see cref="IDragHandler"/> too.</summary>
public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Hears every move of a drag.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent pointer);
}

/// <summary>Hears the end of a drag, after the drop.</summary>
public interface IEndDragHandler
{
    void OnEndDrag(PointerEvent pointer);
}

/// <summary>Hears a drag end over its object.</summary>
public interface IDropHandler
{
    void OnDrop(PointerEvent pointer);
}

/// <summary>Hears the wheel.</summary>
public interface IScrollHandler
{
    void OnScroll(PointerEvent pointer);
}

/// <summary>Hears its object become the selection.</summary>
public interface ISelectHandler
{
    void OnSelect();
}

/// <summary>Hears its object stop being the selection.</summary>
public interface IDeselectHandler
{
    void OnDeselect();
}

/// <summary>Hears the confirm key while its object is the selection.</summary>
public interface ISubmitHandler
{
    void OnSubmit();
}

/// <summary>Takes the keyboard while its object is the selection.</summary>
public interface IKeyboardHandler
{
    bool WantsKeyboard { get; }

    /// <summary>False lets the game have the key as well.</summary>
    bool OnKey(Key key, KeyModifiers modifiers);

    void OnText(string text);
}
