namespace QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

/// <summary>Loops the timeline on its object at every jump marker while it is enabled.</summary>
public sealed class TimelineJumpHandler : Component, INotificationReceiver
{
    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (IsActiveAndEnabled)
            ChannellingJumpMarker.Check(this.GetComponent<TimelinePlayer>(), notification);
    }
}
