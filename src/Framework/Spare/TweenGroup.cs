/*
 * Passes each command on to its member tweens; only Play heeds the cascade, while SetState, Snap
 * and ClearState reach the members without delay.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>Drives several tweens as one, together or in a cascade.</summary>
public sealed class TweenGroup : BaseTween
{
    public BaseTween?[] tweens = [];
    public bool isCascading;

    /// <summary>Seconds before each tween starts, the first included. The last delay serves for the rest.</summary>
    public float[] cascadeDelays = [];

    IEnumerable<BaseTween> Members => tweens.OfType<BaseTween>();

    public override Task Play(bool forward) =>
        isCascading ? Cascade(forward) : Wait.All([.. Members.Select(tween => tween.Play(forward))]);

    public override Task SetState(bool forward) => Wait.All([.. Members.Select(tween => tween.SetState(forward))]);

    public override void Snap(bool forward)
    {
        foreach (var tween in Members)
            tween.Snap(forward);
    }

    public override void ClearState()
    {
        foreach (var tween in Members)
            tween.ClearState();
    }

    /// <summary>
    /// Delays add up, as each is awaited before the next: 0.1 and 0.3 start four tweens at about
    /// 0.1, 0.4, 0.7 and 1 second. Without delays each wait is zero.
    /// </summary>
    async Task Cascade(bool forward)
    {
        List<Task> plays = [];
        foreach (var (index, tween) in tweens.Index())
        {
            // An empty slot adds no wait, yet its index still uses up its delay.
            if (!tween.Exists())
                continue;
            await Wait.Seconds(index < cascadeDelays.Length ? cascadeDelays[index] : cascadeDelays.LastOrDefault());
            // The tween may have been destroyed during the wait.
            if (tween.Exists())
                plays.Add(tween.Play(forward));
        }
        await Wait.All(plays);
    }
}
