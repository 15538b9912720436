/*
 * Holds a local position, rotation and scale, and derives the world matrix and rotation from them
 * and the parent. Setters of world values convert to local ones, and a changed local value marks
 * the object and its descendants stale. The next read of a world value makes Recompute climb
 * through the stale ancestors. All this rests on one rule: nothing below a stale transform is
 * fresh.
 */
namespace Games.Quillmoor.Engine.Scenes;

/// <summary>An object's place in the hierarchy and in the world. World values are cached until something above moves.</summary>
public partial class Transform : Component
{
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 localToWorld;
    Quaternion rotation;
    /// <summary>
    /// Starts true, because the cached matrix and rotation hold only zeros until the first
    /// Recompute.
    /// </summary>
    bool stale = true;

    internal Transform() { }

    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set => Change(ref localPosition, value);
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set => Change(ref localRotation, value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set => Change(ref localScale, value);
    }

    public Vector3 LocalEulerAngles
    {
        get => LocalRotation.EulerAngles;
        set => LocalRotation = Quaternion.Euler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        // Under an unrotated parent at (10, 0, 0) with scale 2, a world position of (16, 0, 0) is
        // stored as (3, 0, 0).
        set => LocalPosition = Parent?.InverseTransformPoint(value) ?? value;
    }

    public Quaternion Rotation
    {
        get
        {
            Recompute();
            return rotation;
        }
        // The world rotation is the parent's times the local one, so the parent's conjugate, which
        // inverts a unit quaternion, takes the parent's share off again. Normalising keeps
        // rounding errors from building up.
        set =>
            LocalRotation = Parent is null
                ? value
                : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    public Vector3 EulerAngles
    {
        get => Rotation.EulerAngles;
        set => Rotation = Quaternion.Euler(value);
    }

    /// <summary>The scale along this object's own axes. A skew from a rotated, unevenly scaled ancestor is lost.</summary>
    public Vector3 WorldScale =>
        new(
            Vector3.Dot(TransformVector(Vector3.Right), Right),
            Vector3.Dot(TransformVector(Vector3.Up), Up),
            Vector3.Dot(TransformVector(Vector3.Forward), Forward)
        );

    public Vector3 Right => Rotation * Vector3.Right;
    public Vector3 Up => Rotation * Vector3.Up;
    public Vector3 Forward => Rotation * Vector3.Forward;

    public Matrix4x4 LocalToWorld
    {
        get
        {
            Recompute();
            return localToWorld;
        }
    }

    /// <summary>Maps everything to the origin while the object is scaled to nothing.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    public Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 point) => Vector3.Transform(point, WorldToLocal);

    public Vector3 TransformVector(Vector3 vector) => Vector3.TransformNormal(vector, LocalToWorld);

    public Vector3 InverseTransformVector(Vector3 vector) => Vector3.TransformNormal(vector, WorldToLocal);

    public Vector3 TransformDirection(Vector3 direction) => Rotation * direction;

    public Vector3 InverseTransformDirection(Vector3 direction) => Quaternion.Conjugate(Rotation) * direction;

    public void SetPositionAndRotation(Vector3 position, Quaternion turn) => (Position, Rotation) = (position, turn);

    public void ResetLocalPose() =>
        (LocalPosition, LocalRotation, LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

    private protected void Change<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        // Setting an equal value keeps the cached world values of the whole subtree.
        if (field.Equals(value))
            return;

        field = value;
        MarkStale();
    }

    private protected void MarkStale()
    {
        // The walk may stop here because a child's Recompute freshens its parent too, so whatever
        // hangs below a stale transform is stale already.
        if (stale)
            return;

        stale = true;
        foreach (var child in children)
            child.MarkStale();
    }

    void Recompute()
    {
        if (!stale)
            return;

        stale = false;
        // Vectors are rows, so the leftmost factor applies first: scale, rotation, position, and
        // then the parent's matrix.
        localToWorld = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        // Read through the property, since LocalPosition is virtual and a subclass may supply
        // another value than the field.
        localToWorld.Translation = LocalPosition;
        rotation = localRotation;
        if (Parent is null)
            return;

        localToWorld *= Parent.LocalToWorld;
        // The parent's field can be read directly only because Parent.LocalToWorld, just above,
        // has brought it up to date.
        rotation = Parent.rotation * localRotation;
    }
}
