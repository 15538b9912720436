/*
 * Builds the scene trees that the UI tests share. Node makes an object around a component, Sized
 * and WithChildren chain on to it, and Overlay puts the result on a canvas that pointers can hit;
 * the caller still has to add it to an engine. Recorder writes the messages its object gets into a
 * list that the test owns.
 */
namespace Games.Quillmoor.Engine.Tests.UI;

/// <summary>Short ways to build canvases in which one unit is one pixel.</summary>
static class Stage
{
    public static Canvas Overlay(params ISceneNode[] children) =>
        Node(new Canvas(), new GraphicRaycaster()).WithChildren(children);

    /// <summary>
    /// The object is named after T, which is why a test can expect a path such as Canvas/Image, and
    /// main is returned so that calls can be chained.
    /// </summary>
    public static T Node<T>(T main, params Component[] others)
        where T : Component
    {
        SceneObject.CreateRect(typeof(T).Name, [main, .. others]);
        return main;
    }

    public static T Sized<T>(this T node, float width, float height)
        where T : Component
    {
        node.RectTransform.SizeDelta = new Vector2(width, height);
        return node;
    }

    /// <summary>
    /// A flexible of -1 asks for no share of spare room.
    /// </summary>
    public static RectTransform Wanting(float width, float height, float min = -1, float flexible = -1) =>
        Node(
            new LayoutElement
            {
                PreferredWidth = width,
                PreferredHeight = height,
                MinWidth = min,
                FlexibleWidth = flexible,
            }
        ).RectTransform;

    /// <summary>Writes down the pointer messages that reach its object.</summary>
    public sealed class Recorder(List<string> log, string name)
        : Component,
            IPointerDownHandler,
            IPointerUpHandler,
            IPointerClickHandler,
            IBeginDragHandler,
            IDragHandler,
            IEndDragHandler,
            IDropHandler,
            IPointerEnterHandler,
            IPointerExitHandler
    {
        public void OnPointerDown(PointerEvent pointer) => Note("down");

        public void OnPointerUp(PointerEvent pointer) => Note("up");

        public void OnPointerClick(PointerEvent pointer) => Note("click");

        public void OnBeginDrag(PointerEvent pointer) => Note("begin");

        public void OnDrag(PointerEvent pointer) => Note("drag");

        public void OnEndDrag(PointerEvent pointer) => Note("end");

        public void OnDrop(PointerEvent pointer) => Note("drop");

        public void OnPointerEnter(PointerEvent pointer) => Note("enter");

        public void OnPointerExit(PointerEvent pointer) => Note("exit");

        void Note(string message)
        {
            // Only a repeat of the very last entry is dropped, so a drag is written again once
            // another message has come between.
            if (log.LastOrDefault() != $"{name} {message}")
                log.Add($"{name} {message}");
        }
    }
}
