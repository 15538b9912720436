/*
 * Prepares a card figure's next model and starts a timeline at that figure's location. Both happen
 * in CreateBehaviour, so the model is in place before the timeline is requested.
 */
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Gives one of the card's figures a next value and plays a timeline on it.</summary>
public sealed class VfxCardStatChangeClip : TimelineClip, IVfxCardClip
{
    public VfxCard.Stat Stat;
    public int number;
    public bool isRelative = true;
    public Timeline? AssetToPlay;

    protected override double DefaultDuration => AssetToPlay?.Duration ?? base.DefaultDuration;

    public ClipBehaviour CreateBehaviour(TimelinePlayer player, VfxCard card)
    {
        if (card.GetStat(Stat) is not { } figure)
            return new();

        // Builds on a copy of the model already pending, so the pending one is not edited in
        // place.
        var next = figure.NextModel?.Copy() ?? new CardStatModel();
        // From a current 3, a relative -1 gives 2; without a current model, the number is used as
        // it stands.
        next.Value = isRelative && figure.Model is not null ? figure.GetCurrentNumber() + number : number;
        figure.SetNextModel(next);
        return Driving.Behaviour(
            player,
            card.PlayTimelineOnPlayableDirector(
                player.SceneObject,
                VfxCard.StatToPlayableDirectorLocation(Stat),
                AssetToPlay
            )
        );
    }
}
