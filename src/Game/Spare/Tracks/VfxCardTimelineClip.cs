using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Plays a timeline on the card, or on one of its figures, in step with the clip.</summary>
public sealed class VfxCardTimelineClip : TimelineClip, IVfxCardClip
{
    public VfxCard.PlayableDirectorLocation location;
    public Timeline? assetToPlay;

    protected override double DefaultDuration => assetToPlay?.Duration ?? base.DefaultDuration;

    public ClipBehaviour CreateBehaviour(TimelinePlayer player, VfxCard card)
    {
        var where = location == VfxCard.PlayableDirectorLocation.AffectedStat ? card.AffectedStatLocation : location;
        return Driving.Behaviour(player, card.PlayTimelineOnPlayableDirector(player.SceneObject, where, assetToPlay));
    }
}
