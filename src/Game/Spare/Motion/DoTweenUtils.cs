/*
 * Lets callers await or watch a node's show and hide animation; a node without one needs no wait.
 */
namespace QuillmoorGames.Velk.Game.DoTween;

public static partial class DoTweenUtils
{
    public static Task WaitForDoTweenSetActiveAnimation(this ISceneNode? node) =>
        AnimationOf(node) is { } animation
            ? Wait.Until(() => animation.IsDestroyed || !animation.IsAnimating)
            : Task.CompletedTask;

    /// <summary>
    /// Checks each frame but passes on a value only when it differs from the one before.
    /// </summary>
    public static IObservable<bool> DoTweenIsActiveSelfObservable(this ISceneNode? node) =>
        Streams.EveryFrame().Select(_ => node.DoTweenIsActiveSelf()).DistinctUntilChanged();
}
