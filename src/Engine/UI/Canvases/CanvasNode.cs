/*
 * Sorts an object's components by type for the walks in Canvas and GraphicRaycaster, which build
 * one for each object they visit. Where several components fit one property, the last wins.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>The components of one object that matter to drawing and pointing, found in a single pass.</summary>
readonly struct CanvasNode
{
    public CanvasNode(Transform node)
    {
        foreach (var component in node.SceneObject.ComponentSpan)
        {
            switch (component)
            {
                case var _ when component == node:
                    break;
                case Graphic { Enabled: true } graphic:
                    HasGraphic = true;
                    // A graphic that ignores the pointer leaves an earlier target in place.
                    Target = graphic.RaycastTarget ? graphic : Target;
                    break;
                case Renderer { Enabled: true, DrawnByCanvas: true } renderer:
                    Renderer = renderer;
                    break;
                // Taken even when disabled, because both walks must see a disabled canvas to stop
                // at it.
                case Canvas canvas:
                    Canvas = canvas;
                    break;
                case CanvasGroup { Enabled: true } group:
                    Group = group;
                    break;
                case RectMask { Enabled: true } mask:
                    Mask = mask;
                    break;
                // Also taken when disabled, so it still cuts its branch off from an outer
                // raycaster.
                case GraphicRaycaster raycaster:
                    Raycaster = raycaster;
                    break;
            }
        }
    }

    public bool HasGraphic { get; }
    public Graphic? Target { get; }
    public Renderer? Renderer { get; }
    public Canvas? Canvas { get; }
    public CanvasGroup? Group { get; }
    public RectMask? Mask { get; }
    public GraphicRaycaster? Raycaster { get; }
}
