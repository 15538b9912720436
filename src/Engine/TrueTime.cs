namespace Games.Quillmoor.Engine;

/// <summary>
/// Counts on from what the device's clock said at the start, or from whatever has known better since. Setting that clock
/// does not move it, and the time for which the device sleeps counts. May be read on any thread.
/// </summary>
sealed class TrueTime(TimeProvider device)
{
    // Replaced whole, so that another thread never sees half of it.
    Reading reading = new(device.GetUtcNow().UtcDateTime, device.GetTimestamp());

    public DateTime Now
    {
        get => reading.At(device);
        set => reading = new(value, device.GetTimestamp());
    }

    sealed record Reading(DateTime Time, long Timestamp)
    {
        public DateTime At(TimeProvider device) => Time + device.GetElapsedTime(Timestamp);
    }
}
