/*
 * Ties up to two scrollbars to the scroll view in both directions. A bar's Changed stream moves
 * the content, and the late update writes length and value back to the bars when the content has
 * moved or a size has changed. Visibility is then settled from the bounds that the late update
 * stored, and an expanding viewport gives up or regains the bar's room.
 */
using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.UI;

/// <summary>When a scroll view shows a scrollbar.</summary>
public enum ScrollbarVisibility
{
    Permanent,
    AutoHide,

    /// <summary>The viewport, a stretched child of the scroll view, also takes the room of a hidden bar.</summary>
    AutoHideAndExpandViewport,
}

public partial class ScrollView
{
    /// <summary>
    /// Assigning another bar, or null, disposes the subscription held here, so a replaced bar no
    /// longer moves the content.
    /// </summary>
    readonly SerialDisposable horizontalListener = new();
    readonly SerialDisposable verticalListener = new();

    public Scrollbar? HorizontalScrollbar
    {
        get;
        set => horizontalListener.Disposable = Listen(field = value, Axis.Horizontal);
    }
    public Scrollbar? VerticalScrollbar
    {
        get;
        set => verticalListener.Disposable = Listen(field = value, Axis.Vertical);
    }
    public ScrollbarVisibility HorizontalScrollbarVisibility { get; set; }
    public ScrollbarVisibility VerticalScrollbarVisibility { get; set; }
    public float HorizontalScrollbarSpacing { get; set; }
    public float VerticalScrollbarSpacing { get; set; }

    IDisposable? Listen(Scrollbar? bar, Axis axis) =>
        bar?.Changed.Where(_ => IsActiveAndEnabled).Subscribe(value => SetNormalisedPosition(value, axis));

    void UpdateScrollbars()
    {
        // Content is not null here, because the late update returns early without it.
        var overshoot = Vector2.Abs(CorrectionFor(Content!.AnchoredPosition));
        Update(HorizontalScrollbar, Axis.Horizontal);
        Update(VerticalScrollbar, Axis.Vertical);

        void Update(Scrollbar? bar, Axis axis)
        {
            if (bar is null)
                return;

            var contentSize = ContentBounds.Size[(int)axis];
            // Overshoot shortens the handle: a view of 200 over content of 800 gives 0.25, but 0.2
            // while pulled 40 past an end.
            bar.Size = contentSize > 0 ? (Viewport.Rect.Size - overshoot)[(int)axis] / contentSize : 1;
            // Notifying would send this value back through Listen and move the content again.
            bar.SetWithoutNotify(GetNormalisedPosition(axis));
        }
    }

    void UpdateScrollbarVisibility()
    {
        if (HorizontalScrollbar is null && VerticalScrollbar is null)
            return;

        var hidden = previousBounds.Content.Size - previousBounds.View.Size;
        HorizontalScrollbar?.SetActive(
            HorizontalScrollbarVisibility == ScrollbarVisibility.Permanent ? Horizontal : hidden.X > 0.01f
        );
        VerticalScrollbar?.SetActive(
            VerticalScrollbarVisibility == ScrollbarVisibility.Permanent ? Vertical : hidden.Y > 0.01f
        );

        if (MakesRoom(HorizontalScrollbar, HorizontalScrollbarVisibility))
            Viewport.OffsetMin = Viewport.OffsetMin with
            {
                Y = RoomFor(HorizontalScrollbar, Axis.Vertical, HorizontalScrollbarSpacing),
            };
        if (MakesRoom(VerticalScrollbar, VerticalScrollbarVisibility))
            Viewport.OffsetMax = Viewport.OffsetMax with
            {
                X = -RoomFor(VerticalScrollbar, Axis.Horizontal, VerticalScrollbarSpacing),
            };
    }

    bool MakesRoom([NotNullWhen(true)] Scrollbar? bar, ScrollbarVisibility visibility) =>
        visibility == ScrollbarVisibility.AutoHideAndExpandViewport
        && bar?.Transform.Parent == Transform
        && Viewport.Parent == Transform;

    /// <summary>
    /// A bar 20 thick with a spacing of 4 takes 24 while active and 0 once hidden, so SetActive has
    /// to come before the offsets are worked out.
    /// </summary>
    static float RoomFor(Scrollbar bar, Axis thickness, float spacing) =>
        bar.SceneObject.ActiveSelf ? bar.RectTransform.Rect.Size[(int)thickness] + spacing : 0;
}
