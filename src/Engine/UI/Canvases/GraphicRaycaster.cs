/*
 * Finds the graphics under the pointer by walking the hierarchy in the order in which Canvas draws
 * it. Raycast turns the screen point into a ray and starts a Search at the canvas that does the
 * sorting, which may lie above its own. Visit passes ownership, group and mask state down by
 * value, while the depth count runs on through the whole walk. Hits are added in walk order, with
 * the sorting values needed to rank them.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>Lets the pointer hit the graphics of the canvas on its object, and of inner canvases without a raycaster of their own.</summary>
public class GraphicRaycaster : Raycaster
{
    Canvas? canvas;

    public Canvas? Canvas => canvas ??= this.GetComponentInParent<Canvas>();

    public override Camera? EventCamera => Canvas?.EventCamera;

    public override void Raycast(PointerEvent pointer, List<PointerHit> results)
    {
        if (Canvas is not { IsShown: true } own)
            return;

        var camera = own.EventCamera;
        if (!own.IsOverlay && camera is not { IsDrawing: true })
            return;

        // Walking from the canvas that does the sorting gives depths that compare across raycasters, and meets its masks.
        var sorter = own;
        // A canvas that does not sort itself has another above it, so neither the parent nor the
        // result is null.
        while (!sorter.SortsItself)
            sorter = sorter.Transform.Parent!.GetComponentInParent<Canvas>()!;

        var search = new Search(this, RectGeometry.ScreenRay(pointer.Position, camera), results);
        // Nothing is owned until the walk meets this raycaster. Groups above the starting canvas
        // are settled here, as the walk never visits them.
        search.Visit(
            sorter.Transform,
            sorter,
            isOwn: false,
            CanvasGroup.TakesPointer(sorter.Transform.Parent),
            isMasked: false
        );
    }

    struct Search(GraphicRaycaster raycaster, Ray ray, List<PointerHit> results)
    {
        /// <summary>
        /// Counts visited objects, so what is drawn later has a higher depth. Skipping a node for
        /// one raycaster only would make depths differ between raycasters.
        /// </summary>
        int depth;

        public void Visit(Transform node, Canvas sorter, bool isOwn, bool takesPointer, bool isMasked)
        {
            var parts = new CanvasNode(node);
            if (parts.Canvas is { Enabled: false })
                return;

            // Such a canvas is drawn apart from this branch, outside its clips, so masks above it
            // do not count.
            if (parts.Canvas is { OverrideSorting: true })
                (sorter, isMasked) = (parts.Canvas, false);
            if (parts.Raycaster is not null)
                isOwn = parts.Raycaster == raycaster;
            // With pointers refused above, a group that blocks raycasts takes them again only if
            // it ignores its parents.
            if (parts.Group is { } group)
                takesPointer = group.BlocksRaycasts && (takesPointer || group.IgnoreParentGroups);

            depth++;
            // Tested before the object's own mask is read, since that mask cuts only what lies
            // beneath.
            if (isOwn && takesPointer && !isMasked && parts.Target is { } target)
                Test(target, sorter);

            // A ray that misses the mask's plane counts as outside it.
            if (parts.Mask is { } mask && !isMasked)
                isMasked = !(node.Intersect(ray, out var point, out _) && mask.ClipRect.Contains(point));

            // Masked branches are still walked, to keep the depth count and to reach canvases that
            // override sorting.
            foreach (var child in node.ChildSpan)
                if (child.SceneObject.ActiveSelf)
                    Visit(child, sorter, isOwn, takesPointer, isMasked);
        }

        readonly void Test(Graphic target, Canvas sorter)
        {
            if (!target.Transform.Intersect(ray, out var point, out var distance) || !target.Touches(point))
                return;

            results.Add(
                new PointerHit(target.SceneObject, raycaster)
                {
                    WorldPosition = ray.Origin + ray.Direction * distance,
                    WorldNormal = -target.Transform.Forward,
                    Distance = distance,
                    SortingLayer = SortingLayers.IndexOf(sorter.SortingLayer),
                    SortingOrder = sorter.SortingOrder,
                    Canvas = sorter,
                    Depth = depth,
                }
            );
        }
    }
}
