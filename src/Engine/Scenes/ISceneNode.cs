using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.Scenes;

/// <summary>A scene object or one of its components: anything that has a place in the hierarchy.</summary>
public interface ISceneNode
{
    SceneObject SceneObject { get; }
    bool IsDestroyed { get; }

    /// <summary>Disposed when this node is destroyed.</summary>
    CompositeDisposable Lifetime { get; }
}

/// <summary>Searches that read the same on an object and on its components.</summary>
public static class SceneNodeExtensions
{
    public static T? GetComponent<T>(this ISceneNode node)
        where T : class
    {
        foreach (var component in node.SceneObject.ComponentSpan)
        {
            if (component is T match)
                return match;
        }

        return null;
    }

    public static bool TryGetComponent<T>(this ISceneNode node, [NotNullWhen(true)] out T? component)
        where T : class => (component = node.GetComponent<T>()) is not null;

    public static T GetOrAdd<T>(this ISceneNode node)
        where T : Component, new() => node.GetComponent<T>() ?? node.SceneObject.Add<T>();

    public static List<T> GetComponents<T>(this ISceneNode node)
        where T : class => [.. node.SceneObject.Components.OfType<T>()];

    /// <summary>Searches the object itself, then its ancestors, whether active or not.</summary>
    public static T? GetComponentInParent<T>(this ISceneNode node)
        where T : class
    {
        for (var at = node.SceneObject.Transform; at is not null; at = at.Parent)
        {
            if (at.SceneObject.GetComponent<T>() is { } match)
                return match;
        }

        return null;
    }

    /// <summary>Searches the object itself, then its descendants, depth first.</summary>
    public static T? GetComponentInChildren<T>(this ISceneNode node, bool includeInactive = false)
        where T : class
    {
        var match = node.GetComponent<T>();
        var children = node.SceneObject.Transform.Children;
        for (var i = 0; match is null && i < children.Count; i++)
        {
            if (includeInactive || children[i].SceneObject.ActiveSelf)
                match = children[i].GetComponentInChildren<T>(includeInactive);
        }

        return match;
    }

    public static List<T> GetComponentsInChildren<T>(this ISceneNode node, bool includeInactive = false)
        where T : class
    {
        List<T> found = [];
        node.GetComponentsInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Appends to a list that the caller can reuse.</summary>
    public static void GetComponentsInChildren<T>(this ISceneNode node, List<T> found, bool includeInactive = false)
        where T : class
    {
        var components = node.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is T match)
                found.Add(match);
        }

        var children = node.SceneObject.Transform.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (includeInactive || children[i].SceneObject.ActiveSelf)
                children[i].GetComponentsInChildren(found, includeInactive);
        }
    }

    /// <summary>The object and all below it, active or not, depth first.</summary>
    public static IEnumerable<SceneObject> SelfAndDescendants(this ISceneNode node) =>
        node.GetComponentsInChildren<Transform>(includeInactive: true).Select(transform => transform.SceneObject);

    public static SceneObject? FindDescendant(this ISceneNode node, string name) =>
        node.SelfAndDescendants().FirstOrDefault(found => found.Name == name);

    /// <summary>Appends children, which keep their local placement. Nulls are skipped.</summary>
    public static T WithChildren<T>(this T parent, params IEnumerable<ISceneNode?> children)
        where T : ISceneNode
    {
        foreach (var child in children)
            child?.SceneObject.Transform.SetParent(parent.SceneObject.Transform, keepWorldPose: false);
        return parent;
    }
}
