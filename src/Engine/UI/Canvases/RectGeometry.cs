namespace Games.Quillmoor.Engine.UI;

/// <summary>Conversions between the screen and rects. The camera is that of the rect's canvas, and none for an overlay.</summary>
public static class RectGeometry
{
    /// <summary>Overlays lie near z = 0; their rays start well in front of anything tilted.</summary>
    const float OverlayRayStart = -10_000;

    /// <summary>The camera through which an object on a canvas meets the screen.</summary>
    public static Camera? CanvasCamera(this ISceneNode node) => node.GetComponentInParent<Canvas>()?.EventCamera;

    public static Vector2 WorldToScreen(Vector3 world, Camera? camera) =>
        (camera.Exists() ? camera.WorldToScreenPoint(world) : world).AsVector2();

    /// <summary>Where a screen point falls on the rect's plane, in its local space. False when it misses the plane.</summary>
    public static bool ScreenToLocal(this RectTransform rect, Vector2 screen, Camera? camera, out Vector2 local) =>
        rect.Intersect(ScreenRay(screen, camera), out local, out _);

    public static bool ScreenToWorld(this RectTransform rect, Vector2 screen, Camera? camera, out Vector3 world)
    {
        var meets = rect.ScreenToLocal(screen, camera, out var local);
        world = Vector3.Transform(new Vector3(local, 0), rect.LocalToWorld);
        return meets;
    }

    /// <summary>The upright box around the rect on the screen, in pixels.</summary>
    public static Rect ScreenRect(this RectTransform rect) => Enclose(rect, rect.LocalToWorld, rect.CanvasCamera());

    /// <summary>The upright box around the rect in another object's local space.</summary>
    public static Rect BoundsIn(this RectTransform rect, Transform space)
    {
        // Climbing by local matrices stays exact under any camera, and works while an ancestor is scaled to nothing.
        var matrix = Matrix4x4.Identity;
        Transform? node = rect;
        for (; node is not null && node != space; node = node.Parent)
            matrix *=
                Matrix4x4.CreateScale(node.LocalScale)
                * Matrix4x4.CreateFromQuaternion(node.LocalRotation)
                * Matrix4x4.CreateTranslation(node.LocalPosition);
        return Enclose(rect, node is null ? matrix * space.WorldToLocal : matrix, null);
    }

    internal static Ray ScreenRay(Vector2 screen, Camera? camera) =>
        camera.Exists()
            ? camera.ScreenPointToRay(screen)
            : new Ray(new Vector3(screen, OverlayRayStart), Vector3.UnitZ);

    internal static bool Intersect(this Transform node, Ray ray, out Vector2 local, out float distance)
    {
        var matrix = node.LocalToWorld;
        return Physics.IntersectPlane(
                ray.Origin,
                ray.Direction,
                matrix.Translation,
                matrix.X.AsVector3(),
                matrix.Y.AsVector3(),
                out local,
                out distance
            )
            && distance >= 0;
    }

    static Rect Enclose(RectTransform rect, in Matrix4x4 matrix, Camera? camera)
    {
        var area = rect.Rect;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var corner = 0; corner < 4; corner++)
        {
            var local = new Vector3(area.X + area.Width * (corner & 1), area.Y + area.Height * (corner >> 1), 0);
            var point = WorldToScreen(Vector3.Transform(local, matrix), camera);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }

        return Rect.FromCorners(min, max);
    }
}
