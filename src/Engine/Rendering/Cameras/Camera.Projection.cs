namespace Games.Quillmoor.Engine.Rendering;

// Screen points are in pixels and viewport points run from 0 to 1, both from the bottom left.
// The z of either is the distance in front of the camera, in world units.
public sealed partial class Camera
{
    public Vector2 PixelSize => TargetTexture?.Size ?? Screen.Size;
    public int PixelWidth => (int)PixelSize.X;
    public int PixelHeight => (int)PixelSize.Y;
    public float Aspect => PixelSize.X / PixelSize.Y;

    /// <summary>To viewport x and y, which are still to be divided by w, and the distance in z.</summary>
    internal Matrix4x4 WorldToViewport
    {
        get
        {
            var size = ViewSizeAt(1);
            var projection = Matrix4x4.CreateScale(1 / size.X, 1 / size.Y, 1);
            if (Orthographic)
                (projection.M41, projection.M42) = (0.5f, 0.5f);
            else
                (projection.M31, projection.M32, projection.M34, projection.M44) = (0.5f, 0.5f, 1, 0);

            return Matrix4x4.CreateTranslation(-Transform.Position)
                * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation))
                * projection;
        }
    }

    /// <summary>The height of the view, in world units, at a distance.</summary>
    public float ViewHeightAt(float distance) =>
        Orthographic ? 2 * OrthographicSize : 2 * distance * MathF.Tan(float.DegreesToRadians(FieldOfView / 2));

    public Vector2 ViewSizeAt(float distance) => new Vector2(Aspect, 1) * ViewHeightAt(distance);

    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        var point = Vector4.Transform(world, WorldToViewport);
        return point.W == 0 ? Vector3.Zero : new Vector3(point.X / point.W, point.Y / point.W, point.Z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 viewport)
    {
        var across = (viewport.AsVector2() - new Vector2(0.5f)) * ViewSizeAt(viewport.Z);
        return Transform.Position + Vector3.Transform(new Vector3(across, viewport.Z), Transform.Rotation);
    }

    public Vector3 ViewportToScreenPoint(Vector3 viewport) => viewport * new Vector3(PixelSize, 1);

    public Vector3 ScreenToViewportPoint(Vector3 screen) => screen / new Vector3(PixelSize, 1);

    public Vector3 WorldToScreenPoint(Vector3 world) => ViewportToScreenPoint(WorldToViewportPoint(world));

    public Vector3 ScreenToWorldPoint(Vector3 screen) => ViewportToWorldPoint(ScreenToViewportPoint(screen));

    /// <summary>The ray from the near plane through a point of the view.</summary>
    public Ray ViewportPointToRay(Vector2 viewport)
    {
        var across = Orthographic ? Vector2.Zero : (viewport - new Vector2(0.5f)) * ViewSizeAt(1);
        var direction = Vector3.Transform(Vector3.Normalize(new Vector3(across, 1)), Transform.Rotation);
        return new Ray(ViewportToWorldPoint(new Vector3(viewport, NearClip)), direction);
    }

    public Ray ScreenPointToRay(Vector2 screen) => ViewportPointToRay(screen / PixelSize);

    /// <summary>How far in front of the camera a point lies.</summary>
    public float DistanceTo(Vector3 world) => Vector3.Dot(world - Transform.Position, Transform.Forward);

    /// <summary>Whether any of a box may lie between the near and far planes.</summary>
    internal bool Reaches(Bounds bounds)
    {
        var (distance, radius) = (DistanceTo(bounds.Centre), bounds.Size.Length() / 2);
        return distance + radius >= NearClip && distance - radius <= FarClip;
    }
}
