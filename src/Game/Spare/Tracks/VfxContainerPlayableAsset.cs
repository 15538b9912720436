/*
 * Ties a nested effect's player to a clip, resuming it on entry and pausing it on exit. Optionally
 * the player is evaluated when the graph starts.
 */
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Containers;

/// <summary>Runs a nested effect for the length of the clip.</summary>
public sealed class VfxContainerPlayableAsset : TimelineClip
{
    public NamedReference<BaseMatchVfx> matchVfx;
    public bool evaluateAtStart;
    public bool disposeOnFinish;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new VfxContainerPlayableBehaviour(this, matchVfx.Resolve(player));
}

sealed class VfxContainerPlayableBehaviour(VfxContainerPlayableAsset clip, BaseMatchVfx? nested) : ClipBehaviour
{
    /// <summary>
    /// Looked up at each use, so the callbacks do nothing once the nested effect is gone.
    /// </summary>
    TimelinePlayer? NestedPlayer => nested.OrNull()?.PlayableDirector;

    public override void OnGraphStart()
    {
        if (clip.evaluateAtStart)
            NestedPlayer?.Evaluate();
    }

    public override void OnClipPlay() => NestedPlayer?.Resume();

    public override void OnClipPause() => NestedPlayer?.Pause();

    public override void OnGraphDestroyed()
    {
        // Disposal waits for the graph to be destroyed; leaving the clip only pauses the effect.
        if (clip.disposeOnFinish)
            nested.OrNull()?.Dispose();
    }
}
