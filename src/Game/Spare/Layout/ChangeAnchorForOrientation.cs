/*
 * Anchors its rect to one edge of the parent and makes it as long as that edge. OnUpdate compares
 * the screen type with the last one seen, so that a change leads to a new ApplyLayout.
 */
using Games.Quillmoor.UIFramework.Responsive;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Lays a panel along the top edge in portrait, and along the left edge otherwise.</summary>
public sealed class ChangeAnchorForOrientation : RectController
{
    ScreenType previous = ScreenType.Any;

    public override void ApplyLayout(Axis axis)
    {
        var rect = RectTransform;
        var span = ScreenDetector.Current == ScreenType.Portrait ? Axis.Horizontal : Axis.Vertical;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) =
            span == Axis.Horizontal
                ? (Vector2.Up, Vector2.One, new Vector2(0.5f, 1))
                : (Vector2.Zero, Vector2.Up, new Vector2(0, 0.5f));
        // Without a parent rect the anchors and pivot still change, but no size is set.
        if (ParentRect is { } parent)
            rect.SetSize(span, parent.Rect.Size[(int)span]);
    }

    protected override void OnUpdate() => SetAndMarkDirty(ref previous, ScreenDetector.Current);
}
