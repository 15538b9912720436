using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>Tweens the visuals of the card that plays the timeline.</summary>
public sealed class CardVisualsTransformTrack : LocalTransformTrack
{
    public override TrackMixer CreateMixer(TimelinePlayer player)
    {
        if (player.GetComponent<BaseCardViewModel>() is { } card)
            player.Bind(this, card.VisualsTransform);
        return base.CreateMixer(player);
    }
}

/// <summary>Tweens one of the play's transforms in its own space.</summary>
public sealed class TweenGameTransformTrack : LocalTransformTrack
{
    public ExposedPropertyKeys.TransformProperty TransformProperty { get; init; }

    public override TrackMixer CreateMixer(TimelinePlayer player)
    {
        player.BindFromTable(this, TransformProperty);
        return base.CreateMixer(player);
    }
}
