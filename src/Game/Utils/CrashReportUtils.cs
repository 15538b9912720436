using System.Collections.Concurrent;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>The state of the game that accompanies a crash report. Any thread may write it.</summary>
public static class CrashReportUtils
{
    static readonly ConcurrentDictionary<string, Func<string?>> Values = new();

    /// <summary>The values as they are now.</summary>
    public static IReadOnlyDictionary<string, string> Metadata =>
        Values.ToDictionary(entry => entry.Key, entry => entry.Value() ?? "");

    public static void SetMetadata(string key, string? value) => Values[key] = () => value;

    /// <summary>For a value that never stands still: it is worked out when a report is made, on whichever thread that is.</summary>
    public static IDisposable TrackMetadata(string key, Func<string?> read)
    {
        Values[key] = read;
        return Disposable.Create(() => Values.TryRemove(KeyValuePair.Create(key, read)));
    }
}
