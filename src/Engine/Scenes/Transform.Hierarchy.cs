/*
 * Links transforms into a tree of parents and ordered children, and keeps scene roots, cached
 * poses and components in step when a link changes. SetParent checks the request and hands it to
 * Move, which leaves the old place, takes the new one, restores the world pose if asked, notifies
 * the subtree and then lets SceneObject.Settle update scene and activity. Leave cuts the old link
 * for both Move and Unlink.
 */
using System.Runtime.InteropServices;

namespace Games.Quillmoor.Engine.Scenes;

public partial class Transform
{
    readonly List<Transform> children = [];

    public Transform? Parent { get; private set; }
    public IReadOnlyList<Transform> Children => children;

    /// <summary>For the walks of every frame, which change nothing on their way.</summary>
    internal ReadOnlySpan<Transform> ChildSpan => CollectionsMarshal.AsSpan(children);
    public Transform Root => Parent?.Root ?? this;

    /// <summary>The place among its siblings. A value out of range is clamped.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent?.children is not { } siblings)
                return;

            // The index is the final place, counted after the removal: in A, B, C, giving A the
            // value 2 leaves B, C and then inserts A at 2, for B, C, A.
            var index = Maths.Clamp(value, 0, siblings.Count - 1);
            if (siblings[index] == this)
                return;

            siblings.Remove(this);
            siblings.Insert(index, this);
            SceneObject.StructureVersion++;
            Parent.SceneObject.Notify(HierarchyChange.Children);
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>True for the ancestor itself, too.</summary>
    public bool IsChildOf(Transform ancestor) => this == ancestor || Parent?.IsChildOf(ancestor) == true;

    /// <summary>Makes it the parent's last child, or with null a root of the scene that it is in.</summary>
    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || IsDestroyed)
            return;
        // A cycle would make the walks up through Parent, such as Root, endless.
        if (parent?.IsChildOf(this) == true)
            throw new EngineException($"{SceneObject} cannot be placed under itself.");

        Move(parent, parent is null ? SceneObject.Scene : parent.SceneObject.Scene, keepWorldPose);
    }

    internal void Move(Transform? parent, Scene? scene, bool keepWorldPose)
    {
        // Read before Leave, since world values are computed through the old parent. Without
        // keepWorldPose the local values stay, and the world pose follows from the new parent.
        var (position, turn, scale) = keepWorldPose ? (Position, Rotation, WorldScale) : default;
        var former = Parent;
        // Must come before Settle, as a root is removed from SceneObject.Scene, which still has to
        // be the old scene.
        Leave();
        Parent = parent;
        if (parent is not null)
            parent.children.Add(this);
        else
            scene?.AddRoot(SceneObject);

        MarkStale();
        OnParentResized();
        if (keepWorldPose)
            TakeWorldPose(position, turn, scale);

        NotifyParentChanged();
        SceneObject.Settle(scene);
        former?.SceneObject.Notify(HierarchyChange.Children);
        parent?.SceneObject.Notify(HierarchyChange.Children);

        // Nothing would ever destroy the late child of a destroyed parent.
        if (parent is { IsDestroyed: true })
            SceneObject.Destroy();
    }

    internal void Unlink()
    {
        var former = Parent;
        Leave();
        former?.SceneObject.Notify(HierarchyChange.Children);
    }

    /// <summary>
    /// A snapshot, so that SceneObject.Finish can walk the children even if the list changes
    /// meanwhile.
    /// </summary>
    internal Transform[] CopyChildren() => [.. children];

    internal virtual void OnParentResized() { }

    void Leave()
    {
        if (Parent is not null)
            Parent.children.Remove(this);
        else
            SceneObject.Scene?.RemoveRoot(SceneObject);
        Parent = null;
        SceneObject.StructureVersion++;
    }

    void TakeWorldPose(Vector3 position, Quaternion turn, Vector3 scale)
    {
        (Position, Rotation, LocalScale) = (position, turn, Vector3.One);
        // With a local scale of one, this is what the ancestors alone contribute. A wanted 3 under
        // an inherited 2 gives a local 1.5; an inherited scale near zero cannot be divided by, so
        // the wanted value is then used as it is.
        var inherited = WorldScale;
        LocalScale = new(Ratio(scale.X, inherited.X), Ratio(scale.Y, inherited.Y), Ratio(scale.Z, inherited.Z));

        static float Ratio(float wanted, float given) => MathF.Abs(given) < 1e-9f ? wanted : wanted / given;
    }

    void NotifyParentChanged()
    {
        SceneObject.Notify(HierarchyChange.Parent);
        for (var i = 0; i < children.Count; i++)
            children[i].NotifyParentChanged();
    }
}
