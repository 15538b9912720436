namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>Whether a chronicle runs at a given time; callers pass the network time.</summary>
public static class ChronicleDataUtils
{
    public static bool HasStarted(this ChronicleData chronicle, DateTime now) => now >= chronicle.StartTime;

    public static bool HasFinished(this ChronicleData chronicle, DateTime now) => now >= chronicle.EndTime;

    public static bool IsActive(this ChronicleData chronicle, DateTime now) =>
        chronicle.HasStarted(now) && !chronicle.HasFinished(now);
}
