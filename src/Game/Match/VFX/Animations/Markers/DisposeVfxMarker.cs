/*
 * Lets a timeline dispose an effect's handler at a chosen time. OnFired goes from the marker's
 * track to the object bound to it, and HandlerOf finds the handler there; a missing link logs a
 * warning and disposes nothing.
 */
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

/// <summary>Disposes the handler that its track is bound to, and warns of a timeline that gives it none.</summary>
public sealed class DisposeVfxMarker() : NotificationMarker("dispose_vfx", NotificationOptions.Retroactive)
{
    const string NoHandler = "No BasePropertyTableHandler on DisposeVfxMarker's track";

    protected override void OnFired(TimelinePlayer player, Track? track)
    {
        if (track is null)
            GameLogger.Warning("No parent on DisposeVfxMarker", player);
        else if (player.GetBinding(track) is not { } binding)
            GameLogger.Warning(NoHandler, player);
        else if (HandlerOf(binding) is not { } handler)
            GameLogger.Warning($"{NoHandler}. {binding.GetType().Name}", player);
        else
        {
            handler.Dispose();
            GameLogger.Info("DisposeVfxMarker disposed successfully!", handler);
        }
    }

    /// <summary>
    /// The binding may be the handler itself or a scene node that carries one. Anything else gives
    /// null.
    /// </summary>
    static BasePropertyTableHandler? HandlerOf(object binding) =>
        binding as BasePropertyTableHandler ?? (binding as ISceneNode)?.GetComponent<BasePropertyTableHandler>();
}
