namespace Games.Quillmoor.Engine.Input;

/// <summary>The mouse or one finger: its buttons, and the objects that it is over.</summary>
sealed class TrackedPointer(int id)
{
    List<SceneObject> hovered = [];
    List<SceneObject> previous = [];

    public PointerEvent[] Buttons { get; } =
    [.. Enum.GetValues<PointerButton>().Select(button => new PointerEvent { PointerId = id, Button = button })];

    public PointerEvent Main => Buttons[0];

    public bool IsFinger => id != InputEvent.Mouse;

    /// <summary>The movement so far in this frame; none until the pointer has been looked at.</summary>
    public Vector2? FrameDelta { get; set; }

    public void MoveTo(Vector2 position, EventSystem events)
    {
        var delta = position - Main.Position;
        FrameDelta = FrameDelta.GetValueOrDefault() + delta;
        Main.Position = position;
        var hit = events.Raycast(Main);
        foreach (var button in Buttons)
        {
            button.Position = position;
            button.Delta = delta;
            button.Hit = hit;
        }

        Hover(Main.HitObject);
    }

    /// <summary>Tells the objects left, innermost first, and then the objects entered.</summary>
    public void Hover(SceneObject? target)
    {
        (previous, hovered) = (hovered, previous);
        hovered.Clear();
        for (var node = target?.Transform; node is not null; node = node.Parent)
            hovered.Add(node.SceneObject);

        foreach (var left in previous)
            if (!hovered.Contains(left))
                PointerMessages.Exit.Send(left, Main);

        foreach (var entered in hovered)
            if (!previous.Contains(entered))
                PointerMessages.Enter.Send(entered, Main);
    }
}
