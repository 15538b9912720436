/*
 * Turns a stream of connection states into metadata for crash reports. Record notes the time of
 * each state, and the tracked callbacks work out the seconds since then when they are called.
 * Disposing ends the subscription and the tracking.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Keeps in every crash report how the connection stood, since when, and how often it had been made.</summary>
sealed class ConnectionReport : IDisposable
{
    readonly CompositeDisposable disposables = [];
    /// <summary>
    /// After the first state exactly one of the two times is set, and the other reads as null.
    /// </summary>
    DateTime? lastConnectionTime;
    DateTime? lastDisconnectionTime;
    /// <summary>
    /// The first connection counts too, so the value is 1 after it and 2 after the first
    /// reconnection.
    /// </summary>
    int reconnectionCount;

    public ConnectionReport(IObservable<bool> connected)
    {
        connected.ObserveOnMainThread().Subscribe(Record).AddTo(disposables);
        CrashReportUtils
            .TrackMetadata("time_since_connection", () => SecondsSince(lastConnectionTime))
            .AddTo(disposables);
        CrashReportUtils
            .TrackMetadata("time_since_disconnection", () => SecondsSince(lastDisconnectionTime))
            .AddTo(disposables);
    }

    public void Dispose() => disposables.Dispose();

    void Record(bool isConnected)
    {
        CrashReportUtils.SetMetadata("connected", isConnected.ToString());
        lastConnectionTime = isConnected ? Time.UtcNow : null;
        lastDisconnectionTime = isConnected ? null : Time.UtcNow;
        if (isConnected)
            CrashReportUtils.SetMetadata(
                "reconnection_count",
                (++reconnectionCount).ToString(CultureInfo.InvariantCulture)
            );
    }

    /// <summary>
    /// Subtracting a null time gives null, which skips the formatting and yields the text.
    /// </summary>
    static string SecondsSince(DateTime? time) =>
        (Time.UtcNow - time)?.TotalSeconds.ToString(CultureInfo.InvariantCulture) ?? "null";
}
