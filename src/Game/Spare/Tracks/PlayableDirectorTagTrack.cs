namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>A track of <see cref="PlayableDirectorTagClip"/>s.</summary>
public sealed class PlayableDirectorTagTrack : Track;

/// <summary>Plays a timeline on the scene's player with a tag, such as one side's score.</summary>
public sealed class PlayableDirectorTagClip : TimelineClip
{
    public PlayableDirectorTagHolder.Tag tag;
    public Timeline? AssetToPlay;

    protected override double DefaultDuration => AssetToPlay?.Duration ?? double.PositiveInfinity;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        Driving.Behaviour(player, PlayableDirectorTagHolder.FindWithTag(tag)?.PlayableDirector, AssetToPlay);
}
