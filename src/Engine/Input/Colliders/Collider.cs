namespace Games.Quillmoor.Engine.Input;

/// <summary>Where a ray met a collider.</summary>
public readonly record struct RaycastHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);

/// <summary>An invisible shape that rays and overlap queries find while it is enabled.</summary>
public abstract class Collider : Component
{
    public bool Raycast(Ray ray, out RaycastHit hit, float maxDistance = float.PositiveInfinity)
    {
        hit = default;
        if (!Matrix4x4.Invert(Transform.LocalToWorld, out var toLocal))
            return false;

        // The local direction keeps its scaled length, so a distance along it is a distance in the world.
        var origin = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (!Intersect(origin, direction, out var distance, out var normal) || distance > maxDistance)
            return false;

        var worldNormal = Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal)).Normalised;
        hit = new RaycastHit(this, ray.Origin + ray.Direction * distance, worldNormal, distance);
        return true;
    }

    /// <summary>The point of the shape nearest to a point in the world.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        var toWorld = Transform.LocalToWorld;
        return Matrix4x4.Invert(toWorld, out var toLocal)
            ? Vector3.Transform(ClosestLocalPoint(Vector3.Transform(point, toLocal)), toWorld)
            : Transform.Position;
    }

    public Vector3 WorldCentre => Vector3.Transform(LocalCentre, Transform.LocalToWorld);

    protected abstract Vector3 LocalCentre { get; }

    protected abstract bool Intersect(Vector3 origin, Vector3 direction, out float distance, out Vector3 normal);

    protected abstract Vector3 ClosestLocalPoint(Vector3 point);

    protected override void OnEnabled() => EventSystem.Current.Colliders.Add(this);

    protected override void OnDisabled() => EventSystem.Current.Colliders.Remove(this);
}
