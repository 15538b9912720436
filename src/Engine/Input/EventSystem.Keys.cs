namespace Games.Quillmoor.Engine.Input;

public sealed partial class EventSystem
{
    internal HashSet<Key> KeysPressed { get; } = [];
    internal HashSet<Key> KeysHeld { get; } = [];

    IKeyboardHandler? Typist =>
        HandlerSearch.On<IKeyboardHandler>(Selected) is { WantsKeyboard: true } handler ? handler : null;

    void PressKey(InputEvent input)
    {
        if (Typist?.OnKey(input.Key, input.Modifiers) == true)
            return;

        // A held key repeats, which only typing wants.
        if (!KeysHeld.Add(input.Key))
            return;

        KeysPressed.Add(input.Key);
        LastClick.Press(LastPosition);
        if (input.Key == Key.Enter && IsWithinReach(Selected) && FinalPress.Allows(Selected, Time.Seen))
            HandlerSearch.Deliver<ISubmitHandler, Unit>(Selected, default, static (handler, _) => handler.OnSubmit());
    }

    /// <summary>The keyboard must not work a control that a dialog or a blocker has covered since it was selected.</summary>
    bool IsWithinReach(SceneObject? control) =>
        control?.Transform is RectTransform rect
        && Raycast(rect.ScreenRect().Centre).Object?.Transform.IsChildOf(rect) == true;
}
