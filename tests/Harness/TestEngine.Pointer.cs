using System.Runtime.CompilerServices;
using Xunit;

namespace QuillmoorGames.Velk.Harness;

public partial class TestEngine
{
    const int DragSteps = 12;

    Vector2? lastClick;

    /// <summary>How many game seconds a gesture waits for its target to appear, be uncovered and be usable.</summary>
    public double Patience { get; set; } = 10;

    public Vector2 PointerPosition { get; private set; }

    /// <summary>Waits for the target to come within the pointer's reach, and clicks it.</summary>
    public void Click(Target target, PointerButton button = PointerButton.Left)
    {
        MovePointer(Reach(target, mustBeUsable: true));

        // Whatever may have come there since the last click takes none before it can have been seen, nor does a final button.
        if (
            (lastClick is { } last && Vector2.Distance(last, PointerPosition) < EventSystem.Current.DragThreshold)
            || EventSystem.Current.Raycast(PointerPosition).Object?.GetComponentInParent<FinalPress>() is not null
        )
            Advance(EventSystem.SecondsToMean);
        lastClick = PointerPosition;
        Press(button);
        Lift(button);
    }

    public void DoubleClick(Target target)
    {
        Click(target);
        Press();
        Lift();
    }

    public void ClickBesideDialog() => Click(Screen.Size * new Vector2(0.02f, 0.5f));

    /// <summary>Clicks on at the pointer's place, as people do, without a look at what comes there.</summary>
    public void ClickOn(
        double gap,
        Func<bool> until,
        double seconds = 30,
        [CallerArgumentExpression(nameof(until))] string what = ""
    )
    {
        for (var clicks = 0; !until(); clicks++)
        {
            if (clicks * gap > seconds)
                Assert.Fail($"Clicked on for {seconds} s without {what}{Describe()}");

            Press();
            Advance(gap / 2 - FrameTime);
            Lift();
            Advance(gap / 2 - FrameTime);
        }
    }

    public void Hover(Target target) => MovePointer(Reach(target, mustBeUsable: false));

    public void Hold(Target target, double seconds)
    {
        Hover(target);
        Press();
        Advance(seconds);
        Lift();
    }

    /// <summary>Picks one target up and lets go of it over another.</summary>
    public void Drag(Target from, Target to)
    {
        Hover(from);
        Press();
        Glide(Aim(to));

        // Targets move, or only start to take the pointer, once something is being dragged.
        Glide(Aim(to));
        Lift();
    }

    /// <summary>Drags by a distance in screen pixels, y up.</summary>
    public void DragBy(Target from, Vector2 offset)
    {
        Hover(from);
        Press();
        Glide(PointerPosition + offset);
        Lift();
    }

    /// <summary>Turns the wheel over a target; negative notches scroll down.</summary>
    public void Wheel(Target target, float notches)
    {
        Hover(target);
        Send(new InputEvent(InputEventKind.Wheel) { Position = PointerPosition, Wheel = new Vector2(0, notches) });
    }

    public void MovePointer(Vector2 position) =>
        Send(new InputEvent(InputEventKind.PointerMove) { Position = PointerPosition = position });

    /// <summary>Puts a finger down, moves it or lifts it.</summary>
    public void Touch(InputEventKind kind, int finger, Vector2 position) =>
        Send(new InputEvent(kind) { PointerId = finger, Position = position });

    /// <summary>Moves the pointer in a straight line over several frames.</summary>
    public void Glide(Vector2 position)
    {
        var start = PointerPosition;
        for (var step = 1; step <= DragSteps; step++)
            MovePointer(Vector2.Lerp(start, position, (float)step / DragSteps));
    }

    public void Press(PointerButton button = PointerButton.Left) =>
        Send(new InputEvent(InputEventKind.PointerDown) { Position = PointerPosition, Button = button });

    public void Lift(PointerButton button = PointerButton.Left) =>
        Send(new InputEvent(InputEventKind.PointerUp) { Position = PointerPosition, Button = button });

