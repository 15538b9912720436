/*
 * Plays the timeline of one line towards a single target. SetupAsIndex readies it for an index,
 * MakePlayableGraphEntry hands it to the director with Dispose as its end action, and OnNotify may
 * move it ahead on the way.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>The part of an ability's effect that goes from its source to one target.</summary>
public sealed class VfxActiveAbilityLineInstance : IndexedBaseMatchVfx, IPropertyTableSetter
{
    /// <summary>When this finds no source, the line skips to its arrival.</summary>
    public VfxCopyTransform? startCopyTransform;

    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) =>
        director.MakePlayableGraphEntry(PlayableDirector, new() { DisposeAction = Dispose });

    public override void Dispose()
    {
        base.Dispose();
        // The scene object goes too, so an instance can't be set up again once its graph entry has
        // ended.
        SceneObject.Destroy();
    }

    public override void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        base.OnNotify(origin, notification);
        // The time check lets the jump go only forward: with skipToTime at 1.2, a marker met at
        // 0.4 moves the timeline to 1.2, and one met at 1.5 changes nothing.
        if (
            notification is SkipIfTargetOnlyMarker skip
            && startCopyTransform is not { IsValid: true }
            && origin.Time < skip.skipToTime
        )
            origin.Time = skip.skipToTime;
    }

    protected override Task SetupAsIndex(Parameters parameters, int index)
    {
        if (PlayableDirector is { } player)
        {
            player.RebuildGraph();
            player.Speed = parameters.GetSpeed();
            Expose(parameters, index);
            ShowFirstFrame();
        }

        return Task.CompletedTask;
    }
}
