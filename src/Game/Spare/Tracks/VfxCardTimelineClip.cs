using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Plays a timeline on the card, or on one of its figures, in step with the clip.</summary>
public sealed class VfxCardTimelineClip : TimelineClip, IVfxCardClip
{
    public VfxCard.PlayableDirectorLocation Location;
    public Timeline? AssetToPlay;

    protected override double DefaultDuration => AssetToPlay?.Duration ?? base.DefaultDuration;

    public ClipBehaviour CreateBehaviour(TimelinePlayer player, VfxCard card)
    {
        var where = Location == VfxCard.PlayableDirectorLocation.AffectedStat ? card.AffectedStatLocation : Location;
        return Driving.Behaviour(player, card.PlayTimelineOnPlayableDirector(player.SceneObject, where, AssetToPlay));
    }
}
