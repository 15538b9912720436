namespace Games.Quillmoor.Engine.UI;

/// <summary>
/// Beside a button whose press cannot be taken back. That takes none until it has been in sight for half a second, wherever the
/// pointer was, and none of a quick run, be it of clicks or of Enter, unless it has been there for a good while.
/// </summary>
public sealed class FinalPress : Component
{
    const float SecondsToInsist = 3;

    readonly PointerEvent middle = new();
    (bool IsSeen, SceneObject? InMiddle) sight;
    double since;
    double lastUnusable;
    double lastPress = double.NegativeInfinity;

    /// <summary>Whether a press of that time was meant for a control. It has to hear of each, also of those that come too early.</summary>
    internal static bool Allows(SceneObject? control, double time) =>
        control?.GetComponent<FinalPress>()?.Takes(time) != false;

    protected override void OnEnabled() => (sight, since) = (default, Time.Seen);

    protected override void OnUpdate() => Look();

    /// <summary>Whoever pauses before a press means it, as does whoever insists.</summary>
    bool Takes(double time)
    {
        Look();
        var (seconds, pause) = (time - since, time - lastPress);
        lastPress = time;
        if (!sight.IsSeen || seconds < EventSystem.SecondsToSee)
            return false;

        // Who has clicked on while it could not be used has not insisted on what it does now.
        if (pause < EventSystem.SecondsToMean && time - Math.Max(since, lastUnusable) < SecondsToInsist)
            return false;

        // What it would do next, nobody has seen.
        since = time;
        return true;
    }

    /// <summary>It also comes when what has covered it goes. Something may cover its middle for good.</summary>
    void Look()
    {
        middle.Position = RectTransform.ScreenRect().Centre;
        var found = (CanvasGroup.AlphaOf(Transform) > 0, LastClick.FindControl(middle));
        if (found != sight)
            (sight, since) = (found, Time.Seen);
        if (this.GetComponent<Selectable>() is { IsUsable: false })
            lastUnusable = Time.Seen;
    }
}
