/*
 * Lets callers treat objects with and without a DoTweenSetActive component alike: AnimationOf
 * looks for the component, and without one the plain object is switched or destroyed directly. A
 * null node is skipped, and counts as inactive.
 */
namespace QuillmoorGames.Velk.Game.DoTween;

/// <summary>Shows, hides and destroys any object, with its animation when it has one.</summary>
public static partial class DoTweenUtils
{
    public static async Task DoTweenSetActive(this ISceneNode? node, bool active, float delay = 0)
    {
        if (node.Exists() && delay > 0)
            await Wait.Seconds(delay);

        // Looked up only after the delay, as the node may have been destroyed meanwhile.
        if (AnimationOf(node) is { } animation)
            await animation.SetActive(active);
        else
            node.OrNull()?.SetActive(active);
    }

    public static async Task DoTweenDestroy(this ISceneNode? node)
    {
        if (AnimationOf(node) is { } animation)
            await animation.Destroy();
        else
            node.OrNull()?.SceneObject.Destroy();
    }

    public static bool DoTweenIsActiveSelf(this ISceneNode? node) =>
        node.Exists() && (AnimationOf(node)?.ActiveSelf ?? node.SceneObject.ActiveSelf);

    static DoTweenSetActive? AnimationOf(ISceneNode? node) => node.OrNull()?.GetComponent<DoTweenSetActive>();
}
