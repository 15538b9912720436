namespace QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

/// <summary>The start of a section that a channelling effect repeats.</summary>
public sealed class ChannellingDestinationMarker : Marker
{
    public int id;
}

/// <summary>The end of a repeated section. It fires on every pass, so the section loops for as long as it is acted on.</summary>
public sealed class ChannellingJumpMarker() : NotificationMarker("jump_marker")
{
    public int destinationId;

    /// <summary>Jumps when the notification is a jump marker that has a destination.</summary>
    public static bool Check(TimelinePlayer? playableDirector, NotificationMarker notification)
    {
        if (notification is not ChannellingJumpMarker jump || playableDirector?.Timeline is not { } timeline)
            return false;

        for (var i = 0; i < timeline.Markers.Count; i++)
        {
            if (
                timeline.Markers[i] is not ChannellingDestinationMarker destination
                || destination.id != jump.destinationId
            )
                continue;

            playableDirector.Time = destination.Time;
            return true;
        }
        return false;
    }
}
