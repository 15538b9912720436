using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.Scenes;

/// <summary>What is safe on an object or component that may be missing or destroyed.</summary>
public static class EngineExtensions
{
    /// <summary>False for null, and for a node that has been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this ISceneNode? node) => node is { IsDestroyed: false };

    /// <summary>The node, or null once it has been destroyed; for use with <c>?.</c>.</summary>
    public static T? OrNull<T>(this T? node)
        where T : class, ISceneNode => node.Exists() ? node : null;

    /// <summary>Sets the object's own active flag. A missing or destroyed node is ignored.</summary>
    public static void SetActive(this ISceneNode node, bool active) => node.OrNull()?.SceneObject.ActiveSelf = active;
}
