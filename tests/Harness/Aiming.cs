/*
 * Finds a screen point at which a pointer would really hit a given object, and explains the
 * failure when there is none. PointsOn proposes candidates from the object's rects and colliders,
 * and ReachablePoint takes the first whose raycast through the current EventSystem lands on the
 * object or on the control it belongs to. ScrollIntoView can bring an object into its scroll views
 * beforehand; WhyUnreachable repeats the same checks to name the obstacle.
 */
namespace QuillmoorGames.Velk.Harness;

/// <summary>Works out where on the screen an object can be pointed at.</summary>
static class Aiming
{
    /// <summary>The middle first, then the parts that stay free when neighbours overlap.</summary>
    static readonly Vector2[] Spots =
    [
        new(0.5f, 0.5f),
        new(0.2f, 0.5f),
        new(0.8f, 0.5f),
        new(0.5f, 0.8f),
        new(0.5f, 0.2f),
        new(0.1f, 0.85f),
        new(0.9f, 0.85f),
    ];

    /// <summary>
    /// The cast to a nullable makes "no point" come out as null; a plain FirstOrDefault would give
    /// (0, 0), which is a real place on the screen.
    /// </summary>
    public static Vector2? ReachablePoint(SceneObject node, bool mustBeUsable) =>
        node.ActiveInHierarchy
            ? PointsOn(node).Where(point => Lands(point, node, mustBeUsable)).Cast<Vector2?>().FirstOrDefault()
            : null;

    /// <summary>
    /// Yields the node's own rect first, then up to eight raycast targets at or below it, then
    /// colliders. Rects without a canvas and points off the screen are dropped.
    /// </summary>
    public static IEnumerable<Vector2> PointsOn(SceneObject node)
    {
        var rects = node.GetComponentsInChildren<Graphic>()
            .Where(graphic => graphic.RaycastTarget)
            .Take(8)
            .Select(graphic => graphic.Transform)
            .Prepend(node.Transform);
        var onCanvases = rects
            .OfType<RectTransform>()
            .Where(rect => rect.GetComponentInParent<Canvas>() is not null)
            .SelectMany(PointsOn);
        return onCanvases
            .Concat(node.GetComponentsInChildren<Collider>().SelectMany(PointsOn))
            .Where(new Rect(Vector2.Zero, Screen.Size).Contains);
    }

    public static void ScrollIntoView(SceneObject node)
    {
        if (node.Transform is not RectTransform rect)
            return;

        // Climbs from the inside out, so an inner view is scrolled before the one around it. The
        // content check passes over parts such as a scrollbar, which do not move with the content.
        for (var above = rect.Parent; above is not null; above = above.Parent)
            if (
                above.GetComponent<ScrollView>() is { IsActiveAndEnabled: true, Content: { } content } view
                && rect.IsChildOf(content)
                && !view.Viewport.Rect.Contains(rect.BoundsIn(view.Viewport).Centre)
            )
                view.Reveal(rect);
    }

    public static string WhyUnreachable(SceneObject node)
    {
        if (!node.ActiveInHierarchy)
            return $"{node} is {(node.IsDestroyed ? "destroyed" : "inactive")}";
        if (PointsOn(node).Cast<Vector2?>().FirstOrDefault() is not { } point)
            return $"{node} is off the screen, or has neither a rect on a canvas nor a collider";

        // Looks at the first candidate only. The order of the cases matters: usability is asked
        // only of a hit that belongs to the node, and if nothing is wrong, movement remains as the
        // explanation.
        return EventSystem.Current.Raycast(point).Object switch
        {
            null => $"nothing takes the pointer at {node}: is a raycaster, raycast target or collider missing?",
            var hit when !Belongs(hit, node) => $"{node} is covered by {hit}, or has no handler",
            var hit when !IsUsable(hit) => $"{node} is not interactable",
            _ => $"{node} never stands still",
        };
    }

    /// <summary>
    /// Spots are fractions of the rect: with Min (-50, -20) and Size (100, 40), the spot (0.2, 0.5)
    /// is the local point (-30, 0).
    /// </summary>
    static IEnumerable<Vector2> PointsOn(RectTransform rect) =>
        Spots.Select(spot =>
            RectGeometry.WorldToScreen(
                rect.TransformPoint((rect.Rect.Min + rect.Rect.Size * spot).WithZ(0)),
                rect.CanvasCamera()
            )
        );

    static IEnumerable<Vector2> PointsOn(Collider collider)
    {
        // Any other collider counts as having no size, so all its spots fall on its centre.
        var size = collider switch
        {
            BoxCollider box => box.Size,
            MeshCollider { Mesh: { } mesh } => mesh.Bounds.Size,
            _ => Vector3.Zero,
        };
        // The spot's Y serves for height and depth alike, so a box lying flat is covered too: with
        // size (2, 0, 4), the spot (0.5, 0.8) is 1.2 along Z from the centre.
        var offsets = Spots
            .Select(spot => spot - Vector2.Half)
            .Select(spot => collider.Transform.TransformVector(new Vector3(spot.X, spot.Y, spot.Y) * size));
        // The camera that draws last comes first, as its picture lies on top.
        var cameras = Camera
            .All.Where(camera => camera.IsDrawing && camera.Sees(collider.SceneObject.Layer))
            .OrderByDescending(camera => camera.DrawOrder);
        return cameras.SelectMany(camera =>
            offsets.Select(offset => camera.WorldToScreenPoint(collider.WorldCentre + offset).XY)
        );
    }

    static bool Lands(Vector2 point, SceneObject node, bool mustBeUsable) =>
        EventSystem.Current.Raycast(point).Object is { } hit && Belongs(hit, node) && (!mustBeUsable || IsUsable(hit));

    /// <summary>A caption takes no pointer itself: a hit on the control that it is part of will do.</summary>
    static bool Belongs(SceneObject hit, SceneObject node) =>
        hit.Transform.IsChildOf(node.Transform) || (ControlOf(node) is { } control && control == ControlOf(hit));

    /// <summary>
    /// Only an enabled Selectable that is not usable counts against a hit; a control without one,
    /// or no control at all, passes.
    /// </summary>
    static bool IsUsable(SceneObject hit) =>
        ControlOf(hit)?.GetComponent<Selectable>() is not { Enabled: true, IsUsable: false };

    /// <summary>
    /// Climbs from the node itself to the nearest object with an enabled pointer or drag handler,
    /// or gives null if there is none.
    /// </summary>
    static SceneObject? ControlOf(SceneObject node)
    {
        for (var at = node.Transform; at is not null; at = at.Parent)
            if (
                at.SceneObject.Components.Any(component =>
                    component
                        is { Enabled: true }
                            and (IPointerClickHandler or IPointerDownHandler or IDragHandler or IDropHandler)
                )
            )
                return at.SceneObject;
        return null;
    }
}
