namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The trusted clock for countdowns and time windows, which the player cannot wind forward.</summary>
public interface INetworkTimeService : IDisposable
{
    /// <summary>The current UTC time. May be read on any thread.</summary>
    DateTime Date { get; }

    /// <summary>Whether the clock goes by a time server.</summary>
    bool IsServerTime { get; }

    /// <summary>Fires on subscription, and each time the clock is set.</summary>
    IObservable<Unit> TimeSynced { get; }

    TimedInteractionState GetTimedInteractionState(DateTime? startTime, DateTime? endTime);
}

/// <summary>Where a time window stands against the clock.</summary>
public enum TimedInteractionState
{
    Starting,
    Ongoing,
    Ended,
    None,
}
