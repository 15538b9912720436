using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.HandDrawn;

/// <summary>Keeps the cards of the hand that it is bound to on their fan, while a timeline moves the hand.</summary>
public sealed class HandDrawnTrack : Track;

/// <summary>A stretch of time during which the hand is laid out every frame.</summary>
public sealed class HandDrawnPlayableAsset : TimelineClip
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) => new HandDrawnPlayableBehaviour();
}

/// <summary>Lays the bound hand out.</summary>
public sealed class HandDrawnPlayableBehaviour : ClipBehaviour
{
    public override void ProcessFrame() => Binding<HandCardsContainerViewModel>()?.PositionCurrentHandCards();
}
