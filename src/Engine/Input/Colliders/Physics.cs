namespace Games.Quillmoor.Engine.Input;

/// <summary>Ray and overlap queries against the enabled colliders. A layer mask has one bit for each layer.</summary>
public static class Physics
{
    public const int AllLayers = ~0;

    /// <summary>Finds the nearest collider along a ray.</summary>
    public static bool Raycast(
        Ray ray,
        out RaycastHit nearest,
        float maxDistance = float.PositiveInfinity,
        int layerMask = AllLayers
    )
    {
        nearest = default;
        var found = false;
        foreach (var collider in EventSystem.Current.Colliders)
        {
            if (!IsOn(collider, layerMask) || !collider.Raycast(ray, out var hit, maxDistance))
                continue;

            (nearest, maxDistance, found) = (hit, hit.Distance, true);
        }

        return found;
    }

    /// <summary>Fills the list with every collider along a ray, in no particular order.</summary>
    public static void RaycastAll(
        Ray ray,
        List<RaycastHit> results,
        float maxDistance = float.PositiveInfinity,
        int layerMask = AllLayers
    )
    {
        results.Clear();
        foreach (var collider in EventSystem.Current.Colliders)
            if (IsOn(collider, layerMask) && collider.Raycast(ray, out var hit, maxDistance))
                results.Add(hit);
    }

    /// <summary>Writes as many of the colliders that touch a sphere as fit, and returns their number.</summary>
    public static int OverlapSphere(Vector3 centre, float radius, Span<Collider?> results, int layerMask = AllLayers)
    {
        var count = 0;
        foreach (var collider in EventSystem.Current.Colliders)
            if (
                count < results.Length
                && IsOn(collider, layerMask)
                && Vector3.Distance(collider.ClosestPoint(centre), centre) <= radius
            )
                results[count++] = collider;
        return count;
    }

    /// <summary>Meets a line with the plane that two edges span, giving the point in multiples of those edges.</summary>
    internal static bool IntersectPlane(
        Vector3 origin,
        Vector3 direction,
        Vector3 corner,
        Vector3 first,
        Vector3 second,
        out Vector2 point,
        out float distance
    )
    {
        var across = Vector3.Cross(direction, second);
        var determinant = Vector3.Dot(first, across);
        var offset = origin - corner;
        var upright = Vector3.Cross(offset, first);
        point = new Vector2(Vector3.Dot(offset, across), Vector3.Dot(direction, upright)) / determinant;
        distance = Vector3.Dot(second, upright) / determinant;
        return float.IsFinite(distance);
    }

    static bool IsOn(Collider collider, int layerMask) => (layerMask & (1 << collider.SceneObject.Layer)) != 0;
}
