/*
 * Walks the active roots of the loaded scenes and the persistent one, and reads the labels beneath
 * them. A label counts as visible when IsDrawn finds it opaque enough and IsInView finds it within
 * its masks and the screen; whether something covers it is not looked at. Dump starts from the
 * same roots but writes out active nodes whether or not they could be seen.
 */
using System.Text;

namespace QuillmoorGames.Velk.Harness;

/// <summary>What a player could read on the screen now.</summary>
public static class Sight
{
    const float FaintestAlpha = 0.05f;

    public static IEnumerable<SceneObject> ActiveObjects() =>
        Roots()
            .SelectMany(root => root.GetComponentsInChildren<Transform>())
            .Select(transform => transform.SceneObject);

    /// <summary>
    /// The layout is flushed on the call, but the filters run only as the result is enumerated, so
    /// a result kept over a frame is judged by the later state.
    /// </summary>
    public static IEnumerable<Label> VisibleLabels()
    {
        Layout.Flush();
        return Roots()
            .SelectMany(root => root.GetComponentsInChildren<Label>())
            .Where(label => IsDrawn(label) && IsInView(label));
    }

    public static IEnumerable<string> VisibleTexts() => VisibleLabels().Select(TextOf).Where(text => text.Length > 0);

    /// <summary>What stands with a caption: the figure that it explains.</summary>
    public static string TextWith(string caption) =>
        VisibleLabels()
            .Single(label => TextOf(label) == caption)
            .Transform.Parent!.GetComponentsInChildren<Label>()
            .Select(TextOf)
            .Single(text => text != caption);

    public static string TextOf(Label label) => (label.RichText ? RichText.Strip(label.Text) : label.Text).Trim();

    /// <summary>
    /// The alphas multiply: a group at 0.2 and a label at 0.2 give 0.04, which is too faint. A
    /// width scaled to zero hides the label as well.
    /// </summary>
    internal static bool IsDrawn(Label label) =>
        label is { IsActiveAndEnabled: true, Canvas.IsShown: true }
        && CanvasGroup.AlphaOf(label.Transform) * label.Alpha > FaintestAlpha
        && label.Transform.WorldScale.X != 0;

    internal static string Dump()
    {
        Layout.Flush();
        var text = new StringBuilder();
        foreach (var root in Roots())
            Describe(root, 0, text);
        return text.ToString();
    }

    static IEnumerable<SceneObject> Roots()
    {
        var scenes = Application.Current.Scenes;
        return scenes
            .Loaded.Append(scenes.Persistent)
            .SelectMany(scene => scene.Roots)
            .Where(root => root.ActiveInHierarchy);
    }

    static bool IsInView(Label label)
    {
        var area = label.RectTransform.ScreenRect();
        // Each enabled mask on the way up must overlap the label, if only in part. The walk ends
        // at a canvas that overrides sorting, so masks on it or above it do not count.
        for (
            var above = label.Transform.Parent;
            above is not null && above.GetComponent<Canvas>() is not { OverrideSorting: true };
            above = above.Parent
        )
            if (
                above.GetComponent<RectMask>() is { Enabled: true } mask
                && !area.Overlaps(mask.RectTransform.ScreenRect())
            )
                return false;
        return area.Overlaps(new Rect(Vector2.Zero, Screen.Size));
    }

    static void Describe(SceneObject node, int depth, StringBuilder text)
    {
        // A disabled component is marked with an exclamation mark, as in [Label !RectMask].
        var components = node
            .Components.Skip(1)
            .Where(component => component is not LayoutElement)
            .Select(component => (component.Enabled ? "" : "!") + component.GetType().Name);
        text.Append(' ', 2 * depth).Append($"{node.Name} [{string.Join(' ', components)}]");
        if (node.Transform is RectTransform rect && rect.ScreenRect() is var area)
            text.Append($" at {area.X:0},{area.Y:0} {area.Width:0}x{area.Height:0}");
        if (node.GetComponent<CanvasGroup>() is { Alpha: < 1 } group)
            text.Append($" alpha {group.Alpha:0.##}");
        if (node.GetComponent<Label>() is { } label)
            text.Append($" \"{TextOf(label)}\"");
        text.AppendLine();

        // A child that is switched off is left out with all that is beneath it.
        foreach (var child in node.Transform.Children.Where(child => child.SceneObject.ActiveSelf))
            Describe(child.SceneObject, depth + 1, text);
    }
}
