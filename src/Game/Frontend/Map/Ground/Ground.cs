namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Where rays meet the map.</summary>
static class Ground
{
    /// <summary>The point ahead of the ray at this height, if there is one.</summary>
    public static Vector3? HitGround(this Ray ray, float height = 0) =>
        ray.Hits(Plane.Through(Vector3.Up * height, Vector3.Up), out var distance) && distance > 0
            ? ray.GetPoint(distance)
            : null;
}