    public void PressKey(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Send(new InputEvent(InputEventKind.KeyDown) { Key = key, Modifiers = modifiers });
        Send(new InputEvent(InputEventKind.KeyUp) { Key = key, Modifiers = modifiers });
    }

    /// <summary>Types into the field that is being edited.</summary>
    public void Type(string text)
    {
        Assert.True(Platform.TextEntry, "No input field is being edited.");
        Send(new InputEvent(InputEventKind.Text) { Text = text });
    }

    /// <summary>Clicks an input field and replaces its text. The field is still being edited afterwards.</summary>
    public void Fill(Target field, string text)
    {
        Click(field);
        PressKey(Key.A, KeyModifiers.Control);
        Type(text);
    }

    /// <summary>Whether a click on the target would land on it now.</summary>
    public bool CanClick(Target target) => PointOn(target) is not null;

    /// <summary>Where a click would land on the target now, if anywhere.</summary>
    public Vector2? PointOn(Target target) =>
        target
            .Matches()
            .Select(node => Aiming.ReachablePoint(node, mustBeUsable: true))
            .FirstOrDefault(point => point is not null);

    /// <summary>Whether a label that contains this text is on the screen, covered or not.</summary>
    public bool Shows(string text) => Sight.VisibleTexts().Any(shown => shown.Contains(text));

    public void UntilShown(string text, double seconds = 30) =>
        Until(() => Shows(text), seconds, $"the text \"{text}\"");

    /// <summary>The first active object with this name.</summary>
    public SceneObject Find(string name) =>
        Sight.ActiveObjects().FirstOrDefault(found => found.Name == name)
        ?? throw new InvalidOperationException($"No active object is named \"{name}\".");

    /// <summary>Saves the screen as artifacts/screenshots/NAME.png and returns the path.</summary>
    public string Screenshot(string name)
    {
        var path = Artifacts.PathOf("screenshots", $"{name}.png");
        ScreenCapture.SavePng(path);
        return path;
    }

    /// <summary>The active hierarchy with its texts and places, for finding out why something is not where it should be.</summary>
    public string Dump() => Sight.Dump();

    void Send(InputEvent input)
    {
        Platform.Enqueue(input);
        Step();
    }

    /// <summary>A point at which the target takes the pointer in two frames running, so that it is not just flying past.</summary>
    Vector2 Reach(Target target, bool mustBeUsable)
    {
        if (target.Point is { } given)
            return given;

        Vector2? earlier = null;
        for (var frames = 0; frames * FrameTime <= Patience; frames++)
        {
            Layout.Flush();
            var matches = target.Matches();
            var point = matches
                .Select(node => Aiming.ReachablePoint(node, mustBeUsable))
                .FirstOrDefault(found => found is not null);
            if (point is not null && earlier is not null && Vector2.Distance(point.Value, earlier.Value) < 1)
                return point.Value;

            if (point is null && matches.Count > 0)
                Aiming.ScrollIntoView(matches[0]);
            earlier = point;
            StepPatiently(frames);
        }

        throw Unreachable(target);
    }

    Vector2 Aim(Target target)
    {
        if (target.Point is { } given)
            return given;

        var node = target.Matches().FirstOrDefault() ?? throw Unreachable(target);
        return Aiming.ReachablePoint(node, mustBeUsable: false)
            ?? Aiming.PointsOn(node).Cast<Vector2?>().FirstOrDefault()
            ?? throw Unreachable(target);
    }

    Exception Unreachable(Target target)
    {
        var reasons = target
            .Matches()
            .Take(3)
            .Select(Aiming.WhyUnreachable)
            .DefaultIfEmpty("no visible label or active object matches");
        var texts = string.Join(" | ", Sight.VisibleTexts().Distinct().Take(60));
        return Xunit.Sdk.FailException.ForFailure(
            $"Cannot reach {target}: {string.Join("; ", reasons)}.\nOn screen: {texts}\nSee {Screenshot("unreachable")}{Describe()}"
        );
    }
}
