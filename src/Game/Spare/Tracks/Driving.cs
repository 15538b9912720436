namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Lets a shared clip drive a player that is only known when the effect plays.</summary>
static class Driving
{
    /// <summary>Without a timeline the target plays its own; without a target the clip does nothing.</summary>
    public static ClipBehaviour Behaviour(
        TimelinePlayer player,
        TimelinePlayer? target,
        Timeline? timeline = null,
        bool controlsActivation = false
    )
    {
        if (!target.Exists())
            return new();

        target.Timeline = timeline ?? target.Timeline;
        return new ControlClip { Source = target.SceneObject, ControlsActivation = controlsActivation }.CreateBehaviour(
            player
        );
    }
}
