namespace Games.Quillmoor.Engine.Timelines;

/// <summary>A point on a timeline that code can look up.</summary>
public class Marker
{
    public double Time { get; init; }
}

/// <summary>When a <see cref="NotificationMarker"/> fires, besides each time that playback passes it.</summary>
[Flags]
public enum NotificationOptions
{
    None = 0,

    /// <summary>Fires also when playback starts or jumps beyond it.</summary>
    Retroactive = 2,

    /// <summary>Fires once in a play, however often playback comes back to it.</summary>
    Once = 4,
}

/// <summary>A marker that tells the receivers on the player's object, or on its track's binding, when it is passed.</summary>
public abstract class NotificationMarker(string id, NotificationOptions options = NotificationOptions.None) : Marker
{
    public string Id => id;
    public NotificationOptions Options => options;

    /// <summary>Runs when the marker fires, before the receivers hear of it, and also when there are none.</summary>
    protected internal virtual void OnFired(TimelinePlayer player, Track? track) { }
}

/// <summary>A marker that runs code of its own.</summary>
public sealed class SignalMarker(Action<TimelinePlayer> action, NotificationOptions options = NotificationOptions.None)
    : NotificationMarker("signal", options)
{
    protected internal override void OnFired(TimelinePlayer player, Track? track) => action(player);
}

/// <summary>A component that hears of markers. It may pause, stop or move the player as it does.</summary>
public interface INotificationReceiver
{
    void OnNotify(TimelinePlayer origin, NotificationMarker notification);
}

static class MarkerLists
{
    public static void InsertInOrder(this List<Marker> markers, Marker marker) =>
        markers.Insert(markers.FindLastIndex(other => other.Time <= marker.Time) + 1, marker);
}
