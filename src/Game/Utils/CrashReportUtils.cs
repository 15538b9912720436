using System.Collections.Concurrent;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>The state of the game that accompanies a crash report. Any thread may write it.</summary>
public static class CrashReportUtils
{
    static readonly ConcurrentDictionary<string, string> Values = new();

    public static IReadOnlyDictionary<string, string> Metadata => Values;

    public static void SetMetadata(string key, string? value) => Values[key] = value ?? "";
}
