namespace QuillmoorGames.Velk.Game.Playables.PlayOnObject;

/// <summary>A track of <see cref="PlayOnObjectClip"/>s.</summary>
public sealed class PlayOnObjectTrack : Track;

/// <summary>Plays the timeline of an object in any loaded scene, which is found by name when playback starts.</summary>
public sealed class PlayOnObjectClip(string objectName, Timeline? timelineForDuration = null) : TimelineClip
{
    protected override double DefaultDuration => timelineForDuration?.Duration ?? base.DefaultDuration;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        Application.Current.Scenes.FindAll<Transform>().Find(part => part.SceneObject.Name == objectName) is { } found
            ? new ControlClip { Source = found.SceneObject }.CreateBehaviour(player)
            : base.CreateBehaviour(player);
}
