using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Aims its control clips at the visuals of one of the play's cards, to play a timeline on them.</summary>
public sealed class CardControlTrack : ControlTrack
{
    public ExposedPropertyKeys.CardProperty CardProperty { get; init; } = ExposedPropertyKeys.CardProperty.StartCard;
    public Timeline? TimelineAsset { get; init; }

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player, TimelineClip clip)
    {
        if (
            clip is not ControlClip control
            || TimelineAsset is null
            || player.GetCard(CardProperty, player.GetEffectIndex()) is not { } card
        )
            return base.CreateBehaviour(player, clip);

        return Driving.Behaviour(
            player,
            card.VisualsTransform.GetComponent<TimelinePlayer>(),
            TimelineAsset,
            control.ControlsActivation
        );
    }
}

/// <summary>Plays a timeline on the card view that the player binds this clip to.</summary>
public sealed class CardControlPlayableAsset : TimelineClip
{
    public Timeline? TimelineAsset;

    protected override double DefaultDuration => TimelineAsset?.Duration ?? double.PositiveInfinity;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player)
    {
        if (TimelineAsset is null)
            return new();
        if (player.GetBinding(this) is BaseCardViewModel card)
            return Driving.Behaviour(player, card.GetComponent<TimelinePlayer>(), TimelineAsset);

        GameLogger.Error("no card found!", player);
        return new();
    }
}
